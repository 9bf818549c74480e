/*
 * Lists the configuration classes of themes and tile skins for the engine; the providers are not
 * among them.
 */
#include "engine/scene/class_list.h"
#include "game/features/themes/theme_config.h"
#include "game/features/themes/tile_config.h"

namespace Zelkin {

void RegisterFeaturesThemesTypes() {
  Engine::ListClasses<ThemeConfig, ThemeCollectionConfigTabular, TileConfig, TileRewardCollectionConfig>();
}

}  // namespace Zelkin
