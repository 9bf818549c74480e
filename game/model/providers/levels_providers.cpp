/*
 * Answers a request for a level by making a new table view from the current configuration and
 * asking it for the row. No view is kept, so tables swapped in the configuration take effect on
 * the next call.
 */
#include "game/model/providers/levels_providers.h"

#include "game/model/providers/level_table.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

std::shared_ptr<WSLevelModel> StackLevelsProvider::GetStackLevel(int level) const {
  // The type named here must match the rows of the table, as Get casts without a check.
  return LevelTable::Stacks(_gameDataProxy->Config()).Get<WSLevelModel>(level);
}

std::shared_ptr<WSCrossedLevelModel> StackCrossedLevelsProvider::GetStackLevel(int level) const {
  return LevelTable::StacksCrossed(_gameDataProxy->Config()).Get<WSCrossedLevelModel>(level);
}

std::shared_ptr<WSRLevelModel> SearchLevelsProvider::GetSearchLevel(int level) const {
  return LevelTable::Search(_gameDataProxy->Config()).Get<WSRLevelModel>(level);
}

}  // namespace Zelkin
