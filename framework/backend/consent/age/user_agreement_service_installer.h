/*
 * Declares the installer of the age popup, with settings that leave the feature off by default.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Engine {
class SceneObject;
}

namespace Veltrane {

class UserAgreementServiceInstaller final : public Engine::Object, public SubInstaller, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool Enable = false;
    // Needs a BaseUserAgreementViewController component; without one, the default delegate's
    // ShowPopup returns a failed task.
    std::shared_ptr<Engine::SceneObject> PopupPrefab;
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
