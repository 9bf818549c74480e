/*
 * Tells the engine the values of the two enumerations and the fields that hold the current choice,
 * and builds configuration keys from that choice.
 */
#include "game/model/tables/game_mode_data.h"

namespace Zelkin {

// Each value is named explicitly, so the order here need not follow the stored numbers. A new mode
// needs its own line here. COUNT has none, being the number of modes and not a mode.
void Describe(Engine::EnumBuilder<GameMode>& values) {
  using enum GameMode;
  values.Value<CROSSWORD_CROSSED>("crosswords with clues, spelled on a wheel of letters (the default)")
      .Value<VESSEN_THEME_WHEEL>("crosswords whose clues share a theme")
      .Value<VESSEN_THEME_HINT_WHEEL>("crosswords whose clues are phrases with a gap")
      .Value<QUARRICK>("clues and pictures, answered on a keyboard")
      .Value<CROSSED>("crosswords without clues")
      .Value<UNCROSSED>("rows of words from one wheel")
      .Value<SEARCH>("word searches")
      .Value<STACKS>("words in a heap of letters that falls as they go")
      .Value<STACKS_CROSSED>("heaps whose words fill a crossword")
      .Value<TRIVIA>("questions against the clock, and a wheel of prizes");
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
  // The names go into the key, so renaming a mode or theme means renaming its keys too. A pattern
  // without {1} gives the same key for all themes of a mode.
  return Engine::Format(pattern, Engine::ToText(Mode), Engine::ToText(Theme));
}

}  // namespace Zelkin
