#pragma once

#include <span>

#include "game/board/input/letter_selector_base.h"
#include "game/board/keyboard/keyboard_configuration.h"

namespace Engine {
class InputField;
class Label;
}  // namespace Engine

namespace Zelkin {
class CrosswordWordController;
}

namespace Zelkin::Keyboard {

class KeyButton;

/// The on-screen keyboard of a crossword board; a real one types too. A key fills the cell at the cursor, which then
/// moves to the next empty one, and a full word is submitted. The typed letters live in the cells of the word's view.
class TextKeyboard final : public LetterSelectorBase, public Engine::IResizeListener {
 public:
  enum class KeyboardState { ONE = 0, TWO = 1, THREE = 2, FOUR = 3 };
  static void Describe(Engine::TypeBuilder<TextKeyboard>& type);

  // Keys
  /// By KeyboardState. A key that leads to a set without rows does nothing.
  std::vector<KeyboardConfiguration> Configurations;
  KeyboardState State() const { return _keyboardState; }
  /// Throws std::logic_error for two keys with one id.
  void SetKeysAndLabels(KeyboardState state);
  /// Throws std::out_of_range for a letter without a key.
  std::vector<KeyButton*> GetButtonsForWord(std::string_view word) const;
  float GetHeight() const { return RectTransform().Height(); }

  // Called by the keys
  void OnClick_KeyButton(KeyboardKeyPressResponse response);
  void OnKeyDown(const std::string& letter, Engine::Vec3 position);
  void OnKeyExit();

  // The selected word
  void InstantiateRandomLetters(int, std::u16string_view) override { FindFirstEmptyLetterToStart(); }
  void StartAtSpecificTile(int tileNumber) override;
  int FindFirstEmptyLetterToStart() override;
  std::string GetCurrentSelectedWord() const override;
  bool IsSpelling() const override;
  bool HasCursor() const override { return true; }
  bool GiveRandomHint() override;

  // For a plain text field
  Engine::Ref<Engine::InputField> ActiveInputField;
  Engine::Event<> OnClickDoneKey;

  void OnResized() override;

 protected:
  void OnEnable() override;
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word) override;

 private:
  void OnUpdate() override;

  /// Throws std::logic_error on a board without clues.
  CrosswordWordController& View() const;
  int WordLength() const;
  bool CanType() const;
  /// From the cursor on, around the end. Submits the word and returns false when there is none.
  bool MoveToEmptyCell();
  /// Steps off a cell that a flying letter has filled meanwhile. False when that completed the word.
  bool LeaveRevealedCell();
  /// The next key may be the first of the word.
  void BeginAnew();
  /// Whether these keys end with the word up to this cell. Letters that the board shows may be left out.
  bool HaveSpelled(std::span<const std::string> keys, int cell) const;
  /// Counts a key to the whole word, right or wrong, that the player may be typing. False when a key since its begin
  /// disagrees with the letter that the board shows there.
  bool CountToWholeWord(const std::string& letter);
  /// Follows a key to its cell, since players may type the whole word, the letters that it shows included. A key that is
  /// wrong at the cursor, but right for a cell between the last key's and the cursor, is one of these.
  bool BelongsToShownLetter(const std::string& letter);
  /// Types a letter, and moves on to the next empty cell.
  void FindNextLetter(const std::string& letter);
  void FindLetterAfterBackSpace();

  std::vector<Engine::Ref<Engine::RectTransform>> _rows;  // each with a HorizontalLayout
  Engine::Ref<KeyButton> _keyTemplate;
  Engine::Ref<Engine::Transform> _keyDownObj;  // pops up over a held key
  Engine::Ref<Engine::Label> _keyDownLetter;

  std::vector<std::string> _typed;  // letter keys since the word was selected, less those taken back
  int _nextCell = 0;                // after the last key's, for who types the whole word
  int _wholeKeys = 0;               // since the player began anew; -1 when they cannot be a whole word's
  bool _typesWholeWord = false;     // one of them was for a letter that is shown
  double _wrongTime = -1;           // when a word was wrong, until the player begins anew
  double _keyTime = -1;             // of the last key

  KeyboardState _keyboardState = KeyboardState::TWO;
  Engine::OrderedMap<std::string, Engine::Ref<KeyButton>> _keyboardDictionary;
};

}  // namespace Zelkin::Keyboard
