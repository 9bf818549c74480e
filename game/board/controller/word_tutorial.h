#pragma once

#include <string>

#include "engine/object/event.h"

namespace Zelkin {

enum class GameMode;

/// The tutorials that teach the first words of a board. During a step only the input's tutorial word counts.
class WordTutorial final : public Engine::Object {
 public:
  static constexpr const char* CreateTheWordTutName = "UncrossedTutorial";

  bool IsTutorialActive = false, IsTutorialWOrd_Step01_Active = false, IsTutorialWOrd_Step02_Active = false;
  bool IsInStep() const { return IsTutorialWOrd_Step01_Active || IsTutorialWOrd_Step02_Active; }

  /// Begins the step whose tutorial is not completed yet.
  void StartWordTutorial();
  void EndWordTutorial();
  /// After a found word.
  void ForceCompleteTutorial(GameMode mode, const std::string& word, const std::string& taughtWord);

  // The overlay
  void EnableTutUI();
  void DisableTutUI();
  Engine::Event<> OnDisableTutUI;
};

}  // namespace Zelkin
