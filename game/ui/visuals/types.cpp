/*
 * Puts the grayscale controller in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/ui/visuals/ui_grayscale_controller.h"

namespace Zelkin {

void RegisterUiVisualsTypes() {
  Engine::ListClasses<UIGrayscaleController>();
}

}  // namespace Zelkin
