/*
 * Runs the level end from its opening to the next level. Open pushes the screen and initializes
 * the created copy; enabling it prepares the bars and starts Reveal, which fades in the title and
 * words and then the first bar. Each bar receives the next step as its completion action, so
 * control passes through callbacks and not through one loop. Rewards enter the same chain again
 * through the public operations, and _isLeaving blocks play and back once the next level has been
 * asked for.
 */
#include "game/screens/levelend/level_end_screen_controller.h"

#include "engine/motion/animation/animator.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/themes/unlocks.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/screens/home/pallomar_utils.h"
#include "game/screens/levelend/chapter_controllers.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/hud/top_bar_screen_controller.h"
#include "game/ui/navigation/coming_soon_popup_controller.h"
#include "game/ui/navigation/home_screen_loader.h"
#include "game/ui/words/ws_game_title_view_model.h"
#include "game/ui/words/ws_main_word_panel_view_model.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::LocalizeTextKey;
using Veltrane::UIScreenManagerExtension;

namespace {

constexpr const char* kComingSoon = "coming_soon";
constexpr const char* kLevelEndBtn = "level_end_next";

// Resolved at each call, so no pointer to the manager is kept between screens.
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
      .Field("chapterBar", &Self::_chapterBar)
      .Field("themeBar", &Self::_themeBar)
      .Field("tileBar", &Self::_tileBar)
      .Field("chapterReward", &Self::_chapterReward)
      .Operation("OnClickPlay", &Self::OnClickPlay)
      .Operation("BackToHome", &Self::BackToHome)
      .Operation("OnCoinChapterRewardFinished", &Self::OnCoinChapterRewardFinished)
      .Operation("ShowTileRewardProgressBar", &Self::ShowTileRewardProgressBar)
      .Operation("ShowLevelButton", &Self::ShowLevelButton);
}

void LevelEndScreenController::Open(const Veltrane::UIScreen* screen, std::vector<std::string> wordList,
                                    PlayAction onClickPlay) {
  // The words and the action are stored in the callback because Open's parameters may be gone when
  // the new screen is set up. The empty title is ignored by Init, which builds its own.
  const auto init = [words = std::move(wordList), onClickPlay](Veltrane::UIScreen& created) {
    if (auto* levelEnd = created.Host().GetComponent<LevelEndScreenController>())
      levelEnd->Init(words, "", onClickPlay);
  };
  Screens().PushAndShow(screen, false, init);
}

void LevelEndScreenController::ReturnFrom(const Engine::Component& screen) {
  UIScreenManagerExtension::CloseScreenOf(screen);
  // If no level end is stacked, closing the given screen is all that happens.
  if (const auto* levelEnd = UIScreenManagerExtension::FindStacked<LevelEndScreenController>()) {
    Screens().Show(levelEnd->UIScreen.Get());
  }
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
  const ThemeProgressModel theme = Unlocks::ThemeProgress();
  // A maximum of 0 has to be ruled out first, because 0 of 0 would otherwise count as a full bar.
  // With 10 of 10 the theme is earned, with 9 of 10 it is not.
  const bool earnsTheme = theme.MaxProgress != 0 && theme.CurrentProgress >= theme.MaxProgress;
  // The button is held back only when a theme or chapter reward is due, and ShowLevelButton brings
  // it at the end of the chain. Otherwise it is active from the start, so play can be pressed
  // while the bars are still running.
  _playButton->SetActive(!earnsTheme && !ChapterProgress::OfFinishedLevel().IsFinished());
  for (const auto& bar : {_chapterBar, _themeBar, _tileBar}) {
    // The bars stay transparent until ShowBar fades each one in on its turn.
    bar->Host().Need<Engine::CanvasGroup>().Alpha = 0;
    bar->Preload();
  }
  Pallomar::Utils::PreloadTileRewardImage();
  Pallomar::Utils::PreloadThemeImage();
  StartCoroutine(Reveal());
}

void LevelEndScreenController::OnStart() {
  _levelText->SetText(LocalizeTextKey(kComingSoon).Localize());  // until ChangeLevelText finds a level to play
  // The title and the button share one text key but not the number: with 12 levels completed the
  // title gets 12, while the button gets the mode's current level.
  _levelTitleText->SetText(LevelText(kLevelEndBtn, Unlocks::CompletedLevels()));
  Engine::Sounds::Get().Play(AudioIds::kStgVictory);
}

void LevelEndScreenController::ChangeLevelText() {
  // When no level is left, the text set in OnStart stays.
  if (!PlayedMode().NoMoreLevels()) _levelText->SetText(LevelText(kLevelEndBtn, PlayedMode().CurrentLevel()));
}

Engine::Routine LevelEndScreenController::Reveal() {
  _gameTitleView->FadeIn(0.2f, 0.2f);
  _mainWordsView->TransitionIn(0.5f);
  // The two transitions above are not awaited; this pause alone keeps the first bar from appearing
  // along with them.
  co_yield Engine::Routine::Seconds{0.8f};

  // Coins that were paid outside a chapter have no claim; they fly by themselves.
  const TopBarScreenController* topBar = TopBarScreenController::Find();
  // In a finished chapter the coins wait for the claim in the reward panel, so letting them fly
  // here would show them twice.
  if (topBar && topBar->IsHeldBack() && !ChapterProgress::OfFinishedLevel().IsFinished()) {
    _chapterReward->FlyCoins();
  }
  ShowBar(*_chapterBar, Method<&LevelEndScreenController::ShowThemeProgressBar>(this));
}

// Makes the bar active before InitUI starts it. The bar owns the next step from then on and
// decides when the chain continues.
void LevelEndScreenController::ShowBar(LevelStepBar& bar, Engine::Action next) {
  bar.Host().SetActive(true);
  Engine::FadeTo(bar.Host().Need<Engine::CanvasGroup>(), 1, FADE_TIME);
  bar.InitUI(std::move(next));
}

void LevelEndScreenController::ShowThemeProgressBar() {
  ShowBar(*_themeBar, Method<&LevelEndScreenController::ShowTileRewardProgressBar>(this));
}

void LevelEndScreenController::ShowTileRewardProgressBar() {
  ShowBar(*_tileBar, Method<&LevelEndScreenController::ShowLevelButton>(this));
}

// The end of the chain, reached from the tile bar or after its reward. The button may have been
// inactive since OnEnable, so it is activated before its animation plays.
void LevelEndScreenController::ShowLevelButton() {
  _playButton->SetActive(true);
  _playButtonAnimator->Host().SetActive(true);
  _playButtonAnimator->Play("PlayButton_Appear");
}

bool LevelEndScreenController::IsPlayButtonShown() const {
  // A button that is active but still at scale 0 counts as not shown.
  return _playButton->IsActive() && _playButton->Transform().LocalScale().X > 0;  // it grows in
}

void LevelEndScreenController::OnClickPlay() {
  if (_isLeaving) return;
  if (PlayedMode().NoMoreLevels()) {
    // _isLeaving is still false here, so back and play keep working after the popup closes.
    return Screens().PushAndShow(_comingsoonPopup.Get(), false,
                                 Method<&LevelEndScreenController::SetupComingSoonScreen>(this));
  }
  // Set before the call, because the action closes this screen and no member should be touched
  // afterwards. Without a live action it stays false, and back can still lead home.
  _isLeaving = _onClickPlay.IsAlive();
  _onClickPlay(*this);
}

void LevelEndScreenController::SetupComingSoonScreen(Veltrane::UIScreen& screen) {
  if (auto* popup = screen.Host().GetComponent<ComingSoonPopupController>()) {
    popup->Init(Method<&LevelEndScreenController::BackToHome>(this));
  }
}

void LevelEndScreenController::BackToHome() {
  HomeScreenLoader::ReturnHome();
}

bool LevelEndScreenController::OnBackKey() {
  // Once the next level has been asked for, ReturnHome is not called, so the two ways out cannot
  // overlap.
  return !_isLeaving && HomeScreenLoader::ReturnHome();
}

// ChangeLevelText is listed as an operation here and not on the level end itself, so a call by
// name has to go through this component.
void LevelEndPlayButtonController::Describe(Engine::TypeBuilder<LevelEndPlayButtonController>& type) {
  type.Base<Component>()
      .Field("levelEndScreenController", &LevelEndPlayButtonController::_levelEndScreenController)
      .Operation("ChangeLevelText", &LevelEndPlayButtonController::ChangeLevelText);
}

}  // namespace Zelkin
