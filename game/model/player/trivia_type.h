/*
 * Numbers the types of trivia questions, which pick a question pool together with the difficulty,
 * and lists them for the engine.
 */
#pragma once

#include "engine/object/type.h"

namespace Zelkin {

/// The kinds of trivia questions.
enum class TriviaType {
  NORMAL = 0,
  IDENTIFY_PICTURE = 1,
  FILL_THE_GAPS = 2,
  FIND_WORD_COMMON = 3,
  FIX_MISSPELLED_WORD = 4
};
inline void Describe(Engine::EnumBuilder<TriviaType>& values) {
  using enum TriviaType;
  // This list is kept by hand, so a new enumerator has to be added here too.
  values.Values<NORMAL, IDENTIFY_PICTURE, FILL_THE_GAPS, FIND_WORD_COMMON, FIX_MISSPELLED_WORD>();
}

}  // namespace Zelkin
