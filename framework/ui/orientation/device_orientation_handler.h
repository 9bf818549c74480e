#pragma once

#include <optional>

#include "engine/ui/canvas/canvas.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

class IAppEvents;
class UICameraHandler;
class UIScreenManagerCanvas;

enum class UIScreenOrientation { Portrait, Landscape };
void Describe(Engine::EnumBuilder<UIScreenOrientation>& values);

/// The player's choice of how the device is held. A change takes full effect with a restart of the game.
class IDeviceOrientationHandler {
 public:
  virtual ~IDeviceOrientationHandler() = default;
  virtual bool SupportsOrientationSwitch() const = 0;
  /// Without a stored choice, the shape of the screen decides.
  virtual UIScreenOrientation Orientation() = 0;
  virtual void SetOrientation(UIScreenOrientation orientation) = 0;
};

class DeviceOrientationHandlerInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UpdateOrtographicCameraSize = false;
    bool UpdateCanvasScalerOrientation = false;
    Engine::ScreenMatchMode LandscapeCanvasScalerScreenMatchMode = Engine::ScreenMatchMode::MatchWidthOrHeight;
    float LandscapeCanvasScalerMatchWidthOrHeightValue = 0.5f;
    Engine::ScreenMatchMode PortraitCanvasScalerScreenMatchMode = Engine::ScreenMatchMode::MatchWidthOrHeight;
    float PortraitCanvasScalerMatchWidthOrHeightValue = 0.5f;
    Engine::Vec2 ReferenceDeviceResolution{1080, 1920};  // upright
    bool Override = false;                               // every start replaces the player's choice with Orientation
    UIScreenOrientation Orientation = UIScreenOrientation::Portrait;
  };

  static void Describe(Engine::TypeBuilder<DeviceOrientationHandlerInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

class DeviceOrientationHandler final : public Engine::Object, public IDeviceOrientationHandler {
 public:
  static void Describe(Engine::TypeBuilder<DeviceOrientationHandler>& type);
  static constexpr const char* LockedOrientationKey = "locked_orientation";

  DeviceOrientationHandlerInstaller::SettingsData Settings;

  bool SupportsOrientationSwitch() const override { return true; }
  UIScreenOrientation Orientation() override;
  void SetOrientation(UIScreenOrientation orientation) override;

  void SetTargetCanvas(UIScreenManagerCanvas* canvas);
  /// Brings the canvas's scaler and the UI camera in line with the orientation.
  void UpdateTargetCanvas();
  Engine::Vec2 GetTheoreticalScreenSize();
  Engine::Vec2 GetReferenceResolutionForDeviceOrientation();

 private:
  void ConnectAppEvents();
  void ConfigureCanvasScaler();
  void ConfigureOrtographicCameraSize();
  static UIScreenOrientation LockedOrientation();
  static void UpdateRotationSettings(bool isLandscape);

  UICameraHandler* _cameraHandler = nullptr;
  IAppEvents* _appEvents = nullptr;
  Engine::Ref<UIScreenManagerCanvas> _targetCanvas;
  std::optional<UIScreenOrientation> _deviceOrientation;
};

}  // namespace Veltrane
