#pragma once

#include <cstdint>

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the login, the linking service and the user service, and wires their listeners.
class LoginInstaller final : public SubInstaller {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    float Timeout = 120;  // seconds
    std::uint32_t AutoupdateFriendsPhotoSize = 0;
    std::uint32_t MaxSecurityTokenErrorRetries = 5;
    std::uint32_t UserMappingsBlock = 50;
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;

 private:
  void InstallLocalLogin(IBindingContainer& container) const;
  void InstallBackendLogin(IBindingContainer& container) const;
};

}  // namespace Veltrane
