#pragma once

#include "engine/ui/graphics/image.h"

namespace Veltrane {

/// A pattern that covers an area and drifts without end.
class ScrollingBackgroundController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ScrollingBackgroundController>& type);

 private:
  void OnUpdate() override;

  Engine::Ref<Engine::RectTransform> _parentRectTransform;
  Engine::Ref<Engine::RawImage> _patternImage;
  float _densityModifier = 1;
  Engine::Vec2 _scrollVelocity;  // repeats a second
  Engine::Vec2 _uvOffset;
};

}  // namespace Veltrane
