/*
 * Shows one word as a grid item whose size is measured from its text, so a new text can change the
 * room it asks for.
 */
#pragma once

#include "engine/ui/graphics/label.h"
#include "framework/ui/layout/flexible_grid.h"

namespace Zelkin {

/// One word in a FlexibleGrid, with some room around it.
class RelatedWordController final : public Veltrane::FlexibleGridItem {
 public:
  static void Describe(Engine::TypeBuilder<RelatedWordController>& type) {
    type.Base<FlexibleGridItem>()
        .Field("text", &RelatedWordController::_text)
        .Field("offsetSize", &RelatedWordController::_offsetSize)
        .Field("minSize", &RelatedWordController::_minSize);
  }

  void UpdateView(std::string text) { _text->SetText(std::move(text)); }
  Engine::Vec2 GetSize() const override {
    const Engine::Vec2 size = _text->PreferredSize() + _offsetSize;
    // The minimum applies to each axis after the offset: a 10 by 20 text becomes 32 by 35, and a
    // minimum of 40 by 30 makes it 40 by 35.
    return {std::max(size.X, _minSize.X), std::max(size.Y, _minSize.Y)};
  }

 private:
  Engine::Ref<Engine::Label> _text;
  Engine::Vec2 _minSize;
  Engine::Vec2 _offsetSize{22, 15};
};

}  // namespace Zelkin
