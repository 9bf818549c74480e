/*
 * Lists the game-data loader's asset and installer classes with the engine.
 */
#include "engine/scene/class_list.h"
#include "framework/data/gamedata/game_data_loader_installer.h"

namespace Veltrane {

void RegisterDataGamedataTypes() {
  Engine::ListClasses<GameDataLoaderAsset, GameDataLoaderInstaller>();
}

}  // namespace Veltrane
