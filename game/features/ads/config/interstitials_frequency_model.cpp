/*
 * Turns configured tiers into level ranges with a cooldown and show intervals, and looks them up
 * by level. Tiers without a pair of levels are dropped on construction and the others keep their
 * order, so the earlier one wins where ranges overlap. Defaults fill the gaps, so a lookup always
 * yields a value.
 */
#include "game/features/ads/config/interstitials_frequency_model.h"

#include <algorithm>

#include "engine/object/text.h"
#include "framework/util/log/log.h"

namespace Zelkin {

InterstitialFrequency::InterstitialFrequency(const Veltrane::Attr& tier) : Cooldown(tier["cooldown"].ToInt()) {
  // Levels [5, 10] become start 5 and length 5. The lower bounds keep the subtraction from
  // overflowing, and a reversed pair gets a negative length that covers no level.
  const int from = std::max(tier["levels"][0].ToInt(), 0), to = std::max(tier["levels"][1].ToInt(), -1);
  LevelsRange = {from, to - from};
  // The names are ignored; only the order in which the dictionary yields the values counts.
  for (const auto& [name, interval] : tier["frequency"].AsDic()) ShowIntervals.push_back(interval.ToInt());
}

InterstitialFrequency::InterstitialFrequency(int cooldown, Range levelsRange, std::vector<int> showIntervals)
    : ShowIntervals(std::move(showIntervals)), LevelsRange(levelsRange), Cooldown(cooldown) {}

InterstitialsFrequencyModel::InterstitialsFrequencyModel(const Veltrane::AttrList& tiers) {
  for (const Veltrane::Attr& tier : tiers) {
    if (tier["levels"].AsList().Count() == 2) {
      _tiers.emplace_back(tier);
    } else {
      LogE("An interstitial tier without \"levels\": [from, to] is left out: " + tier.ToString());
    }
  }
}

int InterstitialsFrequencyModel::GetVideoShowInterval(int index, int level) const {
  const std::vector<int>& intervals = GetTier(level).ShowIntervals;
  if (intervals.empty()) return _defaultAdsFrequency;
  // With {1, 3}, index 0 gives 1, while index 1 and all later ones give 3; a negative index counts
  // as the first.
  return intervals[std::clamp(index, 0, static_cast<int>(intervals.size()) - 1)];
}

const InterstitialFrequency& InterstitialsFrequencyModel::GetTier(int level) const {
  for (const InterstitialFrequency& tier : _tiers) {
    const auto [start, length] = tier.LevelsRange;
    // For start 5 and length 5, level 10 is 5 away and fits, while 11 is not covered.
    if (level >= start && level - start <= length) return tier;
  }
  LogE(Engine::Format("Interstitial tier for level {0} was not found. Return default Interstitial Tier.", level));
  // Static, because a reference to it is returned. Its range isn't checked, so it serves any level
  // that no tier covers.
  static const InterstitialFrequency defaultTier(_defaultAdsCooldown, {1, 1000000}, {1, 3});
  return defaultTier;
}

}  // namespace Zelkin
