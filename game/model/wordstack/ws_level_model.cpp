/*
 * Describes the word stack levels and their two tables, and fills a level from plain values. The
 * constructor goes through PopulateData, so a level built at once and one filled later get id,
 * title and words in the same way. A crossed level takes over the plain level's description and
 * adds its crossword text.
 */
#include "game/model/wordstack/ws_level_model.h"

#include "engine/object/record.h"

namespace Zelkin {

void WSLevelModel::Describe(Engine::TypeBuilder<WSLevelModel>& type) {
  type.Base<WordListLevel>().Field("PrefixLayout", &WSLevelModel::PrefixLayout, Column());
}

WSLevelModel::WSLevelModel(int level, std::string title, std::vector<std::string> words, std::string_view idPrefix) {
  PopulateData(level, std::move(title), std::move(words), idPrefix);
}

// Replaces id, title and words and touches nothing else: a level that is filled a second time
// keeps its earlier PrefixLayout.
void WSLevelModel::PopulateData(int level, std::string title, std::vector<std::string> words,
                                std::string_view idPrefix) {
  Id = Engine::Format("{0}{1:000}", idPrefix, level);
  Title = std::move(title);
  WordList = std::move(words);
}

// The layout line carries the name of the layout type, not its rows; words and rewards are written
// out in full as records.
std::string WSLevelModel::ToString() const {
  return Engine::Format("LevelId: {0}\nWordList: {1}\nPrefixLayout: {2}\nTitle: {3}\nReward: {4}\n", Id,
                        Engine::WriteRecord(WordList), Engine::NameOf<WSLayoutDataModel>(), Title,
                        Engine::WriteRecord(Rewards));
}

void WSCrossedLevelModel::Describe(Engine::TypeBuilder<WSCrossedLevelModel>& type) {
  type.Base<WSLevelModel>().Field("CrossedLayout", &WSCrossedLevelModel::CrossedLayout, Column());
}

void StackLevelsConfigTabular::Describe(Engine::TypeBuilder<StackLevelsConfigTabular>& type) {
  type.Base<ConfigTable>().Field("StackLevelConfigList", &StackLevelsConfigTabular::StackLevelConfigList, Table());
}

// Uses the same field name as the plain table, but its entries are crossed levels.
void StackCrossedLevelsConfigTabular::Describe(Engine::TypeBuilder<StackCrossedLevelsConfigTabular>& type) {
  type.Base<ConfigTable>().Field("StackLevelConfigList", &StackCrossedLevelsConfigTabular::StackLevelConfigList,
                                 Table());
}

}  // namespace Zelkin
