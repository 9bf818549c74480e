#pragma once

#include <string>

#include "engine/frame/loop.h"
#include "engine/object/event.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

/// What the letter board of the word stacks tells all views.
struct WSSelectionEvents final : Engine::Object {
  static WSSelectionEvents& Get() { return Engine::Loop::Current().Part<WSSelectionEvents>(); }

  /// The selected letters during a drag. At the release: no letters, what the word turned out to be, and the word.
  Engine::Event<const std::string&, ConnectActionStatus, const std::string&> OnUpdateSelectedLetters;
};

}  // namespace Zelkin
