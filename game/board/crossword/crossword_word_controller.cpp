/*
 * Shows the clue of the selected word and lets the player type into preview cells laid over its
 * board tiles. UpdateSelectedWord builds two parallel lists, so that one index names a board tile
 * and its cell, and the typing methods then work at the cursor _indexWordPreview. Letters revealed
 * on the board come back through OnBoardTileRevealed, which refreshes the matching cell. Init has
 * to come first, as the board it stores is used without a check when a word is selected. Once the
 * word is solved, typing no longer changes the cells.
 */
#include "game/board/crossword/crossword_word_controller.h"

#include <algorithm>

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/scroll_rect.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "game/board/context/board_context.h"
#include "game/board/input/letter_selector_base.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"

namespace Zelkin {

using Engine::Method;

namespace {

void Remove(Tile& cell) {
  cell.Host().SetActive(false);
  Engine::Destroy(&cell.Host());
}

}  // namespace

void CrosswordWordController::Describe(Engine::TypeBuilder<CrosswordWordController>& type) {
  using Self = CrosswordWordController;
  type.Base<WordPreview>()
      .Field("descriptionWord", &Self::_descriptionWord)
      .Field("descriptionWordSmall", &Self::_descriptionWordSmall)
      .Field("caption", &Self::_caption)
      .Field("horizontalPreview", &Self::_horizontalPreview)
      .Field("tilePrefab", &Self::_tilePrefab)
      .Field("pictureSmallButton", &Self::_pictureSmallButton)
      .Field("pictureSmallImage", &Self::_pictureSmallImage)
      .Field("pictureBigContainer", &Self::_pictureBigContainer)
      .Field("pictureBigImage", &Self::_pictureBigImage)
      .Field("imageIcon", &Self::_imageIcon)
      .Field("scrollRect", &Self::_scrollRect)
      .Operation("PressRight", &Self::PressRight)
      .Operation("PressLeft", &Self::PressLeft)
      .Operation("OnClickPictureSmallButton", &Self::OnClickPictureSmallButton)
      .Operation("OnClickCloseBigPicture", &Self::HideBigPicture);
}

void CrosswordWordController::Init(BoardContext& board) {
  // Without this, a level that opens with the word selected last would be taken for a repeated
  // selection, and UpdateSelectedWord would build nothing.
  _selectedWordData = {};
  _scrolledCellSize = {};
  _board = &board;
  PreloadPictures();
}

void CrosswordWordController::UpdateSelectedWord(const WordData& wordData) {
  if (wordData.Word == CurrentSelectedRowWord()) return;
  StopAllCoroutines();
  // Comes before the new data is stored, because ClearAllTile asks IsSolved about the word that is
  // being left.
  ClearAllTile();
  _selectedWordData = wordData;
  for (Tile* tile : _board->GetWordTiles(wordData)) {
    Tile& cell = Engine::Instantiate(*_tilePrefab, &tile->Transform());
    cell.RectTransform().Place("fill");
    cell.InitForPreview(*tile, false);
    tile->SetPictureBtnOnTop();
    tile->OnTileRevealed += Method<&CrosswordWordController::OnBoardTileRevealed>(this);
    _boardTiles.emplace_back(tile);
    _previewTiles.emplace_back(&cell);
    // Both lists must hold the new pair by now, since ResetCell looks up the cell and its tile by
    // index.
    ResetCell(CellCount() - 1);
  }
  SelectTileAtPos(0);
  ShowClue();
  ShowPicture();
}

void CrosswordWordController::ShowClue() {
  // A view without the small label counts as having no picture here, so the clue falls back to the
  // large one.
  const bool hasPicture = _selectedWordData.HasPicture() && _descriptionWordSmall;
  _descriptionWord->Host().SetActive(!hasPicture);
  if (_descriptionWordSmall) _descriptionWordSmall->Host().SetActive(hasPicture);
  (hasPicture ? _descriptionWordSmall : _descriptionWord)->SetTextKey(_selectedWordData.Question);
  ShowCaption();
}

// Kills the pending tween first, so that a note's timer cannot fire later. The length is passed
// before the number: five letters at number 3 across give "clue_across" with 5, then 3. Number 0
// gives "clue_length" with the length alone.
void CrosswordWordController::ShowCaption() {
  _captionTween.Kill();
  if (!_caption || !BoardTile(0)) return;
  const int number = BoardTile(0)->Number();
  const bool isAcross = _selectedWordData.Direction == WordData::WordDirection::HORIZONTAL;
  Veltrane::LocalizeTextKey caption(number == 0 ? "clue_length" : isAcross ? "clue_across" : "clue_down");
  caption.AddParamValue(CellCount());
  if (number > 0) caption.AddParamValue(number);
  _caption->SetLocalizedTextKey(std::move(caption));
}

void CrosswordWordController::ClearAllTile() {
  for (int index = 0; index < CellCount(); ++index) {
    Tile *cell = GetPreviewTileByIndex(index), *tile = BoardTile(index);
    if (tile) tile->OnTileRevealed -= Method<&CrosswordWordController::OnBoardTileRevealed>(this);
    if (!cell) continue;
    // The word is solved but this tile does not show as found yet. Its cell stays in place until
    // the tile is next revealed, and no longer belongs to the lists.
    if (tile && IsSolved() && !tile->IsFound()) {
      tile->OnTileRevealed += Engine::Tied(cell, [cell](Tile&) { Remove(*cell); });  // the player was quicker
    } else {
      Remove(*cell);
    }
  }
  _boardTiles.clear();
  _previewTiles.clear();
  _indexWordPreview = 0;
}

Tile* CrosswordWordController::GetPreviewTileByIndex(int index) const {
  return index >= 0 && index < CellCount() ? _previewTiles[index].Get() : nullptr;
}

// Borrows the range check of the preview list, so it also gives null when the preview cell is
// gone.
Tile* CrosswordWordController::BoardTile(int index) const {
  return GetPreviewTileByIndex(index) ? _boardTiles[index].Get() : nullptr;
}

bool CrosswordWordController::IsSolved() const {
  return _board && _board->IsWordAlreadyFound(_selectedWordData.Word);
}

void CrosswordWordController::ResetCell(int index) {
  Tile* cell = GetPreviewTileByIndex(index);
  if (!cell) return;
  const bool isGiven = BoardTile(index)->IsLetterRevealed();
  isGiven ? cell->ShowLetter() : cell->HideLetter();
  // Typed letters look unlike given ones. On a wheel all are selected, or the word could not be made out.
  cell->ActiveSelectedBg(!isGiven || !_board->Config.LetterSelector->HasCursor());
}

void CrosswordWordController::OnBoardTileRevealed(Tile& tile) {
  // For a tile that is not in the list, the search yields the list's size, and the lookup below
  // turns that into null.
  const auto index = static_cast<int>(std::ranges::find(_boardTiles, Engine::Ref(&tile)) - _boardTiles.begin());
  Tile* cell = GetPreviewTileByIndex(index);
  if (!cell) return;
  // A letter revealed before the word is solved, such as a hint, only refreshes its cell. The
  // effect is kept for the tiles of a found word.
  if (!IsSolved() || !tile.IsFound()) return ResetCell(index);
  cell->ShowWord();
  cell->ActiveCorrectFx(true);
  Engine::Sequence().Wait(_board->Config.SecondsBetweenLettersReveal).Call(Engine::Tied(cell, [cell] {
    cell->ActiveCorrectFx(false);
  }));
}

void CrosswordWordController::AddLetter(const std::string& letter) {
  AddLetterAtPos(letter, _indexWordPreview);
  // Seven letters typed into five cells leave the cursor at 7. Two removals bring it to 5 without
  // touching a cell, and the third clears cell 4.
  SelectTileAtPos(_indexWordPreview + 1);  // letters beyond the end are counted, so that taking them back adds up
}

// Leaves the cursor where it is; AddLetter moves it. Over a letter that the board already shows,
// the typed one is dropped and the given one stays.
void CrosswordWordController::AddLetterAtPos(const std::string& letter, int index) {
  Tile* cell = GetPreviewTileByIndex(index);
  if (!cell || IsSolved()) return;
  const Tile& tile = *BoardTile(index);
  // A single letter is only called wrong where the right one is already on its way to the board.
  const bool isCorrect = !tile.MarkedForReveal || tile.Letter() == letter;
  if (tile.IsLetterRevealed()) {
    ResetCell(index);
  } else {
    cell->FakeRevealLetter(letter, isCorrect);
    if (isCorrect) cell->ActiveSelectedBg(true);
  }
  cell->ActiveSelectedCell(false);
}

// Stores the index as it is, even -1 or one past the end. No cell is marked then, and none is on a
// solved word.
void CrosswordWordController::SelectTileAtPos(int index) {
  if (Tile* former = GetPreviewTileByIndex(_indexWordPreview)) former->ActiveSelectedCell(false);
  _indexWordPreview = index;
  if (Tile* cell = GetPreviewTileByIndex(index)) cell->ActiveSelectedCell(!IsSolved());
}

void CrosswordWordController::RemoveLastLetter() {
  // Also covers -1, so nothing can be taken back while a wrong word is being marked.
  if (_indexWordPreview <= 0) return;
  if (!IsSolved()) {
    ResetCell(_indexWordPreview);
    ResetCell(_indexWordPreview - 1);
  }
  SelectTileAtPos(_indexWordPreview - 1);
  // A cell with a given letter is not marked as the place to type. A non-empty answer also means
  // that the cell exists.
  if (!CheckTileIsActive(Cursor()).empty()) GetPreviewTileByIndex(Cursor())->ActiveSelectedCell(false);
}

void CrosswordWordController::Clear() {
  StopAllCoroutines();  // the cells may still be turning red
  // Done before the check for a solved word, so the cursor returns to the start in either case.
  SelectTileAtPos(0);
  if (IsSolved()) return;  // its letters stay while they turn into found ones
  for (int index = 0; index < CellCount(); ++index) ResetCell(index);
}

void CrosswordWordController::ClearWrong() {
  StartCoroutine(ClearWrongRoutine());
}

// Goes from the last cell to the first, a tenth of a second each, so five cells take about half a
// second before the input looks for its starting cell. Clear and UpdateSelectedWord stop the
// routine, and then that last step does not run.
Engine::Routine CrosswordWordController::ClearWrongRoutine() {
  SelectTileAtPos(-1);
  for (int index = CellCount() - 1; index >= 0; --index) {
    if (Tile* cell = GetPreviewTileByIndex(index)) cell->ActiveWrong(true);
    co_yield Engine::Routine::Seconds{0.1f};
  }
  _board->Config.LetterSelector->FindFirstEmptyLetterToStart();
}

// Acts on the board tile, not on the preview cell, and leaves the cursor in place. The caller gets
// the letter and its index, or nothing when the cursor is outside the word or on a revealed
// letter.
std::optional<HintLetterInfo> CrosswordWordController::GetHintLetterIndex() {
  Tile* tile = BoardTile(_indexWordPreview);
  if (!tile || tile->IsLetterRevealed()) return std::nullopt;
  tile->RevealLetter(true);
  tile->DoRevealScaleAnimation(0);
  return HintLetterInfo{tile->Letter(), _indexWordPreview};
}

std::string CrosswordWordController::CheckTileIsActive(int index) const {
  const Tile* tile = BoardTile(index);
  return tile && tile->IsLetterRevealed() ? tile->Letter() : "";
}

std::string CrosswordWordController::CheckPreviewTileIsActive(int index) const {
  const Tile* cell = GetPreviewTileByIndex(index);
  return cell && !cell->IsHidden() ? cell->Letter() : "";
}

// With no word selected the list is empty and the answer is true, so a caller that cares has to
// check for a word first.
bool CrosswordWordController::CheckWordIsCompleted() const {
  return std::ranges::all_of(_boardTiles, [](const auto& tile) { return tile && tile->IsLetterRevealed(); });
}

bool CrosswordWordController::ChecKPreviewWordIsCompleted() const {
  return std::ranges::all_of(_previewTiles, [](const auto& cell) { return cell && !cell->IsHidden(); });
}

void CrosswordWordController::ShakeClue() {
  if (!_horizontalPreview) return;
  // Finishing a running tween puts the panel back at rest. Otherwise a quick second shake would
  // start from a shifted position.
  Engine::TweensOf(_horizontalPreview.Get()).Complete();
  Engine::ShakePosition(*_horizontalPreview, {50, 0, 0}, 0.3f, {.Vibrato = 20});
}

void CrosswordWordController::PointOutClue() {
  if (_horizontalPreview) {
    Engine::TweensOf(_horizontalPreview.Get()).Complete();
    Engine::PunchScale(*_horizontalPreview, {0.05f, 0.05f, 0}, 0.4f, {.Vibrato = 5});
  }
  if (!_caption) return;
  // Without this, a second note two seconds after the first would vanish after half a second, when
  // the first timer ran out.
  _captionTween.Kill();
  _caption->SetTextKey("clue_other_word");
  _captionTween = Engine::Sequence().Wait(2.5f).Call(Method<&CrosswordWordController::ShowCaption>(this));
}

void CrosswordWordController::HighLightPreviewTile() {
  constexpr int kUnderTheHand = 80;
  for (const Engine::Ref<Tile>& cell : _previewTiles) {
    if (cell) cell->Host().GetOrAddComponent<TutorialHighlightTile>().Init(kUnderTheHand, false);
  }
}

void CrosswordWordController::RemoveHighLightPreviewTile() {
  for (const Engine::Ref<Tile>& cell : _previewTiles) {
    if (auto* lift = cell ? cell->Host().GetComponent<TutorialHighlightTile>() : nullptr) lift->DestroyMe();
  }
}

}  // namespace Zelkin
