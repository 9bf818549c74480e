#pragma once

#include <memory>

#include "game/features/progress/level_step_bar.h"

namespace Engine {
class TimelineDirector;
}
namespace Veltrane {
class CurrencySet;
}

namespace Zelkin {

/// The place of the level just finished in its chapter.
struct ChapterProgress {
  static ChapterProgress OfFinishedLevel();
  /// What the finished level has paid.
  static Veltrane::CurrencySet Reward();
  int Done = 0, Levels = 0;  // both 0 without a chapter

  bool IsFinished() const { return Levels > 0 && Done >= Levels; }
};

class ChapterProgressController final : public LevelStepBar {
 public:
  static void Describe(Engine::TypeBuilder<ChapterProgressController>& type) { type.Base<LevelStepBar>(); }
  void InitUI(Engine::Action onComplete) override;
};

/// A chapter's reward over the level end: once claimed, its coins fly to the top bar. It grants nothing.
class ChapterRewardController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ChapterRewardController>& type);

  void Show();
  void Claim();
  /// Lets coins fly that were paid already.
  void FlyCoins(Engine::Action onComplete = {});

 private:
  void Close();

  Engine::Ref<Engine::TimelineDirector> _timeline;
  Engine::Ref<Engine::Transform> _rewardsContainer;
  Engine::Ref<Engine::SceneObject> _claimButton;
  std::shared_ptr<Engine::SceneObject> _rewardGO, _coinFlyVFX;
  Engine::DesignerEvent<> _claimed;  // the coins have landed
  bool _isClaimClicked = false;
};

/// Lists a chapter's reward on a screen of its own; the template "screens/chapter_end". It grants nothing. Without an
/// Init it shows what the finished level has paid.
class ChapterEndScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ChapterEndScreenController>& type);

  void Init(const Veltrane::CurrencySet& rewards);
  /// Returns to the level end.
  void OnClickContinue();

 protected:
  void OnStart() override;

 private:
  Engine::Ref<Engine::Transform> _rewardsContainer;
  std::shared_ptr<Engine::SceneObject> _rewardGO;
  bool _isInitialized = false;
};

}  // namespace Zelkin
