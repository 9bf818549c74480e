/*
 * Turns a tap into a request for a bubble and fills that bubble when it starts. ShowTooltip
 * announces the handler and passes it to the tooltip service; the new bubble later calls back
 * OnBubbleStart. There one kind of handler sets a text, and the other puts a copy of its template
 * into the container.
 */
#include "framework/ui/tooltips/tooltip.h"

#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/data/scene/scene_object_extension.h"
#include "framework/ui/tooltips/tooltip_bubble_ui.h"
#include "framework/ui/tooltips/tooltip_service.h"

namespace Veltrane {

void TooltipHandler::Describe(Engine::TypeBuilder<TooltipHandler>& type) {
  type.Base<Engine::Component>()
      .Field("anchorTransform", &TooltipHandler::AnchorTransform)
      .Field("anchorOffset", &TooltipHandler::AnchorOffset)
      .Field("anchor", &TooltipHandler::Anchor)
      .Field("adaptInAxis", &TooltipHandler::AdaptInAxis)
      .Field("padding", &TooltipHandler::Padding)
      .Operation("ShowTooltip", &TooltipHandler::ShowTooltip);
}

void TooltipHandler::ShowTooltip() {
  // Listeners hear of the tap before the service is looked up, so the event is raised even when
  // the lookup then throws.
  TooltipActivated.Raise(*this);
  auto* service = Services::Get().Resolve<ITooltipService>();
  if (!service) throw std::logic_error("Tooltips need the TooltipInstaller");
  service->ShowTooltip(*this);
}

void TooltipHandler::OnPointerClick(Engine::PointerData& event) {
  if (!event.IsDragging) ShowTooltip();
}

void Tooltip::Describe(Engine::TypeBuilder<Tooltip>& type) {
  type.Base<TooltipHandler>().Field("text", &Tooltip::Text);
}

void Tooltip::OnBubbleStart(TooltipBubbleUi& bubble) {
  bubble.Label().SetText(Text);
}

void TooltipCustom::Describe(Engine::TypeBuilder<TooltipCustom>& type) {
  type.Base<TooltipHandler>().Field("content", &TooltipCustom::_content);
}

void TooltipCustom::OnBubbleStart(TooltipBubbleUi& bubble) {
  // The old children go first; after the copy is made, this call would remove it with them.
  SceneObjectExtension::RemoveChildren(bubble.Container().Host());
  OnContentInstantiated.Raise(Engine::Instantiate(*_content, &bubble.Container()));
}

}  // namespace Veltrane
