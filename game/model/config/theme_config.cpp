/*
 * Binds the rows of the theme table and the list that holds them to their names in the data.
 */
#include "game/model/config/theme_config.h"

namespace Zelkin {

void ThemeConfig::Describe(Engine::TypeBuilder<ThemeConfig>& type) {
  type.Base<ConfigRow>()
      .Field("Background_bundle", &ThemeConfig::Background_bundle, Column())
      .Field("Unlock_level", &ThemeConfig::Unlock_level, Column());
}

std::string ThemeConfig::ToString() const {
  // Id comes from the base row. The label BackgroundBundle differs from the column name
  // Background_bundle, so this text is no form to load from.
  return Engine::Format("Id: {0}\nBackgroundBundle: {1}\nUnlock_level: {2}\n", Id, Background_bundle, Unlock_level);
}

void ThemeCollectionConfigTabular::Describe(Engine::TypeBuilder<ThemeCollectionConfigTabular>& type) {
  type.Base<ConfigTable>().Field("ThemeConfigList", &ThemeCollectionConfigTabular::ThemeConfigList, Table());
}

}  // namespace Zelkin
