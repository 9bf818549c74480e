/*
 * Resolves which mode and which player progress apply at the moment. Both hang on GameModeData in
 * the current configuration: its Mode picks one of the registered modes, and its Theme picks the
 * entry in a dictionary of GameModel. Configuration and player model are fetched from the proxy on
 * each call, so a pointer obtained earlier does not follow a change of either.
 */
#include "game/model/modes/game_mode_manager.h"

#include "framework/core/services/services.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/model/player/player_level_models.h"
#include "game/model/player/trivia_player_model.h"

namespace Zelkin {

namespace {

// The pointer to member lets one function serve all the getters by theme, each of which names its
// own dictionary. Player model and configuration must both be there, or the answer is null.
template <class Model>
Model* ModelByTheme(const GameDataProxy& data, PlayerModelDictionary<Model> GameModel::*dictionary) {
  GameModel* model = data.Model();
  const GameConfig* config = data.Config();
  return model && config ? &(model->*dictionary).ForTheme(config->GameModeData.Theme) : nullptr;
}

}  // namespace

// The methods use the proxy without a check for null, so it has to be required.
void GameModeManager::Describe(Engine::TypeBuilder<GameModeManager>& type) {
  type.Required(&GameModeManager::_gameDataProxy);
}

IGameMode* GameModeManager::GameMode() const {
  const GameConfig* config = Config();
  return config ? _gameModes.at(config->GameModeData.Mode).get() : nullptr;
}

GameConfig* GameModeManager::Config() const {
  return _gameDataProxy->Config();
}

GameModel* GameModeManager::Model() const {
  return _gameDataProxy->Model();
}

bool GameModeManager::IsBoostUnlocked(CommodityType type) const {
  const GameConfig* config = Config();
  const Boost* boost = FindBoost(type);
  // The order matters: configuration and boost are checked before they are used, and with a
  // configuration GameMode() returns a mode or throws, but is not null. With an unlock level of 5
  // the answer is false at level 4 and true from level 5 on, provided the switch is on.
  return config && boost && config->GetBoosterGlobal(config->GameModeData.Key(boost->EnabledKey)).ToBool() &&
         GameMode()->CurrentLevel() >=
             config->GetBoosterGlobal(config->GameModeData.Key(boost->UnlockLevelKey)).ToInt();
}

PlayerWordStackModel* GameModeManager::GetPlayerWordStackModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinWordStackModels);
}

PlayerWordSearchModel* GameModeManager::GetPlayerWordSearchModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinWordSearchModels);
}

PlayerCrossWordModel* GameModeManager::GetPlayerCrossWordModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinCrossWordModels);
}

PlayerUncrossModel* GameModeManager::GetPlayerUncrossWordModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinUncrossWordModels);
}

TriviaPlayerModel* GameModeManager::GetPlayerTriviaModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinTriviaModel);
}

PlayerCrosswordCrossedModel* GameModeManager::GetPlayerCrosswordCrossedModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinCrossWordCrossedModels);
}

// The model type is the same as for the crossed mode but the dictionary is another, so the two
// keep separate progress.
PlayerCrosswordCrossedModel* GameModeManager::GetPlayerCrosswordUncrossedModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinCrossWordUnCrossedModels);
}

PlayerCrosswordCrossedModel* GameModeManager::GetPlayerVessenThemeWheelModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::VessenThemeWheelModels);
}

PlayerCrosswordCrossedModel* GameModeManager::GetPlayerVessenThemeHintWheelModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::VessenThemeHintWheelModels);
}

PlayerWordStackCrossedModel* GameModeManager::GetPlayerWordStackCrossedModelByTheme() const {
  return ModelByTheme(*_gameDataProxy, &GameModel::EnjinWordStackCrossedModels);
}

// Looks the mode up anew on each call; a reference that is kept goes on naming the old mode after
// the configuration switches to another.
IGameMode& PlayedMode() {
  return *Veltrane::Services::Get().Resolve<GameModeManager>()->GameMode();
}

}  // namespace Zelkin
