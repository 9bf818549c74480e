/*
 * Binds the mode registry and fills it in the callback passed with the binding, four modes
 * directly and the others through AddBoardModes. The installer also binds itself as an
 * initializable, and its Initialize resolves the registry.
 */
#include "game/modes/game_mode_manager_installer.h"

#include "framework/core/container/container_extensions.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/modes/board_modes.h"
#include "game/modes/list_modes.h"
#include "game/modes/trivia_mode.h"

namespace Zelkin {

void GameModeManagerInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  Veltrane::Bind<Veltrane::IInitializable>(container).ToInstance(this);
  Veltrane::Bind<GameModeManager>(container).ToSingle<GameModeManager>(
      [](Veltrane::IResolutionContainer&, GameModeManager& modes) {
        using enum GameMode;
        modes.Add<StackMode>(STACKS);
        modes.Add<StackCrossedMode>(STACKS_CROSSED);
        modes.Add<SearchMode>(SEARCH);
        modes.Add<TriviaMode>(TRIVIA);
        AddBoardModes(modes);
      });
}

void GameModeManagerInstaller::Initialize(Veltrane::IResolutionContainer& container) {
  // Resolved only for the effect of resolving; the result is not used.
  Veltrane::Resolve<GameModeManager>(container);
}

}  // namespace Zelkin
