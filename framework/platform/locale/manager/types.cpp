/*
 * Puts the locale installer and its settings asset on the engine's list of classes.
 */
#include "engine/scene/class_list.h"
#include "framework/platform/locale/localization_settings.h"
#include "framework/platform/locale/manager/locale_installer.h"

namespace Veltrane {

void RegisterPlatformLocaleManagerTypes() {
  Engine::ListClasses<LocaleInstaller, LocalizationSettings>();
}

}  // namespace Veltrane
