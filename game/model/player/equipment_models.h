#pragma once

#include <string>

#include "engine/object/type.h"

namespace Zelkin {

/// The background that the player has equipped; an empty id until the first one unlocks.
struct PlayerThemeModel {
  static void Describe(Engine::TypeBuilder<PlayerThemeModel>& type) {
    type.Field("ThemeId", &PlayerThemeModel::ThemeId);
  }
  std::string ThemeId;
};

/// The same for the tile skin.
struct PlayerTileRewardModel {
  static void Describe(Engine::TypeBuilder<PlayerTileRewardModel>& type) {
    type.Field("TileId", &PlayerTileRewardModel::TileId);
  }
  std::string TileId;
};

}  // namespace Zelkin
