/*
 * Plays a short pulse by copying the look of another image onto its own, then growing and fading
 * that copy. DoPulse sets everything back to the start before it runs, so it may be called again
 * in the middle of a pulse. The object is switched on for the pulse and off by its last step.
 */
#include "game/board/wheel/pulse_button_effect.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/events/event_trigger.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/button.h"

namespace Zelkin {

void PulseButtonEffect::Describe(Engine::TypeBuilder<PulseButtonEffect>& type) {
  type.Base<UiComponent>()
      .Field("alphaValue", &PulseButtonEffect::_alphaValue)
      .Field("pulseDuration", &PulseButtonEffect::_pulseDuration)
      .Field("buttonImage", &PulseButtonEffect::_buttonImage)
      .Operation("DoPulse", &PulseButtonEffect::DoPulse);
}

void PulseButtonEffect::OnAwake() {
  if (!_pulseAnim) Host().SetActive(false);  // unless its first pulse wakes it
  if (!_buttonImage->Host().GetComponent<Engine::Button>()) return;
  _buttonImage->Host().GetOrAddComponent<Engine::EventTrigger>().Handlers(Engine::EventKind::PointerEnter) +=
      Engine::Tied(this, [this](Engine::EventData&) { DoPulse(); });
}

void PulseButtonEffect::DoPulse() {
  Engine::Image& image = Host().Need<Engine::Image>();
  image.Sprite = _buttonImage->Sprite;
  image.Radius = _buttonImage->Radius;
  image.Color = _buttonImage->Color.WithAlpha(_alphaValue);
  Transform().SetLocalScale({1, 1, 1});
  // Otherwise the old sequence would go on and its last step would hide the new pulse.
  _pulseAnim.Kill();
  _pulseAnim = Engine::Sequence()
                   .Append(Engine::FadeTo(image, 0, _pulseDuration))
                   .Join(Engine::ScaleTo(Transform(), 1.5f, _pulseDuration))
                   .Call(Engine::Tied(this, [this] { Host().SetActive(false); }))
                   .SetId("LetterPulse");
  // Comes after _pulseAnim is set: switching the object on can run OnAwake, which hides it again
  // while there is no animation.
  Host().SetActive(true);
}

}  // namespace Zelkin
