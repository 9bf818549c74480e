/*
 * Animates the brightness of a list of graphics by writing one value of a material that they
 * share. PlayGlow puts the material on them and starts a coroutine, which follows the curve frame
 * by frame and finally takes the material off.
 */
#include "framework/ui/widgets/ui_glow_control.h"

#include "engine/frame/loop.h"

namespace Veltrane {

void UiGlowControl::Describe(Engine::TypeBuilder<UiGlowControl>& type) {
  type.Base<Engine::Component>()
      .Field("glowMaterial", &UiGlowControl::_glowMaterial)
      .Field("glowCurve", &UiGlowControl::_glowCurve)
      .Field("glowingElements", &UiGlowControl::_glowingElements)
      .Operation("PlayGlow", &UiGlowControl::PlayFromStart)
      .Operation("StopGlow", &UiGlowControl::StopGlow)
      .Operation("Rewind", &UiGlowControl::Rewind);
}

void UiGlowControl::PlayGlow(float startTime) {
  // Without keys nothing changes, and a glow that is already running goes on.
  if (_glowCurve.Keys().empty()) return;
  StopGlow();
  SetMaterial(MaterialInstance());
  if (IsActiveAndEnabled()) _glowAnimation = StartCoroutine(Glow(startTime));
}

void UiGlowControl::Rewind() {
  StopGlow();
  SetOverbright(1);
}

Engine::Routine UiGlowControl::Glow(float time) {
  for (; time < _glowCurve.Duration(); time += Engine::Time::Delta()) {
    SetOverbright(_glowCurve.Evaluate(time));
    co_yield Engine::Routine::NextFrame{};
  }
  // Frames rarely hit the end exactly: with a duration of 0.5 and steps of 0.2, the last sample is
  // at 0.4. So the resting value is set by hand.
  SetOverbright(1);
  SetMaterial(nullptr);
}

const std::shared_ptr<Engine::Material>& UiGlowControl::MaterialInstance() {
  if (!_glowMaterialInstance) {
    // The copy is made at first use and then kept, so the brightness is never written into the
    // configured material.
    _glowMaterialInstance = std::make_shared<Engine::Material>(_glowMaterial ? *_glowMaterial : Engine::Material());
  }
  return _glowMaterialInstance;
}

void UiGlowControl::SetOverbright(float value) {
  MaterialInstance()->Values[OverbrightShaderProperty] = value;
}

void UiGlowControl::SetMaterial(const std::shared_ptr<Engine::Material>& material) {
  for (const auto& graphic : _glowingElements) {
    if (graphic) graphic->Material = material;
  }
}

}  // namespace Veltrane
