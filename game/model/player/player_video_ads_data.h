#pragma once

#include <string>

#include "engine/object/type.h"

namespace Veltrane {
class DateTime;
}

namespace Zelkin {

/// The rewarded videos that the player has watched today.
struct PlayerVideoAdsData {
  static void Describe(Engine::TypeBuilder<PlayerVideoAdsData>& type);

  PlayerVideoAdsData() = default;
  /// An empty day id stands for today.
  PlayerVideoAdsData(std::string dateId, int playedVideoCount);

  int AdsRewardedDailyPuzzleCounter = 0;
  int AdsRewardedSpinningWheelCounter = 0;  // unused
  std::string LastDateId;                   // the local day that the counters belong to: "20240131"
  int PlayedVideoCount = 0;

  /// Resets the counters when they belong to another day.
  void CheckRestart();
  void Restart(const Veltrane::DateTime& date);
  void IncreaseVideoCount(int amount) { PlayedVideoCount += amount; }

 private:
  void Repair();
};

class IPlayerVideoAdsDataProvider {
 public:
  virtual ~IPlayerVideoAdsDataProvider() = default;
  /// Null while no player is loaded.
  virtual Zelkin::PlayerVideoAdsData* PlayerVideoAdsData() const = 0;
};

}  // namespace Zelkin
