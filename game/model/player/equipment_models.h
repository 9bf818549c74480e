#pragma once

#include <string>

#include "engine/object/type.h"

namespace Zelkin {

/// The background that was unlocked last. Screens derive theirs from the level instead.
struct PlayerThemeModel {
  static void Describe(Engine::TypeBuilder<PlayerThemeModel>& type) {
    type.Field("ThemeId", &PlayerThemeModel::ThemeId);
  }
  std::string ThemeId;
};

/// The equipped tile skin; empty until the first board sets "1".
struct PlayerTileRewardModel {
  static void Describe(Engine::TypeBuilder<PlayerTileRewardModel>& type) {
    type.Field("TileId", &PlayerTileRewardModel::TileId);
  }
  std::string TileId;
};

}  // namespace Zelkin
