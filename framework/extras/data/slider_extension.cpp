/*
 * Animates a slider over several frames, then reports completion. Going from 0.25 to 0.75 at a
 * fillSpeed of 2 takes one second; equal values finish without waiting for a frame.
 */
#include "framework/extras/data/slider_extension.h"

#include "engine/frame/loop.h"

namespace Veltrane {

Engine::Routine SliderExtension::FillUntilValue(Engine::Ref<Engine::Slider> slider, float startValue, float endValue,
                                                float fillSpeed, Engine::Action onFinish) {
  const float duration = fillSpeed * std::abs(endValue - startValue);
  if (slider) slider->SetValue(startValue);
  for (float elapsed = 0; elapsed < duration;) {
    co_yield Engine::Routine::NextFrame{};
    // The slider may be destroyed between frames; the routine then ends without calling onFinish.
    if (!slider) co_return;
    elapsed += Engine::Time::Delta();
    slider->SetValue(Engine::Lerp(startValue, endValue, std::min(elapsed / duration, 1.0f)));
  }
  onFinish();
}

}  // namespace Veltrane
