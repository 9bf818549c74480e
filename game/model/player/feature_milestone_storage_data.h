#pragma once

#include "engine/object/type.h"

namespace Zelkin {

/// The player's progress on one track of milestones.
struct FeatureMilestoneStorageData {
  static void Describe(Engine::TypeBuilder<FeatureMilestoneStorageData>& type) {
    type.Field("MilestoneGoalClaimed", &FeatureMilestoneStorageData::MilestoneGoalClaimed)
        .Field("Level", &FeatureMilestoneStorageData::Level)
        .Field("MilestonePoints", &FeatureMilestoneStorageData::MilestonePoints);
  }

  int MilestoneGoalClaimed = 0;  // the goal of the last milestone claimed
  int Level = 0;                 // points of all cycles
  int MilestonePoints = 0;       // points of this cycle

  void Clear() { *this = {}; }
};

}  // namespace Zelkin
