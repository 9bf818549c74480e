#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/data/attr/attr.h"
#include "game/model/levels/collectible_model.h"
#include "game/model/words/word_data.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

class LevelModel;

/// A list of words that several holders work on: the board's bonus words are the saved level's own.
using SharedWords = std::shared_ptr<std::vector<std::string>>;

struct SavedTileInfo {
  static void Describe(Engine::TypeBuilder<SavedTileInfo>& type);

  int CollectibleRemainingTries = 0;
  bool HasCollectible = false;
  std::string ResourceType;  // of a RESOURCE collectible
  std::int64_t ResourceAmount = 0;
  bool Hidden = false;
  bool Hinted = false;
  CollectibleType Type = CollectibleType::BOMB;

  Veltrane::AttrDic Serialize() const;
  static SavedTileInfo Deserialize(const Veltrane::Attr& data);
  bool CanSpawnResource() const;
  bool operator==(const SavedTileInfo&) const = default;
};

struct RowSavedTiles {
  static void Describe(Engine::TypeBuilder<RowSavedTiles>& type);
  std::vector<std::optional<SavedTileInfo>> Column;
  bool operator==(const RowSavedTiles&) const = default;
};

/// A level in progress, kept in the player model so that the player finds the board as it was left.
class SavedLevelModel : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<SavedLevelModel>& type);

  SavedLevelModel();
  /// A fresh one for a level; the caller's bonus words become its own.
  static std::shared_ptr<SavedLevelModel> Create(const LevelModel& level, SharedWords& bonusWordsFound);

  void Reset(int level, int levelModelIndex, int rows, int columns, int levelHash, std::int64_t remainingTime,
             std::int64_t timePlayed);
  /// Whether it was saved from this very board.
  bool Matches(const LevelModel& level) const;

  /// Restores the found words; when it does not match the level, it starts fresh instead.
  void LoadWords(std::vector<std::string>& wordsFound, const LevelModel& level, SharedWords& bonusWordsFound);
  /// Null for a cell that it does not know.
  const SavedTileInfo* InfoAt(BoardPosition position) const;

  bool FreshStart = true;  // nothing was written from a live board yet
  bool Playing = false;
  std::int64_t RemainingTime = 0, TimePlayed = 0;  // seconds
  std::int64_t TravelPoints = 0;
  std::vector<RowSavedTiles> BoardState;
  std::vector<std::string> WordsFound, BonusWordsFound;
  int Level = 0, LevelHash = 0, LevelModelIndex = 0;
  Veltrane::Attr LevelModeData;
  bool NewlyCreated = false;
  ValidationCounts ValidationAmountByType;

 private:
  void RepairCounters();
  void ResetFor(const LevelModel& level);
  SharedWords ShareBonusWords() { return {shared_from_this(), &BonusWordsFound}; }
};

/// A saved level as a data tree.
class SavedLevelParser {
 public:
  static Veltrane::AttrDic Serialize(const SavedLevelModel& saved);
  static std::shared_ptr<SavedLevelModel> Deserialize(const Veltrane::AttrDic& data);
};

}  // namespace Zelkin
