#pragma once

#include <string>

#include "engine/object/type.h"

namespace Veltrane {
class ICost;
class IEventTracker;
class IReward;
struct CurrencyValue;
}  // namespace Veltrane

namespace Zelkin {

class GameDataProxy;
class GameModeManager;

/// Reports the movements of currencies to the backend, one resource operation a currency. Rewards and costs of other
/// kinds, and null, are not reported.
class PlayerInventoryTracker final : public Engine::Object {
 public:
  /// The feature that causes a change; its description is the tracked category.
  enum class TrackType {
    Unknown = 0,
    ChapterReward = 1,
    BonusWord = 2,
    BoostHint = 3,
    BoostBolt = 4,
    BoostShuffle = 5,
    TriviaMilestone = 6,
    SpinningWheel = 7
  };

  static void Describe(Engine::TypeBuilder<PlayerInventoryTracker>& type);

  void TrackReward(const Veltrane::IReward* reward, TrackType source, const std::string& subcategory);
  void TrackCost(const Veltrane::ICost* cost, TrackType source, const std::string& subcategory);

 private:
  void TrackEconomy(const Veltrane::CurrencyValue& value, bool spent, TrackType source, const std::string& subcategory);

  Veltrane::IEventTracker* _tracker = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;
};
void Describe(Engine::EnumBuilder<PlayerInventoryTracker::TrackType>& values);

}  // namespace Zelkin
