/*
 * Looks up the player's progress model of a game mode through the game mode manager, changes it in
 * place, then saves the game data and sends the command queue. No model is kept here: each call
 * asks the manager again for the one it works on. Level ups end in UpdateThemeAndSend, while a
 * change of progress within a level goes to SaveAndSend. The stack modes share these steps and
 * differ in the model that their WordStackModel override returns.
 */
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

// The save comes first, so the change is already in the saved game data when the queue goes out.
void PlayerModelProvider::SaveAndSend() {
  _gameDataProxy->Save();
  _commandQueue->Send();
}

// The theme is updated before the save, so that whatever this changes in the game data goes out
// with the level up.
void PlayerModelProvider::UpdateThemeAndSend() {
  _playerThemeProvider->UpdateTheme();
  SaveAndSend();
}

PlayerCrossWordModel* StandardPlayerModelProvider::PlayerCrossWordModel() const {
  return _gameModeManager->GetPlayerCrossWordModelByTheme();
}

void StandardPlayerModelProvider::CrossWordLevelUp() {
  ++PlayerCrossWordModel()->Level;
  UpdateThemeAndSend();
}

void PlayerStackModelProvider::WordStackLevelUp() {
  PlayerStackModel& player = *WordStackModel();
  // LevelUp takes the level to reach, not a step: from level 4 it is called with 5.
  player.LevelUp(player.Level + 1);
  // The stored progress belongs to the level just left and must not be applied to the new one.
  player.OldStackLevelProgress.reset();
  UpdateThemeAndSend();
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
  PlayerWordSearchModel& player = *WordSearchModel();
  player.LevelUp(player.Level + 1);
  player.OldSearchLevelProgress.reset();
  UpdateThemeAndSend();
}

void PlayerWordSearchModelProvider::OnSearchLevelProgressChange(WSRLevelProgressDataModel levelProgressDataModel,
                                                                bool syncServer) {
  WordSearchModel()->OldSearchLevelProgress = std::move(levelProgressDataModel);
  // Without `syncServer` the new progress is only in the model when this returns.
  if (syncServer) SaveAndSend();
}

}  // namespace Zelkin
