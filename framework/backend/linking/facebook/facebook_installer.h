#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IFacebook and its link. A platform with the real SDK binds that as IFacebookSdk, in place of the stand-in.
class FacebookInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    bool LoginLink = true;
    bool LoginWithUi = false;  // the link may open the dialog while the game loads
  };

  static void Describe(Engine::TypeBuilder<FacebookInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
