#include "game/modes/game_mode_manager_installer.h"

#include "framework/core/container/container_extensions.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

void GameModeManagerInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  Veltrane::Bind<Veltrane::IInitializable>(container).ToInstance(this);
  Veltrane::Bind<GameModeManager>(container).ToSingle<GameModeManager>();
}

void GameModeManagerInstaller::Initialize(Veltrane::IResolutionContainer& container) {
  Veltrane::Resolve<GameModeManager>(container);
}

}  // namespace Zelkin
