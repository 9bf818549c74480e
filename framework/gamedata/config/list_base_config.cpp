/*
 * Describes what a list writes about itself, its own identifier and those of its elements, and
 * derives the latter from the objects it holds.
 */
#include "framework/gamedata/config/list_base_config.h"

#include "framework/util/log/log.h"

namespace Veltrane {

void ListBaseConfig<>::Describe(Engine::TypeBuilder<ListBaseConfig>& type) {
  type.Field("_identifier", &ListBaseConfig::_identifier)
      .Field("_elementsIdentifiers", &ListBaseConfig::_elementsIdentifiers);
}

// Null elements and those without an identifier are left out, so positions can shift: "a", null,
// "b" gives "a", "b".
void ListBaseConfig<>::UpdateElementsIdentifiers() {
  _elementsIdentifiers.clear();
  for (const auto& config : CastedConfigs()) {
    if (config && !config->Identifier().empty()) _elementsIdentifiers.push_back(config->Identifier());
  }
}

void ListBaseConfig<>::Refuse(const char* format, const BaseConfig* config) const {
  LogE(Engine::Format(format, config ? config->Identifier() : "null", _identifier));
}

}  // namespace Veltrane
