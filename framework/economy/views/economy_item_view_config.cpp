/*
 * Binds the field names of an item's look to the members of its configuration. The names are
 * separate strings, so renaming a member does not change the name it is described under.
 */
#include "framework/economy/views/economy_item_view_config.h"

namespace Veltrane {

void EconomyItemViewConfig::Describe(Engine::TypeBuilder<EconomyItemViewConfig>& type) {
  type.Field("_id", &EconomyItemViewConfig::_id)
      .Field("_name", &EconomyItemViewConfig::_name)
      .Field("_trackName", &EconomyItemViewConfig::_trackName)
      .Field("_icon", &EconomyItemViewConfig::_icon)
      .Field("_bigIcon", &EconomyItemViewConfig::_bigIcon)
      .Field("_customItemBackground", &EconomyItemViewConfig::_customItemBackground)
      .Field("_customPatternColor", &EconomyItemViewConfig::_customPatternColor);
}

}  // namespace Veltrane
