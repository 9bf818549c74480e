/*
 * Leads the game managers through loading and cleanup of the game data. Initialize stores them
 * and, if the data is there, starts an asynchronous load; OnGameWillRestart undoes a completed
 * one.
 */
#include "framework/core/managers/game_managers_service.h"

#include "framework/core/base/log.h"
#include "framework/data/gamedata/game_data_loader.h"

namespace Veltrane {

void GameManagersService::Describe(Engine::TypeBuilder<GameManagersService>& type) {
  type.Required(&GameManagersService::_dataLoader);
}

bool GameManagersService::IsGameDataAvailable() const {
  return _dataLoader->GameConfig && _dataLoader->GameModel;
}

void GameManagersService::Initialize(std::vector<IGameManager*> managers) {
  _managers = std::move(managers);
  if (!IsGameDataAvailable()) return;
  // Nobody awaits this task, so its failure has to be logged here.
  OnGameDataAvailable().OnCompleted([](const Engine::Task<>& task) {
    if (task.Status() == Engine::TaskStatus::Failed) LogX(task.Failure());
  });
}

Engine::Task<> GameManagersService::OnGameDataAvailable() {
  const auto requireData = [this] {  // a restart may drop it while a manager is awaited
    if (!IsGameDataAvailable()) throw std::logic_error("There is no game data for the game managers");
  };
  // A copy, because Initialize could replace _managers while a manager is awaited.
  const std::vector<IGameManager*> managers = _managers;
  for (IGameManager* manager : managers) {
    requireData();
    const Engine::Task<> loaded = manager->OnGameDataLoaded(_dataLoader->GameConfig, _dataLoader->GameModel);
    co_await loaded;
  }
  // A second pass, so that each manager can count on all the others having loaded.
  for (IGameManager* manager : managers) {
    requireData();
    co_await manager->OnAllManagersLoaded();
  }
  _dataLoaded = true;
}

void GameManagersService::OnGameWillRestart() {
  // Clears the flag as it tests it: a repeated call does nothing until another load completes.
  if (!std::exchange(_dataLoaded, false)) return;
  for (IGameManager* manager : _managers) {
    try {
      manager->OnGameDataCleanup();
    } catch (...) {  // the others must not keep pointers into data that is about to go
      LogX(std::current_exception());
    }
  }
}

}  // namespace Veltrane
