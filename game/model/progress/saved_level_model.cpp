/*
 * Holds a level in progress and converts it to and from its stored forms. A level begins through
 * Create, or is resumed through LoadWords, which starts it afresh when the board's size or hash no
 * longer fits. Both hand out BonusWordsFound as a shared pointer into the saved level, so the
 * board and the save work on one list. There are two stored forms with different names: the fields
 * listed by the Describe functions, and the data tree that SavedLevelParser writes and reads.
 */
#include "game/model/progress/saved_level_model.h"

#include <set>

#include "game/model/levels/level_model.h"
#include "game/model/progress/sane_counters.h"
#include "game/model/progress/word_validator_tracker.h"

namespace Zelkin {

using Veltrane::Attr;
using Veltrane::AttrDic;
using Veltrane::AttrList;

void SavedTileInfo::Describe(Engine::TypeBuilder<SavedTileInfo>& type) {
  type.Field("CollectibleRemainingTries", &SavedTileInfo::CollectibleRemainingTries)
      .Field("HasCollectible", &SavedTileInfo::HasCollectible)
      .Field("ResourceType", &SavedTileInfo::ResourceType)
      .Field("ResourceAmount", &SavedTileInfo::ResourceAmount)
      .Field("Hidden", &SavedTileInfo::Hidden)
      .Field("Hinted", &SavedTileInfo::Hinted)
      .Field("Type", &SavedTileInfo::Type);
}

// The keys must stay the same as in Deserialize. The type is written as its number, so changing
// the values of CollectibleType would change the meaning of stored tiles.
AttrDic SavedTileInfo::Serialize() const {
  return {{"tile_hidden", Hidden},
          {"hinted", Hinted},
          {"collectible_tries", CollectibleRemainingTries},
          {"has_collectible", HasCollectible},
          {"type", static_cast<int>(Type)},
          {"resource_type", ResourceType},
          {"resource_amount", ResourceAmount}};
}

SavedTileInfo SavedTileInfo::Deserialize(const Attr& data) {
  return {.CollectibleRemainingTries = data["collectible_tries"].ToInt(),
          .HasCollectible = data["has_collectible"].ToBool(),
          .ResourceType = data["resource_type"].ToString(),
          .ResourceAmount = data["resource_amount"].ToLong(),
          .Hidden = data["tile_hidden"].ToBool(),
          .Hinted = data["hinted"].ToBool(),
          .Type = static_cast<CollectibleType>(data["type"].ToInt())};
}

// A RESOURCE collectible with an amount of 0 or without a resource type has nothing to give, so it
// does not qualify.
bool SavedTileInfo::CanSpawnResource() const {
  return HasCollectible && Type == CollectibleType::RESOURCE && ResourceAmount > 0 && !ResourceType.empty();
}

void RowSavedTiles::Describe(Engine::TypeBuilder<RowSavedTiles>& type) {
  type.Field("Column", &RowSavedTiles::Column);
}

// LevelModeData is not among these fields; SavedLevelParser carries it instead.
void SavedLevelModel::Describe(Engine::TypeBuilder<SavedLevelModel>& type) {
  type.Field("FreshStart", &SavedLevelModel::FreshStart)
      .Field("Playing", &SavedLevelModel::Playing)
      .Field("RemainingTime", &SavedLevelModel::RemainingTime)
      .Field("TimePlayed", &SavedLevelModel::TimePlayed)
      .Field("TravelPoints", &SavedLevelModel::TravelPoints)
      .Field("BoardState", &SavedLevelModel::BoardState)
      .Field("WordsFound", &SavedLevelModel::WordsFound)
      .Field("BonusWordsFound", &SavedLevelModel::BonusWordsFound)
      .Field("Level", &SavedLevelModel::Level)
      .Field("LevelHash", &SavedLevelModel::LevelHash)
      .Field("LevelModelIndex", &SavedLevelModel::LevelModelIndex)
      .Field("NewlyCreated", &SavedLevelModel::NewlyCreated)
      .Field("ValidationAmountByType", &SavedLevelModel::ValidationAmountByType)
      .AfterRead(&SavedLevelModel::RepairCounters);
}

// The 64-bit times and points are capped at 100,000,000,000. LevelHash is left out because it is
// only compared for equality, and clamping a negative hash would break the match.
void SavedLevelModel::RepairCounters() {
  KeepSane(RemainingTime, TimePlayed, TravelPoints);
  for (auto& [result, count] : ValidationAmountByType) KeepSane(count);
}

// The counts start with the entries from NewCounts, which Deserialize relies on: it fills in
// entries that exist and adds none.
SavedLevelModel::SavedLevelModel() : ValidationAmountByType(WordValidatorTracker::NewCounts()) {}

std::shared_ptr<SavedLevelModel> SavedLevelModel::Create(const LevelModel& level, SharedWords& bonusWordsFound) {
  auto saved = std::make_shared<SavedLevelModel>();
  saved->ResetFor(level);
  // The pointer shares ownership of the whole saved level, so the list outlives a SavedLevel that
  // was set to null. It comes from shared_from_this, which is why the object has to be made with
  // make_shared first.
  bonusWordsFound = saved->ShareBonusWords();
  return saved;
}

// Empties the lists in place, so a SharedWords handed out earlier still refers to this object's
// list. Playing and NewlyCreated are not touched; LoadSavedLevel sets both afterwards.
void SavedLevelModel::Reset(int level, int levelModelIndex, int rows, int columns, int levelHash,
                            std::int64_t remainingTime, std::int64_t timePlayed) {
  FreshStart = true;
  RemainingTime = remainingTime;
  TimePlayed = timePlayed;
  TravelPoints = 0;
  WordsFound.clear();
  BonusWordsFound.clear();
  Level = level;
  LevelModelIndex = levelModelIndex;
  LevelHash = levelHash;
  LevelModeData = Attr();
  // Makes a grid of unknown cells: 2 rows and 3 columns give two rows of three empty optionals.
  // With 0 rows the board is empty, which Deserialize uses to append its own.
  BoardState.assign(rows, {std::vector<std::optional<SavedTileInfo>>(columns)});
  ValidationAmountByType = WordValidatorTracker::NewCounts();
}

void SavedLevelModel::ResetFor(const LevelModel& level) {
  Reset(level.Level, level.LevelModelIndex, level.Rows, level.Columns, level.LevelHash, level.Time(), 0);
}

// The check for an empty board must come first, since the width is taken from row 0. A saved board
// of 5 rows and 4 columns does not match a level of 5 by 5, whatever the hash.
bool SavedLevelModel::Matches(const LevelModel& level) const {
  return !BoardState.empty() && std::ssize(BoardState) == level.Rows &&
         std::ssize(BoardState[0].Column) == level.Columns && LevelHash == level.LevelHash;
}

// The width is checked against the row asked for, as rows read from a save may differ in length.
// The pointer leads into BoardState, so it must not be kept across a Reset.
const SavedTileInfo* SavedLevelModel::InfoAt(BoardPosition position) const {
  const auto [row, column] = position;
  if (row >= std::ssize(BoardState) || column >= std::ssize(BoardState[row].Column)) return nullptr;
  const auto& info = BoardState[row].Column[column];
  return info ? &*info : nullptr;
}

void SavedLevelModel::LoadWords(std::vector<std::string>& wordsFound, const LevelModel& level,
                                SharedWords& bonusWordsFound) {
  // After a reset WordsFound is empty, so the loop below adds nothing.
  if (!Matches(level)) ResetFor(level);
  bonusWordsFound = ShareBonusWords();
  for (const std::string& word : WordsFound) {
    // Words that the level does not have are passed over, and so are repeats. With CAT, DOG, CAT
    // saved and only CAT in the level, an empty wordsFound ends up with a single CAT.
    if (level.Words.contains(word) && std::ranges::find(wordsFound, word) == wordsFound.end())
      wordsFound.push_back(word);
  }
}

AttrDic SavedLevelParser::Serialize(const SavedLevelModel& saved) {
  AttrList board;
  for (const RowSavedTiles& row : saved.BoardState) {
    AttrList cells;
    // An unknown cell is written as an empty value instead of being left out, because a cell's
    // column is its place in the list.
    for (const auto& info : row.Column) cells.Add(info ? Attr(info->Serialize()) : Attr(Veltrane::AttrEmpty()));
    board.Add(cells);
  }
  AttrDic data{{"board", board},
               {"words_found", AttrList(saved.WordsFound)},
               {"level", saved.Level},
               {"hash", saved.LevelHash},
               {"level_model_index", saved.LevelModelIndex},
               {"travel_points", saved.TravelPoints},
               {"remaining_time", saved.RemainingTime},
               {"playing", saved.Playing},
               {"time_played", saved.TimePlayed}};
  if (!saved.LevelModeData.IsNone()) data.Set("level_mode_data", saved.LevelModeData);
  AttrDic counts;
  // Counts are keyed by the name of the result, not its number, and Deserialize parses the names
  // back.
  for (const auto& [result, count] : saved.ValidationAmountByType) counts.Set(Engine::ToText(result), count);
  data.Set("word_validator_tracker_data", counts);
  data.Set("bonus_words", AttrList(saved.BonusWordsFound));
  return data;
}

std::shared_ptr<SavedLevelModel> SavedLevelParser::Deserialize(const AttrDic& data) {
  auto saved = std::make_shared<SavedLevelModel>();
  // Reset clears the board and brings the counts to their starting entries. The fields set below
  // must follow it, since it would overwrite FreshStart, TravelPoints and the lists.
  saved->Reset(data["level"].ToInt(), data["level_model_index"].ToInt(), 0, 0, data["hash"].ToInt(),
               data["remaining_time"].ToLong(), data["time_played"].ToLong());
  saved->FreshStart = false;
  // A tree without this key counts as being played.
  saved->Playing = !data.ContainsKey("playing") || data["playing"].ToBool();
  saved->TravelPoints = data["travel_points"].ToLong();
  saved->LevelModeData = data["level_mode_data"];
  saved->WordsFound = data["words_found"].AsList().ToList<std::string>();
  saved->BonusWordsFound = data["bonus_words"].AsList().ToList<std::string>();
  for (const Attr& cells : data["board"].AsList()) {
    auto& row = saved->BoardState.emplace_back().Column;
    for (const Attr& cell : cells.AsList()) {
      // Whatever is not a dictionary becomes an unknown cell, so the cells after it keep their
      // columns.
      row.push_back(cell.IsDic() ? std::optional(SavedTileInfo::Deserialize(cell)) : std::nullopt);
    }
  }
  std::set<WordValidationResult> read;
  for (const auto& [name, count] : data["word_validator_tracker_data"].AsDic()) {
    WordValidationResult result{};
    // Names that do not parse are skipped. Should two names parse to the same result, the first
    // one counts, as insert reports the second as already present.
    if (!ZKUtils::TryParseEnum(result, name) || !read.insert(result).second) continue;
    // Find gives null for a result that has no entry in the starting counts, and its number is
    // dropped.
    if (int* counted = saved->ValidationAmountByType.Find(result)) *counted = count.ToInt();
  }
  return saved;
}

}  // namespace Zelkin
