#pragma once

#include <memory>

#include "game/features/progress/level_step_bar.h"

namespace Veltrane {
class CurrencySetReward;
}

namespace Zelkin {

/// The place of the level just finished in its chapter.
struct ChapterProgress {
  static ChapterProgress OfFinishedLevel();
  int Done = 0, Levels = 0;  // both 0 without a chapter

  bool IsFinished() const { return Levels > 0 && Done >= Levels; }
};

class ChapterProgressController final : public LevelStepBar {
 public:
  static void Describe(Engine::TypeBuilder<ChapterProgressController>& type) { type.Base<LevelStepBar>(); }
  void InitUI(Engine::Action onComplete) override;
};

/// Lists a chapter's reward on a screen of its own; the template "screens/chapter_end". It grants nothing.
class ChapterEndScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ChapterEndScreenController>& type);

  void Init(const Veltrane::CurrencySetReward& rewards);
  /// Returns to the level end.
  void OnClickContinue();

 private:
  Engine::Ref<Engine::Transform> _rewardsContainer;
  std::shared_ptr<Engine::SceneObject> _rewardGO;
};

}  // namespace Zelkin
