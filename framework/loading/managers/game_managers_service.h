#pragma once

#include <vector>

#include "framework/core/appevents/app_event_listeners.h"
#include "framework/loading/managers/game_manager.h"

namespace Veltrane {

class GameDataLoader;

class IGameManagersService {
 public:
  virtual ~IGameManagersService() = default;
  /// Replaces the managers. If the game data is already loaded, they receive it now.
  virtual void Initialize(std::vector<IGameManager*> managers) = 0;
  /// Calls OnGameDataLoaded on every manager, then OnAllManagersLoaded. Stops at the first failure.
  virtual Engine::Task<> OnGameDataAvailable() = 0;
};

class GameManagersService final : public Engine::Object, public IGameManagersService, public IGameWillRestartListener {
 public:
  static void Describe(Engine::TypeBuilder<GameManagersService>& type);

  bool IsGameDataAvailable() const;
  void Initialize(std::vector<IGameManager*> managers) override;
  Engine::Task<> OnGameDataAvailable() override;

  int GameWillRestartPriority() const override { return 0; }
  void OnGameWillRestart() override;

 private:
  GameDataLoader* _dataLoader = nullptr;
  std::vector<IGameManager*> _managers;
  bool _dataLoaded = false;
};

}  // namespace Veltrane
