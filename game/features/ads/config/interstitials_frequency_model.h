#pragma once

#include <vector>

#include "framework/data/attr/attr.h"

namespace Zelkin {

/// How often interstitials come within a range of levels.
struct InterstitialFrequency {
  /// From Start to Start + Length, both included.
  struct Range {
    int Start = 0, Length = 0;
  };

  /// {"cooldown": 240, "levels": [from, to], "frequency": {"first": 1, "later": 3}}
  explicit InterstitialFrequency(const Veltrane::Attr& tier);
  InterstitialFrequency(int cooldown, Range levelsRange, std::vector<int> showIntervals);

  std::vector<int> ShowIntervals;  // levels to finish before each interstitial; the last value repeats
  Range LevelsRange;
  int Cooldown = 0;  // seconds
};

class IInterstitialsFrequencyModel {
 public:
  virtual ~IInterstitialsFrequencyModel() = default;
  virtual int GetCooldown(int level) const = 0;
  /// The levels to finish before the next interstitial, when `index` have been shown.
  virtual int GetVideoShowInterval(int index, int level) const = 0;
  /// The first tier that covers the level; a default one, with an error in the log, when none does.
  virtual const InterstitialFrequency& GetTier(int level) const = 0;
};

class InterstitialsFrequencyModel final : public IInterstitialsFrequencyModel {
 public:
  explicit InterstitialsFrequencyModel(const Veltrane::AttrList& tiers);

  int GetCooldown(int level) const override { return GetTier(level).Cooldown; }
  int GetVideoShowInterval(int index, int level) const override;
  const InterstitialFrequency& GetTier(int level) const override;

 private:
  static constexpr int _defaultAdsFrequency = 3;
  static constexpr int _defaultAdsCooldown = 240;

  std::vector<InterstitialFrequency> _tiers;
};

}  // namespace Zelkin
