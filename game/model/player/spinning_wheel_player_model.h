#pragma once

#include <cstdint>

#include "engine/object/type.h"
#include "game/model/progress/sane_counters.h"

namespace Zelkin {

/// What the wheel of prizes remembers of the player. An Object, since the container also keeps one for the run.
class SpinningWheelPlayerModel final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelPlayerModel>& type) {
    using Model = SpinningWheelPlayerModel;
    type.Field("LastFreeSpinningWheelTimestamp", &Model::LastFreeSpinningWheelTimestamp)
        .Field("LastWatchAdsFreeSpinningWheelTimestamp", &Model::LastWatchAdsFreeSpinningWheelTimestamp)
        .Field("LastAutomaticOpenSpinningWheelTimestamp", &Model::LastAutomaticOpenSpinningWheelTimestamp)
        .Field("LastWeightFreeIndex", &Model::LastWeightFreeIndex)
        .Field("LastWeightVipIndex", &Model::LastWeightVipIndex)
        .Field("LastWeightTrivialIndex", &Model::LastWeightTrivialIndex)
        .AfterRead(&Model::Repair);
  }

  // Unix seconds
  std::int64_t LastFreeSpinningWheelTimestamp = 0;
  std::int64_t LastWatchAdsFreeSpinningWheelTimestamp = 0;
  std::int64_t LastAutomaticOpenSpinningWheelTimestamp = 0;

  // The slice of each wheel that was drawn and is not granted yet; -1 for none. Only the run's copy is used. Since it
  // starts at 0, a run's first spin lands on slice 0: see content/config/spinning_wheel.json.
  int LastWeightFreeIndex = 0;
  int LastWeightVipIndex = 0;
  int LastWeightTrivialIndex = 0;

 private:
  void Repair() {
    KeepSane(LastFreeSpinningWheelTimestamp, LastWatchAdsFreeSpinningWheelTimestamp,
             LastAutomaticOpenSpinningWheelTimestamp);
  }
};

}  // namespace Zelkin
