#include "engine/scene/class_list.h"
#include "framework/core/settings/build_time_settings.h"

namespace Veltrane {

void RegisterCoreSettingsTypes() {
  Engine::ListClasses<ConfigurationSettings, UrlSchemeSettings, MorvexVersionSetting, ScenesData>();
}

}  // namespace Veltrane
