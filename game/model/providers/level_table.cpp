/*
 * Picks one list of level rows out of the configuration and looks levels up in it by number. Each
 * factory pairs its list with the message to log when there are no levels, and a missing
 * configuration or table becomes a null list, which counts as zero rows.
 */
#include "game/model/providers/level_table.h"

#include "framework/util/log/log.h"
#include "game/model/config/game_config.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

namespace {
constexpr const char* kNoStackLevels = "Error receive Word Stack Levels";
constexpr const char* kNoSearchLevels = "Error receive Word Search Levels";
}  // namespace

LevelTable LevelTable::Stacks(const GameConfig* config) {
  const auto table = config ? config->StackLevelsConfigTabular : nullptr;
  // The view keeps a bare pointer into the table, so the configuration must hold on to that table
  // while the view is in use.
  return {table ? &table->StackLevelConfigList : nullptr, kNoStackLevels};
}

LevelTable LevelTable::StacksCrossed(const GameConfig* config) {
  const auto table = config ? config->StackCrossedLevelsConfigTabular : nullptr;
  return {table ? &table->StackLevelConfigList : nullptr, kNoStackLevels};
}

LevelTable LevelTable::Search(const GameConfig* config) {
  const auto table = config ? config->SearchLevelsConfigTabular : nullptr;
  return {table ? &table->SearchLevelConfigList : nullptr, kNoSearchLevels};
}

std::shared_ptr<WordListLevel> LevelTable::Find(int level) const {
  // With 20 rows, levels 1 to 20 read indexes 0 to 19. A null list counts 0, so it is turned away
  // here before it is dereferenced.
  if (level < 1 || level > Count()) return nullptr;
  return std::static_pointer_cast<WordListLevel>((*_rows)[level - 1]);
}

void LevelTable::LogMissing() const {
  LogE(_error);
}

}  // namespace Zelkin
