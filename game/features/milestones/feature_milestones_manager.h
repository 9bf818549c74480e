#pragma once

#include "engine/object/event.h"
#include "game/features/milestones/feature_milestone_data.h"
#include "game/model/player/feature_milestone_storage_data.h"

namespace Zelkin {

/// The rules of one track of milestones: points are earned one at a time, and each goal is claimed once, in order.
class FeatureMilestonesManager final : public Engine::Object {
 public:
  /// Goals ascend. The record lies in the player's model: make a new manager for each load.
  FeatureMilestonesManager(std::string source, std::vector<Milestone> milestones,
                           FeatureMilestoneStorageData& storageData)
      : MilestoneStorageData(storageData), Source(std::move(source)), Milestones(std::move(milestones)) {}

  FeatureMilestoneStorageData& MilestoneStorageData;
  const std::string Source;  // the feature's name
  const std::vector<Milestone> Milestones;

  Engine::Event<const Milestone&> OnMilestoneClaimed;
  Engine::Event<> OnMilestonesPointsUpdate;

  int MilestonePoints() const { return MilestoneStorageData.MilestonePoints; }
  /// The last goal; 0 without milestones.
  int LastMilestone() const { return Milestones.empty() ? 0 : Milestones.back()->Goal; }
  bool IsCompleted() const { return MilestoneStorageData.MilestoneGoalClaimed >= LastMilestone(); }

  void IncreaseMilestoneCount();
  void PointsUpdate() const { OnMilestonesPointsUpdate.Raise(); }
  /// Forgets the claims; the points stay.
  void ResetMilestones() { MilestoneStorageData.MilestoneGoalClaimed = 0; }

  // Each is null when there is no such milestone.
  Milestone TryGetNextMilestoneToClaim() const;
  /// The next one, once its goal is reached.
  Milestone TryGetMilestonePendingClaim() const;
  Milestone TryGetLastClaimedMilestone() const;
  /// The next one, else the last one claimed.
  Milestone GetCurrentMilestone() const;

  bool HasPendingMilestoneToClaim() const { return TryGetMilestonePendingClaim() != nullptr; }
  /// Below 0 when the points have passed the current goal.
  int GetPointsToNextMilestone() const;
  /// Claims the pending milestone, grants its reward and saves, in one step. False when none is pending.
  bool TryClaimNextMilestone(const Engine::Callback<void(const Milestone&)>& onClaimed = {});
};

}  // namespace Zelkin
