#pragma once

#include <string_view>

#include "game/model/tables/word_list_level.h"
#include "game/model/wordstack/ws_level_progress_data_model.h"

namespace Zelkin {

/// A word stack.
class WSLevelModel : public WordListLevel {
 public:
  static void Describe(Engine::TypeBuilder<WSLevelModel>& type);

  WSLevelModel() = default;
  WSLevelModel(int level, std::string title, std::vector<std::string> words, std::string_view idPrefix);

  WSLayoutDataModel PrefixLayout;  // without rows, the game piles the letters up itself

  /// The id becomes the prefix and the level in three digits: "WS_007".
  void PopulateData(int level, std::string title, std::vector<std::string> words, std::string_view idPrefix);
  std::string ToString() const;
};

/// A word stack whose words fill a crossword.
class WSCrossedLevelModel final : public WSLevelModel {
 public:
  static void Describe(Engine::TypeBuilder<WSCrossedLevelModel>& type);
  std::string CrossedLayout;  // JSON text with "letters" and "board"
};

class StackLevelsConfigTabular final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<StackLevelsConfigTabular>& type);
  Veltrane::ListBaseConfig<WSLevelModel> StackLevelConfigList;  // level 1 first
};

class StackCrossedLevelsConfigTabular final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<StackCrossedLevelsConfigTabular>& type);
  Veltrane::ListBaseConfig<WSCrossedLevelModel> StackLevelConfigList;  // level 1 first
};

struct WSLevelBoostConfig {
  int BoltMaxLetter = 7;  // the letters that one bolt reveals
};

}  // namespace Zelkin
