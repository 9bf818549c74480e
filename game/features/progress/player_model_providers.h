#pragma once

#include "game/model/player/player_level_models.h"

namespace Veltrane {
class ICommandQueue;
}

namespace Zelkin {

class GameDataProxy;
class GameModeManager;
class PlayerTileRewardProvider;

/// The player's progress in one mode. Its changes are saved and sent at once.
class PlayerModelProvider : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<PlayerModelProvider>& type);

 protected:
  void SaveAndSend();

  GameModeManager* _gameModeManager = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;

 private:
  Veltrane::ICommandQueue* _commandQueue = nullptr;
};

/// What the two stack modes share.
class PlayerStackModelProvider : public PlayerModelProvider {
 public:
  static void Describe(Engine::TypeBuilder<PlayerStackModelProvider>& type) { type.Base<PlayerModelProvider>(); }

  virtual PlayerStackModel* WordStackModel() const = 0;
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
  /// Without `syncServer` it is saved and sent with the next timed sync.
  void OnSearchLevelProgressChange(WSRLevelProgressDataModel levelProgressDataModel, bool syncServer);
};

}  // namespace Zelkin
