/*
 * Counts a bar up or down to a new value frame by frame. Animate hands each intermediate value to
 * the subclass's Step, which is expected to come back through Show, where CurrentValue, slider and
 * text are set together.
 */
#include "game/features/progress/counting_bar.h"

#include <cmath>

#include "engine/frame/loop.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

void CountingBar::Describe(Engine::TypeBuilder<CountingBar>& type) {
  type.Base<UiComponent>()
      .Field("progressBar", &CountingBar::_progressBar)
      .Field("progressBarText", &CountingBar::_progressBarText)
      .Field("barTextFormat", &CountingBar::_barTextFormat)
      .Field("showText", &CountingBar::_showText);
}

void CountingBar::SetValueAnimated(int newValue, Engine::Action onFinish, float animationDuration) {
  // Returns before StopAnimation, so an animation already running goes on.
  if (newValue == std::lrint(CurrentValue)) return onFinish();
  // The callback of the animation replaced here is not called.
  StopAnimation();
  const auto target = static_cast<float>(std::min(newValue, Goal()));
  _animation = StartCoroutine(Animate(target, std::move(onFinish), animationDuration));
}

Engine::Routine CountingBar::Animate(float target, Engine::Action onFinish, float duration) {
  float elapsed = 0;
  do {
    co_yield Engine::Routine::NextFrame{};
    elapsed += Engine::Time::UnscaledDelta();
    // Each step starts from the value already reached, so the count eases out: 0 to 10 in quarters
    // of the duration gives 2.5, 6.25, about 9.1 and 10. A duration of 0 takes the share 1 and
    // avoids the division.
    Step(std::lerp(CurrentValue, target, elapsed < duration ? elapsed / duration : 1));
  } while (elapsed <= duration);
  // Cleared first, so that a callback may start the next animation and keep its handle.
  _animation = nullptr;
  onFinish();
}

void CountingBar::SetBarTextFormat(std::string newFormat) {
  if (ZKUtils::StringParameters(newFormat) == 2) _barTextFormat = std::move(newFormat);
}

void CountingBar::SetBarLocalizedTextFormat(const std::string& locKey) {
  SetBarTextFormat(Veltrane::LocalizeTextKey(locKey).Localize());
}

void CountingBar::Show(float value, float fill) {
  CurrentValue = value;
  _progressBar->SetValue(fill);
  if (_showText && _progressBarText)
    _progressBarText->SetText(Engine::Format(_barTextFormat, std::lrint(value), Goal()));
}

void CountingBar::ApplyTextVisibility() {
  if (_progressBarText) _progressBarText->Host().SetActive(_showText);
}

}  // namespace Zelkin
