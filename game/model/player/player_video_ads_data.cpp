/*
 * Counts the rewarded videos of one local day and saves the counts along with the id of that day.
 * CheckRestart compares the id with today's and, on a difference, has Restart replace the whole
 * object, so it must run before the counters are relied on.
 */
#include "game/model/player/player_video_ads_data.h"

#include "game/model/progress/sane_counters.h"
#include "game/model/time/date_utils.h"

namespace Zelkin {

void PlayerVideoAdsData::Describe(Engine::TypeBuilder<PlayerVideoAdsData>& type) {
  type.Field("AdsRewardedDailyPuzzleCounter", &PlayerVideoAdsData::AdsRewardedDailyPuzzleCounter)
      .Field("AdsRewardedSpinningWheelCounter", &PlayerVideoAdsData::AdsRewardedSpinningWheelCounter)
      .Field("LastDateId", &PlayerVideoAdsData::LastDateId)
      .Field("PlayedVideoCount", &PlayerVideoAdsData::PlayedVideoCount)
      .AfterRead(&PlayerVideoAdsData::Repair);
}

PlayerVideoAdsData::PlayerVideoAdsData(std::string dateId, int playedVideoCount)
    : LastDateId(dateId.empty() ? DateUtils::DateId(DateUtils::NowLocal()) : std::move(dateId)),
      PlayedVideoCount(playedVideoCount) {}

// LastDateId is left as read: an id that is not today's leads to a restart at the next
// CheckRestart.
void PlayerVideoAdsData::Repair() {
  KeepSane(AdsRewardedDailyPuzzleCounter, AdsRewardedSpinningWheelCounter, PlayedVideoCount);
}

// The time is read once, so the comparison and the new id agree even around midnight. Any other
// day restarts the counters, also a later one after the clock was set back.
void PlayerVideoAdsData::CheckRestart() {
  const Veltrane::DateTime now = DateUtils::NowLocal();
  if (DateUtils::DateId(now) != LastDateId) Restart(now);
}

// Assigning a new object also puts the two AdsRewarded counters back to 0, which the constructor
// does not mention.
void PlayerVideoAdsData::Restart(const Veltrane::DateTime& date) {
  *this = PlayerVideoAdsData(DateUtils::DateId(date), 0);
}

}  // namespace Zelkin
