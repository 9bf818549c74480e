/*
 * Holds the parts of the event hub that do more than forward to one queue: the loading event with
 * its two stages, the clearing of the queues, and the proxy that passes routines on to the runner.
 */
#include "framework/core/appevents/app_events.h"

namespace Veltrane {

void AppEvents::Describe(Engine::TypeBuilder<AppEvents>& type) {
  type.Optional(&AppEvents::Runner, &AppEvents::SetRunner);
}

void AppEvents::TriggerGameWasLoaded() {
  _gameWasLoaded.Run();
  _afterGameWasLoaded.Run();
}

void AppEvents::Dispose() {
  // This list can only hold queues of type PriorityAction<>, so the two of other types are cleared
  // below it. A new event needs its queue added here as well.
  for (auto* actions : {&_gameWasLoaded, &_mainTutorialFinished, &_gameWillRestart, &_willGoBackground,
                        &_wasOnBackground, &_receivedMemoryWarning, &_applicationQuit}) {
    actions->Clear();
  }
  _afterGameWasLoaded.Clear();
  _receivedAppSource.Clear();
}

Engine::Routine AppEvents::CoroutineRunnerProxy::StartCoroutine(Engine::Routine routine) {
  // Runner is read at each call, so one that is set after construction, but before the game has
  // loaded, is still used.
  if (Runner) return Runner->StartCoroutine(std::move(routine));
  LogE("AppEvents", "There is no coroutine runner for what follows the loading of the game");
  return nullptr;
}

void AppEvents::CoroutineRunnerProxy::StopCoroutine(const Engine::Routine& routine) {
  if (Runner) Runner->StopCoroutine(routine);
}

}  // namespace Veltrane
