#pragma once

#include <map>
#include <memory>
#include <vector>

#include "game/model/levels/level_model.h"

namespace Zelkin {

/// The levels of a mode by id; entries with the same "level_id" are variants of one level.
class LevelModelCollection {
 public:
  /// From a dictionary of entries, whose keys do not matter.
  explicit LevelModelCollection(const Veltrane::AttrDic& levelsInfo);
  virtual ~LevelModelCollection() = default;

  /// The index is clamped. Null for an unknown id.
  std::shared_ptr<LevelModel> GetLevel(int level, int modelIndex) const;
  /// The variants repeat in a cycle.
  int GetNextModelIndexToPlay(int level, int currentIndex) const;
  int GetNumOfLevels() const { return static_cast<int>(_levels.size()); }
  /// Null for an unknown id.
  const LevelModelShared* GetLevelBaseData(int level) const;

 protected:
  using LevelMaker = std::shared_ptr<LevelModel> (*)(const Veltrane::AttrDic& entry, int index, int level,
                                                     std::shared_ptr<const LevelModelShared> shared);
  LevelModelCollection(const Veltrane::AttrDic& levelsInfo, LevelMaker make);

 private:
  std::map<int, std::vector<std::shared_ptr<LevelModel>>> _levels;
};

class UncrossedLevelModelCollection final : public LevelModelCollection {
 public:
  using LevelModelCollection::LevelModelCollection;
};

/// Its levels are QuarrickLevelModels.
class QuarrickLevelModelCollection final : public LevelModelCollection {
 public:
  explicit QuarrickLevelModelCollection(const Veltrane::AttrDic& levelsInfo);
};

}  // namespace Zelkin
