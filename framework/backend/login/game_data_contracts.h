#pragma once

#include "framework/data/attr/attr.h"

namespace google::protobuf {
class Any;
}

namespace Veltrane {

enum class GameDataParseResult {
  Success = 0,
  ParseError = 1,
  GameConfigRollback = 2  // the available configuration is older than the last one played; a login must update it
};

/// Called by the login with the backend's game data (LoadRemote), or without any (LoadLocal).
class IGameDataLoader {
 public:
  virtual ~IGameDataLoader() = default;
  virtual GameDataParseResult LoadRemote(const google::protobuf::Any& data) = 0;
  virtual GameDataParseResult LoadLocal() = 0;
  /// The user whose saved game is to be played where no backend knows the player: this one, unless another has come
  /// further.
  virtual std::uint64_t FindPlayer(std::uint64_t userId) = 0;
  /// Lets LoadLocal take a configuration older than the one last played with.
  virtual void AllowConfigRollback(bool allow) = 0;
};

/// A feature with its own game data in that payload. Services bound under this interface are called after each load,
/// until one fails.
class IGameDataLoadComponent {
 public:
  virtual ~IGameDataLoadComponent() = default;
  virtual GameDataParseResult LoadRemote(const Attr& data) = 0;
  virtual GameDataParseResult LoadLocal() = 0;
};

}  // namespace Veltrane
