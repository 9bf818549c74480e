#include "game/model/wordsearch/wsr_level_model.h"

namespace Zelkin {

void WSRLevelModel::Describe(Engine::TypeBuilder<WSRLevelModel>& type) {
  type.Base<WordListLevel>()
      .Field("BoardWidth", &WSRLevelModel::BoardWidth)
      .Field("BoardHeight", &WSRLevelModel::BoardHeight);
}

void SearchLevelsConfigTabular::Describe(Engine::TypeBuilder<SearchLevelsConfigTabular>& type) {
  type.Base<ConfigTable>().Field("SearchLevelConfigList", &SearchLevelsConfigTabular::SearchLevelConfigList,
                                 ReplacedByBackend());
}

}  // namespace Zelkin
