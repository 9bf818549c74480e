#pragma once

#include "engine/object/type.h"
#include "game/model/progress/sane_counters.h"

namespace Zelkin {

/// How far the player has come with bonus words.
struct BonusWordModel {
  static void Describe(Engine::TypeBuilder<BonusWordModel>& type) {
    type.Field("RewardIndex", &BonusWordModel::RewardIndex)
        .Field("AmountBonusWords", &BonusWordModel::AmountBonusWords)
        .AfterRead(&BonusWordModel::Repair);
  }
  int RewardIndex = 0;       // the current tier; it grows past the end of the table
  int AmountBonusWords = 0;  // found within that tier

  void Repair() { KeepSane(RewardIndex, AmountBonusWords); }
};

}  // namespace Zelkin
