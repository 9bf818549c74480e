/*
 * Holds the state of one puzzle: it judges selections, records found words, applies boosts, and
 * converts itself to and from a stored record. Restore builds a whole model before FindFlaw
 * examines it, and gives null if anything does not fit. In play, CheckThisWord records a result,
 * and CheckLevelStatus must be called afterwards to announce a win. Found words are kept as text,
 * so a word may be on the board only once.
 */
#include "game/wordsearch/rules/base_game_play_model.h"

#include "framework/data/base/list_extensions.h"
#include "framework/util/log/log.h"
#include "game/model/wordsearch/wsr_level_model.h"

namespace Zelkin::WordSearch {

namespace {
// Returning a null pointer lets Restore log the flaw and leave in one statement.
std::nullptr_t DropRecord(const std::string& flaw) {
  LogE("The stored word search is dropped: " + flaw);
  return nullptr;
}
}  // namespace

std::shared_ptr<BaseGamePlayModel> BaseGamePlayModel::Restore(const WSRLevelProgressDataModel& record,
                                                              std::shared_ptr<const WSRLevelModel> levelDataModel) {
  if (record.GameMode != static_cast<int>(GameMode::NORMAL)) return DropRecord("it is of another game mode");
  // Multiplied in 64 bits, as 70000 by 70000 would overflow an int.
  const std::int64_t cells = std::int64_t{record.BoardWidth} * record.BoardHeight;
  // The width is tested by itself because -2 by -3 would pass as 6 cells. A positive width and
  // product then imply a positive height.
  if (record.BoardWidth < 1 || cells < 1 || cells > std::ssize(record.BoardTileData)) {
    return DropRecord("it has too few tiles");
  }

  PuzzleBoard board{{record.BoardWidth, record.BoardHeight}};
  // Tiles beyond the grid's cells are ignored.
  for (int index = 0; index < cells; ++index) {
    const BoardTileDataModel& tile = record.BoardTileData[index];
    board.Tiles.push_back(std::make_shared<BoardTileModel>(tile.character, GetPosFromArrayIndex(index, board.Size),
                                                           tile.isFakeTile,
                                                           static_cast<TileDisplayType>(tile.displayType)));
  }
  for (const WordDataModel& word : record.Words) board.Words.push_back(std::make_shared<WordModel>(word));

  auto model = std::make_shared<BaseGamePlayModel>(std::move(board), std::move(levelDataModel));
  model->_isOldLevel = true;
  model->_foundWords = record.FoundWords;
  model->_timePlayed = static_cast<double>(record.TimePlayed);
  model->_totalCombination = record.TotalCombinations;
  model->_totalInvalidCombinations = record.TotalInvalidCombinations;
  // The check uses the model's own lookups, so the found words have to be filled in first.
  if (const std::string flaw = model->FindFlaw(); !flaw.empty()) return DropRecord(flaw);
  return model;
}

std::string BaseGamePlayModel::FindFlaw() const {
  if (_board.Words.empty()) return "it has no words";
  for (const auto& word : _board.Words) {
    // The lookup returns the first word with this text, so a second one with the same text gets a
    // different pointer.
    if (HasThisWord(word->Word()) != word.get()) return Engine::Format("\"{0}\" is there twice", word->Word());
    // A found word must read correctly where it was hidden and also where it was traced, as the
    // two may differ.
    if (!_board.Reads(word->Word(), word->Position()) ||
        (IsFoundThisWord(word->Word()) && !_board.Reads(word->Word(), word->SolvedPosition()))) {
      return Engine::Format("\"{0}\" is not on the grid", word->Word());
    }
    // Reads the level without a null test, so Restore needs a level whenever the record has words.
    if (!std::ranges::count(_levelDataModel->WordList, word->Word())) {
      return Engine::Format("\"{0}\" is not in the level", word->Word());
    }
  }
  for (const std::string& found : _foundWords) {
    // Each found word must be on the board and be recorded once.
    if (!HasThisWord(found) || std::ranges::count(_foundWords, found) > 1) {
      return Engine::Format("\"{0}\" cannot have been found", found);
    }
  }
  return {};
}

WSRLevelProgressDataModel BaseGamePlayModel::Save() const {
  WSRLevelProgressDataModel record;
  record.GameMode = static_cast<int>(GameMode());
  record.BoardWidth = _board.Size.X;
  record.BoardHeight = _board.Size.Y;
  for (const auto& word : _board.Words) record.Words.push_back(word->ToRawData());
  for (const auto& tile : _board.Tiles) record.BoardTileData.push_back(tile->ToRawData());
  record.FoundWords = _foundWords;
  // Fractions of a second are cut off: 12.9 is stored as 12.
  record.TimePlayed = static_cast<std::int64_t>(_timePlayed);
  record.TotalCombinations = _totalCombination;
  record.TotalInvalidCombinations = _totalInvalidCombinations;
  return record;
}

WordModel* BaseGamePlayModel::HasThisWord(const std::string& word) const {
  // The board keeps ownership; the result is null for an unknown word.
  const auto found = std::ranges::find(_board.Words, word, &WordModel::Word);
  return found == _board.Words.end() ? nullptr : found->get();
}

bool BaseGamePlayModel::IsFoundThisWord(const std::string& word) const {
  return std::ranges::find(_foundWords, word) != _foundWords.end();
}

WordModel* BaseGamePlayModel::GetRandomUnsolvedWord() const {
  // Takes the first unsolved word in board order, so repeated calls give the same word until it is
  // found.
  for (const auto& word : _board.Words) {
    if (!IsFoundThisWord(word->Word())) return word.get();
  }
  return nullptr;
}

ConnectActionStatus BaseGamePlayModel::CheckThisWord(const std::string& word, Placement selection) {
  // Counts every checked selection. One that spells no word also counts as invalid, while a word
  // found before raises only this total.
  ++_totalCombination;
  WordModel* hidden = HasThisWord(word);
  if (!hidden) {
    ++_totalInvalidCombinations;
    return ConnectActionStatus::WRONG_WORD;
  }
  if (IsFoundThisWord(word)) return ConnectActionStatus::ALREADY_FOUND_WORD;
  AddToFoundWord(*hidden, selection);
  return ConnectActionStatus::CORRECT_WORD;
}

void BaseGamePlayModel::AddToFoundWord(WordModel& word, Placement traced) {
  word.OnFoundThisWord(traced);
  _foundWords.push_back(word.Word());
  // Uses the place where the word was hidden, not the trace: a trace from the other end still
  // reaches the tile that carried the hint.
  if (word.Hinted() || word.IsHiddenWord()) _board.At(word.Position().Start).OnWordFound();
}

GameStatus BaseGamePlayModel::CheckLevelStatus() {
  const GameStatus status = _gameStatus = GetUnsolvedWordCount() == 0 ? GameStatus::WIN : GameStatus::PLAYING;
  // Raised on each call while the level is won, not only on the first.
  if (status == GameStatus::WIN) OnGameStatusChangeEvent.Raise(status);
  return status;
}

UseBoostErrorCode BaseGamePlayModel::UseHintBoost() {
  for (const auto& word : _board.Words) {
    BoardTileModel& first = _board.At(word->Position().Start);
    if (word->Hinted() || IsFoundThisWord(word->Word())) continue;
    // If CAT is hinted and CAR starts on the same tile, CAR is passed over, as marking that tile
    // again would show nothing new.
    if (first.DisplayType() == TileDisplayType::HINTED) continue;  // for another word that begins there
    word->OnHinted();
    first.OnHinted();
    return UseBoostErrorCode::SUCCESS;
  }
  // Reached when no word can take a hint, even if this call is the first.
  return UseBoostErrorCode::ALREADY_USED;
}

UseBoostErrorCode BaseGamePlayModel::UseClearBoost() {
  // Marks the boost as used before any tile is touched, so it works once for each model.
  if (std::exchange(_clearBoostUsed, true)) return UseBoostErrorCode::ALREADY_USED;
  std::vector<BoardTileModel*> filler;
  for (const auto& tile : _board.Tiles) {
    if (tile->IsFakeTile()) filler.push_back(tile.get());
  }
  Veltrane::ListExtensions::Shuffle(filler);
  // After the shuffle the front half is a random choice. The division rounds down: 7 filler tiles
  // lose 3, and a single one stays.
  filler.resize(filler.size() / 2);
  for (BoardTileModel* tile : filler) tile->OnCleared();
  return UseBoostErrorCode::SUCCESS;
}

}  // namespace Zelkin::WordSearch
