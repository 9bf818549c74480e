/*
 * Lists the values of the mode and theme enums for the engine and builds configuration keys from
 * the pair that is played.
 */
#include "game/model/config/game_mode_data.h"

namespace Zelkin {

void Describe(Engine::EnumBuilder<GameMode>& values) {
  using enum GameMode;
  // COUNT is listed like a mode, so code that walks the listed values has to reckon with it.
  values.Values<STACKS, CROSSED, SEARCH, UNCROSSED, TRIVIA, CROSSWORD_CROSSED, QUARRICK, STACKS_CROSSED,
                VESSEN_THEME_WHEEL, VESSEN_THEME_HINT_WHEEL, COUNT>();
}

void Describe(Engine::EnumBuilder<ThemeMode>& values) {
  using enum ThemeMode;
  values.Values<PALLOMAR, QUILLET, KENNAWAY, ORVALE, COOKING, SPIRITUAL, COUNTRY, ADULT_BOOK, ADULT_BOOK_18,
                RUSTIC_WOOD, SCHOOL, WOODY_WOOD, THEME_COUNT>();
}

void GameModeData::Describe(Engine::TypeBuilder<GameModeData>& type) {
  type.Field("Mode", &GameModeData::Mode).Field("Theme", &GameModeData::Theme);
}

std::string GameModeData::Key(std::string_view pattern) const {
  // {0} is the mode and {1} the theme. A pattern may use just one of them, as
  // "{0}-theme-modifications" does.
  return Engine::Format(pattern, Engine::ToText(Mode), Engine::ToText(Theme));
}

}  // namespace Zelkin
