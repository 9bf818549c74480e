#pragma once

#include "framework/gamedata/config/list_base_config.h"
#include "game/extras/levels/uncross_level_model.h"

namespace Zelkin {

/// Uncrossed levels as a table. The mode itself reads its levels from the configuration document.
class UncrossLevelsConfig final : public Veltrane::BaseConfig {
 public:
  static void Describe(Engine::TypeBuilder<UncrossLevelsConfig>& type) {
    type.Base<BaseConfig>().Field("UncrossLevelConfigList", &UncrossLevelsConfig::UncrossLevelConfigList);
  }
  Veltrane::ListBaseConfig<UncrossLevelModel> UncrossLevelConfigList;
};

}  // namespace Zelkin
