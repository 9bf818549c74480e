/*
 * Registers the screen, its manager, the canvas, the handler and the 3D tag as engine classes in
 * one call.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/screens/canvas_extruder.h"
#include "framework/ui/screens/ui_screen.h"
#include "framework/ui/screens/ui_screen_manager.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"

namespace Veltrane {

void RegisterUiScreensTypes() {
  Engine::ListClasses<UI3DTag, UIScreen, UIScreenManager, UIScreenManagerCanvas, UIScreenManagerHandler>();
}

}  // namespace Veltrane
