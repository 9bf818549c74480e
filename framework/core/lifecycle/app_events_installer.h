#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the application events, the platform's controller that raises them, and the restarter. A service that is bound
/// under a listener interface of app_event_listeners.h is subscribed when the container creates it.
class AppEventsInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool AutoRestart = false;           // restart after more than BackgroundTime in the background
    std::int64_t BackgroundTime = 120;  // seconds
  };

  static void Describe(Engine::TypeBuilder<AppEventsInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
