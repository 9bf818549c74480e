/*
 * Writes the free memory to the crash log whenever one of the application's events fires. Register
 * subscribes to the events and Unregister takes the same handlers off again; both do nothing
 * without _appEvents. The handlers end in LogFreeMemory, which differs between them only by the
 * label.
 */
#include "framework/vendors/crashlytics/firebase_crashlytics_events.h"

#include "engine/object/text.h"
#include "framework/platform/hardware/memory_info.h"
#include "framework/vendors/crashlytics/contracts.h"

namespace Veltrane {

void FirebaseCrashlyticsEvents::Describe(Engine::TypeBuilder<FirebaseCrashlyticsEvents>& type) {
  type.Required(&FirebaseCrashlyticsEvents::_crashlytics)
      .Optional(&FirebaseCrashlyticsEvents::_appEvents)
      .Required(&FirebaseCrashlyticsEvents::_memoryInfo);
}

void FirebaseCrashlyticsEvents::Register() {
  if (!_appEvents) return;
  // The handler keeps the bare pointer id, so pass string literals, which outlive it.
  const auto listen = [this](IAppEvents::Handler& event, const char* id) {
    const Engine::Action handler = Engine::Tied(this, [this, id] { LogFreeMemory(id); });
    event.Add(0, handler);
    // A lambda cannot be built a second time to match the first, so the handler is kept with its
    // event for Unregister.
    _handlers.emplace_back(&event, handler);
  };
  listen(_appEvents->WillGoBackground(), "WillGoBackground");
  listen(_appEvents->WasOnBackground(), "WasOnBackground");
  listen(_appEvents->GameWasLoaded(), "GameWasLoaded");
  listen(_appEvents->MainTutorialFinished(), "MainTutorialFinished");
  listen(_appEvents->GameWillRestart(), "GameWillRestart");
  listen(_appEvents->ReceivedMemoryWarning(), "ReceivedMemoryWarning");
  listen(_appEvents->ApplicationQuit(), "ApplicationQuit");
  _appEvents->AfterGameWasLoaded().Add(0, Engine::Method<&FirebaseCrashlyticsEvents::OnAfterGameWasLoaded>(this));
  _appEvents->ReceivedAppSource().Add(0, Engine::Method<&FirebaseCrashlyticsEvents::OnReceivedAppSource>(this));
}

void FirebaseCrashlyticsEvents::Unregister() {
  if (!_appEvents) return;
  // The list is emptied before the loop, so a second Unregister finds no handler here to remove.
  for (const auto& [event, handler] : std::exchange(_handlers, {})) event->Remove(handler);
  _appEvents->AfterGameWasLoaded().Remove(Engine::Method<&FirebaseCrashlyticsEvents::OnAfterGameWasLoaded>(this));
  _appEvents->ReceivedAppSource().Remove(Engine::Method<&FirebaseCrashlyticsEvents::OnReceivedAppSource>(this));
}

void FirebaseCrashlyticsEvents::LogFreeMemory(const std::string& id) {
  const auto free = static_cast<std::int64_t>(_memoryInfo->FreeMemory());
  // The label comes first, as in "[WillGoBackground] Free Memory " and then the readable size.
  _crashlytics->Log(Engine::Format("[{0}] Free Memory {1}", id, MemoryInfoHelper::GetBytesReadable(free)));
}

Engine::Routine FirebaseCrashlyticsEvents::OnAfterGameWasLoaded() {
  LogFreeMemory("AfterGameWasLoaded");
  // Nothing is awaited; co_return is what makes this a coroutine, as its Routine result requires.
  co_return;
}

void FirebaseCrashlyticsEvents::OnReceivedAppSource(AppSource source) {
  LogFreeMemory("ReceivedAppSource " + source.ToString());
}

}  // namespace Veltrane
