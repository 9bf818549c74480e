#pragma once

#include <string>

#include "framework/data/attr/attr.h"

namespace Zelkin {

/// What the player achieved in one daily puzzle.
struct FinishedDailyPuzzleModel {
  std::string DateId;
  int AchievedRewards = 0;  // the most stars reached
  bool Finished = false;
  bool Repeating = true;
  bool Played = false;
  bool Payed = false;  // to replay an old puzzle

  /// A worse result never lowers the best one.
  void UpdatePuzzleResults(int stars);
  void RepeatDailyPuzzle();
  void ReplayOldPuzzle() { Payed = true; }

  bool operator==(const FinishedDailyPuzzleModel&) const = default;
};

struct FinishedDailyPuzzleParser {
  static Veltrane::AttrDic Serialize(const FinishedDailyPuzzleModel& record);
  static FinishedDailyPuzzleModel Deserialize(const Veltrane::Attr& stored);
};

}  // namespace Zelkin
