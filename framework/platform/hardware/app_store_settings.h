#pragma once

#include "framework/core/settings/build_time_settings.h"

namespace Veltrane {

class AppStoreSettings final : public BuildTimeSettings {
 public:
  static void Describe(Engine::TypeBuilder<AppStoreSettings>& type) {
    type.Base<BuildTimeSettings>().Field("appStoreAppId", &AppStoreSettings::AppStoreAppId);
  }
  std::string AppStoreAppId;  // on iOS
};

}  // namespace Veltrane
