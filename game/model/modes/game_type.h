#pragma once

#include <string>

#include "engine/object/type.h"

namespace Zelkin {

/// What kind of game a board belongs to, for tracking and ads.
enum class GameType { NONE = 0, MAIN = 1, EVENT = 2, DAILY_PUZZLE = 3, TRIVIA = 4, CROSSWORD = 5 };
inline void Describe(Engine::EnumBuilder<GameType>& values) {
  using enum GameType;
  values.Values<NONE, MAIN, EVENT, DAILY_PUZZLE, TRIVIA, CROSSWORD>();
}

struct GameTypeUtils {
  /// "daily_puzzle"
  static std::string ToKey(GameType gameType) { return Engine::ToLower(Engine::ToText(gameType)); }
};

}  // namespace Zelkin
