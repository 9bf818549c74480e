/*
 * Binds the game managers service and makes it reachable under its interface and as a restart
 * listener through lookups of the same binding. The installer also binds itself as an
 * IInitializable, so that Initialize can hand over the managers once bindings can be resolved.
 */
#include "framework/loading/managers/game_managers_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/loading/managers/game_managers_service.h"

namespace Veltrane {

void GameManagersInstaller::Describe(Engine::TypeBuilder<GameManagersInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Core"});
}

void GameManagersInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  Bind<GameManagersService>(container).ToSingle<GameManagersService>();
  Bind<IGameManagersService>(container).ToLookup<GameManagersService>();
  Bind<IGameWillRestartListener>(container).ToLookup<GameManagersService>();
}

void GameManagersInstaller::Initialize(IResolutionContainer& container) {
  // The list is resolved here rather than in InstallBindings, where other installers may still
  // have managers to bind.
  Resolve<IGameManagersService>(container)->Initialize(ResolveList<IGameManager>(container));
}

}  // namespace Veltrane
