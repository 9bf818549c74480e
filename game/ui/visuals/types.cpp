#include "engine/scene/class_list.h"
#include "game/ui/visuals/auto_fade.h"
#include "game/ui/visuals/inherit_seed.h"
#include "game/ui/visuals/object_preserve_aspect_ratio_scaler.h"
#include "game/ui/visuals/parent_swaper.h"
#include "game/ui/visuals/static_blurred_image.h"
#include "game/ui/visuals/ui_grayscale_controller.h"

namespace Zelkin {

void RegisterUiVisualsTypes() {
  Engine::ListClasses<AutoFade, InheritSeed, ObjectPreserveAspectRatioScaler, ParentSwaper, ResizeTransformBaseOnScreen,
                      StaticBlurredImage, UIGrayscaleController>();
}

}  // namespace Zelkin
