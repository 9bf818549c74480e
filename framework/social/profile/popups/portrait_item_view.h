/*
 * Declares the grid's cell and the adapter that fills a grid with such cells. The adapter hands an
 * item to Configure, the cell keeps a copy, and listeners read it back when the cell reports a
 * press.
 */
#pragma once

#include "framework/social/profile/portrait_config.h"
#include "framework/ui/lists/enriched_lisko.h"

namespace Engine {
class Button;
class Image;
}  // namespace Engine

namespace Veltrane {

/// A cell of the portrait grid.
class PortraitItemView final : public Engine::Component, public IItemView<PortraitItem> {
 public:
  static void Describe(Engine::TypeBuilder<PortraitItemView>& type);

  // Carries the cell, so one handler can serve the whole grid.
  Engine::Event<PortraitItemView&> ButtonPressed;
  const Veltrane::PortraitItem& PortraitItem() const { return _portraitItem; }
  /// Takes the highlight in, behind its content. Null is ignored.
  void SetHighlight(Engine::Transform* highlight);

  void Configure(const Veltrane::PortraitItem& item) override;
  // Nothing to undo here: Configure replaces the item, the sprite and the click handler.
  void OnRecycle() override {}
  Engine::RectTransform* ContentTransform() const override { return _contentTransform.Get(); }

 private:
  Engine::Ref<Engine::RectTransform> _contentTransform;
  Engine::Ref<Engine::Image> _portraitImage;
  Engine::Ref<Engine::Button> _button;
  Veltrane::PortraitItem _portraitItem;
};

class PortraitGridAdapter final : public LiskoGridAdapter<PortraitItem, PortraitItemView> {
 public:
  static void Describe(Engine::TypeBuilder<PortraitGridAdapter>& type) { type.Base<LiskoBase>(); }
};

}  // namespace Veltrane
