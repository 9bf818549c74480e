/*
 * Updates the record of a daily puzzle after a play or a restart, and converts it to and from
 * stored attributes.
 */
#include "game/extras/finished_daily_puzzle_model.h"

#include <algorithm>

namespace Zelkin {

void FinishedDailyPuzzleModel::UpdatePuzzleResults(int stars) {
  Finished = Played = Repeating = true;
  // A result uses up the mark that ReplayOldPuzzle set.
  Payed = false;
  AchievedRewards = std::max(AchievedRewards, stars);
}

void FinishedDailyPuzzleModel::RepeatDailyPuzzle() {
  Finished = false;
  Repeating = true;
}

Veltrane::AttrDic FinishedDailyPuzzleParser::Serialize(const FinishedDailyPuzzleModel& record) {
  return {{"date_id", record.DateId},      {"rewards", record.AchievedRewards}, {"finished", record.Finished},
          {"repeating", record.Repeating}, {"played", record.Played},           {"payed", record.Payed}};
}

FinishedDailyPuzzleModel FinishedDailyPuzzleParser::Deserialize(const Veltrane::Attr& stored) {
  // Values are matched to fields by position, so their order must follow the struct; two swapped
  // bools would still compile.
  return {stored["date_id"].ToString(), stored["rewards"].ToInt(), stored["finished"].ToBool(),
          stored["repeating"].ToBool(), stored["played"].ToBool(), stored["payed"].ToBool()};
}

}  // namespace Zelkin
