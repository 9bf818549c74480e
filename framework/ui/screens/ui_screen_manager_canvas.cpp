/*
 * Hands the current scene's screen manager to the rest of the UI through the handler interface,
 * and gives the host's canvas its camera on start.
 */
#include "framework/ui/screens/ui_screen_manager_canvas.h"

#include "engine/ui/canvas/canvas.h"
#include "framework/ui/screens/camera/ui_camera_installer.h"
#include "framework/ui/screens/canvas_extruder.h"
#include "framework/ui/screens/ui_screen_manager.h"

namespace Veltrane {

void UIScreenManagerCanvas::Describe(Engine::TypeBuilder<UIScreenManagerCanvas>& type) {
  type.Base<Engine::UiComponent>()
      .Required(&UIScreenManagerCanvas::_canvasExtruder)
      .Required(&UIScreenManagerCanvas::_cameraHandler);
}

void UIScreenManagerCanvas::OnStart() {
  Host().GetOrAddComponent<Engine::Canvas>().SetCamera(_cameraHandler->CameraComponent.Get());
}

void UIScreenManagerCanvas::SetCurrentScreenManager(Veltrane::UIScreenManager* manager) {
  _screenManager = manager;
  Refresh();
  // Raised last, so that a listener that asks for the manager already gets the new one.
  ManagerChanged.Raise();
}

void UIScreenManagerCanvas::Refresh() {
  Host().SetActive(false);
  Host().SetActive(true);
}

}  // namespace Veltrane
