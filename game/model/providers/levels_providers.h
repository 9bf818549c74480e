#pragma once

#include <memory>

#include "game/model/config/game_data_proxy.h"

namespace Zelkin {

class WSCrossedLevelModel;
class WSLevelModel;
class WSRLevelModel;

/// Gives the row of a level, counted from 1. Null for a level that is not there; a table without rows is also logged.
class LevelsProvider : public Engine::Object {
 public:
  template <std::derived_from<LevelsProvider> Provider>
  static void Describe(Engine::TypeBuilder<Provider>& type) {
    type.Required(&LevelsProvider::_gameDataProxy);
  }

 protected:
  GameDataProxy* _gameDataProxy = nullptr;
};

class StackLevelsProvider final : public LevelsProvider {
 public:
  std::shared_ptr<WSLevelModel> GetStackLevel(int level) const;
};

class StackCrossedLevelsProvider final : public LevelsProvider {
 public:
  std::shared_ptr<WSCrossedLevelModel> GetStackLevel(int level) const;
};

class SearchLevelsProvider final : public LevelsProvider {
 public:
  std::shared_ptr<WSRLevelModel> GetSearchLevel(int level) const;
};

}  // namespace Zelkin
