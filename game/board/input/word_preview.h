#pragma once

#include <string>

#include "engine/ui/layout/ui_component.h"

namespace Zelkin {

class BoardContext;

/// Shows the word that a letter input is forming, and reacts to what it turned out to be.
class WordPreview : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<WordPreview>& type) { type.Base<UiComponent>(); }

  /// Called by the input at each level's start.
  virtual void SetBaseBoardController(BoardContext&) {}
  virtual void SetColors(Engine::Color /*baseColor*/, Engine::Color /*textColor*/) {}

  virtual void AddLetter(const std::string& letter) = 0;
  virtual void RemoveLastLetter() = 0;
  virtual void Clear() = 0;

  // For previews with cells
  virtual void AddLetterAtPos(const std::string& /*letter*/, int /*index*/) {}
  virtual void SelectTileAtPos(int /*index*/) {}
  virtual void ClearWrong() {}

  // What the word turned out to be. On today's boards only OnWordFound and OnWordNotFound come: the word validation
  // reports anything that is not on the board as invalid.
  virtual void OnWordFound() {}
  virtual void OnWordBlocked() {}
  virtual void OnWordToShort() {}
  virtual void OnWordNotFound() {}
  virtual void OnWordAlreadyFound() {}
  virtual void OnBonusCanNotBeCollected() {}
  virtual void OnWordInBonus() {}
  virtual void OnWordInBonusAlreadyFound() {}
  virtual void OnOffensiveWord() {}
};

}  // namespace Zelkin
