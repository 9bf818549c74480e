/*
 * Adds both input modules, the event system installer and the drag threshold component to the
 * engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/input/event_systems_installer.h"
#include "framework/ui/input/input_modules.h"

namespace Veltrane {

void RegisterUiInputTypes() {
  Engine::ListClasses<EnjinCopyStandaloneInputModule, EventSystemsInstaller, PixelDragThresholdCorrector,
                      QVStandaloneInputModule>();
}

}  // namespace Veltrane
