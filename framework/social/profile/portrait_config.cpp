/*
 * Looks up portraits by id and draws a random one for generated profiles. Both work on the
 * configured list, and an empty list gives no id and no picture.
 */
#include "framework/social/profile/portrait_config.h"

#include "framework/util/crypto/random_utils.h"

namespace Veltrane {

void PortraitItem::Describe(Engine::TypeBuilder<PortraitItem>& type) {
  type.Field("id", &PortraitItem::Id).Field("portrait", &PortraitItem::Portrait);
}

std::optional<std::string> IPortraitConfig::RandomPortraitId() const {
  const std::vector<PortraitItem>& items = PortraitItems();
  if (items.empty()) return std::nullopt;
  // The index must stay below the size: with 3 portraits, 0 to 2 are valid.
  return items[static_cast<std::size_t>(RandomUtils::Range(0, static_cast<int>(items.size())))].Id;
}

void PortraitConfig::Describe(Engine::TypeBuilder<PortraitConfig>& type) {
  type.Base<BaseConfig>().Field("_portraitItems", &PortraitConfig::_portraitItems);
}

std::shared_ptr<Engine::Sprite> PortraitConfig::GetPortrait(const std::optional<std::string>& portraitId) const {
  // If two items share an id, the first one wins.
  const auto item = std::ranges::find(_portraitItems, portraitId.value_or(""), &PortraitItem::Id);
  return item == _portraitItems.end() ? nullptr : item->Portrait;
}

}  // namespace Veltrane
