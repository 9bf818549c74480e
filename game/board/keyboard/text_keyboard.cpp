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
constexpr double kLongestPause = 1;  // between two keys of a word

using enum TextKeyboard::KeyboardState;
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
  if (set >= Configurations.size() || Configurations[set].Layouts.empty()) return;
  _keyboardState = state;
  _keyboardDictionary.clear();
  const std::vector<KeyboardLayout>& layouts = Configurations[set].Layouts;
  for (std::size_t row = 0; row < _rows.size(); ++row) {
    Engine::RectTransform& keys = *_rows[row];
    const std::size_t count = row < layouts.size() ? layouts[row].Keys.size() : 0;
    while (keys.ChildCount() < count) Engine::Instantiate(*_keyTemplate, &keys);
    for (std::size_t index = 0; index < keys.ChildCount(); ++index) {
      keys.Child(index).Host().SetActive(index < count);
      if (index >= count) continue;
      KeyButton* button = keys.Child(index).Host().GetComponent<KeyButton>();
      button->Show(layouts[row].Keys[index]);
      if (_keyboardDictionary.contains(button->Id())) throw std::logic_error("Two keys have the id " + button->Id());
      _keyboardDictionary.Set(button->Id(), button);
    }
  }
  OnResized();
}

void TextKeyboard::OnResized() {
  if (_keyboardDictionary.empty()) return;
  const auto count =
      static_cast<float>(Configurations[static_cast<std::size_t>(_keyboardState)].Layouts[0].Keys.size());
  const float spacing = _rows[0]->Host().GetComponent<Engine::HorizontalLayout>()->Spacing();
  const float width = (_rows[0]->Width() - (count + 1) * spacing) / count;
  for (const auto& [id, button] : _keyboardDictionary) button->RectTransform().SetSize({width, kKeyHeight});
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
  if (CanType()) LeaveRevealedCell();
  for (const Engine::Input::Stroke& stroke : Engine::Input::Get().Typed()) {
    if (!Engine::CanvasGroup::AllowsInteraction(Host())) return;
    const auto press = [this](const std::string& id) {
      if (const auto* key = _keyboardDictionary.Find(id)) (*key)->OnClick_KeyButton();
    };
    if (stroke.Key == "Backspace") press("backspace");
    if (stroke.IsRepeated) continue;
    for (const char16_t letter : Engine::ToUtf16(stroke.Text)) press(Engine::ToUtf8(Engine::ToUpper(letter)));
  }
}

bool TextKeyboard::IsSpelling() const {
  return Engine::Time::UnscaledNow() < _keyTime + kLongestPause;
}

void TextKeyboard::OnClick_KeyButton(KeyboardKeyPressResponse response) {
  if (_wrongTime >= 0 && !IsSpelling()) BeginAnew();
  _keyTime = Engine::Time::UnscaledNow();
  const bool canType = CanType();
  if (!canType && !ActiveInputField) return;
  Engine::Sounds::Get().Feel(Engine::Haptic::Selection);
  for (const auto& [id, state] : kSwitchKeys) {
    if (response.Id == id) return SetKeysAndLabels(state);
  }
  if (response.Id == "done") {
    OnClickDoneKey.Raise();
  } else if (response.Id == "space") {
    if (ActiveInputField) ActiveInputField->SetText(ActiveInputField->Text() + ' ');
  } else if (canType) {
    response.Id == "backspace" ? FindLetterAfterBackSpace() : FindNextLetter(response.Label);
  }
}

CrosswordWordController& TextKeyboard::View() const {
  auto* view = dynamic_cast<CrosswordWordController*>(_preview.Get());
  if (!view) throw std::logic_error("A keyboard needs the word view of a crossword board as its preview");
  return *view;
}

int TextKeyboard::WordLength() const {
  return static_cast<int>(Engine::ToUtf16(View().CurrentSelectedRowWord()).size());
}

bool TextKeyboard::CanType() const {
  return TakesInput() && WordLength() > 0 && !_board->IsWordAlreadyFound(View().CurrentSelectedRowWord());
}

std::string TextKeyboard::GetCurrentSelectedWord() const {
  std::string word;
  for (int cell = 0; cell < WordLength(); ++cell) word += View().CheckPreviewTileIsActive(cell);
  return word;
}

void TextKeyboard::BeginAnew() {
  View().EndWrong();
  _wrongTime = -1;
  _nextCell = _wholeKeys = 0;
  _typesWholeWord = false;
}

void TextKeyboard::StartAtSpecificTile(int tileNumber) {
  BeginAnew();
  _typed.clear();
  if (tileNumber >= 0 && View().CheckTileIsActive(tileNumber).empty()) return View().SelectTileAtPos(tileNumber);
  FindFirstEmptyLetterToStart();
}

int TextKeyboard::FindFirstEmptyLetterToStart() {
  int cell = 0;
  while (!View().CheckTileIsActive(cell).empty()) ++cell;
  View().SelectTileAtPos(cell);
  return cell;
}

bool TextKeyboard::MoveToEmptyCell() {
  const int length = WordLength();
  for (int step = 0; step < length; ++step) {
    const int cell = (View().Cursor() + step) % length;
    if (!View().CheckPreviewTileIsActive(cell).empty()) continue;
    View().SelectTileAtPos(cell);
    return true;
  }
  if (_board->WordTutorial.IsTutorialActive) View().RemoveHighLightPreviewTile();
  if (View().CheckWordIsCompleted()) {
    _board->CompleteWord(View().CurrentSelectedRowWord());
  } else {
    ValidateWord();
  }
  return false;
}

bool TextKeyboard::LeaveRevealedCell() {
  const int cursor = View().Cursor();
  return (cursor < WordLength() && View().CheckTileIsActive(cursor).empty()) || MoveToEmptyCell();
}

bool TextKeyboard::HaveSpelled(std::span<const std::string> keys, int cell) const {
  if (cell < 0) return true;
  const bool isKey = !keys.empty() && keys.back() == View().RightLetter(cell);
  return (isKey && HaveSpelled(keys.first(keys.size() - 1), cell - 1)) ||
         (!View().CheckTileIsActive(cell).empty() && HaveSpelled(keys, cell - 1));
}

bool TextKeyboard::CountToWholeWord(const std::string& letter) {
  const std::string shown = View().CheckTileIsActive(_wholeKeys);
  const bool agrees = _wholeKeys >= 0 && _wholeKeys < WordLength() && (shown.empty() || shown == letter);
  _wholeKeys = agrees ? _wholeKeys + 1 : -1;
  return agrees;
}

bool TextKeyboard::BelongsToShownLetter(const std::string& letter) {
  const auto isRight = [&](int cell) { return View().RightLetter(cell) == letter; };
  const int cursor = View().Cursor(), from = std::min(_nextCell, cursor);
  int cell = from;
  while (cell < cursor && !(isRight(cell) && View().CheckPreviewTileIsActive(cell) == letter)) ++cell;
  const bool isTypo = cell == cursor && !isRight(cursor);
  _nextCell = (isTypo ? from : cell) + 1;
  return cell < cursor && !isRight(cursor);
}

void TextKeyboard::FindNextLetter(const std::string& letter) {
  if (!LeaveRevealedCell()) return;
  const bool isPressedTwice = !_typed.empty() && _typed.back() == letter;
  if (isPressedTwice && Engine::Time::UnscaledNow() < _wrongTime + 0.1) return;
  _typed.push_back(letter);
  if (_wrongTime >= 0) {
    _typesWholeWord |= !View().CheckTileIsActive(_wholeKeys).empty();
    if (CountToWholeWord(letter) && _typesWholeWord) return;  // the player goes on with the wrong word
    BeginAnew();
  }
  int lastCell = WordLength() - 1, cell = 0;
  if (_wholeKeys == 0) {  // the first key of a try must be for a missing letter, or a wrong word's last keys would win
    while (!View().CheckTileIsActive(lastCell).empty()) --lastCell;
  }
  std::span<const std::string> wholeWord;
  if (CountToWholeWord(letter) && _typesWholeWord) wholeWord = std::span(_typed).last(_wholeKeys);
  // Over _NIO_, UNION ends with the missing letters of ONION, but is another word.
  if (HaveSpelled(_typed, lastCell) && !HaveSpelled(wholeWord, lastCell)) {
    for (; cell <= lastCell; ++cell) View().AddLetterAtPos(View().RightLetter(cell), cell);
  } else if (!wholeWord.empty()) {
    for (const std::string& key : wholeWord) View().AddLetterAtPos(key, cell++);
  } else {
    if (BelongsToShownLetter(letter)) {
      _typesWholeWord = _nextCell == _wholeKeys;
      return;
    }
    View().AddLetterAtPos(letter, View().Cursor());
  }
  MoveToEmptyCell();
}

void TextKeyboard::FindLetterAfterBackSpace() {
  BeginAnew();
  if (!_typed.empty()) _typed.pop_back();
  if (!_typed.empty()) _wholeKeys = -1;
  int target = View().Cursor() - 1;
  while (target >= 0 && !View().CheckTileIsActive(target).empty()) --target;
  if (target < 0) return;
  while (View().Cursor() > target) View().RemoveLastLetter();
}

bool TextKeyboard::GiveRandomHint() {
  if (!CanType()) return false;
  BeginAnew();
  if (!LeaveRevealedCell() || !View().GetHintLetterIndex()) return false;
  MoveToEmptyCell();
  _board->SaveProgress();
  return true;
}

void TextKeyboard::OnWordValidated(WordValidationResult result, bool, const std::string& word) {
  using enum WordValidationResult;
  const bool isRight = result == InBoard && word == View().CurrentSelectedRowWord();
  if (!isRight) _wrongTime = Engine::Time::UnscaledNow();
  if (result == InBoard && !isRight) {
    View().OnWordNotFound();
    return View().ClearWrong();
  }
  LetterSelectorBase::OnWordValidated(result, true, word);
  if (result == InBoard) return;
  if (result == Invalid) return View().ClearWrong();
  ++FailedSelectedLetterCount;
  View().Clear();
  FindFirstEmptyLetterToStart();
}

}  // namespace Zelkin::Keyboard
