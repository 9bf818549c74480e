/*
 * Tracks how far the player is along a list of milestones and pays out the rewards. The claimed
 * state is a single number, the goal claimed last, and the next, pending and current milestones
 * are worked out from it. Milestones must therefore be sorted by ascending goal.
 */
#include "game/features/milestones/feature_milestones_manager.h"

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"

namespace Zelkin {

void FeatureMilestonesManager::IncreaseMilestoneCount() {
  ++MilestoneStorageData.Level;
  ++MilestoneStorageData.MilestonePoints;
  PointsUpdate();
}

Milestone FeatureMilestonesManager::TryGetNextMilestoneToClaim() const {
  // Finds the first goal above the claimed one: with goals 10, 20, 30 and 10 claimed, it is 20.
  // Past the last goal there is none.
  const auto next =
      std::ranges::upper_bound(Milestones, MilestoneStorageData.MilestoneGoalClaimed, {}, &FeatureMilestoneData::Goal);
  return next == Milestones.end() ? nullptr : *next;
}

Milestone FeatureMilestonesManager::TryGetMilestonePendingClaim() const {
  const Milestone next = TryGetNextMilestoneToClaim();
  // One milestone at a time: with 35 points and 10 claimed, 20 is pending first, and 30 after that
  // claim.
  return next && MilestonePoints() >= next->Goal ? next : nullptr;
}

Milestone FeatureMilestonesManager::TryGetLastClaimedMilestone() const {
  const auto last =
      std::ranges::find(Milestones, MilestoneStorageData.MilestoneGoalClaimed, &FeatureMilestoneData::Goal);
  return last == Milestones.end() ? nullptr : *last;
}

Milestone FeatureMilestonesManager::GetCurrentMilestone() const {
  const Milestone next = TryGetNextMilestoneToClaim();
  // Once the whole track is claimed, the last milestone stays current.
  return next ? next : TryGetLastClaimedMilestone();
}

int FeatureMilestonesManager::GetPointsToNextMilestone() const {
  // Zero or negative when the goal is reached but not claimed: 25 points against a goal of 20 give
  // -5.
  if (const Milestone current = GetCurrentMilestone()) return current->Goal - MilestonePoints();
  LogE("Trying to get current milestone progress with wrong data");
  return 0;
}

bool FeatureMilestonesManager::TryClaimNextMilestone(const Engine::Callback<void(const Milestone&)>& onClaimed) {
  const Milestone milestone = TryGetMilestonePendingClaim();
  if (!milestone) return false;

  Veltrane::Services& services = Veltrane::Services::Get();
  // Recorded and saved before the callbacks run, so a listener that asks for the next milestone
  // gets the following one, and the same reward is not paid twice.
  MilestoneStorageData.MilestoneGoalClaimed = milestone->Goal;
  services.Resolve<PlayerInventoryProvider>()->AddReward(milestone->Reward(),
                                                         PlayerInventoryTracker::TrackType::TriviaMilestone);
  services.Resolve<GameDataProxy>()->Save();
  onClaimed(milestone);
  OnMilestoneClaimed.Raise(milestone);
  return true;
}

}  // namespace Zelkin
