#include "game/board/wheel/pulse_button_effect.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"

namespace Zelkin {

void PulseButtonEffect::Describe(Engine::TypeBuilder<PulseButtonEffect>& type) {
  type.Base<UiComponent>()
      .Field("alphaValue", &PulseButtonEffect::_alphaValue)
      .Field("pulseDuration", &PulseButtonEffect::_pulseDuration)
      .Field("buttonImage", &PulseButtonEffect::_buttonImage)
      .Operation("DoPulse", &PulseButtonEffect::DoPulse);
}

void PulseButtonEffect::DoPulse() {
  Engine::Image& image = *Host().GetComponent<Engine::Image>();
  image.Sprite = _buttonImage->Sprite;
  image.Radius = _buttonImage->Radius;
  image.Color = _buttonImage->Color.WithAlpha(_alphaValue);
  Transform().SetLocalScale({1, 1, 1});
  Host().SetActive(true);
  _pulseAnim.Kill();
  _pulseAnim = Engine::Sequence()
                   .Append(Engine::FadeTo(image, 0, _pulseDuration))
                   .Join(Engine::ScaleTo(Transform(), 1.5f, _pulseDuration))
                   .Call(Engine::Tied(this, [this] { Host().SetActive(false); }))
                   .SetId("LetterPulse");
}

}  // namespace Zelkin
