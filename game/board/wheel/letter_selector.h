#pragma once

#include <optional>
#include <vector>

#include "engine/ui/events/event_handlers.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/wheel/letter_box.h"

namespace Engine {
class Sprite;
}

namespace Zelkin {

class GUITutorialHandController;
class LetterCreator;
class LineDrawer;

/// The letter wheel: a finger drags across its letters, and lifting it submits the word. One finger at a time.
class LetterSelector final : public LetterSelectorBase,
                             public Engine::IPointerDownHandler,
                             public Engine::IPointerUpHandler {
 public:
  static void Describe(Engine::TypeBuilder<LetterSelector>& type);

  /// Places the level's letters.
  void Init(const LevelModel& level, BoardContext& board) override;
  /// The same seed always gives the same order.
  void InstantiateRandomLetters(int seed, std::u16string_view letters) override;
  void InstantiateLetters(std::u16string_view letters);
  void Shuffle() override;
  // Shuffle does nothing between these two, which may be nested
  void LockShuffle() { ++_shuffleLocks; }
  void UnlockShuffle() { --_shuffleLocks; }
  /// Ends a drag as the lifted finger does: the word is submitted.
  void InputEnd();
  void RemoveLetters(const std::vector<std::string>& lettersToRemove) override;
  std::string GetCurrentSelectedWord() const override;
  void StartAtSpecificTile(int tileNumber) override;
  /// A hand traces the tutorial's word until that is found (letter_selector_tutorial.cpp).
  void InitTutorial() override;
  void EndTutorial() override;

  const std::vector<Engine::Ref<LetterBox>>& LetterBoxes() const { return _letterBoxes; }
  /// The boxes that spell a word, each used once; a letter without one is left out.
  std::vector<LetterBox*> BoxesFor(std::string_view word) const;

  void OnPointerDown(Engine::PointerData& event) override;
  /// Takes the word before any component updates, so that all of them see it in this frame.
  void OnPointerUp(Engine::PointerData& event) override {
    if (_finger == event.Id) OnUpdate();
  }

 protected:
  void OnDisable() override { CancelInput(); }
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word) override;

 private:
  void OnUpdate() override;

  void ApplyColors();
  /// The wheel's, in a skin's picture or in the template's look.
  void ShowPlate(const std::string& image);
  void OnBoardVictory(float animDuration);
  std::string LetterOrder() const;
  void MoveLettersIntoPlace();
  void OnLetterArrived() { --_lettersInMotion; }
  void ShowTutorialHand();
  void HideTutorialHand();

  /// Follows the finger to a position on the screen.
  void Follow(Engine::Vec2 position);
  Engine::Vec3 PointOf(Engine::Vec2 position) const;
  void SelectAt(Engine::Vec3 point);
  bool IsIntendedSelection(const LetterBox& letter, Engine::Vec3 point) const;
  void Select(LetterBox& letter);
  void DeselectLast();
  void SubmitWord();
  /// Drops the word without submitting it.
  void CancelInput();

  Engine::Ref<LetterCreator> _letterCreator;
  Engine::Ref<LineDrawer> _lineDrawer;
  Engine::Ref<Engine::Image> _wheelBackground;
  Engine::Ref<GUITutorialHandController> _tutorialHandGo;
  float _selectDistance = 1;  // how near a finger must come to a letter, in units of the world

  std::vector<Engine::Ref<LetterBox>> _letterBoxes;  // in their order on the circle
  std::vector<Engine::Ref<LetterBox>> _selectedLetters;
  LetterBox::Colors _letterColors;
  std::optional<std::pair<std::shared_ptr<Engine::Sprite>, Engine::Color>> _ownPlate;  // the template's
  Engine::Ref<GUITutorialHandController> _tutorialHandController;
  std::optional<int> _finger;    // that drags
  std::size_t _foundBefore = 0;  // words, when it came down
  Engine::Vec3 _fingerPoint;
  int _shuffleLocks = 0, _lettersInMotion = 0;
};

}  // namespace Zelkin
