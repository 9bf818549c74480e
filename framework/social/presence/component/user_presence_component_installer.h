/*
 * Declares an installer whose settings pick a mocked or a polling presence manager and give the
 * polling interval.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IUserPresenceManager.
class UserPresenceComponentInstaller final : public Engine::Object, public SubInstaller, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseMockedData = false;
    // Has no effect while UseMockedData is true.
    float SchedulerRefreshSeconds = 10;
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
