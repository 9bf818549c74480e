#pragma once

#include "engine/object/event.h"
#include "engine/ui/events/event_handlers.h"
#include "engine/ui/layout/layout_group.h"
#include "framework/ui/layout/edge.h"

namespace Veltrane {

class TooltipBubbleUi;

/// Opens a bubble when its object is tapped.
class TooltipHandler : public Engine::Component, public Engine::IPointerClickHandler {
 public:
  static void Describe(Engine::TypeBuilder<TooltipHandler>& type);

  Engine::Ref<Engine::Transform> AnchorTransform;  // what the bubble points at; without one, its own object
  Engine::Vec2 AnchorOffset;
  Edge Anchor = Edge::Top;   // the side of the bubble that has the tail
  bool AdaptInAxis = false;  // may flip to the opposite side, by the half of the screen it is in
  Engine::Padding Padding;   // added to the bubble's own
  Engine::Event<TooltipHandler&> TooltipActivated;

  void ShowTooltip();
  void OnPointerClick(Engine::PointerData& event) override;
  /// Fills a new bubble.
  virtual void OnBubbleStart(TooltipBubbleUi& bubble) = 0;
};

/// "Tooltip": { "text": "Shows one letter", "adaptInAxis": true }
class Tooltip final : public TooltipHandler {
 public:
  static void Describe(Engine::TypeBuilder<Tooltip>& type);
  std::string Text;
  void OnBubbleStart(TooltipBubbleUi& bubble) override;
};

/// Shows a copy of a template in place of a text.
class TooltipCustom final : public TooltipHandler {
 public:
  static void Describe(Engine::TypeBuilder<TooltipCustom>& type);
  Engine::Event<Engine::SceneObject&> OnContentInstantiated;
  void OnBubbleStart(TooltipBubbleUi& bubble) override;

 private:
  Engine::Ref<Engine::SceneObject> _content;
};

}  // namespace Veltrane
