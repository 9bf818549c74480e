#pragma once

#include "game/model/player/player_level_models.h"

namespace Veltrane {
class ICommandQueue;
}

namespace Zelkin {

class GameDataProxy;
class GameModeManager;
class PlayerThemeProvider;
class PlayerTileRewardProvider;

/// The player's progress in one mode. Its changes are saved and sent at once. A level up by a provider pays no reward:
/// won levels go through WonLevel::Complete.
class PlayerModelProvider : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<PlayerModelProvider>& type);

 protected:
  void SaveAndSend();
  /// The end of a level up.
  void UpdateThemeAndSend();

  GameModeManager* _gameModeManager = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;

 private:
  Veltrane::ICommandQueue* _commandQueue = nullptr;
  PlayerThemeProvider* _playerThemeProvider = nullptr;
};

/// Of the mode CROSSED.
class StandardPlayerModelProvider final : public PlayerModelProvider {
 public:
  static void Describe(Engine::TypeBuilder<StandardPlayerModelProvider>& type) { type.Base<PlayerModelProvider>(); }

  Zelkin::PlayerCrossWordModel* PlayerCrossWordModel() const;
  /// Raises no event, and the saved board stays.
  void CrossWordLevelUp();
  void OnLevelProgressChange(bool /*syncServer*/) {}  // the board saves itself
};

/// What the two stack modes share.
class PlayerStackModelProvider : public PlayerModelProvider {
 public:
  static void Describe(Engine::TypeBuilder<PlayerStackModelProvider>& type) { type.Base<PlayerModelProvider>(); }

  virtual PlayerStackModel* WordStackModel() const = 0;
  void WordStackLevelUp();
  void OnStackLevelProgressChange(WSLevelProgressDataModel levelProgressDataModel);
};

class PlayerWordStackModelProvider final : public PlayerStackModelProvider {
 public:
  static void Describe(Engine::TypeBuilder<PlayerWordStackModelProvider>& type);

  PlayerWordStackModel* WordStackModel() const override;
  /// Equips the tile skin that the last level unlocked.
  void UpdateTile();

 private:
  PlayerTileRewardProvider* _playerTileProvider = nullptr;
};

class PlayerWordStackCrossedModelProvider final : public PlayerStackModelProvider {
 public:
  static void Describe(Engine::TypeBuilder<PlayerWordStackCrossedModelProvider>& type) {
    type.Base<PlayerStackModelProvider>();
  }
  PlayerWordStackCrossedModel* WordStackModel() const override;
};

class PlayerWordSearchModelProvider final : public PlayerModelProvider {
 public:
  static void Describe(Engine::TypeBuilder<PlayerWordSearchModelProvider>& type) { type.Base<PlayerModelProvider>(); }

  PlayerWordSearchModel* WordSearchModel() const;
  void WordSearchLevelUp();
  /// Without `syncServer` it is saved and sent with the next timed sync.
  void OnSearchLevelProgressChange(WSRLevelProgressDataModel levelProgressDataModel, bool syncServer);
};

}  // namespace Zelkin
