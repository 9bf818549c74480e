#pragma once

#include "engine/scene/scene_object.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// For testers' builds: binds ILoginDebugInfo.
class LoginDebugInfoInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<Engine::SceneObject> LoginDebugInfoUI;  // a template with that component
  };

  static void Describe(Engine::TypeBuilder<LoginDebugInfoInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
