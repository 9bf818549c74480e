#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

class EconomyItemViewInjectorConfig;
class UIScreen;

/// Binds what makes the economy visible: feedback displayers, item views, pending rewards.
class EconomyComponentInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    Engine::Ref<UIScreen> RewardsReceivedScreen;
    std::shared_ptr<EconomyItemViewInjectorConfig> InjectorConfig;
  };

  static void Describe(Engine::TypeBuilder<EconomyComponentInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
