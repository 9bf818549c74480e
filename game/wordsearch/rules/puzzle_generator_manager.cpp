/*
 * Turns a level's word list into a filled grid of letters. GenerateGamePlayBaseOnLevel fetches the
 * level's row, sorts its words and lets GeneratePuzzleBoard lay them. Each try there is a fresh
 * BoardDraft, which takes word after word and gives up its board only when all of them are in. The
 * callback for LayInoffensively makes a new board and returns its lines as text, so the board that
 * is played is the one from the last call.
 */
#include "game/wordsearch/rules/puzzle_generator_manager.h"

#include "framework/core/services/services.h"
#include "framework/data/base/list_extensions.h"
#include "framework/util/log/log.h"
#include "game/model/providers/levels_providers.h"
#include "game/model/validation/inoffensive_letters.h"
#include "game/model/words/word_search_utils.h"
#include "game/model/wordsearch/wsr_level_model.h"

namespace Zelkin::WordSearch {

using Engine::Vec2Int;

namespace {
// Must not drop below the eight directions: with directions in turn, ten attempts try each at
// least once, so a word fails only when no cell and direction can take it.
constexpr int kAttemptsPerWord = 10;
constexpr int kRetriesPerSize = 10;

/// One try at placing all words on a board of one size.
class BoardDraft {
 public:
  BoardDraft(Vec2Int size, bool hasRandomDirections)
      : _board{size}, _letters(static_cast<std::size_t>(size.X) * size.Y, 0), _isRandom(hasRandomDirections) {}

  bool Place(const std::string& word) {
    const std::u16string letters = Engine::ToUtf16(word);
    const int length = static_cast<int>(letters.size());
    for (int attempt = 0; attempt < kAttemptsPerWord; ++attempt) {
      const WordDirection direction = NextDirection();
      // Empty when the word is too long for the board in this direction; the attempt then passes
      // to the next one.
      std::vector<Vec2Int> starts = PuzzleGeneratorManager::RandomPositionOnBoard(length, _board.Size, direction);
      Veltrane::ListExtensions::Shuffle(starts);
      for (const Vec2Int start : starts) {
        if (!TryWrite(letters, {start, direction})) continue;
        _board.Words.push_back(std::make_shared<WordModel>(word, Placement{start, direction}));
        return true;
      }
    }
    return false;
  }

  // Callable only on a draft that is given up, since the board is moved out of it. The letters are
  // walked in index order, which is the order that PuzzleBoard::At expects of the tiles.
  PuzzleBoard Fill(std::u16string_view alphabet) && {
    for (int index = 0; index < std::ssize(_letters); ++index) {
      // Being a filler depends on placement, not on the letter: a random letter that happens to
      // fit a word still counts as filler.
      const bool isFiller = _letters[index] == 0;
      _board.Tiles.push_back(
          std::make_shared<BoardTileModel>(isFiller ? Utils::RandomCharacter(alphabet) : _letters[index],
                                           GetPosFromArrayIndex(index, _board.Size), isFiller));
    }
    return std::move(_board);
  }

 private:
  WordDirection NextDirection() {
    if (_isRandom) return PuzzleGeneratorManager::RandomWordDirection();
    // The count rises before it is used and runs on from word to word: the first attempt of a
    // draft gets 1, TOP_RIGHT, and the eighth gets 8 % 8 = 0, TOP.
    return static_cast<WordDirection>(++_turn % kDirectionCount);
  }

  /// Words cross only in equal letters.
  bool TryWrite(const std::u16string& word, Placement placement) {
    const auto cell = [&](int letter) -> char16_t& {
      return _letters[GetArrIndexBaseOnPos(placement.Cell(letter), _board.Size)];
    };
    // The whole word is checked before a letter is written, so a refused placement leaves the
    // draft as it was.
    for (int letter = 0; letter < std::ssize(word); ++letter) {
      if (cell(letter) != 0 && cell(letter) != word[letter]) return false;
    }
    for (int letter = 0; letter < std::ssize(word); ++letter) cell(letter) = word[letter];
    return true;
  }

  PuzzleBoard _board;
  std::u16string _letters;  // 0 is an empty cell
  bool _isRandom;
  int _turn = 0;
};

/// Every straight line of the grid, from one edge to the other.
std::string LinesOf(const PuzzleBoard& board) {
  std::u16string lines;
  for (const auto& tile : board.Tiles) {
    for (int direction = 0; direction < kDirectionCount / 2; ++direction) {  // the others read the same lines backwards
      const Placement line{tile->Position(), static_cast<WordDirection>(direction)};
      // A line is read only from the tile that has no neighbour behind it, so each is read once
      // per direction. On a 3 x 3 board, RIGHT starts only at the three cells of column 0, where
      // Cell(-1) has X = -1.
      if (IsOnBoard(line.Cell(-1), board.Size)) continue;
      for (int letter = 0; IsOnBoard(line.Cell(letter), board.Size); ++letter) {
        lines += board.At(line.Cell(letter)).GetCharacter(true);
      }
      // Keeps the end of one line and the start of the next from reading as one word.
      lines += u' ';
    }
  }
  return Engine::ToUtf8(lines);
}
}  // namespace

std::shared_ptr<WSRLevelModel> PuzzleGeneratorManager::GenerateLevelDataModel(int level) {
  return Veltrane::Services::Get().Resolve<SearchLevelsProvider>()->GetSearchLevel(level);
}

std::shared_ptr<BaseGamePlayModel> PuzzleGeneratorManager::GenerateGamePlayBaseOnLevel(int level) {
  const std::shared_ptr<WSRLevelModel> row = GenerateLevelDataModel(level);
  if (!row) return nullptr;
  std::vector<std::string> words = row->WordList;
  if (words.empty()) return nullptr;
  // This is also the order of placement, and so of the board's Words. Words that differ only in
  // case keep their order from the row.
  std::ranges::stable_sort(words, {}, [](const std::string& word) { return Engine::ToLower(word); });
  PuzzleBoard board;
  LayInoffensively(words, [&] {
    board = GeneratePuzzleBoard({row->BoardWidth, row->BoardHeight}, words);
    return LinesOf(board);
  });
  LogD(Engine::Format("GenerateGamePlayBaseOnLevel level: {0} gameMode: NORMAL size ({1}, {2})", level, board.Size.X,
                      board.Size.Y));
  return std::make_shared<BaseGamePlayModel>(std::move(board), row);
}

PuzzleBoard PuzzleGeneratorManager::GeneratePuzzleBoard(Vec2Int boardSize, const std::vector<std::string>& words,
                                                        bool forceOtherLetterAsChosenWord) {
  // A negative side would become a huge count when BoardDraft sizes its letters.
  boardSize = {std::max(boardSize.X, 1), std::max(boardSize.Y, 1)};
  const std::u16string alphabet =
      forceOtherLetterAsChosenWord && !words.empty() ? Engine::ToUtf16(words[0]) : std::u16string(Utils::allCharacters);
  for (int regenerateTryCount = 0;; ++regenerateTryCount) {
    BoardDraft draft(boardSize, forceOtherLetterAsChosenWord);
    // Stops at the first word that finds no place; the draft is dropped with the words it already
    // holds.
    if (std::ranges::all_of(words, [&](const std::string& word) { return draft.Place(word); })) {
      return std::move(draft).Fill(alphabet);
    }
    // The first size gets eleven tries, counts 0 to 10. The reset is followed by the loop's
    // increment, so later sizes count from 1 and get ten. Both sides grow by one, 8 x 10 to 9 x
    // 11.
    if (regenerateTryCount >= kRetriesPerSize) {
      boardSize = boardSize + Vec2Int{1, 1};
      regenerateTryCount = 0;
    }
  }
}

std::vector<Vec2Int> PuzzleGeneratorManager::RandomPositionOnBoard(int length, Vec2Int boardSize,
                                                                   WordDirection direction) {
  // The way from the first letter to the last, hence one step less than the length. Five letters
  // to BOTTOM_RIGHT reach (4, 4), which on a 6 x 6 board leaves four starts, with X and Y each 0
  // or 1. Checking the last cell is enough, as a straight line between two cells of the board
  // cannot leave it.
  const Vec2Int reach = GetCharPasFactorBaseOnWordDirection(direction) * (length - 1);
  std::vector<Vec2Int> starts;
  for (Vec2Int cell; cell.X < boardSize.X; ++cell.X) {
    for (cell.Y = 0; cell.Y < boardSize.Y; ++cell.Y) {
      if (IsOnBoard(cell + reach, boardSize)) starts.push_back(cell);
    }
  }
  return starts;
}

WordDirection PuzzleGeneratorManager::RandomWordDirection() {
  return static_cast<WordDirection>(Engine::Random::Shared().Range(0, kDirectionCount));
}

}  // namespace Zelkin::WordSearch
