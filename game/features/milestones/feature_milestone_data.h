#pragma once

#include <memory>
#include <vector>

#include "framework/economy/models/reward.h"
#include "game/ui/assets/ui_asset.h"

namespace Veltrane {
class AttrList;
}

namespace Zelkin {

/// A goal on a track of points, with its reward, its look on the bar, and the wheel of prizes that goes with it.
class FeatureMilestoneData {
 public:
  /// Reads one entry of the configuration.
  explicit FeatureMilestoneData(const Veltrane::Attr& entry);

  int Id = 0, Goal = 0, SpinningWheelId = 0;
  UiAsset BackgroundUI, CompletedUI;  // of its segment and its marker
  std::optional<DownloadableUiAsset> Icon, IconBig;

  /// A new one each time.
  std::shared_ptr<Veltrane::CurrencySetReward> Reward() const;

  /// Its icons and the art of its wheel.
  void PreDownloadAssets() const;
  bool AreAllAssetsDownloaded() const;

 private:
  Veltrane::CurrencySet _reward;
};

using Milestone = std::shared_ptr<const FeatureMilestoneData>;

/// All milestones that a feature's configuration defines.
class FeatureMilestoneDataCollection {
 public:
  FeatureMilestoneDataCollection() = default;
  /// An entry with a repeated id is logged and dropped.
  explicit FeatureMilestoneDataCollection(const Veltrane::AttrList& entries);

  /// An unknown id is logged and gives the first milestone; null when there is none.
  Milestone GetMilestone(int id) const;
  /// By ascending goal: what a track is made from.
  std::vector<Milestone> GetMilestones(const std::vector<int>& ids) const;

 private:
  Milestone Find(int id) const;

  std::vector<Milestone> _milestoneDatas;
};

}  // namespace Zelkin
