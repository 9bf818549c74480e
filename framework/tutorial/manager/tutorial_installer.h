#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds ITutorialManager. The game binds ITutorialManagerConfigSource and ITutorialManagerModelSource.
class TutorialInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool AutoStart = true;  // when the game has loaded
    int GameWasLoadedPriority = 0;
  };

  static void Describe(Engine::TypeBuilder<TutorialInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
