/*
 * Groups configuration entries into levels by "level_id" and answers lookups by level and variant.
 * The public constructors differ in the maker they hand to the protected one, which does the
 * parsing. Nothing here changes the map afterwards, so the queries read what construction left,
 * including ids without a variant.
 */
#include "game/model/levels/level_model_collection.h"

#include <algorithm>

#include "framework/data/attr/attr.h"
#include "framework/util/log/log.h"
#include "game/model/levels/quarrick_level_model.h"

namespace Zelkin {

namespace {

// A plain function for each model class, since a virtual call from the base constructor would not
// reach a derived class.
template <class Model>
std::shared_ptr<LevelModel> MakeLevel(const Veltrane::AttrDic& entry, int index, int level,
                                      std::shared_ptr<const LevelModelShared> shared) {
  return std::make_shared<Model>(entry, index, level, std::move(shared));
}

}  // namespace

LevelModelCollection::LevelModelCollection(const Veltrane::AttrDic& levelsInfo)
    : LevelModelCollection(levelsInfo, &MakeLevel<LevelModel>) {}

LevelModelCollection::LevelModelCollection(const Veltrane::AttrDic& levelsInfo, LevelMaker make) {
  for (const auto& [key, entry] : levelsInfo) {
    const int id = entry["level_id"].ToInt();
    auto& variants = _levels[id];  // a broken level keeps its number, so that the later ones keep theirs
    try {
      // Later variants take over the shared data of the first one that parsed. The index is the
      // current size of the list, so an entry that fails uses up none.
      const auto shared = variants.empty() ? nullptr : variants.front()->SharedData;
      variants.push_back(make(entry.AsDic(), static_cast<int>(variants.size()), id, shared));
    } catch (const std::exception& failure) {
      LogE(Engine::Format("Level {0} cannot be parsed: {1}", id, failure.what()));
    }
  }
}

std::shared_ptr<LevelModel> LevelModelCollection::GetLevel(int level, int modelIndex) const {
  const auto found = _levels.find(level);
  // An id whose entries all failed is found with an empty list, for which the upper bound of the
  // clamp would be -1.
  if (found == _levels.end() || found->second.empty()) return nullptr;
  return found->second[std::clamp(modelIndex, 0, static_cast<int>(found->second.size()) - 1)];
}

int LevelModelCollection::GetNextModelIndexToPlay(int level, int currentIndex) const {
  const auto found = _levels.find(level);
  // With three variants 0 leads to 1, 1 to 2, and 2 back to 0; an unknown id gives 0.
  return found != _levels.end() && currentIndex < std::ssize(found->second) - 1 ? currentIndex + 1 : 0;
}

const LevelModelShared* LevelModelCollection::GetLevelBaseData(int level) const {
  const auto first = GetLevel(level, 0);
  return first ? first->SharedData.get() : nullptr;
}

QuarrickLevelModelCollection::QuarrickLevelModelCollection(const Veltrane::AttrDic& levelsInfo)
    : LevelModelCollection(levelsInfo, &MakeLevel<QuarrickLevelModel>) {}

}  // namespace Zelkin
