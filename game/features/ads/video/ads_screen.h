#pragma once

#include "game/model/modes/game_type.h"

namespace Zelkin {

/// What ads ask of the screen on which a level is played.
class IAdsScreen {
 public:
  virtual ~IAdsScreen() = default;
  virtual GameType PlayedGameType() const = 0;
  /// Whether a button may offer a video now.
  virtual bool OffersVideos() const = 0;
};

}  // namespace Zelkin
