#pragma once

#include "framework/economy/feedback/feedback_events.h"
#include "framework/economy/feedback/particle_feedback.h"
#include "framework/economy/hud/counters/counting.h"
#include "framework/economy/views/model_views.h"

namespace Engine {
class Image;
class Label;
class Sprite;
}  // namespace Engine

namespace Veltrane {

/// The player's amount of one currency. A loss shows at once; a gain counts up when its first particle arrives.
/// Without a currency in its template it takes that of the first value it is given.
class HudCurrencyView : public RewardTypeView<CurrencyReward>,
                        public IRewardFeedbackTarget,
                        public ICostFeedbackSource {
 public:
  static void Describe(Engine::TypeBuilder<HudCurrencyView>& type);

  const CurrencyReference& Currency() const { return _currencyReference; }

  using RewardTypeView<CurrencyReward>::TryLoad;
  /// False, and nothing changes, for a currency without a HUD configuration.
  bool TryLoad(const CurrencyValue& value);
  void Load(const CurrencyReward& reward) override { TryLoad(reward.Value); }
  void UpdateCurrencies(CurrencySet& set);
  void SetAmount(std::int64_t amount);
  void AnimateAmount(std::int64_t amount);
  void SetIcon(std::shared_ptr<Engine::Sprite> icon);

  /// Asks for more of its currency.
  void OnClick();

  std::shared_ptr<IPositionProvider> ParticlesTarget() override;
  std::shared_ptr<IPositionProvider> ParticlesSource() override { return ParticlesTarget(); }
  void OnParticleReached() override { _trigger.Release(); }
  void OnCostFeedbackStarted() override { _trigger.Release(); }

 protected:
  void OnStart() override;
  void OnDisable() override { StopCounting(); }
  /// Whether changes of the wallet reach it. It is never subscribed twice.
  void FollowWallet(bool follows);
  bool IsCounting() const { return static_cast<bool>(_countingCoroutine); }

 private:
  Engine::Routine Count(std::int64_t start, std::int64_t end);
  /// Shows where the count would have ended.
  void StopCounting();
  bool Concerns(const CurrencyValue& value) const;
  void OnReward(const ViewCurrencyRewardEvent& event);
  void OnCost(const ViewCurrencyCostEvent& event);
  void ShowFloater(std::int64_t amount, Engine::Transform& parent, Engine::Color color) const;
  void OnFeedbackEffectFinished();

  CurrencyReference _currencyReference;
  Engine::Ref<Engine::Image> _icon;
  Engine::Ref<Engine::Label> _amountText;
  Engine::Ref<Engine::Label> _amountFloater;  // this template and the two effects are optional
  Engine::Color _amountFloaterColor, _amountFloaterCostColor;
  Engine::Ref<RewardFeedback> _rewardFeedback;
  Engine::Ref<CostFeedback> _costFeedback;
  Engine::Curve _countingCurve;
  CountingTrigger _trigger;
  bool _waitsUntilOnTop = false;  // for gains that another screen presents before their particles fly

  GameEventListenerList _listeners;
  bool _initialized = false;
  std::int64_t _currentAmount = 0;   // the last that was loaded
  std::int64_t _previousAmount = 0;  // where the running count ends
  Engine::Routine _countingCoroutine;
};

}  // namespace Veltrane
