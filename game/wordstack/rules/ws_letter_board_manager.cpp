/*
 * Keeps the letters of one level in a grid and turns each change into actions that say what moved,
 * vanished or was marked. A found word clears its cells, then Settle lets the letters drop, looks
 * for a readable word and rebuilds the heap if there is none, reporting all of it in one callback.
 * Hints and bolts share one list of records, but a hint's positions are cells that must follow
 * their letter, while a bolt's are indexes into its word. Every replacement of the grid therefore
 * goes through MoveLetters or Rearrange, which update the hints along with it.
 */
#include "game/wordstack/rules/ws_letter_board_manager.h"

#include <algorithm>

#include "engine/math/random.h"
#include "engine/object/record.h"
#include "framework/util/log/log.h"
#include "game/model/validation/inoffensive_letters.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/rules/ws_board_generator.h"

namespace Zelkin {

using Engine::Vec2Int;

namespace {

// Bounds two loops: the tries within one build, and the builds that Shuffle compares with the
// present heap.
constexpr int kGenerationAttempts = 20;
constexpr Vec2Int kLargestBoard{WSBoardGenerator::MAX_BOARD_WIDTH, WSBoardGenerator::MAX_BOARD_HEIGHT};
// Has is false for this cell and no move starts from it, so a lost hint passes through later
// changes without a special test.
constexpr Vec2Int kNoCell{-1, -1};  // of a hint whose mark is gone

/// Its rows and columns. A gap is a blank, and so is the end of each.
std::string LinesOf(const WSLetterGrid& grid) {
  // With A and B on the floor and C above A, this gives "AB C  AC B  ". The loops run one cell
  // past the edge, where Has is false, so letters of neighbouring lines never join.
  std::u16string lines;
  const auto read = [&](Vec2Int cell) { lines += grid.Has(cell) ? grid[cell].Letter : u' '; };
  for (int y = 0; y < grid.Height(); ++y) {
    for (int x = 0; x <= grid.Width(); ++x) read({x, y});
  }
  for (int x = 0; x < grid.Width(); ++x) {
    for (int y = 0; y <= grid.Height(); ++y) read({x, y});
  }
  return Engine::ToUtf8(lines);
}

// The callback may run more than once. The last heap built is the one returned, and a later run
// that fails keeps the earlier heap and its text. Null means that no run built one.
std::optional<WSLetterGrid> TryToGenerate(std::span<const std::string> words, Vec2Int limits, bool isShuffle) {
  std::optional<WSLetterGrid> board;
  LayInoffensively(words, [&] {
    std::optional<WSLetterGrid> next;
    for (int attempt = 0; attempt < kGenerationAttempts && !next; ++attempt) {
      next = WSBoardGenerator::GeneratePuzzle(words, limits, isShuffle);
    }
    if (next) board = std::move(next);
    return board ? LinesOf(*board) : "";
  });
  return board;
}

/// How the letters lie to each other.
std::vector<std::pair<Vec2Int, char16_t>> ShapeOf(const WSLetterGrid& grid) {
  const std::vector<Vec2Int> cells = grid.Occupied();
  std::vector<std::pair<Vec2Int, char16_t>> shape;
  // Offsets from the first occupied cell make a heap equal to its shifted copy: letters at (1,0)
  // and (2,0) have the same shape as at (0,0) and (1,0). With an empty grid the loop does not run,
  // so cells[0] is not touched.
  for (const Vec2Int cell : cells) shape.emplace_back(cell - cells[0], grid[cell].Letter);
  return shape;
}

// A template so that the same walk takes forward and reverse iterators of a word.
template <class Letter>
bool Reads(const WSLetterGrid& grid, Vec2Int cell, Vec2Int step, Letter first, Letter last) {
  for (; first != last; ++first, cell = cell + step) {
    if (!grid.Contains(cell) || grid[cell].Letter != *first) return false;
  }
  return true;
}

}  // namespace

// The order of the members matters: _letterList is built from _levelModel, and _shuffleLimits then
// reads its size. The owner must already know its remaining words.
WSLetterBoardManager::WSLetterBoardManager(const WSLevelModel& levelModel, const WordStackGameManager& owner,
                                           BoardChange onBoardChange, const WSLevelProgressDataModel* oldProgress,
                                           const WSLevelBoostConfig& boostConfig)
    : _levelModel(levelModel),
      _wordStackGameManager(owner),
      _onBoardChange(std::move(onBoardChange)),
      _maxLetterBolt(boostConfig.BoltMaxLetter),
      _letterList(BuildFirstBoard(oldProgress)),
      _shuffleLimits{Width(), std::min(kLargestBoard.Y, Height() + EXTRA_HEIGHT_FOR_SHUFFLE)} {
  // Hints come first because a rebuilt heap clears their cells; restored afterwards, they would
  // mark whatever letters lie there now.
  if (oldProgress) RestoreHints(oldProgress->HintedWords);
  // The returned action is dropped and no callback runs, so the heap simply starts out rearranged.
  if (!owner.GetRemainWords().empty() && IsOutOfMove()) LeaveDeadEnd();
}

WSLetterGrid WSLetterBoardManager::BuildFirstBoard(const WSLevelProgressDataModel* oldProgress) const {
  if (oldProgress) return GeneratePuzzleFromLayout(oldProgress->Layout);
  const std::vector<std::string>& words = _levelModel.WordList;
  // A level without fixed rows goes on to generation without a log entry.
  if (const WSLayoutDataModel& fixed = _levelModel.PrefixLayout; !fixed.Rows.empty()) {
    if (CanHold(fixed, words)) return GeneratePuzzleFromLayout(fixed);
    LogE(Engine::Format("The layout of level {0} does not hold its words and is dropped", _levelModel.Id));
  }
  if (auto board = TryToGenerate(words, kLargestBoard, false)) return *std::move(board);
  LogE("Init WSLetterBoardManager failed " + _levelModel.Id);
  return WSBoardGenerator::LayInRows(words);
}

// A saved layout holds letters only, so the marks are set anew from the records. Records whose
// cell is gone or whose word is already found stay in the list but mark nothing.
void WSLetterBoardManager::RestoreHints(const std::vector<WSHintDataModel>& hints) {
  _hintedDataModels = hints;
  const std::vector<std::string> remaining = _wordStackGameManager.GetRemainWords();
  for (const WSHintDataModel& hint : GetBoostDataByType(CommodityType::BOOST_HINT)) {
    if (hint.Positions.empty() || !_letterList.Has(hint.Positions[0])) continue;
    if (std::ranges::count(remaining, hint.Word)) _letterList[hint.Positions[0]].Hinted = true;
  }
}

bool WSLetterBoardManager::CanHold(const WSLayoutDataModel& layout, std::span<const std::string> words) {
  for (const WSLayoutRowDataModel& row : layout.Rows) {
    // Letters beyond the first row's length would be cut off by GeneratePuzzleFromLayout.
    if (row.Letters.size() > layout.Rows[0].Letters.size()) return false;
  }
  const WSLetterGrid grid = GeneratePuzzleFromLayout(layout);
  std::u16string present, needed;
  for (const Vec2Int cell : grid.Occupied()) present += grid[cell].Letter;
  for (const std::string& word : words) needed += Engine::ToUtf16(word);
  std::ranges::sort(present);
  std::ranges::sort(needed);
  // On sorted ranges this respects repeats: a word with two A's needs two A's in the layout. Spare
  // letters are allowed, and whether the words can be read is not tested here.
  return std::ranges::includes(present, needed);
}

void WSLetterBoardManager::OnFoundWord(const std::string& word, std::span<const Vec2Int> selectedTilesPos) {
  WSPuzzleActionModel destroy{.Type = PuzzleActionType::DESTROY_LETTER, .Words = {word}};
  for (const Vec2Int cell : selectedTilesPos) {
    // Also skips a cell that is listed twice, since the first pass has emptied it.
    if (!_letterList.Has(cell)) continue;
    _letterList[cell] = {};
    destroy.Gems.push_back(cell);
  }
  // Must happen before the letters fall, or a hint would pass to the letter that lands on its old
  // cell.
  MoveHints([this](Vec2Int cell) { return _letterList.Has(cell) ? cell : kNoCell; });

  Settle(destroy.Gems.empty() ? WSPuzzleActions() : WSPuzzleActions{std::move(destroy)});
}

void WSLetterBoardManager::Settle(WSPuzzleActions actions) {
  // After the last word the letters left over stay where they are.
  if (!_wordStackGameManager.GetRemainWords().empty()) {
    actions.push_back(DropGemDown());
    // Looks for moves in the heap that DropGemDown has just settled, so the order of these two
    // steps matters.
    if (IsOutOfMove()) actions.push_back(LeaveDeadEnd());
  }
  _onBoardChange(std::move(actions));
}

WSPuzzleActionModel WSLetterBoardManager::DropGemDown() {
  std::vector<WSMove> falls, slides;
  WSLetterGrid settled(Width(), Height());
  // The next free cell of the settled heap. It never runs ahead of the cell being read.
  Vec2Int to;
  for (int x = 0; x < Width(); ++x) {
    for (int y = 0; y < Height(); ++y) {
      const Vec2Int from{x, y};
      if (!_letterList[from]) continue;
      settled[to] = _letterList[from];
      // A move that changes the row is a fall, even if its column closes up too; slides only
      // change the column. With column 0 filled at heights 0 and 2, column 1 empty and column 2
      // filled at 0, (0,2) falls to (0,1) and (2,0) slides to (1,0).
      if (to != from) (to.Y != y ? falls : slides).push_back({from, to});
      ++to.Y;
    }
    if (to.Y > 0 || x == 0) to = {to.X + 1, 0};  // an empty first column never closes up
  }
  falls.insert(falls.end(), slides.begin(), slides.end());
  return MoveLetters(std::move(settled), std::move(falls));
}

// Both cells must lie in the grid. Nothing falls afterwards and no dead end is looked for.
void WSLetterBoardManager::SwapTile(Vec2Int tile1, Vec2Int tile2) {
  WSLetterGrid board = _letterList;
  std::swap(board[tile1], board[tile2]);
  // Both directions are listed so that a hint on either tile goes along with its letter.
  _onBoardChange({MoveLetters(std::move(board), {{tile1, tile2}, {tile2, tile1}})});
}

WSPuzzleActionModel WSLetterBoardManager::MoveLetters(WSLetterGrid board, std::vector<WSMove> moves) {
  _letterList = std::move(board);
  // Each hint is looked up once by its old cell, so the two moves of a swap do not cancel out.
  // This has to come before moves is handed to the action.
  MoveHints([&](Vec2Int cell) {
    const auto move = std::ranges::find(moves, cell, &WSMove::From);
    return move == moves.end() ? cell : move->To;
  });
  return {.Type = PuzzleActionType::LETTER_DROP_DOWN, .SwapGems = std::move(moves), .BoardSize = {Width(), Height()}};
}

void WSLetterBoardManager::MoveHints(const std::function<Vec2Int(Vec2Int)>& place) {
  for (WSHintDataModel& hint : _hintedDataModels) {
    // A bolt's X is a letter's index in its word and must not be treated as a cell.
    if (hint.BoostType != CommodityType::BOOST_HINT) continue;
    for (Vec2Int& cell : hint.Positions) cell = place(cell);
  }
}

// Changes the heap but calls no callback; the caller has to pass the action on.
std::optional<WSPuzzleActionModel> WSLetterBoardManager::Shuffle(std::span<const std::string> words) {
  if (words.empty()) return std::nullopt;
  for (int attempt = 0; attempt < kGenerationAttempts; ++attempt) {
    auto board = TryToGenerate(words, _shuffleLimits, true);
    if (!board) {
      LogE("Shuffle WSLetterBoardManager failed " + _levelModel.Id);
      return std::nullopt;
    }
    // Comparing shapes keeps a heap that was merely shifted sideways from counting as a new one.
    if (ShapeOf(*board) != ShapeOf(_letterList)) return Rearrange(*std::move(board));
  }
  return std::nullopt;  // one word is left, and it is the same backwards
}

WSPuzzleActionModel WSLetterBoardManager::LeaveDeadEnd() {
  const std::vector<std::string> words = _wordStackGameManager.GetRemainWords();
  if (auto shuffle = Shuffle(words)) return *std::move(shuffle);
  WSLetterGrid rows = WSBoardGenerator::LayInRows(words);
  // The rows may be larger than the old limits. Widening these lets later shuffles use the same
  // room.
  _shuffleLimits = {std::max(_shuffleLimits.X, rows.Width()), std::max(_shuffleLimits.Y, rows.Height())};
  return Rearrange(std::move(rows));
}

// Pairs each old letter with the first free cell that holds the same letter. This must be done
// while _letterList still has the old heap.
WSPuzzleActionModel WSLetterBoardManager::Rearrange(WSLetterGrid board) {
  WSPuzzleActionModel action{.Type = PuzzleActionType::SHUFFLE, .BoardSize = {board.Width(), board.Height()}};
  std::vector<Vec2Int> free = board.Occupied();
  for (const Vec2Int from : _letterList.Occupied()) {
    const auto to = std::ranges::find(free, _letterList[from].Letter, [&](Vec2Int cell) { return board[cell].Letter; });
    if (to == free.end()) continue;  // a letter of a fixed layout that no word needs
    action.SwapGems.push_back({from, *to});
    // A cell that is taken leaves the list, so two equal letters never get the same target.
    free.erase(to);
  }
  _letterList = std::move(board);
  // The new grid carries no marks. The records stay without a cell, so UseHintBoost still passes
  // over their words.
  MoveHints([](Vec2Int) { return kNoCell; });
  return action;
}

std::optional<WSSearchWordInfoModel> WSLetterBoardManager::CanMakeThisWord(Vec2Int cell,
                                                                           const std::string& word) const {
  const std::u16string letters = Engine::ToUtf16(word);
  for (const Vec2Int step : {Vec2Int{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
    const bool isForwards = Reads(_letterList, cell, step, letters.begin(), letters.end());
    if (!isForwards && !Reads(_letterList, cell, step, letters.rbegin(), letters.rend())) continue;
    WSSearchWordInfoModel found{{}, step.Y == 0 ? WSWordDirection::HORIZONTAL : WSWordDirection::VERTICAL, word};
    for (int index = 0; index < std::ssize(letters); ++index) found.Positions.push_back(cell + step * index);
    // Positions follow the word's letters, not the walk. If T, A, C lie at x = 0, 1, 2, "CAT" is
    // found backwards from x = 0 and its positions become 2, 1, 0, so the first is the C that a
    // hint marks.
    if (!isForwards) std::ranges::reverse(found.Positions);
    return found;
  }
  return std::nullopt;
}

// Cells are the outer loop, so the word whose end comes first from the left wins, not the first
// one in the list.
std::optional<WSSearchWordInfoModel> WSLetterBoardManager::FindFirst(std::span<const std::string> words) const {
  for (const Vec2Int cell : _letterList.Occupied()) {
    for (const std::string& word : words) {
      if (auto found = CanMakeThisWord(cell, word)) return found;
    }
  }
  return std::nullopt;
}

std::optional<WSSearchWordInfoModel> WSLetterBoardManager::CheatSolveOneWord() const {
  return FindFirst(_wordStackGameManager.GetRemainWords());
}

UseBoostErrorCode WSLetterBoardManager::UseHintBoost() {
  std::vector<std::string> words = _wordStackGameManager.GetRemainWords();
  // Words with a hint record are left out even if their mark was lost in a reshuffle.
  std::erase_if(words, [this](const std::string& word) { return IsThisWordHinted(word, CommodityType::BOOST_HINT); });
  const auto found = FindFirst(words);
  if (!found) return UseBoostErrorCode::CANT_FIND_WORD;
  const Vec2Int first = found->Positions[0];
  _hintedDataModels.push_back({found->Word, {first}, CommodityType::BOOST_HINT});
  _letterList[first].Hinted = true;
  _onBoardChange({{.Type = PuzzleActionType::HINT, .HintedLetter = first}});
  return UseBoostErrorCode::SUCCESS;
}

// Draws a word first and then one of its hidden letters, up to _maxLetterBolt times. It stops
// early when nothing is hidden any more, which is still a success if at least one letter was
// revealed.
UseBoostErrorCode WSLetterBoardManager::UseBoltBoost() {
  const auto draw = [](auto& list) {
    return list.begin() + Engine::Random::Shared().Range(0, static_cast<int>(list.size()));
  };
  WSPuzzleActionModel bolt{.Type = PuzzleActionType::BOLT};
  WSBoltWords available = GetLetterBoltsAvailable();
  for (int picked = 0; picked < _maxLetterBolt && !available.empty(); ++picked) {
    auto& [word, hidden] = *draw(available);
    const auto index = draw(hidden);
    bolt.BoltWords[word].push_back(*index);
    BoltRecordOf(word).Positions.push_back({*index, 0});
    // Comes last because erasing invalidates index, which the two lines above still read.
    hidden.erase(index);
    if (hidden.empty()) available.erase(word);
  }
  if (bolt.BoltWords.empty()) return UseBoostErrorCode::CANT_FIND_WORD;
  _onBoardChange({std::move(bolt)});
  return UseBoostErrorCode::SUCCESS;
}

WSBoltWords WSLetterBoardManager::GetLetterBoltsAvailable() const {
  WSBoltWords revealed = GetLetterBolts(), available;
  for (const std::string& word : _wordStackGameManager.GetRemainWords()) {
    for (int index = 0; index < static_cast<int>(Engine::Length16(word)); ++index) {
      // A fully revealed word gets no entry, so UseBoltBoost never draws from an empty list.
      // Looking up a word without bolts adds an empty entry, which only affects this local copy.
      if (!std::ranges::count(revealed[word], index)) available[word].push_back(index);
    }
  }
  return available;
}

// The reference holds only until the next record is added, since the vector may then move its
// elements.
WSHintDataModel& WSLetterBoardManager::BoltRecordOf(const std::string& word) {
  for (WSHintDataModel& record : _hintedDataModels) {
    if (record.BoostType == CommodityType::BOOST_BOLT && record.Word == word) return record;
  }
  return _hintedDataModels.emplace_back(WSHintDataModel{word, {}, CommodityType::BOOST_BOLT});
}

std::vector<WSHintDataModel> WSLetterBoardManager::GetBoostDataByType(CommodityType boostType) const {
  // Works on a copy, so callers cannot change the stored records through the result.
  std::vector<WSHintDataModel> records = _hintedDataModels;
  std::erase_if(records, [&](const WSHintDataModel& record) { return record.BoostType != boostType; });
  return records;
}

bool WSLetterBoardManager::IsThisWordHinted(const std::string& word, CommodityType boostType) const {
  return std::ranges::count(GetBoostDataByType(boostType), word, &WSHintDataModel::Word) > 0;
}

WSBoltWords WSLetterBoardManager::GetLetterBolts() const {
  WSBoltWords bolts;
  for (const WSHintDataModel& record : GetBoostDataByType(CommodityType::BOOST_BOLT)) {
    std::vector<int>& indexes = bolts[record.Word];
    const int length = static_cast<int>(Engine::Length16(record.Word));
    for (const Vec2Int letter : record.Positions) {
      // Indexes outside the word and repeated ones are left out, so each letter counts once even
      // if several records name it.
      if (letter.X >= 0 && letter.X < length && !std::ranges::count(indexes, letter.X)) indexes.push_back(letter.X);
    }
  }
  return bolts;
}

WSLayoutDataModel WSLetterBoardManager::SaveLayout() const {
  WSLayoutDataModel layout;
  // Every cell starts as an empty string, which GeneratePuzzleFromLayout reads back as a gap. Row
  // 0 is the floor.
  layout.Rows.assign(Height(), {std::vector<std::string>(Width())});
  for (const Vec2Int cell : _letterList.Occupied()) {
    layout.Rows[cell.Y].Letters[cell.X] = Engine::ToUtf8(_letterList[cell].Letter);
  }
  return layout;
}

std::string WSLetterBoardManager::GenerateLayoutJson() const {
  std::vector<std::vector<std::string>> rows;
  // The rows can be moved from because SaveLayout returns a fresh layout.
  for (WSLayoutRowDataModel& row : SaveLayout().Rows) rows.push_back(std::move(row.Letters));
  return Engine::WriteRecord(rows);
}

// The first row sets the width: longer rows are cut and shorter ones leave gaps. Of each text only
// the first UTF-16 unit is kept.
WSLetterGrid WSLetterBoardManager::GeneratePuzzleFromLayout(const WSLayoutDataModel& layout) {
  if (layout.Rows.empty()) return {};
  WSLetterGrid grid(static_cast<int>(layout.Rows[0].Letters.size()), static_cast<int>(layout.Rows.size()));
  for (int y = 0; y < grid.Height(); ++y) {
    const std::vector<std::string>& row = layout.Rows[y].Letters;
    for (int x = 0; x < grid.Width() && x < std::ssize(row); ++x) {
      if (!row[x].empty()) grid[{x, y}].Letter = Engine::ToUtf16(row[x])[0];
    }
  }
  return grid;
}

void WSLetterBoardManager::PrintBoard() const {
  LogD(DescribeBoard(_letterList));
}

}  // namespace Zelkin
