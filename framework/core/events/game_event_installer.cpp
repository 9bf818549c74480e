/*
 * Binds the event groups and a single dispatcher, then resolves that dispatcher at initialization.
 * The installer binds itself as IInitializable so that its own Initialize gets called.
 */
#include "framework/core/events/game_event_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/core/events/game_event_dispatcher.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void GameEventInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("eventsGroups", &SettingsData::EventsGroups);
}

void GameEventInstaller::Describe(Engine::TypeBuilder<GameEventInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Core"}).Field("settings", &GameEventInstaller::Settings);
}

void GameEventInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  for (const auto& group : Settings.EventsGroups) {
    if (group) {
      // Each group gets its own binding under the same interface, and a null entry costs only a
      // warning.
      Bind<IGameEventsGroup>(container).ToInstance(group);
    } else {
      LogW("GameEventInstaller", "Ignoring null EventGroups entry");
    }
  }
  Bind<GameEventDispatcher>(container).ToSingle<GameEventDispatcher>();
  // A lookup, so the interface and the concrete class lead to the same dispatcher.
  Bind<IGameEventDispatcher>(container).ToLookup<GameEventDispatcher>();
}

void GameEventInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IGameEventDispatcher>(container);
}

}  // namespace Veltrane
