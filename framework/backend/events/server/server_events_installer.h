#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IEventTracker.
class ServerEventsInstaller final : public Engine::Object, public SubInstaller, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    bool AutoStart = true;  // else it starts when the game has loaded
    int SendInterval = 5;   // seconds
    float Timeout = 30;
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
