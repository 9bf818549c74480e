/*
 * Describes the word search level and its table for the type system: a level adds its board size
 * to the columns of WordListLevel, and the table holds a list of such levels.
 */
#include "game/model/wordsearch/wsr_level_model.h"

namespace Zelkin {

void WSRLevelModel::Describe(Engine::TypeBuilder<WSRLevelModel>& type) {
  type.Base<WordListLevel>()
      .Field("BoardWidth", &WSRLevelModel::BoardWidth, Column())
      .Field("BoardHeight", &WSRLevelModel::BoardHeight, Column());
}

void SearchLevelsConfigTabular::Describe(Engine::TypeBuilder<SearchLevelsConfigTabular>& type) {
  type.Base<ConfigTable>().Field("SearchLevelConfigList", &SearchLevelsConfigTabular::SearchLevelConfigList, Table());
}

}  // namespace Zelkin
