#pragma once

#include <cstdint>
#include <string>

#include "framework/data/attr/attr.h"
#include "game/model/economy/commodity_type.h"
#include "game/model/words/zk_utils.h"

namespace Veltrane {
class IEventTracker;
class IUserService;
}  // namespace Veltrane

namespace Zelkin {

/// Sends the events of play to the backend. Their names and keys are a contract with its analytics.
class TrackingManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<TrackingManager>& type);

  void LevelStart(std::int64_t maxLevel, std::int64_t level, bool levelComeBack, bool completeAll, int wordsInLevel);
  void LevelEnd(std::int64_t maxLevel, std::int64_t level, std::int64_t timePlayed, bool levelFirstTime,
                int invalidCombinations, int bonusWords, int totalCombinations, int wordsInLevel);
  void BoostUsed(CommodityType boostType);
  void WordFound(const std::string& word, ZKUtils::WordValidationResult type, std::int64_t level);
  void TileChanged(const std::string& tileName);

 private:
  Veltrane::AttrDic CommonLevelData(std::int64_t maxLevel, std::int64_t level, int wordsInLevel) const;
  /// Sends the data nested under "game".
  void TrackGameEvent(const char* name, const Veltrane::AttrDic& data);

  Veltrane::IEventTracker* _tracker = nullptr;
  Veltrane::IUserService* _userService = nullptr;
};

}  // namespace Zelkin
