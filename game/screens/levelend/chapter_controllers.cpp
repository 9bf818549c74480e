#include "game/screens/levelend/chapter_controllers.h"

#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "game/features/rewards/reward_widget_controller.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/screens/levelend/level_end_screen_controller.h"

namespace Zelkin {

ChapterProgress ChapterProgress::OfFinishedLevel() {
  const IGameMode& mode = PlayedMode();
  const int level = mode.CurrentLevel() - 1;
  const int start = mode.GetChapterStartLevel(level), end = mode.GetChapterEndLevel(level);
  if (start < 0 || end < start) return {};
  return {level - start + 1, end - start + 1};
}

void ChapterProgressController::InitUI(Engine::Action onComplete) {
  const ChapterProgress chapter = ChapterProgress::OfFinishedLevel();
  if (chapter.Levels == 0) return Skip(onComplete);
  const auto show = [this, chapter](int done) {
    _progressText->SetText(Engine::Format("{0}/{1}", done, chapter.Levels));
  };
  show(chapter.Done - 1);
  Fill(chapter.Done, chapter.Levels, std::move(onComplete),
       Engine::Tied(this, [show, chapter] { show(chapter.Done); }));
}

void ChapterEndScreenController::Describe(Engine::TypeBuilder<ChapterEndScreenController>& type) {
  type.Base<Component>()
      .Field("rewardsContainer", &ChapterEndScreenController::_rewardsContainer)
      .Field("rewardGO", &ChapterEndScreenController::_rewardGO)
      .Operation("OnClickContinue", &ChapterEndScreenController::OnClickContinue);
}

void ChapterEndScreenController::Init(const Veltrane::CurrencySetReward& rewards) {
  RewardWidgetController::AddLines(rewards.Currency, *_rewardGO, *_rewardsContainer);
}

void ChapterEndScreenController::OnClickContinue() {
  LevelEndScreenController::ReturnFrom(*this);
}

}  // namespace Zelkin
