#include "game/features/progress/player_model_providers.h"

#include "framework/backend/sync/command_queue.h"
#include "game/features/themes/player_theme_provider.h"
#include "game/features/themes/player_tile_reward_provider.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

void PlayerModelProvider::Describe(Engine::TypeBuilder<PlayerModelProvider>& type) {
  type.Required(&PlayerModelProvider::_gameModeManager)
      .Required(&PlayerModelProvider::_gameDataProxy)
      .Required(&PlayerModelProvider::_commandQueue)
      .Required(&PlayerModelProvider::_playerThemeProvider);
}

void PlayerModelProvider::OnLevelRaised() {
  _playerThemeProvider->UpdateTheme();
  SaveAndSend();
}

void PlayerModelProvider::SaveAndSend() {
  _gameDataProxy->Save();
  _commandQueue->Send();
}

void PlayerStackModelProvider::WordStackLevelUp() {
  PlayerStackModel& model = *WordStackModel();
  model.LevelUp(model.Level + 1);
  model.OldStackLevelProgress.reset();
  OnLevelRaised();
}

void PlayerStackModelProvider::OnStackLevelProgressChange(WSLevelProgressDataModel levelProgressDataModel) {
  WordStackModel()->OldStackLevelProgress = std::move(levelProgressDataModel);
  SaveAndSend();
}

void PlayerWordStackModelProvider::Describe(Engine::TypeBuilder<PlayerWordStackModelProvider>& type) {
  type.Base<PlayerStackModelProvider>().Required(&PlayerWordStackModelProvider::_playerTileProvider);
}

PlayerWordStackModel* PlayerWordStackModelProvider::WordStackModel() const {
  return _gameModeManager->GetPlayerWordStackModelByTheme();
}

void PlayerWordStackModelProvider::UpdateTile() {
  _playerTileProvider->UpdateTile();
  SaveAndSend();
}

PlayerWordStackCrossedModel* PlayerWordStackCrossedModelProvider::WordStackModel() const {
  return _gameModeManager->GetPlayerWordStackCrossedModelByTheme();
}

PlayerWordSearchModel* PlayerWordSearchModelProvider::WordSearchModel() const {
  return _gameModeManager->GetPlayerWordSearchModelByTheme();
}

void PlayerWordSearchModelProvider::WordSearchLevelUp() {
  PlayerWordSearchModel& model = *WordSearchModel();
  model.LevelUp(model.Level + 1);
  model.OldSearchLevelProgress.reset();
  OnLevelRaised();
}

void PlayerWordSearchModelProvider::OnSearchLevelProgressChange(WSRLevelProgressDataModel levelProgressDataModel,
                                                                bool syncServer) {
  WordSearchModel()->OldSearchLevelProgress = std::move(levelProgressDataModel);
  syncServer ? SaveAndSend() : _gameDataProxy->Save();
}

}  // namespace Zelkin
