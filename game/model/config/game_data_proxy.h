#pragma once

#include "game/model/config/game_config.h"
#include "game/model/player/player_video_ads_data.h"

namespace Veltrane {
class GameDataLoader;
}

namespace Zelkin {

class GameModel;

class IGameModelProvider {
 public:
  virtual ~IGameModelProvider() = default;
  virtual GameModel* Model() const = 0;
};

class IGameConfigProvider {
 public:
  virtual ~IGameConfigProvider() = default;
  virtual GameConfig* Config() const = 0;
};

/// The game's way to its configuration and to the player's model. Each load replaces both, so ask every time.
/// They are null before the first load and while the game restarts.
class GameDataProxy final : public Engine::Object,
                            public IGameModelProvider,
                            public IGameConfigProvider,
                            public IPlayerVideoAdsDataProvider {
 public:
  static void Describe(Engine::TypeBuilder<GameDataProxy>& type);

  GameConfig* Config() const override;
  GameModel* Model() const override;
  Zelkin::PlayerVideoAdsData* PlayerVideoAdsData() const override;
  /// Has the player saved at the end of this frame: after each step that must survive a kill.
  void Save();

 private:
  Veltrane::GameDataLoader* _gameDataLoader = nullptr;
};

}  // namespace Zelkin
