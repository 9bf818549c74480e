#pragma once

#include "engine/object/type.h"
#include "game/model/progress/sane_counters.h"

namespace Zelkin {

/// The player's progress on one track of milestones.
struct FeatureMilestoneStorageData {
  static void Describe(Engine::TypeBuilder<FeatureMilestoneStorageData>& type) {
    type.Field("MilestoneGoalClaimed", &FeatureMilestoneStorageData::MilestoneGoalClaimed)
        .Field("Level", &FeatureMilestoneStorageData::Level)
        .Field("MilestonePoints", &FeatureMilestoneStorageData::MilestonePoints)
        .AfterRead(&FeatureMilestoneStorageData::Repair);
  }

  int MilestoneGoalClaimed = 0;  // the goal of the last milestone claimed
  int Level = 0;                 // points of all cycles
  int MilestonePoints = 0;       // points of this cycle

  void Repair() { KeepSane(MilestoneGoalClaimed, Level, MilestonePoints); }
};

}  // namespace Zelkin
