/*
 * Blinks by adding up frame time and toggling an image; Init sets the state but not the timer.
 */
#pragma once

#include "engine/frame/loop.h"
#include "engine/ui/graphics/image.h"

namespace Zelkin {

/// A bulb on the rim that blinks.
class SpinningWheelLightController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelLightController>& type) {
    type.Base<Engine::Component>().Field("onImage", &SpinningWheelLightController::_onImage);
  }

  void Init(bool isOn) { _onImage->SetEnabled(isOn); }
  void SwitchLight() { _onImage->SetEnabled(!_onImage->IsEnabled()); }

 private:
  static constexpr float kPeriod = 0.5f;

  void OnUpdate() override {
    _elapsed += Engine::Time::Delta();
    if (_elapsed <= kPeriod) return;
    // The excess is dropped, not carried over, so one long frame of 1.2 seconds toggles the bulb
    // once, not twice.
    _elapsed = 0;
    SwitchLight();
  }

  Engine::Ref<Engine::Image> _onImage;
  float _elapsed = 0;
};

}  // namespace Zelkin
