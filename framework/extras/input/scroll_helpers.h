#pragma once

#include "engine/ui/widgets/scroll_rect.h"

namespace Veltrane {

/// Presses and clicks for an item inside a scroll view, which still gets every event and scrolls as usual.
class InteractiveScrollableEventTrigger final : public Engine::Component,
                                                public Engine::IPointerDownHandler,
                                                public Engine::IPointerUpHandler,
                                                public Engine::IPointerClickHandler,
                                                public Engine::IInitializePotentialDragHandler,
                                                public Engine::IBeginDragHandler,
                                                public Engine::IDragHandler,
                                                public Engine::IEndDragHandler {
 public:
  static void Describe(Engine::TypeBuilder<InteractiveScrollableEventTrigger>& type);

  /// Up comes once for each down; a drag is no click.
  Engine::DesignerEvent<> PointerDown, PointerUp, PointerClick;
  void AddClickListener(Engine::Action listener) { PointerClick += std::move(listener); }
  void RemoveClickListener(const Engine::Action& listener) { PointerClick -= listener; }

  void OnPointerDown(Engine::PointerData& event) override;
  void OnPointerUp(Engine::PointerData& event) override;
  void OnPointerClick(Engine::PointerData& event) override;
  void OnInitializePotentialDrag(Engine::PointerData& event) override;
  void OnBeginDrag(Engine::PointerData& event) override;
  void OnDrag(Engine::PointerData& event) override;
  void OnEndDrag(Engine::PointerData& event) override;

 protected:
  void OnDisable() override;

 private:
  void EndPress(int finger);

  std::vector<int> _fingers;  // that press it
};

/// Lets a scroll view give way only while its content is larger than it. It looks when its own rectangle is resized.
class ScrollRectElasticityDisablerBasedOnContent final : public Engine::UiComponent, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<ScrollRectElasticityDisablerBasedOnContent>& type);
  void OnResized() override;

 private:
  Engine::Ref<Engine::RectTransform> _content, _viewport;
  Engine::Ref<Engine::ScrollRect> _scrollRect;
};

}  // namespace Veltrane
