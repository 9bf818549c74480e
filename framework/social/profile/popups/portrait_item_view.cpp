/*
 * Shows one portrait in a grid cell and passes the button's click on as an event that carries the
 * cell.
 */
#include "framework/social/profile/popups/portrait_item_view.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/button.h"

namespace Veltrane {

void PortraitItemView::Describe(Engine::TypeBuilder<PortraitItemView>& type) {
  type.Base<Engine::Component>()
      .Field("contentTransform", &PortraitItemView::_contentTransform)
      .Field("portraitImage", &PortraitItemView::_portraitImage)
      .Field("button", &PortraitItemView::_button);
}

void PortraitItemView::Configure(const Veltrane::PortraitItem& item) {
  _portraitItem = item;
  _portraitImage->Sprite = item.Portrait;
  // Cells are configured repeatedly; without clearing, one click would raise ButtonPressed once
  // for each earlier item.
  _button->Clicked.Clear();
  _button->Clicked += Engine::Tied(this, [this] { ButtonPressed.Raise(*this); });
}

void PortraitItemView::SetHighlight(Engine::Transform* highlight) {
  if (!highlight) return;
  highlight->SetParent(&Transform(), false);
  // Later siblings are drawn on top, so the content covers the highlight.
  _contentTransform->SetAsLastSibling();
}

}  // namespace Veltrane
