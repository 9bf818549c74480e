#pragma once

#include "engine/ui/widgets/slider.h"

namespace Veltrane {

class SliderExtension {
 public:
  /// Returns an unstarted routine that moves the slider linearly; `fillSpeed` is in seconds per unit of value.
  static Engine::Routine FillUntilValue(Engine::Ref<Engine::Slider> slider, float startValue, float endValue,
                                        float fillSpeed, Engine::Action onFinish = {});
};

}  // namespace Veltrane
