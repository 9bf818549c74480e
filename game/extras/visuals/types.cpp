/*
 * Registers the six visual components with the engine's class list in one call, among them
 * ResizeTransformBaseOnScreen, which shares a header with the aspect ratio scaler.
 */
#include "engine/scene/class_list.h"
#include "game/extras/visuals/auto_fade.h"
#include "game/extras/visuals/inherit_seed.h"
#include "game/extras/visuals/object_preserve_aspect_ratio_scaler.h"
#include "game/extras/visuals/parent_swaper.h"
#include "game/extras/visuals/static_blurred_image.h"

namespace Zelkin {

void RegisterExtrasVisualsTypes() {
  Engine::ListClasses<AutoFade, InheritSeed, ObjectPreserveAspectRatioScaler, ParentSwaper, ResizeTransformBaseOnScreen,
                      StaticBlurredImage>();
}

}  // namespace Zelkin
