/*
 * Lays out the keys of a crossword keyboard and carries their presses to the selected word. Screen
 * keys and real strokes meet in OnClick_KeyButton, which passes a letter to the TypedWord.
 * UpdateWord reads the board's letters into that word, draws the differences in the view and
 * submits a full row; OnWordValidated takes the verdict and refuses a wrong one. OnUpdate runs
 * UpdateWord as well, so letters that the board gains by other means also show up.
 */
#include "game/board/keyboard/text_keyboard.h"

#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/layout/layout_group.h"
#include "engine/ui/widgets/input_field.h"
#include "game/board/context/board_context.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/keyboard/key_button.h"

namespace Zelkin::Keyboard {

namespace {

constexpr float kKeyHeight = 175;
constexpr double kLongestPause = 1;  // between two keys of one word, in seconds

using enum TextKeyboard::KeyboardState;
// An id found here switches the set of keys and never reaches the word.
constexpr std::pair<std::string_view, TextKeyboard::KeyboardState> kSwitchKeys[] = {
    {"shift1", TWO}, {"shift2", ONE}, {"shift3", FOUR}, {"shift4", THREE}, {"symbols1", THREE}, {"symbols2", ONE}};

}  // namespace

void TextKeyboard::Describe(Engine::TypeBuilder<TextKeyboard>& type) {
  type.Base<LetterSelectorBase>()
      .Field("keyboardConfiguration", &TextKeyboard::Configurations)
      .Field("rows", &TextKeyboard::_rows)
      .Field("keyTemplate", &TextKeyboard::_keyTemplate)
      .Field("keyDownObj", &TextKeyboard::_keyDownObj)
      .Field("keyDownLetter", &TextKeyboard::_keyDownLetter);
}

void TextKeyboard::OnEnable() {
  OnKeyExit();
  SetKeysAndLabels(KeyboardState::TWO);
}

void TextKeyboard::SetKeysAndLabels(KeyboardState state) {
  const auto set = static_cast<std::size_t>(state);
  // Checked before anything changes, as OnResized takes the key width from the first row of the
  // current set.
  if (set >= Configurations.size() || Configurations[set].Layouts.empty()) return;
  _keyboardState = state;
  _keyboardDictionary.clear();
  const std::vector<KeyboardLayout>& layouts = Configurations[set].Layouts;
  // Key objects are reused: a row that held ten keys and now needs seven hides the last three, and
  // a row beyond the set's layouts hides all of its keys.
  for (std::size_t row = 0; row < _rows.size(); ++row) {
    Engine::RectTransform& keys = *_rows[row];
    const std::size_t count = row < layouts.size() ? layouts[row].Keys.size() : 0;
    while (keys.ChildCount() < count) Engine::Instantiate(*_keyTemplate, &keys);
    for (std::size_t index = 0; index < keys.ChildCount(); ++index) {
      keys.Child(index).Host().SetActive(index < count);
      if (index >= count) continue;
      KeyButton& button = keys.Child(index).Host().Need<KeyButton>();
      button.Show(layouts[row].Keys[index]);
      if (_keyboardDictionary.contains(button.Id())) throw std::logic_error("Two keys have the id " + button.Id());
      _keyboardDictionary.Set(button.Id(), &button);
    }
  }
  OnResized();
}

void TextKeyboard::OnResized() {
  if (_keyboardDictionary.empty()) return;
  const auto count =
      static_cast<float>(Configurations[static_cast<std::size_t>(_keyboardState)].Layouts[0].Keys.size());
  const float spacing = _rows[0]->Host().Need<Engine::HorizontalLayout>().Spacing();
  // Ten keys in a row 1080 wide with a spacing of 10 get (1080 - 110) / 10 = 97 each. The eleven
  // gaps are the nine between the keys and one at either end. The first row decides the width for
  // every row.
  const float width = (_rows[0]->Width() - (count + 1) * spacing) / count;
  for (const Engine::Ref<Engine::RectTransform>& row : _rows) {  // a lesson may have left a placeholder for a key there
    for (const auto& key : row->Children()) Engine::RectTransform::Of(key.get())->SetSize({width, kKeyHeight});
  }
}

std::vector<KeyButton*> TextKeyboard::GetButtonsForWord(std::string_view word) const {
  std::vector<KeyButton*> buttons;
  for (const char16_t letter : Engine::ToUtf16(word))
    buttons.push_back(_keyboardDictionary.at(Engine::ToUtf8(letter)).Get());
  return buttons;
}

void TextKeyboard::OnKeyDown(const std::string& letter, Engine::Vec3 position) {
  if (!_keyDownObj) return;
  _keyDownObj->Host().SetActive(true);
  _keyDownObj->SetPosition(position);
  _keyDownLetter->SetText(letter);
}

void TextKeyboard::OnKeyExit() {
  if (_keyDownObj) _keyDownObj->Host().SetActive(false);
}

void TextKeyboard::OnUpdate() {
  UpdateWord();
  for (const Engine::Input::Stroke& stroke : Engine::Input::Get().Typed()) {
    // Asked again for each stroke, since what an earlier one set off may have blocked the
    // keyboard; the remaining strokes are then dropped.
    if (!Engine::CanvasGroup::AllowsInteraction(Host())) return;
    const auto press = [this](const std::string& id) {
      if (const auto* key = _keyboardDictionary.Find(id)) (*key)->OnClick_KeyButton();
    };
    if (stroke.Key == "Backspace") press("backspace");
    // A held backspace goes on deleting, while a held letter types once.
    if (stroke.IsRepeated) continue;
    for (const char16_t letter : Engine::ToUtf16(stroke.Text)) press(Engine::ToUtf8(Engine::ToUpper(letter)));
  }
}

bool TextKeyboard::IsSpelling() const {
  // With _keyTime at its initial -1 this is already false at clock zero.
  return Engine::Time::UnscaledNow() < _keyTime + kLongestPause;
}

void TextKeyboard::OnClick_KeyButton(KeyboardKeyPressResponse response) {
  _keyTime = Engine::Time::UnscaledNow();
  if (_board && !CanType() && !ActiveInputField) return;
  Engine::Sounds::Get().Feel(Engine::Haptic::Selection);
  for (const auto& [id, state] : kSwitchKeys) {
    if (response.Id == id) return SetKeysAndLabels(state);
  }
  if (response.Id == "done") {
    OnClickDoneKey.Raise();
  } else if (response.Id == "space") {
    if (ActiveInputField) ActiveInputField->SetText(ActiveInputField->Text() + ' ');
  } else if (UpdateWord()) {
    // UpdateWord has just run, so the cursor has left any cell that the board filled meanwhile;
    // had that completed the row, the key would have been dropped. The second call shows this
    // key's effect and submits the row if it is full now.
    response.Id == "backspace" ? _word.TakeBack() : _word.Type(Engine::ToUtf16(response.Label)[0], _keyTime);
    UpdateWord();
  }
}

CrosswordWordController& TextKeyboard::View() const {
  auto* view = dynamic_cast<CrosswordWordController*>(_preview.Get());
  if (!view) throw std::logic_error("A keyboard needs the word view of a crossword board as its preview");
  return *view;
}

bool TextKeyboard::HasOpenWord() const {
  const std::string& word = View().CurrentSelectedRowWord();
  return !word.empty() && !_board->IsWordAlreadyFound(word);
}

std::u16string TextKeyboard::GivenLetters() const {
  std::u16string letters = Engine::ToUtf16(View().CurrentSelectedRowWord());
  for (std::size_t cell = 0; cell < letters.size(); ++cell) {
    if (View().CheckTileIsActive(static_cast<int>(cell)).empty()) letters[cell] = TypedWord::kEmpty;
  }
  return letters;
}

bool TextKeyboard::UpdateWord() {
  if (!CanType()) return false;
  _word.Give(GivenLetters());
  ShowWord();
  // A refused word has the cursor -1 and so does not count as full. It is not submitted again at
  // each update, and the player can type on.
  if (!_word.IsFull()) return true;
  if (_board->WordTutorial.IsTutorialActive) View().RemoveHighLightPreviewTile();
  View().CheckWordIsCompleted() ? _board->CompleteWord(View().CurrentSelectedRowWord()) : ValidateWord();
  return false;
}

void TextKeyboard::ShowWord() {
  if (!HasOpenWord()) return;  // its letters turn into found ones
  CrosswordWordController& view = View();
  if (view.Cursor() < 0 && !_word.IsWrong()) view.Clear();  // another wrong word may follow at once
  for (int cell = 0; cell < std::ssize(_word.Cells()); ++cell) {
    const char16_t letter = _word.Cells()[cell];
    const std::string text = letter == TypedWord::kEmpty ? "" : Engine::ToUtf8(letter);
    // Cells that already show the right text are left alone, since OnUpdate comes here again and
    // again.
    if (text == view.CheckPreviewTileIsActive(cell)) continue;
    text.empty() ? view.ResetCell(cell) : view.AddLetterAtPos(text, cell);
  }
  view.SelectTileAtPos(_word.Cursor());
}

std::string TextKeyboard::GetCurrentSelectedWord() const {
  std::u16string letters = _word.Cells();
  // Spaces keep the letters at their positions: NAP_IN is returned as "NAP IN".
  std::ranges::replace(letters, TypedWord::kEmpty, u' ');
  return Engine::ToUtf8(letters);
}

void TextKeyboard::StartAtSpecificTile(int tileNumber) {
  // A new TypedWord also forgets the earlier keys, so they cannot count towards the answer of this
  // row.
  _word = TypedWord(Engine::ToUtf16(View().CurrentSelectedRowWord()), GivenLetters(), tileNumber);
  ShowWord();
}

void TextKeyboard::MoveCursor(int tileNumber) {
  _word.Tap(tileNumber);
  ShowWord();
}

int TextKeyboard::FindFirstEmptyLetterToStart() {
  _word.EndWrong();
  ShowWord();
  return _word.Cursor();
}

bool TextKeyboard::GiveRandomHint() {
  // The hint goes to the cell at the cursor, which a wrong word does not have. UpdateWord then
  // makes sure that there is still an empty cell to fill.
  _word.EndWrong();
  if (!UpdateWord()) return false;
  View().GetHintLetterIndex();
  _word.TakeHint();
  UpdateWord();
  _board->SaveProgress();
  return true;
}

void TextKeyboard::OnWordValidated(WordValidationResult result, bool, const std::string& word) {
  using enum ZKUtils::WordValidationResult;
  // A word that is on the board but belongs to another row is wrong here: the base class is not
  // told, and the word is refused. It stays in sight like an invalid one until the player goes on.
  const bool isOther = result == InBoard && word != View().CurrentSelectedRowWord();
  if (!isOther) LetterSelectorBase::OnWordValidated(result, true, word);
  if (result == InBoard && !isOther) return;
  _word.Refuse();
  if (isOther || result == Invalid) return View().ClearWrong();
  ++FailedSelectedLetterCount;
  // Ends at once the wrong state that Refuse began, so for these results the typed letters vanish
  // and the cursor returns to the first empty cell.
  FindFirstEmptyLetterToStart();
}

}  // namespace Zelkin::Keyboard
