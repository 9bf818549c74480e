#pragma once

#include <string>

#include "engine/object/event.h"

namespace Zelkin {

/// The tutorials that teach the first words of a board, a step each; the mode names them. During a step only the input's
/// tutorial word counts.
class WordTutorial final : public Engine::Object {
 public:
  bool IsTutorialActive = false, IsTutorialWOrd_Step01_Active = false, IsTutorialWOrd_Step02_Active = false;
  bool IsInStep() const { return IsTutorialWOrd_Step01_Active || IsTutorialWOrd_Step02_Active; }

  /// Begins the step whose tutorial is not completed yet.
  void StartWordTutorial();
  void EndWordTutorial();
  /// After a found word.
  void ForceCompleteTutorial(const std::string& word, const std::string& taughtWord);
  static bool HasMoreThanOneStep();

  // The overlay
  void EnableTutUI();
  void DisableTutUI();
  Engine::Event<> OnDisableTutUI;
};

}  // namespace Zelkin
