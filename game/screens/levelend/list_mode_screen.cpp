/*
 * Drives one level after another for the modes played from a table, leaving the game itself to
 * virtual methods. Being shown saves whatever is in play and starts the current level; a win
 * reports, pays and then starts a routine that brings up the level end. Its play button shows this
 * screen again, which closes the circle. _level and _isResumed are set at the start and read again
 * at the win.
 */
#include "game/screens/levelend/list_mode_screen.h"

#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/guarded.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/screens/levelend/won_level.h"
#include "game/ui/navigation/coming_soon_popup_controller.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;
using Veltrane::UIScreenManagerExtension;
using Veltrane::UIScreenManagerHandler;

void ListModeScreen::Describe(Engine::TypeBuilder<ListModeScreen>& type) {
  type.Base<Engine::Component>()
      .Field("levelEndScreen", &ListModeScreen::_levelEndScreen)
      .Required(&ListModeScreen::_trackingManager);
}

void ListModeScreen::OnAwake() {
  UIScreen().Shown += Method<&ListModeScreen::OnScreenShown>(this);
}

void ListModeScreen::OnScreenShown(Veltrane::UIScreen&) {
  // While the level end is still on its way, being shown must not start the next level.
  if (!_levelEnd.IsDone()) return;
  // Saved first because StartGame goes on from the record; otherwise moves made since the last
  // save would be lost.
  SaveLevel();
  StartGame();
}

void ListModeScreen::StartGame() {
  IsScreenReady = false;
  const IGameMode& mode = PlayedMode();
  // Set before StartLevel, which calls TrackLevelStart and so reports this number.
  _level = mode.CurrentLevel();
  // With no level left StartLevel is not even tried. A row that cannot be played ends at the same
  // popup.
  if (mode.NoMoreLevels() || !StartLevel(_level)) ShowComingSoon();
}

void ListModeScreen::ShowComingSoon() {
  UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      Veltrane::UIScreen::Load("screens/coming_soon"), false, [](Veltrane::UIScreen& popup) {
        popup.Host().Need<ComingSoonPopupController>().Init(&HomeScreenLoader::ReturnHome);
      });
}

void ListModeScreen::TrackLevelStart(bool isResumed, std::size_t wordCount) {
  // Kept for OnLevelWon, which reports the opposite: whether the level was played in one go.
  _isResumed = isResumed;
  _trackingManager->LevelStart(_level, _level, isResumed, false, static_cast<int>(wordCount));
}

void ListModeScreen::OnGameTransitionInComplete() {
  IsScreenReady = true;
  OnGameTransitionInCompleteEvent.Raise();
}

// Leaving

bool ListModeScreen::OnBackKey() {
  if (!IsPlaying()) return false;
  SaveLevel();
  return HomeScreenLoader::ReturnHome();
}

// Winning

void ListModeScreen::OnLevelWon(const LevelFigures& figures, std::vector<std::string> words,
                                const Engine::Action& onPaid) {
  IsScreenReady = false;
  // Counts the words before they are moved into the routine below.
  _trackingManager->LevelEnd(_level, _level, figures.TimePlayed, !_isResumed, figures.InvalidCombinations,
                             figures.BonusWords, figures.TotalCombinations, static_cast<int>(words.size()));
  // The reward is looked up as an argument, thus before Complete moves the player on.
  WonLevel::Complete(_level, PlayedMode().RewardOf(_level));
  Veltrane::RunGuarded(onPaid);
  // Without an owner: a screen that comes over the game would end it.
  _levelEnd = Engine::Routines::Get().Start(ShowLevelEndScreen(std::move(words)));
}

// The words are taken by value so that they live in the coroutine's frame; a reference could
// dangle after the first co_yield.
Engine::Routine ListModeScreen::ShowLevelEndScreen(std::vector<std::string> words) {
  co_yield TransitionOut();
  co_yield UIScreenManagerExtension::UntilOnTop(*this);
  WonLevel::Celebrate(*this, _levelEndScreen.Get(), std::move(words), Engine::Tied(this, [this] {
    UIScreenManagerHandler::ResolveUIScreenManager()->Show(&UIScreen());
  }));
  // Hidden only after Celebrate, which opens the level end on the condition that this screen is on
  // top.
  UIScreenManagerHandler::ResolveUIScreenManager()->Hide(&UIScreen(), false, false);
}

// Tutorials

void ListModeScreen::OnStackGameplayTutorialStarted() {
  _isTutorialActive = true;
  ShowTutorialHand();
}

void ListModeScreen::ForceCompleteStackGameplayTutorial() {
  if (!_isTutorialActive) return;
  HideTutorialHand();
  auto* tutorials = Services::Get().Resolve<Veltrane::ITutorialManager>();
  // Completes at most one tutorial per found word. With two names and the first done, the second
  // is completed and the flag drops, since it is the last.
  for (const char* name : _tutorials) {
    if (tutorials->HasCompletedTutorial(name)) continue;
    _isTutorialActive = name != _tutorials.back();  // who finds another word needs no lesson for it
    tutorials->ForceComplete(name);
    return;
  }
}

}  // namespace Zelkin
