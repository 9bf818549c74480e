#pragma once

#include "engine/scene/scene_object.h"
#include "framework/economy/models/reward.h"
#include "framework/ui/screens/actions/back_key_handler.h"

namespace Engine {
class CanvasGroup;
class TweenAnimation;
}  // namespace Engine

namespace Veltrane {

class EconomyItemViewPlaceholder;
class UIScreenAction;

/// The card that presents one reward alone.
class RewardReceivedIntroController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<RewardReceivedIntroController>& type);
  void Show(const IReward* reward);
  void Close();
  /// For the end of its hide animation.
  void OnHidden() { Engine::Destroy(&Host()); }

 private:
  Engine::Ref<EconomyItemViewPlaceholder> _rewardPlaceholder;
  Engine::Ref<Engine::CanvasGroup> _content;
  Engine::Ref<Engine::TweenAnimation> _animations;
  std::string _appearAnimId, _hideAnimId;
};

/// One reward in the row of all.
class RewardReceivedResultEntryController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<RewardReceivedResultEntryController>& type);
  void Show(const IReward* reward);
  void PlayAppearAnim();

 private:
  Engine::Ref<Engine::TweenAnimation> _appearAnim;
  Engine::Ref<EconomyItemViewPlaceholder> _itemViewPlaceholder;
};

/// What moves on to the next card.
enum class PresentationFlowType { Timed, UserInteraction };
void Describe(Engine::EnumBuilder<PresentationFlowType>& values);

/// Presents rewards that were granted already: card by card, then all together.
class RewardsReceivedScreenController final : public Engine::Component, public IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<RewardsReceivedScreenController>& type);

  /// Before it starts.
  void Init(RewardList rewards, Engine::Transform* feedbackSource);

  /// The next card, or all at once in the timed flow; after the cards it closes.
  void OnTap();
  void SkipIntro();
  void PlayResultRewardsAnim();
  void Close();
  bool OnBackKey() override {
    Close();
    return true;
  }

 protected:
  void OnStart() override;

 private:
  Engine::Routine PlayIntro();
  void FinishIntro();

  Engine::Ref<RewardReceivedIntroController> _introRewardScreenPrefab;
  Engine::Ref<RewardReceivedResultEntryController> _resultRewardEntryPrefab;
  bool _playIndividualFeedbackAfterClosingScreen = false;
  float _delayBetweenIndividualFeedback = 0.5f;
  float _timeBetweenIntroRewards = 1.5f;
  Engine::Ref<Engine::Transform> _rewardsResultList, _introItemsPlaceholder;
  Engine::Ref<Engine::CanvasGroup> _rewardsResult;
  Engine::Ref<Engine::TweenAnimation> _showRewardsResultAnim;
  Engine::Ref<UIScreenAction> _closeAction;
  PresentationFlowType _presentationFlowType = PresentationFlowType::Timed;

  Engine::Ref<Engine::Transform> _feedbackSource;
  RewardList _rewards;
  std::vector<Engine::Ref<RewardReceivedResultEntryController>> _rewardsViews;
  Engine::Routine _introCoroutine;
  bool _canContinue = false;
  bool _isClosed = false;
};

}  // namespace Veltrane
