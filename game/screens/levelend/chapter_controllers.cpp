/*
 * Works out where the finished level stands in its chapter and presents the chapter's reward. The
 * progress bar, the reward panel and the separate chapter end screen all build on ChapterProgress.
 * The panel runs through a fixed sequence of callbacks from the claim to its closing event, while
 * the separate screen only lists the reward and returns to the level end.
 */
#include "game/screens/levelend/chapter_controllers.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/economy/models/reward.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/features/rewards/coin_fly_controller.h"
#include "game/features/rewards/reward_widget_controller.h"
#include "game/features/themes/unlocks.h"
#include "game/model/levels/level_model.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/ui/timeline/timeline_extensions.h"

namespace Zelkin {

ChapterProgress ChapterProgress::OfFinishedLevel() {
  const IGameMode& mode = PlayedMode();
  // The mode has already moved on to the next level, so the finished one is one less.
  const int level = mode.CurrentLevel() - 1;
  const int start = mode.GetChapterStartLevel(level), end = mode.GetChapterEndLevel(level);
  // A negative start or an end before the start means no chapter. The zeros returned make
  // IsFinished false and let the bar skip itself.
  if (start < 0 || end < start) return {};
  // Both ends count: level 12 in a chapter from 11 to 20 gives 2 done of 10.
  return {level - start + 1, end - start + 1};
}

Veltrane::CurrencySet ChapterProgress::Reward() {
  const auto* scene = Veltrane::UIScreenManagerExtension::FindStacked<BoardSceneController>();
  // A board still on the screen stack supplies the reward from its own level model; otherwise the
  // mode is asked by the number of completed levels. Without a reward the set is empty.
  const auto reward =
      scene ? scene->BaseBoardController().LevelModel->Reward : PlayedMode().RewardOf(Unlocks::CompletedLevels());
  return reward ? reward->Currency : Veltrane::CurrencySet();
}

void ChapterProgressController::InitUI(Engine::Action onComplete) {
  const ChapterProgress chapter = ChapterProgress::OfFinishedLevel();
  if (chapter.Levels == 0) return Skip(onComplete);
  // The count starts one level back and the callback given to Fill corrects it: for 2 done of 10
  // it reads 1 first, then 2.
  ShowCount(chapter.Done - 1, chapter.Levels);
  Fill(chapter.Done, chapter.Levels, std::move(onComplete),
       Engine::Tied(this, [this, chapter] { ShowCount(chapter.Done, chapter.Levels); }));
}

void ChapterRewardController::Describe(Engine::TypeBuilder<ChapterRewardController>& type) {
  type.Base<Component>()
      .Field("timeline", &ChapterRewardController::_timeline)
      .Field("rewardsContainer", &ChapterRewardController::_rewardsContainer)
      .Field("claimButton", &ChapterRewardController::_claimButton)
      .Field("rewardGO", &ChapterRewardController::_rewardGO)
      .Field("coinFlyVFX", &ChapterRewardController::_coinFlyVFX)
      .Field("claimed", &ChapterRewardController::_claimed)
      .Operation("Show", &ChapterRewardController::Show)
      .Operation("Claim", &ChapterRewardController::Claim);
}

void ChapterRewardController::Show() {
  // Lines are added only to an empty container, so showing the panel again does not list the
  // reward twice.
  if (_rewardsContainer->ChildCount() == 0)
    RewardWidgetController::AddLines(ChapterProgress::Reward(), *_rewardGO, *_rewardsContainer, 1.5f);
  _isClaimClicked = false;
  _claimButton->SetActive(true);
  Host().SetActive(true);
  _timeline->Play();
}

void ChapterRewardController::Claim() {
  if (std::exchange(_isClaimClicked, true)) return;
  // The steps are chained by completion: the button's punch, then the coins, then Close. The flag
  // set above keeps further presses from starting the chain again.
  Engine::PunchScale(_claimButton->Transform(), {-0.1f, -0.1f, -0.1f}, 0.2f, {.Vibrato = 2})
      .OnComplete(Engine::Tied(this, [this] {
        TimelineExtensions::End(*_timeline);
        _claimButton->SetActive(false);
        FlyCoins(Engine::Method<&ChapterRewardController::Close>(this));
      }));
}

void ChapterRewardController::Close() {
  Engine::FadeTo(Host().Need<Engine::CanvasGroup>(), 0, 0.3f).OnComplete(Engine::Tied(this, [this] {
    // The panel is switched off before the event is raised, so whatever the listeners show next
    // does not share the screen with it.
    Host().SetActive(false);
    _claimed.Raise();
  }));
}

void ChapterRewardController::FlyCoins(Engine::Action onComplete) {
  // The coins get this object's parent, not the object itself. The level end also calls this
  // without Show, so nothing here may depend on the panel being open.
  CoinFlyController::Launch(*_coinFlyVFX, *Transform().Parent(), std::move(onComplete));
}

void ChapterEndScreenController::Describe(Engine::TypeBuilder<ChapterEndScreenController>& type) {
  type.Base<Component>()
      .Field("rewardsContainer", &ChapterEndScreenController::_rewardsContainer)
      .Field("rewardGO", &ChapterEndScreenController::_rewardGO)
      .Operation("OnClickContinue", &ChapterEndScreenController::OnClickContinue);
}

void ChapterEndScreenController::Init(const Veltrane::CurrencySet& rewards) {
  _isInitialized = true;
  RewardWidgetController::AddLines(rewards, *_rewardGO, *_rewardsContainer);
}

void ChapterEndScreenController::OnStart() {
  // An Init that came before the start wins; otherwise the fallback would add a second set of
  // lines.
  if (!_isInitialized) Init(ChapterProgress::Reward());
}

void ChapterEndScreenController::OnClickContinue() {
  LevelEndScreenController::ReturnFrom(*this);
}

}  // namespace Zelkin
