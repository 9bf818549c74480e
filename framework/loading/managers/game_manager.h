#pragma once

#include <memory>

#include "engine/frame/task.h"

namespace Veltrane {

class BaseGameConfig;
class BaseGameModel;

/// A service that needs the configuration and the player's model before the game begins. Bind it under this interface;
/// the loading sequence calls all managers in binding order and waits for each.
///
/// When loading is retried, the first two methods are called again without a cleanup in between.
class IGameManager {
 public:
  virtual ~IGameManager() = default;
  virtual Engine::Task<> OnGameDataLoaded(std::shared_ptr<BaseGameConfig> config,
                                          std::shared_ptr<BaseGameModel> model) = 0;
  /// Called after every manager's OnGameDataLoaded.
  virtual Engine::Task<> OnAllManagersLoaded() = 0;
  /// The game restarts: drop what was derived from the data.
  virtual void OnGameDataCleanup() = 0;
};

}  // namespace Veltrane
