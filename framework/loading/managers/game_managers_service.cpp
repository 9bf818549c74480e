/*
 * Passes the loaded configuration and model to the game managers, one after another, and tells
 * them to drop both when the game restarts. _dataLoaded links the two halves: it is set at the end
 * of OnGameDataAvailable and cleared by OnGameWillRestart.
 */
#include "framework/loading/managers/game_managers_service.h"

#include "framework/gamedata/game_data_loader.h"
#include "framework/util/log/guarded.h"
#include "framework/util/update/fire_and_forget.h"

namespace Veltrane {

void GameManagersService::Describe(Engine::TypeBuilder<GameManagersService>& type) {
  type.Required(&GameManagersService::_dataLoader);
}

bool GameManagersService::IsGameDataAvailable() const {
  return _dataLoader->GameConfig && _dataLoader->GameModel;
}

void GameManagersService::Initialize(std::vector<IGameManager*> managers) {
  _managers = std::move(managers);
  // Covers managers that arrive after the data. Nobody awaits this task, hence FireAndForget.
  if (IsGameDataAvailable()) FireAndForget(OnGameDataAvailable());
}

Engine::Task<> GameManagersService::OnGameDataAvailable() {
  const auto requireData = [this] {  // a restart may drop it while a manager is awaited
    if (!IsGameDataAvailable()) throw std::logic_error("There is no game data for the game managers");
  };
  // A copy, because Initialize may replace the list while a manager is awaited.
  const std::vector<IGameManager*> managers = _managers;
  for (IGameManager* manager : managers) {
    requireData();
    const Engine::Task<> loaded = manager->OnGameDataLoaded(_dataLoader->GameConfig, _dataLoader->GameModel);
    co_await loaded;
  }
  // A second round, so that here a manager can count on the others having their data.
  for (IGameManager* manager : managers) {
    requireData();
    co_await manager->OnAllManagersLoaded();
  }
  _dataLoaded = true;
}

void GameManagersService::OnGameWillRestart() {
  // Clearing the flag at once means that a second restart without new data in between cleans
  // nothing twice.
  if (!std::exchange(_dataLoaded, false)) return;
  // One failure must not leave the others with pointers into the old data.
  for (IGameManager* manager : _managers) RunGuarded([&] { manager->OnGameDataCleanup(); });
}

}  // namespace Veltrane
