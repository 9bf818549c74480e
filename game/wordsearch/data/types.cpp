/*
 * Puts WSRLevelModel and SearchLevelsConfigTabular on the engine's class list together.
 */
#include "engine/scene/class_list.h"
#include "game/wordsearch/data/wsr_level_model.h"

namespace Zelkin {

void RegisterWordsearchDataTypes() {
  Engine::ListClasses<WSRLevelModel, SearchLevelsConfigTabular>();
}

}  // namespace Zelkin
