/*
 * Adds the alert installer, its view controller and the button to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/platform/alert/alert_installer.h"
#include "framework/platform/alert/enjin_alert_view_controller.h"

namespace Veltrane {

void RegisterPlatformAlertTypes() {
  Engine::ListClasses<AlertInstaller, EnjinAlertViewController, EnjinAlertViewButton>();
}

}  // namespace Veltrane
