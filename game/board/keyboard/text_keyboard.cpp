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

// Between two keys, in seconds
constexpr double kLongestPause = 1;  // of one word
constexpr double kReaction = 0.3;    // nobody notices sooner that a word was wrong
constexpr double kRestart = 0.4;     // after which the player may begin anew
constexpr double kSlowRestart = 2;   // the same where a slow player could also just type on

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
  _wasWrong = false;
  _nextCell = 0;
}

void TextKeyboard::StartAtSpecificTile(int tileNumber) {
  BeginAnew();
  _typed.clear();
  if (tileNumber >= 0 && View().CheckTileIsActive(tileNumber).empty()) return View().SelectTileAtPos(tileNumber);
  FindFirstEmptyLetterToStart();
}

void TextKeyboard::MoveCursor(int tileNumber) {
  StartAtSpecificTile(tileNumber);
  _nextCell = View().Cursor();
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

void TextKeyboard::FindNextLetter(const std::string& letter) {
  const double pause = _typed.empty() ? kLongestPause : _keyTime - _typed.back().Time;
  _typed.push_back({letter, _keyTime, AnswersFromHere(pause >= kRestart), _nextCell});
  if (IsAnswered()) return FillInAnswer();

  const bool isNextShown = View().CheckTileIsActive(_nextCell) == letter;
  if (_wasWrong && (pause < kReaction || (isNextShown && pause < kLongestPause))) {
    ++_nextCell;  // the player still types the wrong word
    return;
  }
  if (_wasWrong || MayBeginAnew(pause)) BeginAnew();

  if (!LeaveRevealedCell()) return;
  const int cursor = View().Cursor();
  int cell = std::min(_nextCell, cursor);
  while (cell < cursor && View().CheckTileIsActive(cell) != letter) ++cell;
  _nextCell = cell + 1;
  if (cell < cursor) return;  // the board shows this letter, and the player types it too
  View().AddLetterAtPos(letter, cursor);
  MoveToEmptyCell();
}

std::vector<std::string> TextKeyboard::AnswersFromHere(bool isStart) const {
  std::string word, missing, upToLastMissing;
  int cell = 0;
  for (const char16_t letter : Engine::ToUtf16(View().CurrentSelectedRowWord())) {
    word += Engine::ToUtf8(letter);
    if (!View().CheckTileIsActive(cell++).empty()) continue;
    missing += Engine::ToUtf8(letter);
    upToLastMissing = word;
  }
  if (!isStart) return {word};
  return {word, missing, upToLastMissing};
}

bool TextKeyboard::MayBeginAnew(double pause) const {
  if (_typed.size() < 2 || TypedCellUpTo(0) >= 0) return false;  // the first key after a tap is for the tapped cell
  const auto end = _typed.end();
  const bool isThird = _typed.size() > 2 && end[-3].Letter == end[-1].Letter && end[-2].Letter == end[-1].Letter;
  // Where a single letter is missing nobody types on: its key has won already. Elsewhere the word's first letter tells.
  const bool lacksOne = std::ssize(Engine::ToUtf16(GetCurrentSelectedWord())) + 1 == WordLength();
  const bool isFirstLetter = end[-1].Letter == View().CheckTileIsActive(0);
  return !isThird && (lacksOne ? pause >= kRestart : isFirstLetter && pause >= kSlowRestart);
}

bool TextKeyboard::IsAnswered() const {
  std::string text;
  for (std::size_t key = _typed.size(); key > 0 && text.size() < View().CurrentSelectedRowWord().size(); --key) {
    text = _typed[key - 1].Letter + text;
    if (std::ranges::count(_typed[key - 1].Answers, text) > 0) return true;
  }
  return false;
}

void TextKeyboard::FillInAnswer() {
  BeginAnew();
  int cell = 0;
  for (const char16_t letter : Engine::ToUtf16(View().CurrentSelectedRowWord())) {
    View().AddLetterAtPos(Engine::ToUtf8(letter), cell++);
  }
  MoveToEmptyCell();
}

void TextKeyboard::FindLetterAfterBackSpace() {
  const bool hasKey = !_typed.empty();
  const int lastCell = hasKey ? _nextCell - 1 : View().Cursor();  // a tap chooses the letter to take back
  const int formerCell = hasKey ? _typed.back().FormerCell : lastCell;
  if (hasKey) _typed.pop_back();
  BeginAnew();
  const int last = TypedCellUpTo(lastCell);
  if (last < 0) {
    FindFirstEmptyLetterToStart();
    return;
  }
  View().ResetCell(last);
  View().SelectTileAtPos(last);
  // Typing goes on as before that key. In a row that is empty now it begins anew, but at a tapped cell.
  if (TypedCellUpTo(0) >= 0 || (_typed.empty() && last == lastCell)) _nextCell = formerCell;
}

int TextKeyboard::TypedCellUpTo(int last) const {
  const int length = WordLength();
  for (int step = 0; step < length; ++step) {
    const int cell = (last + length - step) % length;
    if (View().CheckTileIsActive(cell).empty() && !View().CheckPreviewTileIsActive(cell).empty()) return cell;
  }
  return -1;
}

bool TextKeyboard::GiveRandomHint() {
  if (!CanType()) return false;
  if (_wasWrong) BeginAnew();
  if (!LeaveRevealedCell()) return false;
  const std::optional<HintLetterInfo> hint = View().GetHintLetterIndex();
  if (!hint) return false;
  // It counts as typed long ago, so that the player may also begin the word anew.
  _typed.push_back({hint->Letter, 0, {}, _nextCell});
  // Players go on behind the hint, or type its letter too. A key that fits the next empty cell is for that one.
  if (MoveToEmptyCell()) {
    const std::u16string word = Engine::ToUtf16(View().CurrentSelectedRowWord());
    const char16_t next = word[View().Cursor()];
    if (next == word[0]) _typed.clear();  // or the key would begin the word anew
    if (word.find(next, _nextCell) <= static_cast<std::size_t>(hint->Index)) _nextCell = hint->Index + 1;
  }
  _board->SaveProgress();
  return true;
}

void TextKeyboard::OnWordValidated(WordValidationResult result, bool, const std::string& word) {
  using enum ZKUtils::WordValidationResult;
  const bool isRight = result == InBoard && word == View().CurrentSelectedRowWord();
  _wasWrong = !isRight;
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
