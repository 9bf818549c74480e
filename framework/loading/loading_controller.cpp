/*
 * Connects the loading manager to the loading screen. OnStart subscribes to the manager's events
 * and then starts a coroutine that waits one frame before loading begins. Progress and messages go
 * on to the progress bar, and the final event hides the screen. OnDestroy undoes the
 * subscriptions.
 */
#include "framework/loading/loading_controller.h"

#include "framework/core/services/services.h"

namespace Veltrane {

using Engine::Method;

void LoadingController::Describe(Engine::TypeBuilder<LoadingController>& type) {
  type.Base<Engine::Component>().Field("loadingProgressBar", &LoadingController::_loadingProgressBar);
}

void LoadingController::OnStart() {
  AllOperationsLoaded = false;
  LoadingManager = Services::Get().Resolve<ILoadingManager>();
  // Subscribe before loading starts, or the first progress and message events could be missed.
  LoadingManager->ProgressChangedEvent() += Method<&LoadingController::LoadingManagerOnProgressChangedEvent>(this);
  LoadingManager->MessageChangedEvent() += Method<&LoadingController::LoadingManagerOnMessageChangedEvent>(this);
  LoadingManager->AllOperationsLoadedEvent() +=
      Method<&LoadingController::LoadingManagerOnAllOperationsLoadedEvent>(this);
  StartCoroutine(StartOnceDrawn());
}

Engine::Routine LoadingController::StartOnceDrawn() {
  co_yield Engine::Routine::EndOfFrame{};  // draw before the first steps block on the disk
  LoadingManager->StartLoading();
}

void LoadingController::OnDestroy() {
  // The manager is only set in OnStart, so it is empty if this object is destroyed before that.
  if (!LoadingManager) return;
  LoadingManager->ProgressChangedEvent() -= Method<&LoadingController::LoadingManagerOnProgressChangedEvent>(this);
  LoadingManager->MessageChangedEvent() -= Method<&LoadingController::LoadingManagerOnMessageChangedEvent>(this);
  LoadingManager->AllOperationsLoadedEvent() -=
      Method<&LoadingController::LoadingManagerOnAllOperationsLoadedEvent>(this);
}

void LoadingController::LoadingManagerOnProgressChangedEvent(float progress) {
  // The bar is optional; loading goes on without one.
  if (_loadingProgressBar) _loadingProgressBar->SetPercent(progress);
}

void LoadingController::LoadingManagerOnMessageChangedEvent(const std::string& message) {
  if (_loadingProgressBar) _loadingProgressBar->SetMessage(message);
}

void LoadingController::LoadingManagerOnAllOperationsLoadedEvent() {
  // Set before the object is deactivated, so code that reacts to the deactivation already sees
  // loading as complete.
  AllOperationsLoaded = true;
  Host().SetActive(false);
}

}  // namespace Veltrane
