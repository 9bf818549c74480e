/*
 * Declares a word search level, which is a word list with a board size, and the config table that
 * holds those levels in order.
 */
#pragma once

#include "game/model/tables/word_list_level.h"

namespace Zelkin {

/// A word search.
class WSRLevelModel final : public WordListLevel {
 public:
  static void Describe(Engine::TypeBuilder<WSRLevelModel>& type);
  // A newly built level starts with a 5 by 5 board.
  int BoardWidth = 5, BoardHeight = 5;
};

class SearchLevelsConfigTabular final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<SearchLevelsConfigTabular>& type);
  Veltrane::ListBaseConfig<WSRLevelModel> SearchLevelConfigList;  // level 1 first
};

}  // namespace Zelkin
