/*
 * Turns Escape and the top bar's back button into one step back, or into the question whether to
 * quit. The key is polled only between the game-loaded and restart events, which add the manager
 * to the update scheduler and remove it. BackButtonPressed first asks IsRefused, then goes by the
 * height of the screen stack: it asks to quit, lets the top screen decide, returns home or closes
 * the top screen. The game is left only when the player confirms in the popup that CloseApp
 * spawns.
 */
#include "game/ui/navigation/back_button_manager.h"

#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/sound/sounds.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/app_events_extension.h"
#include "framework/tutorial/contracts.h"
#include "framework/ui/overlay/screen_space_overlay_view_controller.h"
#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"
#include "game/model/config/game_data_proxy.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/navigation/home_screen_loader.h"
#include "game/ui/popups/confirmation_popup_controller.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::IUIScreenManager;
using Veltrane::UIScreen;

namespace {
// Any confirmation popup on top counts, not just the one that asks about quitting.
bool IsAsking(const IUIScreenManager& screens) {
  return screens.HasTopScreen() && screens.TopScreen()->Host().GetComponent<ConfirmationPopupController>();
}

/// A tutorial hides while another screen covers its own, and waits for that one to be closed.
bool HasTutorialYielded() {
  // No overlay means that nothing has yielded, so a tutorial running without one still refuses the
  // press.
  const TutorialOverlay* overlay = TutorialOverlay::Current();
  return overlay && !overlay->Host().IsActiveSelf();
}
}  // namespace

void BackButtonManager::Describe(Engine::TypeBuilder<BackButtonManager>& type) {
  type.Required(&BackButtonManager::_tutorialManager)
      .Required(&BackButtonManager::_updateScheduler)
      .Required(&BackButtonManager::_gameDataProxy)
      .Required(&BackButtonManager::AppEvents, &BackButtonManager::SetAppEvents);
}

void BackButtonManager::SetAppEvents(Veltrane::IAppEvents* appEvents) {
  // Unhooks from the former source first, so that setting another one, or the same one again,
  // leaves a single registration per event. Null just detaches.
  if (_appEvents) {
    _appEvents->GameWasLoaded().Remove(Method<&BackButtonManager::OnGameLoaded>(this));
    _appEvents->GameWillRestart().Remove(Method<&BackButtonManager::OnGameWillRestart>(this));
  }
  _appEvents = appEvents;
  if (!_appEvents) return;
  _appEvents->GameWasLoaded().Add(0, Method<&BackButtonManager::OnGameLoaded>(this));
  _appEvents->GameWillRestart().Add(0, Method<&BackButtonManager::OnGameWillRestart>(this));
}

void BackButtonManager::AddLock(const std::string& locker) {
  // A name is held at most once, so one RemoveLock frees it however often it was added.
  if (std::ranges::find(_locks, locker) == _locks.end()) return _locks.push_back(locker);
  LogW("Trying to add the lock [" + locker + "] that already exist");
}

void BackButtonManager::Update() {
  const GameConfig* config = _gameDataProxy->Config();  // null when the game has restarted earlier in this pass
  if (!config || !Engine::Input::Get().KeyPressed("Escape")) return;
  // An alert or the age popup lies over all screens, and waits for its answer.
  if (!Engine::Scenes::Get().FindComponents<Veltrane::ScreenSpaceOverlayViewController>().empty()) return;
  // With the setting off, Escape does not pass through IsRefused: locks and tutorials do not hold
  // back the question, only the checks in CloseApp do.
  if (config->GetGlobal("back_button_enabled").ToBool()) return BackButtonPressed();
  CloseApp();
}

bool BackButtonManager::IsRefused(const IUIScreenManager& screens) const {
  // A tutorial whose overlay is hidden does not refuse, since the screen that covers it has to be
  // closed before it can go on.
  if (_tutorialManager->HasActive() && !HasTutorialYielded()) {
    LogW("BackButton blocked because [TutorialManager] is running a tutorial");
  } else if (!_locks.empty()) {
    std::string lockers;
    // The separator is added only once there is text, so the locks "a" and "b" give "a, b".
    for (const std::string& locker : _locks) lockers += (lockers.empty() ? "" : ", ") + locker;
    LogW("BackButton blocked because it has the following lockers: [" + lockers + "]");
  } else if (IsAsking(screens)) {
    return true;
  } else if (!screens.IsAtRest()) {
    LogW("BackButton blocked because [UIScreenManager] has pending operations");
  } else {
    return false;
  }
  return true;
}

void BackButtonManager::BackButtonPressed() {
  IUIScreenManager* screens = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  if (IsRefused(*screens)) return;
  const int count = screens->StackSize();
  // With home on, only a stack of one leads to the question. With home off a stack of two does as
  // well, as there is no home to return to.
  if (count <= (HomeScreenLoader::IsHomeEnabled() ? 1 : 2)) return CloseApp();
  // Stays true when this method does the closing itself. A handler may return false to keep the
  // close sound from playing.
  bool isHeard = true;
  if (auto* handler = screens->TopScreen()->Host().GetComponent<Veltrane::IBackKeyHandler>()) {
    isHeard = handler->OnBackKey();
  } else if (count == 2) {
    // Reached only with home on, because with home off a count of two has already returned above;
    // ReturnHome therefore does not end in its own question here.
    HomeScreenLoader::ReturnHome();  // only the background would be left
  } else {
    Veltrane::UIScreenManagerExtension::HideTopAndShowNewTopScreen(screens, true, true, true);
  }
  if (isHeard) Engine::Sounds::Get().Play(AudioIds::kBtnClose);
}

void BackButtonManager::CloseApp() {
  const IUIScreenManager* screens = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  // Checked here too, because Escape and ReturnHome can call this without passing through
  // IsRefused.
  if (IsAsking(*screens) || !screens->IsAtRest()) return;  // the question may be on its way
  ConfirmationPopupController::SpawnPopup(Engine::Tied(this, [this](UIScreen& screen) {
    screen.Host()
        .Need<ConfirmationPopupController>()
        .SetTitleAndDescription("exit_game_popup_title", "exit_game_popup_description")
        .SetConfirmationCallback(Method<&BackButtonManager::QuitGame>(this), "exit_game_popup_yes")
        .SetSecondActionConfirmationCallback(nullptr, "exit_game_popup_no")
        .HideCloseButton();
  }));
}

void BackButtonManager::QuitGame() {
  // Dereferences _appEvents, so it must still be set when the player confirms.
  Veltrane::AppEventsExtension::QuitGame(*_appEvents);
}

}  // namespace Zelkin
