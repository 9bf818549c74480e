#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/object/asset.h"
#include "engine/object/json.h"
#include "engine/object/ordered_map.h"

namespace Veltrane {

struct PlayerInfoData {
  static void Describe(Engine::TypeBuilder<PlayerInfoData>& type);
  std::uint64_t UserId = 0;  // the model's owner
};

/// A player's whole state, saved and synced as a unit. Only described fields are persisted.
class BaseGameModel : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<BaseGameModel>& type);

  PlayerInfoData& PlayerData() { return _playerData; }

  /// Whether this player has come further. Also called on every model that is read, with a new player's as argument: the
  /// place to migrate older layouts.
  virtual bool IsBetterThan(const BaseGameModel& other) = 0;

  /// Overwrites the fields present in the JSON and keeps the rest. Throws only on invalid JSON. Members that this
  /// version of the game does not know are written back by ToJson: they are the player's, from a newer one.
  void LoadFromJson(std::string_view text);
  std::string ToJson(bool prettyPrint) const;

 private:
  PlayerInfoData _playerData;
  Engine::OrderedMap<std::string, Engine::Json> _unknown;
};

}  // namespace Veltrane
