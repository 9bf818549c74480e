/*
 * Runs the reward steps of the level end: coins for a finished chapter, then an unlocked
 * background, then an unlocked tile skin. Tweens, coin flights and coroutines carry the next step
 * as a callback, so control passes along a chain of completions rather than through one function.
 * In the progress models entry 1 is the unlock presented now and entry 2 the one after it. Figures
 * for an emptied bar are asked anew, for one level more than are completed.
 */
#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/slider.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "game/board/tiles/custom_tile.h"
#include "game/board/tiles/tile.h"
#include "game/features/progress/player_model_providers.h"
#include "game/features/rewards/coin_fly_controller.h"
#include "game/features/rewards/reward_widget_controller.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"
#include "game/model/config/key_constants.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/screens/levelend/chapter_controllers.h"
#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/screens/levelend/theme_unlock_screen_controller.h"
#include "game/screens/levelend/tile_reward_popup_controller.h"
#include "game/ui/timeline/timeline_extensions.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;
using Veltrane::TextureLoadManager;

namespace {

// Text of a bar that has just been emptied: for a MaxProgress of 5 it gives "0 / 5", whatever
// CurrentProgress says.
std::string NoProgressText(const UnlockProgress& progress) {
  return Engine::Format("0 / {0}", progress.MaxProgress);
}

// A missing theme and a theme without a bundle name both count as having no picture. The null test
// has to come first.
bool HasPicture(const std::shared_ptr<ThemeConfig>& theme) {
  return theme && !theme->Background_bundle.empty();
}

}  // namespace

// More than a getter: each call also puts the reward's lines into _rewardsContainer. A mode
// without a reward yields an empty set instead of null, so callers may dereference the result.
std::shared_ptr<Veltrane::CurrencySetReward> LevelEndScreenController::CreateRewardByGameMode() {
  auto reward = PlayedMode().RewardOf(Unlocks::CompletedLevels());
  if (!reward) reward = std::make_shared<Veltrane::CurrencySetReward>();
  RewardWidgetController::AddLines(reward->Currency, *_rewardGO, *_rewardsContainer, 1.5f);
  return reward;
}

void LevelEndScreenController::ShowChapterEndScreen() {
  _isClaimChapterClicked = false;
  // Called for the lines it adds; the returned reward is not needed here.
  CreateRewardByGameMode();
  _playButton->SetActive(false);
  _fxRewardItem->SetActive(true);
  _timelineChapterReward->Play();
}

void LevelEndScreenController::OnClickClaimChapterRewd() {
  // exchange returns the old value while setting the new one: the first click reads false and goes
  // on, a second reads true and stops until ShowChapterEndScreen clears the flag.
  if (std::exchange(_isClaimChapterClicked, true)) return;
  Engine::PunchScale(_claimButton->Transform(), {-0.1f, -0.1f, -0.1f}, 0.2f, {.Vibrato = 2})
      .OnComplete(Engine::Tied(this, [this] {
        // The timeline is ended before the button is hidden and the coins start, so it no longer
        // plays beneath them.
        TimelineExtensions::End(*_timelineChapterReward);
        _claimButton->SetActive(false);
        ShowCoinRewardAnimation();
      }));
}

void LevelEndScreenController::ShowCoinRewardAnimation() {
  CoinFlyController::Launch(*_coinFlyVFX, Transform(),
                            Method<&LevelEndScreenController::OnCoinChapterRewardFinished>(this));
}

// Reached when the coins have landed. The chapter progress fades in first, and only its completion
// chooses between the theme bar and the play button.
void LevelEndScreenController::OnCoinChapterRewardFinished() {
  _fxRewardItem->SetActive(false);
  Engine::FadeTo(*_chapterProgressViewCGp, 1, FADE_TIME).OnComplete(Engine::Tied(this, [this] {
    Unlocks::IsEnabled(KeyConstants::THEME_FEATURE_ENABLE) ? ShowThemeProgressBar() : ShowLevelButton();
  }));
}

void LevelEndScreenController::OnChapterEndScreenCreated(Veltrane::UIScreen& uiScreen) {
  // The screen's host must carry a ChapterEndScreenController, as the result is used at once.
  uiScreen.Host().GetComponent<ChapterEndScreenController>()->Init(*CreateRewardByGameMode());
}

// The small picture's name is derived from the bundle: "forest" is loaded as "forest_thumbnail".
// An entry without a picture leaves the image as it was.
void LevelEndScreenController::LoadThumbnail(std::size_t entry, Engine::Image& image) const {
  const auto& theme = _themeProgress.ThemeConfigs[entry];
  if (HasPicture(theme)) TextureLoadManager::LoadTexture(theme->Background_bundle + "_thumbnail", image);
}

// Entry 1 must hold a theme before this is called, since its bundle is read without a test.
void LevelEndScreenController::ShowBackgroundReward() {
  _isClaimBgClicked = false;
  _playButton->SetActive(false);
  _backgroundRewardCGp->Host().SetActive(true);
  _claimBgRewardButton->SetActive(true);
  TimelineExtensions::PlayGroup(*_timelineBackgroundReward, "Background_Reward");
  TextureLoadManager::LoadTexture(_themeProgress.ThemeConfigs[1]->Background_bundle, *_themeImage);
}

void LevelEndScreenController::OnClickClaimBGReward() {
  if (!std::exchange(_isClaimBgClicked, true)) StartCoroutine(CloseBackgroundReward());
}

// Empties the bar for the next theme, fades the reward out, puts the claimed background up and,
// after a wait, goes on to the tile bar.
Engine::Routine LevelEndScreenController::CloseBackgroundReward() {
  _themeProgressSlider->SetValue(0);
  _themeProgressText->SetText(NoProgressText(Unlocks::ThemeProgress(Unlocks::CompletedLevels() + 1)));
  TimelineExtensions::End(*_timelineBackgroundReward);
  TimelineExtensions::PlayGroup(*_timelineBackgroundReward, "Fade_Background_Reward");
  // Entry 2 follows the claimed theme. Without a picture there is nothing left to progress to, so
  // the whole bar goes.
  const bool isLastTheme = !HasPicture(_themeProgress.ThemeConfigs[2]);
  if (isLastTheme) _themeProgressViewCGp->Host().SetActive(false);
  if (auto* background = ThemeBackgroundScreenController::Find()) {
    background->ShowTheme(_themeProgress.ThemeConfigs[1].get());
  }
  // The fade plays during this wait; switching the group off sooner would cut it short.
  co_yield Engine::Routine::Seconds{isLastTheme ? 0.5f : TIME_DELAY};
  _backgroundRewardCGp->Host().SetActive(false);
  _cardDeskObj->SetActive(true);
  ShowTileRewardProgressBar();
}

void LevelEndScreenController::ChangeToNewProgressBar() {
  const ThemeProgressModel next = Unlocks::ThemeProgress(Unlocks::CompletedLevels() + 1);
  // No steps means no further theme, and the bar keeps its present state.
  if (next.MaxProgress <= 0) return;
  // The text is built now but set only when the slider has reached zero, so the old count stays
  // while the bar runs down.
  Engine::SlideTo(*_themeProgressSlider, 0, FADE_TIME)
      .OnComplete(Engine::Tied(this, [this, text = NoProgressText(next)] { _themeProgressText->SetText(text); }));
}

void LevelEndScreenController::LoadNewBkgThumbnail() {
  // Takes over the sprite already held by the hidden icon; if there is none yet, the thumbnail is
  // loaded straight into the visible image.
  if (!_cacheNextImageIcon->Sprite) return LoadThumbnail(2, *_nextThemeBkg);
  _nextThemeBkg->Sprite = _cacheNextImageIcon->Sprite;
  _nextThemeBkg->SetEnabled(true);
}

void LevelEndScreenController::OnThemeUnlockScreenCreated(Veltrane::UIScreen& uiScreen) {
  // The model handed over has its entry 1 filled in for an unlock, which keeps that screen from
  // looking the progress up again when it starts.
  uiScreen.Host().GetComponent<ThemeUnlockScreenController>()->Init(_themeProgress);
}

void LevelEndScreenController::PreviewSkin(std::size_t entry) const {
  // An empty entry leaves the tile with the look it has.
  if (const auto& skin = _tileProgress.TileRewardConfigs[entry]) {
    _nextTile->InitForShowingCustomTile(std::make_shared<CustomTile>(skin), false);
  }
}

void LevelEndScreenController::ShowTileRewardPopup() {
  _tileRewardPopupController->Init(Services::Get().Resolve<PlayerWordStackModelProvider>(),
                                   Method<&LevelEndScreenController::ChangeToNewTileProgressBar>(this));
  _tileRewardPopupController->Host().SetActive(true);
  TimelineExtensions::PlayGroup(*_timelineTileReward, "FadeIn_Tile_Rewards");
}

// Runs when the popup is finished: the tile takes the look of the skin after the offered one, and
// the play button ends the chain.
void LevelEndScreenController::ChangeToNewTileProgressBar() {
  PreviewSkin(2);
  _tileRewardPopupController->Host().SetActive(false);
  ShowLevelButton();
}

void LevelEndScreenController::ResetTileProgressText() {
  const TileProgressModel next = Unlocks::TileProgress(Unlocks::CompletedLevels() + 1);
  if (next.MaxProgress <= 0) return;  // that was the last skin: its bar stays full
  _tileProgressSlider->SetValue(0);
  _tileRewardProgressText->SetText(NoProgressText(next));
}

}  // namespace Zelkin
