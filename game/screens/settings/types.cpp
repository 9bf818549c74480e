/*
 * Lists the settings controller, installer and opener with the engine; the audio manager is bound
 * by the installer instead.
 */
#include "engine/scene/class_list.h"
#include "game/screens/settings/settings_screen_controller.h"
#include "game/screens/settings/settings_screen_installer.h"

namespace Zelkin {

void RegisterScreensSettingsTypes() {
  Engine::ListClasses<SettingsScreenController, SettingsScreenInstaller, SettingsScreenOpener>();
}

}  // namespace Zelkin
