/*
 * Converts names to UTF-16 for the Markov chain, which then links 16-bit units instead of UTF-8
 * bytes, and converts each result back.
 */
#include "framework/social/names/player_name_generators.h"

#include "engine/object/text.h"

namespace Veltrane {

namespace {

std::vector<std::u16string> AsPhrases(const std::vector<std::string>& names) {
  std::vector<std::u16string> phrases;
  for (const std::string& name : names) phrases.push_back(Engine::ToUtf16(name));
  return phrases;
}

}  // namespace

// With order 1 a unit depends only on the one before it. After "Ana" and "Ann", an n may lead to
// a, n or the end, so "An" and "Anna" can come out.
MarkovPlayerNameGenerator::MarkovPlayerNameGenerator(const std::vector<std::string>& names)
    : MarkovGenerator(MarkovStrategy<std::u16string, char16_t>(1), AsPhrases(names)) {}

std::optional<std::string> MarkovPlayerNameGenerator::Generate() {
  const auto phrase = MarkovGenerator::Generate();
  // Null means that MaxTries walks gave no valid name.
  return phrase ? std::optional(Engine::ToUtf8(*phrase)) : std::nullopt;
}

}  // namespace Veltrane
