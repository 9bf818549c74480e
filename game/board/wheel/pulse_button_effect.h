#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {
class Image;
}

namespace Zelkin {

/// A faded copy of an image that grows and fades out. It lies on an image of its own, over the one it copies, and is
/// hidden otherwise. Over a button it also runs when the pointer comes.
class PulseButtonEffect final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<PulseButtonEffect>& type);
  void DoPulse();

 protected:
  void OnAwake() override;

 private:
  float _alphaValue = 0.5f, _pulseDuration = 0.3f;
  Engine::Ref<Engine::Image> _buttonImage;
  Engine::Tween _pulseAnim;
};

}  // namespace Zelkin
