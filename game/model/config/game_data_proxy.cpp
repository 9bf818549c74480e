/*
 * Hands out the loader's current configuration and player model as the game's own types, and
 * passes save requests on to the loader.
 */
#include "game/model/config/game_data_proxy.h"

#include "framework/gamedata/game_data_loader.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

void GameDataProxy::Describe(Engine::TypeBuilder<GameDataProxy>& type) {
  type.Required(&GameDataProxy::_gameDataLoader);
}

GameConfig* GameDataProxy::Config() const {
  // The cast gives null when nothing is loaded and also when the loaded object is of another type.
  return dynamic_cast<GameConfig*>(_gameDataLoader->GameConfig.get());
}

GameModel* GameDataProxy::Model() const {
  return dynamic_cast<GameModel*>(_gameDataLoader->GameModel.get());
}

void GameDataProxy::Save() {
  _gameDataLoader->RequestSave();
}

PlayerVideoAdsData* GameDataProxy::PlayerVideoAdsData() const {
  GameModel* model = Model();
  // This points into the model, so it must not outlive the model.
  return model ? &model->PlayerVideoAdsData : nullptr;
}

}  // namespace Zelkin
