/*
 * Runs the word search editor: it builds the grid of cells, turns entered words into buttons and
 * places a word by two clicks. A clicked button finds the live editor and hands it the word, whose
 * letters then float with the mouse until the first cell is chosen and stretch towards the cell
 * under the mouse after that. The mouse phase decides what a click means on each update. The
 * layout holds the true state of the board, and the cells are redrawn from it after a change.
 */
#include "game/tools/word_search_editor/word_search_editor_manager.h"

#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/object/console.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/util/log/log.h"

namespace Zelkin::WordSearch {

using Engine::Method;
using Engine::Vec2Int;

namespace {
constexpr int kLongestSide = 50;
constexpr float kDesignedCellSize = 80;
constexpr Engine::Color kClearModeColor{1, 0, 0, 1}, kFloatingColor{1, 0, 0, 0.5f};

// Holds the live editor as a part of the current loop, where Instance looks it up.
struct LiveEditor : Engine::Object {
  Engine::Ref<WordSearchEditorManager> Editor;
};

// Destroys at once, because the loop ends only when the count of children has really fallen.
void DestroyChildren(const Engine::Transform& parent) {
  while (parent.ChildCount() > 0) Engine::DestroyNow(&parent.Child(parent.ChildCount() - 1).Host());
}

// Null for text that is no whole number and for a side outside the range: 50 passes, 0 and 51 do
// not.
std::optional<int> SideIn(const Engine::InputField& field) {
  const auto side = Engine::ParseNumber<int>(Engine::Trim(field.Text()));
  return side && *side >= 1 && *side <= kLongestSide ? side : std::nullopt;
}
}  // namespace

void WordScript::Describe(Engine::TypeBuilder<WordScript>& type) {
  type.Base<Engine::Component>()
      .Field("wordLabel", &WordScript::WordLabel)
      .Operation("OnClickWord", &WordScript::OnClickWord)
      .Operation("OnClickDestroy", &WordScript::OnClickDestroy);
}

// The label's text is the word itself, as InputEnd wrote it there.
void WordScript::OnClickWord() {
  if (auto* editor = WordSearchEditorManager::Instance()) editor->SelectedWord(WordLabel->Text());
}

void WordSearchEditorManager::Describe(Engine::TypeBuilder<WordSearchEditorManager>& type) {
  using Self = WordSearchEditorManager;
  type.Base<Engine::Component>()
      .Field("rowInpus", &Self::_rowInpus)
      .Field("colInpus", &Self::_colInpus)
      .Field("inputWordField", &Self::_inputWordField)
      .Field("resultText", &Self::_resultText)
      .Field("boardParent", &Self::_boardParent)
      .Field("floatingWord", &Self::_floatingWord)
      .Field("wordScrollParent", &Self::_wordScrollParent)
      .Field("cellPrefab", &Self::_cellPrefab)
      .Field("wordPrefab", &Self::_wordPrefab)
      .Field("clearButtonImg", &Self::_clearButtonImg)
      .Field("clearIndicator", &Self::_clearIndicator)
      .Field("autoLayoutToggle", &Self::_autoLayoutToggle)
      .Field("reverseToggle", &Self::_reverseToggle)
      .Operation("OnClickGrenate", &Self::OnClickGrenate)
      .Operation("InputEnd", &Self::InputEnd)
      .Operation("ClearSingle", &Self::ClearSingle)
      .Operation("ClearAll", &Self::ClearAll)
      .Operation("OnClickGenResult", &Self::OnClickGenResult);
}

WordSearchEditorManager* WordSearchEditorManager::Instance() {
  return Engine::Loop::Current().Part<LiveEditor>().Editor.Get();
}

void WordSearchEditorManager::OnAwake() {
  // A second editor removes its own object and leaves the first one registered.
  if (Instance()) return Engine::Destroy(&Host());
  Engine::Loop::Current().Part<LiveEditor>().Editor = this;
}

void WordSearchEditorManager::OnStart() {
  _autoLayoutToggle->Changed += Method<&WordSearchEditorManager::ChangeAutoLayout>(this);
  _reverseToggle->Changed += Method<&WordSearchEditorManager::ChangeReverse>(this);
}

// The board

void WordSearchEditorManager::OnClickGrenate() {
  const std::optional<int> columns = SideIn(*_colInpus), rows = SideIn(*_rowInpus);
  if (!columns || !rows) {
    LogE(Engine::Format("Rows and columns must be whole numbers from 1 to {0}", kLongestSide));
    return;
  }
  // Both sides have been checked by now, so a wrong entry leaves the old board as it was. A
  // floating word goes too, since it was scaled for the old cells.
  EnterPhase(MousePhase::NONE);
  _layout = EditorLayout({*columns, *rows});
  const Engine::Vec2 area = _boardParent->RectTransform().Size();
  // The smaller quotient keeps the cells square and the whole board inside its area: 800 by 600
  // with 10 columns and 5 rows gives 80, not 120. It has to be set before the cells are made,
  // because NewCell reads it.
  const float side = std::min(area.X / static_cast<float>(*columns), area.Y / static_cast<float>(*rows));
  _boardParent->SetColumnCount(*columns);
  _boardParent->SetCellSize({side, side});

  DestroyChildren(_boardParent->Transform());
  _cells.clear();
  for (int index = 0; index < *columns * *rows; ++index) {
    LetterScript& cell = NewCell(_boardParent->Transform());
    // CellAt turns a position back into an index, so the cells must be stored in the order of
    // these indices.
    cell.Cell = GetPosFromArrayIndex(index, _layout.Size());
    cell.Host().Name = Engine::Format("{0},{1}", cell.Cell.X, cell.Cell.Y);
    _cells.emplace_back(&cell);
  }
}

LetterScript& WordSearchEditorManager::NewCell(Engine::Transform& parent) const {
  LetterScript& cell = Instantiate(*_cellPrefab, &parent);
  // The template is drawn for cells of 80, so a board with cells of 40 shows it at half size.
  const float scaleAmount = _boardParent->CellSize().X / kDesignedCellSize;
  cell.Sprite->Transform().SetLocalScale({scaleAmount, scaleAmount, 1});
  return cell;
}

LetterScript& WordSearchEditorManager::CellAt(Vec2Int cell) const {
  return *_cells.at(GetArrIndexBaseOnPos(cell, _layout.Size()));
}

const LetterScript* WordSearchEditorManager::CellUnderMouse() const {
  for (const auto& cell : _cells) {
    if (ContainsScreenPoint(cell->RectTransform(), Engine::Input::Get().MousePosition())) return cell.Get();
  }
  return nullptr;
}

// Asks the layout about every cell, which also empties those whose word is gone. Call it after
// each change to the layout.
void WordSearchEditorManager::ShowLetters() const {
  for (const auto& cell : _cells) {
    const char16_t letter = _layout.LetterAt(cell->Cell);
    cell->TextLetter->SetText(letter ? Engine::ToUtf8(letter) : "");
  }
}

// Words

std::vector<std::string> WordSearchEditorManager::EnteredWords() const {
  std::vector<std::string> words;
  if (_inputWordField->Text().empty()) return words;
  for (const std::string_view piece : Engine::Split(_inputWordField->Text(), ',')) {
    // In capitals, so that a word typed in another case is still the same key in the layout.
    words.push_back(Engine::ToUpper(piece));
  }
  return words;
}

void WordSearchEditorManager::InputEnd() {
  const std::vector<std::string> words = EnteredWords();
  // An empty field keeps the buttons already there.
  if (words.empty()) return;
  DestroyChildren(*_wordScrollParent);
  for (const std::string& word : words) {
    WordScript& button = Instantiate(*_wordPrefab, _wordScrollParent.Get());
    button.Host().Name = word;
    button.WordLabel->SetText(word);
  }
}

void WordSearchEditorManager::SelectedWord(const std::string& word) {
  // The floating letters take their size and spacing from the board's cells, so there must be a
  // board first.
  if (_cells.empty()) {
    LogE("Make a board before choosing a word");
    return;
  }
  // Has to come before the letters are made, as it destroys those of the word chosen earlier.
  EnterPhase(MousePhase::SELECT_FIRST);
  _currentString = word;
  for (const char16_t character : Engine::ToUtf16(word)) {
    LetterScript& letter = NewCell(*_floatingWord);
    letter.TextLetter->SetText(Engine::ToUtf8(character));
    letter.Sprite->Color = kFloatingColor;
    // The count of letters made so far is the index of this one: with cells of 40 they stand at 0,
    // 40 and 80.
    letter.Transform().SetLocalPosition({_boardParent->CellSize().X * static_cast<float>(_floatingLetters.size()), 0});
    _floatingLetters.emplace_back(&letter);
  }
  FollowMouse();
}

void WordSearchEditorManager::ClearSingle() {
  EnterPhase(MousePhase::CLEAR);
}

void WordSearchEditorManager::ClearAll() {
  _layout.ClearAll();
  ShowLetters();
}

void WordSearchEditorManager::OnClickGenResult() {
  // The automatic row takes the words from the input field, the other one only those placed on the
  // board.
  const std::string row = _isAutoLayout ? _layout.AutoLayoutRow(EnteredWords(), _isReverse) : _layout.Row(_isReverse);
  std::string shown;  // a label draws no tabs
  for (const char character : row) shown += character == '\t' ? " | " : std::string(1, character);
  _resultText->SetText(shown);
  Engine::Console::Info(row);  // to be copied from the terminal
}

// The mouse

void WordSearchEditorManager::EnterPhase(MousePhase phase) {
  _mousePhase = phase;
  _clearButtonImg->Color = phase == MousePhase::CLEAR ? kClearModeColor : Engine::Color();
  _clearIndicator->SetActive(phase == MousePhase::CLEAR);
  DestroyChildren(*_floatingWord);
  _floatingLetters.clear();
}

void WordSearchEditorManager::OnUpdate() {
  const Engine::Input& input = Engine::Input::Get();
  // The right button is handled first, so a cancel takes effect before any click of the same
  // update.
  if (input.MousePressed(1)) EnterPhase(MousePhase::NONE);
  if (_mousePhase == MousePhase::NONE) return;
  if (_mousePhase == MousePhase::SELECT_FIRST) FollowMouse();
  const LetterScript* cell = CellUnderMouse();
  if (!cell) return;

  // Runs on each update with the mouse over a cell, so the word follows even without a click.
  if (_mousePhase == MousePhase::SELECT_LAST) return Preview(cell->Cell, input.MousePressed());
  if (!input.MousePressed()) return;
  if (_mousePhase == MousePhase::SELECT_FIRST) {
    _firstCell = cell->Cell;
    _floatingWord->SetPosition(cell->Transform().Position());
    _mousePhase = MousePhase::SELECT_LAST;
  } else {
    // The phase stays, so further clicks go on clearing until it is changed.
    _layout.ClearAt(cell->Cell);
    ShowLetters();
  }
}

void WordSearchEditorManager::FollowMouse() {
  const auto place = ScreenToLocal(*_floatingWord->ParentRect(), Engine::Input::Get().MousePosition());
  if (place) _floatingWord->SetLocalPosition(*place);
}

void WordSearchEditorManager::Preview(Vec2Int lastCell, bool isClicked) {
  const std::optional<Placement> placement = EditorLayout::Span(_currentString, _firstCell, lastCell);
  // Where the word does not fit, its letters stay as last shown, a click does nothing and the
  // choice of the last cell goes on.
  if (!placement || _floatingLetters.empty()) return;
  for (int letter = 0; letter < std::ssize(_floatingLetters); ++letter) {
    _floatingLetters[letter]->Transform().SetPosition(CellAt(placement->Cell(letter)).Transform().Position());
  }
  if (!isClicked) return;
  // After a refusal the phase stays too, so another last cell can be tried without picking the
  // word again.
  if (!_layout.Place(_currentString, *placement)) {
    LogW(_currentString + " would overwrite a letter of another word");
    return;
  }
  ShowLetters();
  EnterPhase(MousePhase::NONE);
}

}  // namespace Zelkin::WordSearch
