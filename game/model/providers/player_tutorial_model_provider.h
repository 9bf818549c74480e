/*
 * Hands out a pointer to the tutorial record inside the player's game model, asking the data proxy
 * again on each call.
 */
#pragma once

#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

/// Gives the tutorial manager its record in the player model.
class PlayerTutorialModelProvider final : public Engine::Object, public Veltrane::ITutorialManagerModelSource {
 public:
  static void Describe(Engine::TypeBuilder<PlayerTutorialModelProvider>& type) {
    type.Required(&PlayerTutorialModelProvider::_gameDataProxy);
  }

  Veltrane::ITutorialManagerModel* TutorialManagerModel() override {
    GameModel* model = _gameDataProxy->Model();
    // The record is part of the model, so the pointer must not be kept beyond the model's life.
    // Null while there is no model.
    return model ? &model->PlayerTutorialModel : nullptr;
  }

 private:
  GameDataProxy* _gameDataProxy = nullptr;
};

}  // namespace Zelkin
