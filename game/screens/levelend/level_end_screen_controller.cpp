#include "game/screens/levelend/level_end_screen_controller.h"

#include "engine/motion/animation/animator.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/slider.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/tiles/tile.h"
#include "game/features/rewards/coin_fly_controller.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/screens/home/pallomar_utils.h"
#include "game/screens/levelend/chapter_controllers.h"
#include "game/screens/levelend/tile_reward_popup_controller.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/hud/top_bar_screen_controller.h"
#include "game/ui/navigation/home_screen_loader.h"
#include "game/ui/popups/coming_soon_popup_controller.h"
#include "game/ui/timeline/timeline_extensions.h"
#include "game/ui/words/ws_game_title_view_model.h"
#include "game/ui/words/ws_main_word_panel_view_model.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::LocalizeTextKey;
using Veltrane::UIScreenManagerExtension;

namespace {

constexpr const char* kComingSoon = "coming_soon";
constexpr const char* kLevelEndBtn = "level_end_next";

Veltrane::IUIScreenManager& Screens() {
  return *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
}

std::string LevelText(const char* key, int level) {
  return LocalizeTextKey(key).AddParamValue(level).Localize();
}

}  // namespace

void LevelEndScreenController::Describe(Engine::TypeBuilder<LevelEndScreenController>& type) {
  using Self = LevelEndScreenController;
  type.Base<Component>()
      .Field("screen", &Self::UIScreen)
      .Field("levelText", &Self::_levelText)
      .Field("levelTitleText", &Self::_levelTitleText)
      .Field("mainWordsView", &Self::_mainWordsView)
      .Field("gameTitleView", &Self::_gameTitleView)
      .Field("playButton", &Self::_playButton)
      .Field("playButtonAnimator", &Self::_playButtonAnimator)
      .Field("comingsoonPopup", &Self::_comingsoonPopup)
      .Field("chapterProgressViewCGp", &Self::_chapterProgressViewCGp)
      .Field("timelineChapterReward", &Self::_timelineChapterReward)
      .Field("rewardsContainer", &Self::_rewardsContainer)
      .Field("rewardGO", &Self::_rewardGO)
      .Field("claimButton", &Self::_claimButton)
      .Field("fxRewardItem", &Self::_fxRewardItem)
      .Field("coinFlyVFX", &Self::_coinFlyVFX)
      .Field("themeProgressViewCGp", &Self::_themeProgressViewCGp)
      .Field("backgroundRewardCGp", &Self::_backgroundRewardCGp)
      .Field("timelineBackgroundReward", &Self::_timelineBackgroundReward)
      .Field("themeImage", &Self::_themeImage)
      .Field("cardDeskObj", &Self::_cardDeskObj)
      .Field("claimBgRewardButton", &Self::_claimBgRewardButton)
      .Field("nextThemeBkg", &Self::_nextThemeBkg)
      .Field("cacheNextImageIcon", &Self::_cacheNextImageIcon)
      .Field("themeProgressText", &Self::_themeProgressText)
      .Field("themeProgressSlider", &Self::_themeProgressSlider)
      .Field("tileProgressViewCGp", &Self::_tileProgressViewCGp)
      .Field("timelineTileReward", &Self::_timelineTileReward)
      .Field("nextTile", &Self::_nextTile)
      .Field("tileRewardProgressText", &Self::_tileRewardProgressText)
      .Field("tileProgressSlider", &Self::_tileProgressSlider)
      .Field("tileRewardPopupController", &Self::_tileRewardPopupController)
      .Operation("OnClickPlay", &Self::OnClickPlay)
      .Operation("BackToHome", &Self::BackToHome)
      .Operation("ShowChapterEndScreen", &Self::ShowChapterEndScreen)
      .Operation("OnClickClaimChapterRewd", &Self::OnClickClaimChapterRewd)
      .Operation("ShowBackgroundReward", &Self::ShowBackgroundReward)
      .Operation("OnClickClaimBGReward", &Self::OnClickClaimBGReward)
      .Operation("ChangeToNewProgressBar", &Self::ChangeToNewProgressBar)
      .Operation("LoadNewBkgThumbnail", &Self::LoadNewBkgThumbnail)
      .Operation("ShowTileRewardPopup", &Self::ShowTileRewardPopup)
      .Operation("ResetTileProgressText", &Self::ResetTileProgressText);
}

void LevelEndScreenController::Open(const Veltrane::UIScreen* screen, std::vector<std::string> wordList,
                                    PlayAction onClickPlay) {
  const auto init = [words = std::move(wordList), onClickPlay](Veltrane::UIScreen& created) {
    if (auto* levelEnd = created.Host().GetComponent<LevelEndScreenController>())
      levelEnd->Init(words, "", onClickPlay);
  };
  Screens().PushAndShow(screen, false, init);
}

void LevelEndScreenController::ReturnFrom(const Engine::Component& screen) {
  UIScreenManagerExtension::CloseScreenOf(screen);
  if (const auto* levelEnd = UIScreenManagerExtension::FindStacked<LevelEndScreenController>()) {
    Screens().Show(levelEnd->UIScreen.Get());
  }
}

void LevelEndScreenController::LeaveForHome(const Engine::Component& screen) {
  bool isBelow = false;
  for (Veltrane::UIScreen* stacked : Screens().ScreenStack()) {
    if (auto* background = stacked->Host().GetComponent<ThemeBackgroundScreenController>()) {
      background->ShowCurrentTheme();  // also one that the player did not stay to claim
      break;
    }
    if (isBelow && !stacked->Floats()) Screens().Hide(stacked, true, true);
    isBelow |= &stacked->Host() == &screen.Host();
  }
  UIScreenManagerExtension::CloseScreenOf(screen);
  HomeScreenLoader::OpenHome();
}

void LevelEndScreenController::Init(const std::vector<std::string>& wordList, const std::string&,
                                    PlayAction onClickPlay) {
  _onClickPlay = std::move(onClickPlay);
  _isInitialized = true;
  _mainWordsView->Init(wordList, wordList, {}, nullptr);
  _gameTitleView->SetTitleText(LevelText("hud_level", Unlocks::CompletedLevels()));
}

void LevelEndScreenController::OnEnable() {
  if (!_isInitialized) return;  // a pushed copy is enabled once before it is shown
  _themeProgress = Unlocks::ThemeProgress();
  _tileProgress = Unlocks::TileProgress();
  LoadThumbnail(1, *_nextThemeBkg);
  LoadThumbnail(2, *_cacheNextImageIcon);
  PreviewSkin(1);

  const bool earnsTheme =
      _themeProgress.MaxProgress != 0 && _themeProgress.CurrentProgress >= _themeProgress.MaxProgress;
  const bool hasReward = earnsTheme || ChapterProgress::OfFinishedLevel().IsFinished();
  _claimButton->SetActive(hasReward);
  _playButton->SetActive(!hasReward);
  for (const auto& view : {_chapterProgressViewCGp, _themeProgressViewCGp, _tileProgressViewCGp}) view->Alpha = 0;
  TimelineExtensions::MuteGroup(*_timelineBackgroundReward, "Background_Reward", true, true);

  Pallomar::Utils::PreloadTileRewardImage();
  Pallomar::Utils::PreloadThemeImage();
  StartCoroutine(Reveal());
}

void LevelEndScreenController::OnStart() {
  _levelText->SetText(LocalizeTextKey(kComingSoon).Localize());  // until ChangeLevelText finds a level to play
  _levelTitleText->SetText(LevelText(kLevelEndBtn, Unlocks::CompletedLevels()));
  Engine::Sounds::Get().Play(AudioIds::kStgVictory);
}

void LevelEndScreenController::ChangeLevelText() {
  if (!PlayedMode().NoMoreLevels()) _levelText->SetText(LevelText(kLevelEndBtn, PlayedMode().CurrentLevel()));
}

Engine::Routine LevelEndScreenController::Reveal() {
  _gameTitleView->FadeIn(0.2f, 0.2f);
  _mainWordsView->TransitionIn(0.5f);
  co_yield Engine::Routine::Seconds{0.8f};

  // Coins that were paid outside a chapter have no claim; they fly by themselves.
  const TopBarScreenController* topBar = TopBarScreenController::Find();
  if (topBar && topBar->IsHeldBack() && !ChapterProgress::OfFinishedLevel().IsFinished()) {
    CoinFlyController::Launch(*_coinFlyVFX, Transform());
  }
  ShowBar(*_chapterProgressViewCGp, Method<&LevelEndScreenController::ShowThemeProgressBar>(this));
}

void LevelEndScreenController::ShowBar(Engine::CanvasGroup& view, Engine::Action next) {
  view.Host().SetActive(true);
  Engine::FadeTo(view, 1, FADE_TIME);
  view.Host().GetComponent<LevelStepBar>()->InitUI(std::move(next));
}

void LevelEndScreenController::ShowThemeProgressBar() {
  ShowBar(*_themeProgressViewCGp, Method<&LevelEndScreenController::ShowTileRewardProgressBar>(this));
}

void LevelEndScreenController::ShowTileRewardProgressBar() {
  ShowBar(*_tileProgressViewCGp, Method<&LevelEndScreenController::ShowLevelButton>(this));
}

void LevelEndScreenController::ShowLevelButton() {
  _playButton->SetActive(true);
  _playButtonAnimator->Host().SetActive(true);
  _playButtonAnimator->Play("PlayButton_Appear");
}

bool LevelEndScreenController::IsPlayButtonShown() const {
  return _playButton->IsActive() && _playButton->Transform().LocalScale().X > 0;  // it grows in
}

void LevelEndScreenController::OnClickPlay() {
  if (_isLeaving) return;
  if (PlayedMode().NoMoreLevels()) {
    return Screens().PushAndShow(_comingsoonPopup.Get(), false,
                                 Method<&LevelEndScreenController::SetupComingSoonScreen>(this));
  }
  _isLeaving = _onClickPlay.IsAlive();
  _onClickPlay(*this);
}

void LevelEndScreenController::SetupComingSoonScreen(Veltrane::UIScreen& screen) {
  if (auto* popup = screen.Host().GetComponent<ComingSoonPopupController>()) {
    popup->Init(Method<&LevelEndScreenController::BackToHome>(this));
  }
}

void LevelEndScreenController::BackToHome() {
  if (!std::exchange(_isLeaving, true)) LeaveForHome(*this);
}

void LevelEndPlayButtonController::Describe(Engine::TypeBuilder<LevelEndPlayButtonController>& type) {
  type.Base<Component>()
      .Field("levelEndScreenController", &LevelEndPlayButtonController::_levelEndScreenController)
      .Operation("ChangeLevelText", &LevelEndPlayButtonController::ChangeLevelText);
}

}  // namespace Zelkin
