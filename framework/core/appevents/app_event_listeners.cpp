/*
 * Connects listener objects to the application events. The type of the argument picks the
 * Subscribe overload, and with it one event of IAppEvents; the overload asks the listener for its
 * priority and adds the bound handler method to that event's queue. No overload removes a handler
 * again; AppEvents::Dispose clears the queues.
 */
#include "framework/core/appevents/app_event_listeners.h"

namespace Veltrane {

using Engine::Method;

void AppEventSubscriber::Describe(Engine::TypeBuilder<AppEventSubscriber>& type) {
  // Every Subscribe uses _appEvents without a check, so it must be set before the first listener
  // arrives.
  type.Required(&AppEventSubscriber::_appEvents);
}

void AppEventSubscriber::Subscribe(IWillGoBackgroundListener& listener) {
  // A listener at -25 (AppMoment::SendCommands) runs after the features at 0 and before the
  // sending of events at -100.
  _appEvents->WillGoBackground().Add(listener.WillGoBackgroundPriority(),
                                     Method<&IWillGoBackgroundListener::OnWillGoBackground>(&listener));
}
void AppEventSubscriber::Subscribe(IWasOnBackgroundListener& listener) {
  // BackgroundRestartService handles this event at -100 and may restart the game there, so a
  // listener below that, say at -200, can find the old scene gone.
  _appEvents->WasOnBackground().Add(listener.WasOnBackgroundPriority(),
                                    Method<&IWasOnBackgroundListener::OnWasOnBackground>(&listener));
}
void AppEventSubscriber::Subscribe(IGameWasLoadedListener& listener) {
  _appEvents->GameWasLoaded().Add(listener.GameWasLoadedPriority(),
                                  Method<&IGameWasLoadedListener::OnGameWasLoaded>(&listener));
}
void AppEventSubscriber::Subscribe(IAfterGameWasLoadedListener& listener) {
  // The handler returns a routine, so it goes into the routine queue, which AppEvents runs after
  // the plain GameWasLoaded handlers.
  _appEvents->AfterGameWasLoaded().Add(listener.AfterGameWasLoadedPriority(),
                                       Method<&IAfterGameWasLoadedListener::AfterGameWasLoaded>(&listener));
}
void AppEventSubscriber::Subscribe(IMainTutorialFinishedListener& listener) {
  _appEvents->MainTutorialFinished().Add(listener.MainTutorialFinishedPriority(),
                                         Method<&IMainTutorialFinishedListener::OnMainTutorialFinished>(&listener));
}
void AppEventSubscriber::Subscribe(IGameWillRestartListener& listener) {
  _appEvents->GameWillRestart().Add(listener.GameWillRestartPriority(),
                                    Method<&IGameWillRestartListener::OnGameWillRestart>(&listener));
}
void AppEventSubscriber::Subscribe(IReceivedMemoryWarningListener& listener) {
  _appEvents->ReceivedMemoryWarning().Add(listener.ReceivedMemoryWarningPriority(),
                                          Method<&IReceivedMemoryWarningListener::OnReceivedMemoryWarning>(&listener));
}
void AppEventSubscriber::Subscribe(IReceivedAppSourceListener& listener) {
  _appEvents->ReceivedAppSource().Add(listener.ReceviedAppSourcePriority(),
                                      Method<&IReceivedAppSourceListener::OnReceivedAppSource>(&listener));
}
void AppEventSubscriber::Subscribe(IApplicationQuitListener& listener) {
  _appEvents->ApplicationQuit().Add(listener.ApplicationQuitPriority(),
                                    Method<&IApplicationQuitListener::OnApplicationQuit>(&listener));
}

}  // namespace Veltrane
