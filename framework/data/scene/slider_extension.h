#pragma once

#include "engine/ui/widgets/slider.h"

namespace Veltrane {

class SliderExtension {
 public:
  /// Moves a slider evenly from one value to another, at so many seconds for a whole one. Not started yet.
  static Engine::Routine FillUntilValue(Engine::Ref<Engine::Slider> slider, float startValue, float endValue,
                                        float fillSpeed, Engine::Action onFinish = {});
};

}  // namespace Veltrane
