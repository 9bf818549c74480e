#pragma once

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
  void MoveCursor(int tileNumber) override;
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
  struct TypedKey {
    std::string Letter;
    double Time;
    std::vector<std::string> Answers;  // that count when they are typed from this key on
    int FormerCell;                    // _nextCell before it
  };

  void OnUpdate() override;

  /// Throws std::logic_error on a board without clues.
  CrosswordWordController& View() const;
  int WordLength() const;
  bool CanType() const;
  /// From the cursor on, around the end. Submits the word and returns false when there is none.
  bool MoveToEmptyCell();
  /// Steps off a cell that a flying letter has filled meanwhile. False when that completed the word.
  bool LeaveRevealedCell();
  /// Ends a wrong word. The next key may be for the first cell, though its letter is shown.
  void BeginAnew();
  /// Types a letter. Players type the missing letters or the whole word, and notice late that a word was wrong. So the
  /// answer counts as soon as the last keys spell it, and the rest of a wrong word shows nothing.
  void FindNextLetter(const std::string& letter);
  /// The word; at a start also its missing letters, and the word up to the last of these.
  std::vector<std::string> AnswersFromHere(bool isStart) const;
  /// Whether the last key, after this pause, may be for the first cell again: the row looks untouched. But a key that is
  /// pressed for the third time in a row has to show its letter.
  bool MayBeginAnew(double pause) const;
  bool IsAnswered() const;
  void FillInAnswer();
  void FindLetterAfterBackSpace();
  /// The last one up to this cell, or else before the end; -1 for none.
  int TypedCellUpTo(int last) const;

  std::vector<Engine::Ref<Engine::RectTransform>> _rows;  // each with a HorizontalLayout
  Engine::Ref<KeyButton> _keyTemplate;
  Engine::Ref<Engine::Transform> _keyDownObj;  // pops up over a held key
  Engine::Ref<Engine::Label> _keyDownLetter;

  std::vector<TypedKey> _typed;  // keys and hints since the row was selected, less those taken back
  int _nextCell = 0;             // after the last key's; unlike the cursor it may be at a letter that is shown
  bool _wasWrong = false;        // the last full row was not the answer
  double _keyTime = -1;          // of the last key

  KeyboardState _keyboardState = KeyboardState::TWO;
  Engine::OrderedMap<std::string, Engine::Ref<KeyButton>> _keyboardDictionary;
};

}  // namespace Zelkin::Keyboard
