#pragma once

#include "game/board/input/letter_selector_base.h"
#include "game/board/keyboard/keyboard_configuration.h"
#include "game/board/keyboard/typed_word.h"

namespace Engine {
class InputField;
class Label;
}  // namespace Engine

namespace Zelkin {
class CrosswordWordController;
}

namespace Zelkin::Keyboard {

class KeyButton;

/// The on-screen keyboard of a crossword board; a real one types too. What a key does to the selected word is up to
/// TypedWord; the keyboard shows it in the word's view, and submits it when it is full.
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

  /// Raised by the keys, with their label and place; "backspace" raises only the second.
  Engine::Event<const std::string&, Engine::Vec3> OnKeyDownEvent, OnKeyUpEvent;

  // Called by the keys
  void OnClick_KeyButton(KeyboardKeyPressResponse response);
  void OnKeyDown(const std::string& letter, Engine::Vec3 position);
  void OnKeyExit();

  // The selected word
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
  void OnUpdate() override;

  /// Throws std::logic_error on a board without clues.
  CrosswordWordController& View() const;
  bool HasOpenWord() const;
  bool CanType() const { return TakesInput() && HasOpenWord(); }
  /// Of the selected word; kEmpty for those that the board does not show.
  std::u16string GivenLetters() const;
  /// Reads the board, shows what differs and submits a full word. False if the player cannot go on with it.
  bool UpdateWord();
  void ShowWord();

  std::vector<Engine::Ref<Engine::RectTransform>> _rows;  // each with a HorizontalLayout
  Engine::Ref<KeyButton> _keyTemplate;
  Engine::Ref<Engine::Transform> _keyDownObj;  // pops up over a held key
  Engine::Ref<Engine::Label> _keyDownLetter;

  TypedWord _word;
  double _keyTime = -1;  // of the last key

  KeyboardState _keyboardState = KeyboardState::TWO;
  Engine::OrderedMap<std::string, Engine::Ref<KeyButton>> _keyboardDictionary;
};

}  // namespace Zelkin::Keyboard
