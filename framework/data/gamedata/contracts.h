#pragma once

#include "framework/data/attr/attr.h"

namespace google::protobuf {
class Any;
}

namespace Veltrane {

enum class GameDataParseResult {
  Success = 0,
  ParseError = 1,
  GameConfigRollback = 2  // only an older configuration is there than the player has played with: a login must bring it
};

/// How the login hands over the game data that the backend sent, or says that there is none.
class IGameDataLoader {
 public:
  virtual ~IGameDataLoader() = default;
  virtual GameDataParseResult LoadRemote(const google::protobuf::Any& data) = 0;
  virtual GameDataParseResult LoadLocal() = 0;
};

/// A feature that has game data of its own in that payload. Bound under this interface, it is called after each load;
/// the first that reports no success ends it.
class IGameDataLoadComponent {
 public:
  virtual ~IGameDataLoadComponent() = default;
  virtual GameDataParseResult LoadRemote(const Attr& data) = 0;
  virtual GameDataParseResult LoadLocal() = 0;
};

}  // namespace Veltrane
