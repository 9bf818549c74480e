#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {
class Image;
}

namespace Zelkin {

/// A faded copy of an image that grows and fades out. It lies on an inactive image of its own, over the one it copies.
class PulseButtonEffect final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<PulseButtonEffect>& type);
  void DoPulse();

 private:
  float _alphaValue = 0.5f, _pulseDuration = 0.3f;
  Engine::Ref<Engine::Image> _buttonImage;
  Engine::Tween _pulseAnim;
};

}  // namespace Zelkin
