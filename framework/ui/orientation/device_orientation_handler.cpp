#include "framework/ui/orientation/device_orientation_handler.h"

#include "engine/files/preferences.h"
#include "engine/input/screen.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/container/container_extensions.h"
#include "framework/ui/screens/camera/ui_camera_installer.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Vec2;

namespace {
constexpr int kStoredLandscape = 0, kStoredPortrait = 1;  // not the numbers of the enumeration
}

void Describe(Engine::EnumBuilder<UIScreenOrientation>& values) {
  using enum UIScreenOrientation;
  values.Values<Portrait, Landscape>();
}

void DeviceOrientationHandlerInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("updateOrtographicCameraSize", &SettingsData::UpdateOrtographicCameraSize)
      .Field("updateCanvasScalerOrientation", &SettingsData::UpdateCanvasScalerOrientation)
      .Field("landscapeMatchMode", &SettingsData::LandscapeCanvasScalerScreenMatchMode)
      .Field("landscapeMatch", &SettingsData::LandscapeCanvasScalerMatchWidthOrHeightValue)
      .Field("portraitMatchMode", &SettingsData::PortraitCanvasScalerScreenMatchMode)
      .Field("portraitMatch", &SettingsData::PortraitCanvasScalerMatchWidthOrHeightValue)
      .Field("referenceDeviceResolution", &SettingsData::ReferenceDeviceResolution)
      .Field("override", &SettingsData::Override)
      .Field("orientation", &SettingsData::Orientation);
}

void DeviceOrientationHandlerInstaller::Describe(Engine::TypeBuilder<DeviceOrientationHandlerInstaller>& type) {
  type.Base<Installer>().Field("settings", &DeviceOrientationHandlerInstaller::Settings);
}

void DeviceOrientationHandlerInstaller::InstallBindings(IBindingContainer& container) {
  Bind<DeviceOrientationHandler>(container).ToSingle<DeviceOrientationHandler>(
      [settings = Settings](IResolutionContainer&, DeviceOrientationHandler& handler) {
        handler.Settings = settings;
        if (settings.Override) handler.SetOrientation(settings.Orientation);
      });
  Bind<IDeviceOrientationHandler>(container).ToLookup<DeviceOrientationHandler>();
  Listen<UIScreenManagerCanvas>(container).Then([](IResolutionContainer& services, UIScreenManagerCanvas& canvas) {
    Resolve<DeviceOrientationHandler>(services)->SetTargetCanvas(&canvas);
  });
}

void DeviceOrientationHandler::Describe(Engine::TypeBuilder<DeviceOrientationHandler>& type) {
  type.Required(&DeviceOrientationHandler::_cameraHandler)
      .Required(&DeviceOrientationHandler::_appEvents)
      .Initializer(&DeviceOrientationHandler::ConnectAppEvents);
}

void DeviceOrientationHandler::ConnectAppEvents() {
  _appEvents->GameWillRestart().Add(0, Engine::Method<&DeviceOrientationHandler::UpdateTargetCanvas>(this));
  if (_targetCanvas) UpdateTargetCanvas();  // it was given before the camera was
}

UIScreenOrientation DeviceOrientationHandler::Orientation() {
  if (!_deviceOrientation) {
    _deviceOrientation = LockedOrientation();
    UpdateRotationSettings(_deviceOrientation == UIScreenOrientation::Landscape);
  }
  return *_deviceOrientation;
}

void DeviceOrientationHandler::SetOrientation(UIScreenOrientation orientation) {
  _deviceOrientation = orientation;
  const bool isLandscape = orientation == UIScreenOrientation::Landscape;
  Engine::Preferences::Get().SetInteger(LockedOrientationKey, isLandscape ? kStoredLandscape : kStoredPortrait);
  UpdateRotationSettings(isLandscape);
}

UIScreenOrientation DeviceOrientationHandler::LockedOrientation() {
  const int stored = Engine::Preferences::Get().Integer(LockedOrientationKey, -1);
  const bool isWide = Engine::Screen::Get().Width() > Engine::Screen::Get().Height();
  return stored == kStoredLandscape || (stored != kStoredPortrait && isWide) ? UIScreenOrientation::Landscape
                                                                             : UIScreenOrientation::Portrait;
}

void DeviceOrientationHandler::UpdateRotationSettings(bool isLandscape) {
  Engine::Screen& screen = Engine::Screen::Get();
  screen.RotatesToLandscapeRight = screen.RotatesToLandscapeLeft = isLandscape;
  screen.RotatesToPortraitUpsideDown = screen.RotatesToPortrait = !isLandscape;
  screen.Orientation = Engine::ScreenOrientation::AutoRotation;
}

void DeviceOrientationHandler::SetTargetCanvas(UIScreenManagerCanvas* canvas) {
  _targetCanvas = canvas;
  UpdateTargetCanvas();
}

void DeviceOrientationHandler::UpdateTargetCanvas() {
  ConfigureCanvasScaler();
  ConfigureOrtographicCameraSize();
}

void DeviceOrientationHandler::ConfigureCanvasScaler() {
  if (!_targetCanvas) return;
  auto& scaler = _targetCanvas->Host().GetOrAddComponent<Engine::CanvasScaler>();
  if (Orientation() == UIScreenOrientation::Portrait) {
    scaler.MatchMode = Settings.PortraitCanvasScalerScreenMatchMode;
    scaler.MatchWidthOrHeight = Settings.PortraitCanvasScalerMatchWidthOrHeightValue;
  } else {
    scaler.MatchMode = Settings.LandscapeCanvasScalerScreenMatchMode;
    scaler.MatchWidthOrHeight = Settings.LandscapeCanvasScalerMatchWidthOrHeightValue;
  }
  if (Settings.UpdateCanvasScalerOrientation) scaler.ReferenceResolution = GetReferenceResolutionForDeviceOrientation();
}

void DeviceOrientationHandler::ConfigureOrtographicCameraSize() {
  if (!Settings.UpdateOrtographicCameraSize || !_cameraHandler) return;
  const Vec2 screen = GetTheoreticalScreenSize();
  _cameraHandler->CameraComponent->OrthographicSize =
      screen.Y / (screen.X / GetReferenceResolutionForDeviceOrientation().X) / Settings.ReferenceDeviceResolution.X;
}

Vec2 DeviceOrientationHandler::GetTheoreticalScreenSize() {
  const Vec2 size = Engine::Screen::Get().Size();
  const auto [shorter, longer] = std::minmax(size.X, size.Y);
  if (Orientation() == UIScreenOrientation::Portrait) return {shorter, longer};
  if (Orientation() == UIScreenOrientation::Landscape) return {longer, shorter};
  LogE("Incorrect UIScreenOrientation");
  return size;
}

Vec2 DeviceOrientationHandler::GetReferenceResolutionForDeviceOrientation() {
  const Vec2 upright = Settings.ReferenceDeviceResolution;
  if (Orientation() == UIScreenOrientation::Portrait) return upright;
  if (Orientation() == UIScreenOrientation::Landscape) return {upright.Y, upright.X};
  throw std::out_of_range("Orientation");
}

}  // namespace Veltrane
