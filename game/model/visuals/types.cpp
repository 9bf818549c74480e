/*
 * Puts the visual classes of the model on the engine's class list in a single call; a new class of
 * this kind has to be added to that call.
 */
#include "engine/scene/class_list.h"
#include "game/model/visuals/auto_fade.h"
#include "game/model/visuals/inherit_seed.h"
#include "game/model/visuals/object_preserve_aspect_ratio_scaler.h"
#include "game/model/visuals/static_blurred_image.h"
#include "game/model/visuals/ui_grayscale_controller.h"

namespace Zelkin {

void RegisterModelVisualsTypes() {
  Engine::ListClasses<AutoFade, InheritSeed, ObjectPreserveAspectRatioScaler, ResizeTransformBaseOnScreen,
                      StaticBlurredImage, UIGrayscaleController>();
}

}  // namespace Zelkin
