#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/ordered_map.h"
#include "game/model/levels/level_model_shared.h"
#include "game/model/words/word_data.h"

namespace Veltrane {
class AttrList;
class CurrencySetReward;
}  // namespace Veltrane

namespace Zelkin {

class BaseCollectibleModel;

/// What only some kinds of level know about their layout.
class SpecificMode {
 public:
  virtual ~SpecificMode() = default;
};

/// A board that appears in steps: each word belongs to one.
class GrowingLayoutMode final : public SpecificMode {
 public:
  using Steps = Engine::OrderedMap<std::string, int>;
  explicit GrowingLayoutMode(Steps wordToStep) : _wordToStep(std::move(wordToStep)) {}

  /// Throws std::out_of_range for a word without a step.
  int GetStepForWord(std::string_view word) const { return _wordToStep.at(word); }
  Steps GetDictionaryCopy() const { return _wordToStep; }

 private:
  Steps _wordToStep;
};

/// One level of a board mode, parsed from its entry in the configuration:
///
///   { "level_id": 7, "name": "crossed_7", "title": "Pets", "rewards": { "gold": 25 },
///     "data": { "letters": ["C", "A", "T"], "board": [["C", "A", "T"], ["", "C", ""], ["", "T", ""]],
///               "questions": { "CAT": "It purrs" } } }
///
/// Its texts are their own keys, under which a translation service may have other ones. Only in an entry with a name can
/// they be corrected without beginning the level in progress anew.
///
/// With "words" in "data" it is uncrossed: only those words count, and "board" is a flat list of "size" [rows, columns].
/// Bad data never stops the parse; at worst the level has no words.
class LevelModel {
 public:
  static constexpr int kFirstLevelNumber = 1;
  static constexpr int kInvalidLevelNumber = -1;
  static constexpr int kDailyPuzzleLevelNumber = -10;

  /// A stand-alone level: a daily puzzle.
  LevelModel(const Veltrane::AttrDic& data, int level);
  /// Without shared data it makes its own; without a forced type its collectibles decide.
  LevelModel(const Veltrane::AttrDic& model, int levelModelIndex, int level,
             std::shared_ptr<const LevelModelShared> levelModelShared, std::optional<LevelType> forcedLevelType = {});
  virtual ~LevelModel() = default;

  /// The seconds it allows; 0 for no limit.
  virtual std::int64_t Time() const { return 0; }
  bool KeepLettersOrder() const { return SharedData->KeepLettersOrder; }
  /// Why nobody can solve it; empty when players can.
  std::string FindFlaw() const;
  /// Whether it pays anything.
  bool HasReward() const;

  static bool IsEmpty(char16_t character) { return character == 0; }
  /// 0 for an empty cell, and outside the board.
  char16_t LetterAt(int row, int column) const;
  bool IsBoardTileEmpty(int row, int column) const { return IsEmpty(LetterAt(row, column)); }
  std::shared_ptr<BaseCollectibleModel> GetCollectibleAtPos(BoardPosition position) const;

  /// The same on every run and device.
  static std::int32_t HashOf(std::string_view text);

  std::shared_ptr<const LevelModelShared> SharedData;
  int Level = 0;
  std::int32_t LevelHash = 0;  // a level in progress is restored only onto the same hash
  int LevelModelIndex = 0;     // which variant of the level it is
  /// In reading order of their first cells, which decides clue numbers, the next word and hints.
  Engine::OrderedMap<std::string, WordData> Words;
  std::vector<std::u16string> Board;
  int Rows = 0, Columns = 0;
  std::string Title;
  std::shared_ptr<Veltrane::CurrencySetReward> Reward;  // null without "rewards"
  std::u16string OriginalLetters, Letters;              // of the wheel; users may reorder the second
  std::shared_ptr<Zelkin::SpecificMode> SpecificMode;
  std::vector<std::string> Words_Uncross;
  bool IsUncross = false;

 protected:
  /// An empty board; a size that no screen could show is logged and gives none.
  void ResizeBoard(int rows, int columns);
  void FindWords();

 private:
  void ParseLetters(const Veltrane::AttrList& letters);
  void ParseBoardRows(const Veltrane::AttrList& rows);
  void ParseFlatBoard(const Veltrane::AttrDic& data);
  void ParseCollectibles(const Veltrane::AttrDic& model);
  void ParseCustomData(const Veltrane::AttrDic& customData);
  void AddWordAt(int row, int column, WordData::WordDirection direction);
  LevelType TypeByCollectibles() const;

  std::vector<std::shared_ptr<BaseCollectibleModel>> _collectibles;
};

}  // namespace Zelkin
