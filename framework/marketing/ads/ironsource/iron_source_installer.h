#pragma once

#include <string>
#include <vector>

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the mediation network with the ad types that its settings enable.
class IronSourceInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);

    bool EnableRewardedVideos = false;
    bool EnableInterstitials = false;
    bool EnableOfferWalls = false;
    bool EnableBannerAds = false;
    bool UsersAreAnonymousByDefault = false;
  };

  struct EnvironmentData {
    static void Describe(Engine::TypeBuilder<EnvironmentData>& type);

    std::string AppKey;
    std::vector<std::string> Segments;
  };

  struct EnvironmentSettingsData {
    static void Describe(Engine::TypeBuilder<EnvironmentSettingsData>& type);

    std::string Name;
    EnvironmentData iOSSettings, AndroidSettings;
  };

  static void Describe(Engine::TypeBuilder<IronSourceInstaller>& type);

  SettingsData Settings;
  std::vector<EnvironmentSettingsData> Environments;  // only the Android key of the first is read

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
