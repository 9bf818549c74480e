/*
 * Adds the alert installer, the template controller and its button to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/alert/alert_installer.h"
#include "framework/ui/alert/enjin_alert_view_controller.h"

namespace Veltrane {

void RegisterUiAlertTypes() {
  Engine::ListClasses<AlertInstaller, EnjinAlertViewController, EnjinAlertViewButton>();
}

}  // namespace Veltrane
