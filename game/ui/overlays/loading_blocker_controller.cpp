/*
 * Pushes a blocking screen and closes it again when Finish is called or the time runs out,
 * whichever comes first. Closing needs both a screen that has shown and a call to Finish, so two
 * flags record these, and the later of the two events does the closing.
 */
#include "game/ui/overlays/loading_blocker_controller.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"

namespace Zelkin {

using Veltrane::UIScreen;

void LoadingBlockerController::StartLoading(Engine::Callback<void(LoadingBlockerController&)> onCreated,
                                            float timeOut) {
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      UIScreen::Load("Screens/LoadingBlocker"), true, [onCreated, timeOut](UIScreen& screen) {
        LoadingBlockerController& blocker = screen.Host().Need<LoadingBlockerController>();
        blocker._timeOut = timeOut;
        // The caller may call Finish even here; if the screen has not shown yet, the closing waits
        // for OnScreenShow.
        onCreated(blocker);
      });
}

void LoadingBlockerController::OnAwake() {
  Host().Need<UIScreen>().Show += Engine::Method<&LoadingBlockerController::OnScreenShow>(this);
}

void LoadingBlockerController::OnScreenShow(UIScreen&) {
  _wasShown = true;
  // Finished before it showed: it closes at once and no timer is started.
  if (_finished) return Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
  StartCoroutine(TimeOut());
}

Engine::Routine LoadingBlockerController::TimeOut() {
  co_yield Engine::Routine::Seconds{_timeOut};
  Finish();
}

void LoadingBlockerController::Finish() {
  // The exchange has to come first: it records the call even when the screen has not shown yet,
  // and makes a second call, such as the one from TimeOut, return here.
  if (std::exchange(_finished, true) || !_wasShown) return;
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

}  // namespace Zelkin
