/*
 * Binds the event tracking services into the container according to the settings, and starts the
 * tracker once the container initializes this installer.
 */
#include "framework/backend/events/server_events_installer.h"

#include "framework/backend/events/empty_event_tracker.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void ServerEventsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("autoStart", &SettingsData::AutoStart)
      .Field("sendInterval", &SettingsData::SendInterval)
      .Field("timeout", &SettingsData::Timeout);
}

void ServerEventsInstaller::InstallBindings(IBindingContainer& container) {
  // With the flag off, IEventTracker gets no binding here, yet the lookup below and Initialize
  // still ask for it, so another binding has to supply it.
  if (Settings.UseEmpty) {
    Bind<IEventTracker>(container).ToSingle<EmptyEventTracker>();
  }
  Bind<IDisposable>(container).ToLookup<IEventTracker>();
  Bind<IInitializable>(container).ToInstance(this);
}

void ServerEventsInstaller::Initialize(IResolutionContainer& container) {
  // Without autoStart, someone else has to call Start.
  if (Settings.AutoStart) Resolve<IEventTracker>(container)->Start();
}

}  // namespace Veltrane
