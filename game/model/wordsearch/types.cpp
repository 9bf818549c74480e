/*
 * Enters the word search level class and its config table in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/model/wordsearch/wsr_level_model.h"

namespace Zelkin {

void RegisterModelWordsearchTypes() {
  Engine::ListClasses<WSRLevelModel, SearchLevelsConfigTabular>();
}

}  // namespace Zelkin
