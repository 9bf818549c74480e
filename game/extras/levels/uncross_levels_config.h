#pragma once

#include "game/extras/levels/uncross_level_model.h"

namespace Zelkin {

/// Uncrossed levels as a table. The mode itself reads its levels from the configuration document.
class UncrossLevelsConfig final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<UncrossLevelsConfig>& type) {
    type.Base<ConfigTable>().Field("UncrossLevelConfigList", &UncrossLevelsConfig::UncrossLevelConfigList, Table());
  }
  Veltrane::ListBaseConfig<UncrossLevelModel> UncrossLevelConfigList;
};

}  // namespace Zelkin
