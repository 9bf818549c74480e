/*
 * Declares the installers that bring sign-in services into the container, along with the settings
 * they expose. An installer first adds its bindings and later, as an initializable, resolves its
 * service, so Initialize relies on InstallBindings having run. Settings are plain public data, and
 * CreateLoginLink reads them at the moment of the call.
 */
#pragma once

#include "framework/core/services/installer.h"
#include "framework/core/settings/build_time_settings.h"

// These bind the empty service of their provider and no link. Their settings are for a platform with the real one.

namespace Veltrane {

// Declarations are enough here, as the links appear only inside shared_ptr return types. Code that
// makes one needs the full class.
class AppleSignInLink;
class GooglePlayLink;

class GameCenterInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    bool LoginLink = true;
    bool LoadAchievements = false;
  };

  static void Describe(Engine::TypeBuilder<GameCenterInstaller>& type);
  // Plain data without a change notice: altering it tells nobody.
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

class GoogleInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    bool LoginLink = true;
    // True by default, unlike the Apple setting of the same name, so a Google link made from
    // untouched settings is not silent.
    bool LoginWithUi = true;
    bool DownloadAchievementsOnLogin = false;
  };

  static void Describe(Engine::TypeBuilder<GoogleInstaller>& type);
  // Must be final before CreateLoginLink is called, since a link already made keeps the value it
  // was given.
  SettingsData Settings;

  std::shared_ptr<GooglePlayLink> CreateLoginLink() const;
  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

// Derives from BuildTimeSettings and not from Installer, so it cannot be installed into a
// container.
class GoogleClientSettings final : public BuildTimeSettings {
 public:
  static void Describe(Engine::TypeBuilder<GoogleClientSettings>& type);
  std::string WebClientId;
};

class AppleSignInInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    bool LoginLink = true;
    bool LoginWithUi = false;
  };

  static void Describe(Engine::TypeBuilder<AppleSignInInstaller>& type);
  SettingsData Settings;

  std::shared_ptr<AppleSignInLink> CreateLoginLink() const;
  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

/// Binds nothing: the only data provider serves test data.
class EnjinLinkInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<EnjinLinkInstaller>& type);
  void InstallBindings(IBindingContainer&) override {}
};

}  // namespace Veltrane
