#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/object/callback.h"
#include "game/features/boosts/game_view_model.h"
#include "game/model/wordstack/ws_level_progress_data_model.h"
#include "game/wordstack/rules/ws_letter_model.h"
#include "game/wordstack/rules/ws_puzzle_action_model.h"

namespace Zelkin {

class WordStackGameManager;
class WSLevelModel;
struct WSLevelBoostConfig;

/// The heap of one level and its rules: a found word vanishes, the letters above fall, empty columns close up. While
/// words remain, one of them can be read: a heap without a move reshuffles itself.
class WSLetterBoardManager {
 public:
  static constexpr int EXTRA_HEIGHT_FOR_SHUFFLE = 1;
  using BoardChange = Engine::Callback<void(WSPuzzleActions)>;

  /// From the record, else from the level's fixed layout, else generated. The record's layout must pass CanHold.
  WSLetterBoardManager(const WSLevelModel& levelModel, const WordStackGameManager& owner, BoardChange onBoardChange,
                       const WSLevelProgressDataModel* oldProgress, const WSLevelBoostConfig& boostConfig);

  /// The layout has all letters of the words, and no row longer than its first.
  static bool CanHold(const WSLayoutDataModel& layout, std::span<const std::string> words);

  const WSLetterGrid& LetterList() const { return _letterList; }
  /// Only a reshuffle changes the size.
  int Width() const { return _letterList.Width(); }
  int Height() const { return _letterList.Height(); }

  // Changes; all but Shuffle report their actions to the callback
  /// The owner has counted the word as found already.
  void OnFoundWord(const std::string& word, std::span<const Engine::Vec2Int> selectedTilesPos);
  /// Lets letters fall and columns close up. While words remain, one of them can be read then.
  void DropLetterDownAndFillBoard() { Settle({}); }
  /// Exchanges what two cells hold, and leaves the rest as it is.
  void SwapTile(Engine::Vec2Int tile1, Engine::Vec2Int tile2);
  /// Null, with the heap unchanged, when no other one could be built.
  std::optional<WSPuzzleActionModel> Shuffle(std::span<const std::string> words);
  /// Marks the first letter of a readable word that had no hint yet.
  UseBoostErrorCode UseHintBoost();
  /// Reveals random letters in the list of words.
  UseBoostErrorCode UseBoltBoost();

  // Reading
  /// The word lies in a line, forwards or backwards, with one of its ends in this cell.
  std::optional<WSSearchWordInfoModel> CanMakeThisWord(Engine::Vec2Int cell, const std::string& word) const;
  /// The first remaining word that can be read.
  std::optional<WSSearchWordInfoModel> CheatSolveOneWord() const;
  bool IsOutOfMove() const { return !CheatSolveOneWord(); }

  // Boosts given so far
  const std::vector<WSHintDataModel>& GetHintedWordData() const { return _hintedDataModels; }
  std::vector<WSHintDataModel> GetBoostDataByType(CommodityType boostType) const;
  bool IsThisWordHinted(const std::string& word, CommodityType boostType) const;
  WSBoltWords GetLetterBolts() const;

  // Layouts
  WSLayoutDataModel SaveLayout() const;
  /// [["A","B"],["C",""]], the floor first.
  std::string GenerateLayoutJson() const;
  static WSLetterGrid GeneratePuzzleFromLayout(const WSLayoutDataModel& layout);
  void PrintBoard() const;

 private:
  WSLetterGrid BuildFirstBoard(const WSLevelProgressDataModel* oldProgress) const;
  void RestoreHints(const std::vector<WSHintDataModel>& hints);
  std::optional<WSSearchWordInfoModel> FindFirst(std::span<const std::string> words) const;
  /// Reports these actions and those that follow from them.
  void Settle(WSPuzzleActions actions);
  WSPuzzleActionModel DropGemDown();
  /// Takes a heap in which some letters have moved.
  WSPuzzleActionModel MoveLetters(WSLetterGrid board, std::vector<WSMove> moves);
  /// Cannot fail: where Shuffle does, the words are laid in rows.
  WSPuzzleActionModel LeaveDeadEnd();
  /// Takes another heap of the same letters, and says which letter went where.
  WSPuzzleActionModel Rearrange(WSLetterGrid board);
  /// Keeps the records of hints on their letters. `place` gives a letter's new cell.
  void MoveHints(const std::function<Engine::Vec2Int(Engine::Vec2Int)>& place);
  WSBoltWords GetLetterBoltsAvailable() const;
  WSHintDataModel& BoltRecordOf(const std::string& word);

  const WSLevelModel& _levelModel;
  const WordStackGameManager& _wordStackGameManager;
  BoardChange _onBoardChange;
  int _maxLetterBolt;
  WSLetterGrid _letterList;
  Engine::Vec2Int _shuffleLimits;  // the first heap's size and a row more, so that the view need not rescale
  std::vector<WSHintDataModel> _hintedDataModels;
};

}  // namespace Zelkin
