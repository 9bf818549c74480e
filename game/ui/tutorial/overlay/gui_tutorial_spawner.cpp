/*
 * Makes the overlay from its prefab, under the canvas of the screen manager, when a tutorial
 * triggers, and takes it down on completion or reset.
 */
#include "game/ui/tutorial/overlay/gui_tutorial_spawner.h"

#include "engine/files/resources.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"
#include "framework/util/log/log.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"

namespace Zelkin {

void GUITutorialSpawner::OnTriggered(Veltrane::ITutorial& tutorial) {
  // A second trigger while an overlay exists makes nothing, and _madeFor keeps the tutorial that
  // the first was made for.
  if (GUITutorialController::Instance()) return;
  const auto prefab = Engine::Resources::Get().Load<Engine::SceneObject>(kTutorialPrefabPath);
  const auto* canvas = Veltrane::Services::Get().Resolve<Veltrane::UIScreenManagerCanvas>();
  if (!prefab || !canvas) {
    LogE("The tutorial overlay cannot be shown");
    return;
  }
  _guiTutorialController = Engine::Instantiate(*prefab, &canvas->Transform()).GetComponent<GUITutorialController>();
  _madeFor = &tutorial;
}

void GUITutorialSpawner::OnCompleted(Veltrane::ITutorial&) {
  // The reference is emptied as it is read, so a repeated call finds null and does nothing.
  if (const auto overlay = std::exchange(_guiTutorialController, nullptr)) overlay->DestroyGUITutorial();
}

void GUITutorialSpawner::OnReset(Veltrane::ITutorial& tutorial) {
  // The reset of another tutorial leaves the overlay standing.
  if (_madeFor == &tutorial) OnCompleted(tutorial);
}

}  // namespace Zelkin
