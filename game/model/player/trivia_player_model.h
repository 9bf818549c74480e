#pragma once

#include <cstdint>
#include <map>
#include <utility>

#include "game/model/player/feature_milestone_storage_data.h"
#include "game/model/player/trivia_type.h"
#include "game/model/progress/sane_counters.h"

namespace Zelkin {

/// Questions are pooled by difficulty and type.
using TriviaPool = std::pair<int, TriviaType>;

/// Where the player is in the shuffled questions of one pool.
struct TriviaLevelIndexInfo {
  int Difficulty = 0;
  int Seed = 0;   // of the current shuffle
  int Index = 0;  // of the next question
  TriviaType Type = TriviaType::NORMAL;
};

/// The player's progress in the trivia event.
class TriviaPlayerModel final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<TriviaPlayerModel>& type) {
    type.Field("MilestoneStorageData", &TriviaPlayerModel::MilestoneStorageData)
        .Field("TotalTries", &TriviaPlayerModel::TotalTries)
        .AfterRead(&TriviaPlayerModel::Repair);
  }

  FeatureMilestoneStorageData MilestoneStorageData;
  std::int64_t TotalTries = 0;  // questions started

  /// The rounds won.
  int Level() const { return MilestoneStorageData.Level; }
  int LevelReached() const { return Level(); }
  std::int64_t Won() const { return TotalTries; }
  std::int64_t Found() const { return 0; }

  /// The pool's entry; a new one starts at index 0 with this seed. Entries are not saved.
  TriviaLevelIndexInfo& GetLevelIndexForDifficulty(TriviaPool pool, int seed) {
    return _levelIndexInfoByDifficulty.try_emplace(pool, TriviaLevelIndexInfo{pool.first, seed, 0, pool.second})
        .first->second;
  }
  void CleanLevelIndex() { _levelIndexInfoByDifficulty.clear(); }

 private:
  void Repair() { KeepSane(TotalTries); }

  std::map<TriviaPool, TriviaLevelIndexInfo> _levelIndexInfoByDifficulty;
};

}  // namespace Zelkin
