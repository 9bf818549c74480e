/*
 * Wires up the services that a UIScreenManager resolves: the canvas on the GUI root, the extruder,
 * and the validation and history that fit the chosen mode. InstallBindings turns the settings into
 * bindings; Initialize then resolves the canvas and hooks the removal of its children to a game
 * restart. SetupStackManager stands apart and copies the camera settings into a manager that its
 * caller supplies.
 */
#include "framework/ui/screens/setup/ui_screen_manager_installer.h"

#include "framework/core/appevents/app_events.h"
#include "framework/core/container/container_extensions.h"
#include "framework/ui/screens/camera/camera_stack_manager.h"
#include "framework/ui/screens/camera/persistent_copy.h"
#include "framework/ui/screens/canvas_extruder.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"
#include "framework/ui/screens/ui_screen_manager_history.h"
#include "framework/ui/screens/ui_screen_manager_validation.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<UIScreenManagerMode>& values) {
  using enum UIScreenManagerMode;
  values.Values<Normal, Stack>();
}

void UIScreenManagerInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("screenManagerCanvasPrefab", &SettingsData::ScreenManagerCanvasPrefab)
      .Field("enable3DSupport", &SettingsData::Enable3DSupport)
      .Field("zDistanceBetween3DElements", &SettingsData::ZDistanceBetween3DElements)
      .Field("applyToFirstScreen", &SettingsData::ApplyToFirstScreen)
      .Field("mode", &SettingsData::Mode)
      .Field("automaticUIAdditionalCameraStacking", &SettingsData::AutomaticUIAdditionalCameraStacking)
      .Field("automaticStackingDelay", &SettingsData::AutomaticStackingDelay);
}

void UIScreenManagerInstaller::Describe(Engine::TypeBuilder<UIScreenManagerInstaller>& type) {
  type.Base<Installer>().Field("settings", &UIScreenManagerInstaller::Settings);
}

Engine::SceneObject& UIScreenManagerInstaller::Root() {
  // Later calls return the same copy. A missing prefab throws before _root is set.
  if (!_root) _root = &PersistentCopy(Settings.ScreenManagerCanvasPrefab, "Could not load GUI root prefab.");
  return *_root;
}

void UIScreenManagerInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  // Goes through Root(), so resolving the canvas makes the GUI root if nothing has done so yet.
  Bind<UIScreenManagerCanvas>(container).ToMethod([this] { return Root().GetComponent<UIScreenManagerCanvas>(); });
  Bind<IUIScreenManagerHandler>(container).ToLookup<UIScreenManagerCanvas>();

  auto extruder = std::make_shared<CanvasExtruder>();
  extruder->Enabled = Settings.Enable3DSupport;
  // Without 3D support the extruder is still bound, so it can be resolved, but it is disabled and
  // returns before moving anything; its distances then keep their defaults.
  if (Settings.Enable3DSupport) {
    extruder->ZDistanceBetween3DElements = Settings.ZDistanceBetween3DElements;
    extruder->ApplyToFirstScreen = Settings.ApplyToFirstScreen;
  }
  Bind<ICanvasExtruder>(container).ToInstance(extruder);

  // Validation and history are chosen as a pair. UIScreenManager recognises stack mode by the type
  // of the validator, so binding another validator for Stack would also switch off its top-screen
  // checks.
  if (Settings.Mode == UIScreenManagerMode::Stack) {
    Bind<IUIScreenManagerValidation>(container).ToSingle<UIScreenManagerStackValidation>();
    Bind<IUIScreenManagerHistory>(container).ToSingle<UIScreenManagerStackHistory>();
  } else if (Settings.Mode == UIScreenManagerMode::Normal) {
    Bind<IUIScreenManagerValidation>(container).ToSingle<UIScreenManagerNormalValidation>();
    Bind<IUIScreenManagerHistory>(container).ToSingle<UIScreenManagerEmptyHistory>();
  }
}

void UIScreenManagerInstaller::Initialize(IResolutionContainer& container) {
  UIScreenManagerCanvas* canvas = Resolve<UIScreenManagerCanvas>(container);
  auto* appEvents = Resolve<IAppEvents>(container);
  if (!canvas || !appEvents) return;
  appEvents->GameWillRestart().Add(AppMoment::DestroyScreens, Engine::Tied(canvas, [canvas] {
                                     // Walks a copy, because destroying a child changes the list
                                     // it comes from. One child's destruction may also take
                                     // another with it, hence the test.
                                     for (const auto& child : std::vector(canvas->Transform().Children())) {
                                       if (!child->IsDestroyed()) Engine::DestroyNow(&child->Host());
                                     }
                                   }));
}

void UIScreenManagerInstaller::SetupStackManager(IResolutionContainer&, CameraStackManager& manager) const {
  manager.RefreshStackOnSceneLoading = Settings.AutomaticUIAdditionalCameraStacking;
  manager.RefreshStackDelay = Settings.AutomaticStackingDelay;
}

}  // namespace Veltrane
