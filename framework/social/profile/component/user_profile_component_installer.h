/*
 * Declares the installer of the own-profile component. Its settings carry the edit popup and a
 * switch for mocked data, and its work is split between a binding step and an initialization step
 * that resolves from a container.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

class UIScreen;

/// Binds IUserProfileManager. The game binds IUserProfileProvider, IUserProfileUpdater and IPortraitConfigProvider.
class UserProfileComponentInstaller final : public Engine::Object, public SubInstaller, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    Engine::Ref<UIScreen> EditProfilePopup;
    bool UseMockedData = false;
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
