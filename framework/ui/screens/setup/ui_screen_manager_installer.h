#pragma once

#include "engine/scene/scene_object.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

class CameraStackManager;

enum class UIScreenManagerMode {
  Normal,  // every action is allowed
  Stack    // strictly last in, first out; removing the top restores what was visible under it
};
void Describe(Engine::EnumBuilder<UIScreenManagerMode>& values);

/// Makes the GUI root and chooses the mode of the stack. Needs UICameraInstaller.
class UIScreenManagerInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<Engine::SceneObject> ScreenManagerCanvasPrefab;
    bool Enable3DSupport = true;
    int ZDistanceBetween3DElements = 500;
    bool ApplyToFirstScreen = false;
    UIScreenManagerMode Mode = UIScreenManagerMode::Normal;
    // Read only where a CameraStackManager is bound.
    bool AutomaticUIAdditionalCameraStacking = true;
    int AutomaticStackingDelay = 1;  // milliseconds
  };

  static void Describe(Engine::TypeBuilder<UIScreenManagerInstaller>& type);
  SettingsData Settings;

  /// Made at the first call.
  Engine::SceneObject& Root();

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
  void SetupStackManager(IResolutionContainer& container, CameraStackManager& manager) const;

 private:
  Engine::Ref<Engine::SceneObject> _root;
};

}  // namespace Veltrane
