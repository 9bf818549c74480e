#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Starts the flow that asks for the consent to tracking. The consent itself comes from AdTrackingInstaller.
class AdTrackingServiceInstaller final : public Engine::Object, public SubInstaller, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;  // none at all
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
