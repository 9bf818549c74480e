#pragma once

#include "game/model/tables/config_table.h"

namespace Zelkin {

/// A background that the player unlocks.
class ThemeConfig final : public ConfigRow {
 public:
  static void Describe(Engine::TypeBuilder<ThemeConfig>& type);

  std::string Background_bundle;  // its thumbnail is this name followed by "_thumbnail"
  int Unlock_level = 0;           // the number of completed levels that unlocks it

  std::string ToString() const;
};

class ThemeCollectionConfigTabular final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<ThemeCollectionConfigTabular>& type);
  Veltrane::ListBaseConfig<ThemeConfig> ThemeConfigList;  // by ascending unlock level
};

}  // namespace Zelkin
