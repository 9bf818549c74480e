#pragma once

#include "game/model/config/game_data_proxy.h"

namespace Zelkin {

/// The trivia event as a feature: its table in the backend's configuration, and its player.
class TriviaManager final : public Engine::Object {
 public:
  static constexpr const char* ConfigTableName = "feature_trivia";
  static void Describe(Engine::TypeBuilder<TriviaManager>& type) { type.Required(&TriviaManager::_gameDataProxy); }

  GameModel* Model() const { return _gameDataProxy->Model(); }

 private:
  GameDataProxy* _gameDataProxy = nullptr;
};

}  // namespace Zelkin
