/*
 * Shows one currency as an icon and a signed amount. Setup stores the currency, writes the text
 * and refreshes the icon; on start the icon is refreshed again from ResourceType, so the widget
 * also works with the currency set in its template.
 */
#include "game/features/rewards/simple_resource_widget.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "game/model/inventory/player_inventory_provider.h"

namespace Zelkin {

void SimpleResourceWidget::Describe(Engine::TypeBuilder<SimpleResourceWidget>& type) {
  type.Base<Component>()
      .Field("icon", &SimpleResourceWidget::_icon)
      .Field("skeldaContainer", &SimpleResourceWidget::_skeldaContainer)
      .Field("value", &SimpleResourceWidget::_value)
      .Field("resourceType", &SimpleResourceWidget::ResourceType);
}

void SimpleResourceWidget::Setup(std::string resourceType, std::int64_t amount, Format format, bool) {
  ResourceType = std::move(resourceType);
  _value->SetText(GetAppendFormat(format) + Engine::ToText(amount));
  // UpdateIcon reads ResourceType, so this has to follow the assignment above.
  UpdateIcon();
}

void SimpleResourceWidget::UpdateIcon() {
  // Without an icon image the animated one is left as it is.
  if (!_icon) return;
  if (_skeldaContainer) _skeldaContainer->SetActive(false);
  _icon->Sprite = Veltrane::Services::Get().Resolve<PlayerInventoryProvider>()->GetCurrencyIcon(ResourceType);
  _icon->Host().SetActive(_icon->Sprite != nullptr);
}

std::string SimpleResourceWidget::GetAppendFormat(Format format) {
  // Plus with 25 gives "+25"; None adds nothing.
  return format == Format::Plus ? "+" : format == Format::Minus ? "-" : "";
}

}  // namespace Zelkin
