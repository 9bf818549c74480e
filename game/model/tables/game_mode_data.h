#pragma once

#include <string>
#include <string_view>

#include "engine/object/type.h"

namespace Zelkin {

/// Stored by number.
enum class GameMode {
  STACKS = 0,
  CROSSED = 1,
  SEARCH = 2,
  UNCROSSED = 3,
  TRIVIA = 4,
  CROSSWORD_CROSSED = 5,
  QUARRICK = 6,
  STACKS_CROSSED = 7,
  VESSEN_THEME_WHEEL = 8,
  VESSEN_THEME_HINT_WHEEL = 9,
  COUNT = 10
};
/// With a line for the player on each.
void Describe(Engine::EnumBuilder<GameMode>& values);

/// Stored by number: a player's progress is kept per theme.
enum class ThemeMode {
  PALLOMAR = 0,
  QUILLET = 1,
  KENNAWAY = 2,
  ORVALE = 3,
  COOKING = 4,
  SPIRITUAL = 5,
  COUNTRY = 6,
  ADULT_BOOK = 7,
  ADULT_BOOK_18 = 8,
  RUSTIC_WOOD = 9,
  SCHOOL = 10,
  WOODY_WOOD = 11,
  THEME_COUNT = 12
};
void Describe(Engine::EnumBuilder<ThemeMode>& values);

/// What this run of the program plays.
struct GameModeData {
  static void Describe(Engine::TypeBuilder<GameModeData>& type);

  GameMode Mode = GameMode::CROSSWORD_CROSSED;
  ThemeMode Theme = ThemeMode::PALLOMAR;

  /// A configuration key with the name of the mode for {0} and that of the theme for {1}.
  std::string Key(std::string_view pattern) const;
};

}  // namespace Zelkin
