#pragma once

#include "framework/ui/orientation/device_orientation_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "framework/ui/widgets/buttons.h"

namespace Zelkin {

class GameDataProxy;
class IAudioSettingsScreenManager;
class ISettingsScreenManager;

/// The template "screens/settings". Each toggle is a row of its own, which is hidden with it.
class SettingsScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SettingsScreenController>& type);

  void OnMusicToggle(bool isOn);
  void OnSfxToggle(bool isOn);
  void OnNotificationsToggle(bool isOn);
  /// Asks first, since the game has to restart.
  void OnOrientationToggle(bool isOn);
  void ChangeOrientation(Veltrane::UIScreenOrientation newOrientation);
  void RefreshToggles();

  void OnTermsOfService();
  void OnPrivacyPolicy();
  void OnDoNotSellMyInfo();
  void OnSupport();

 protected:
  void OnAwake() override;

 private:
  Engine::Ref<Veltrane::UIScreen> _confirmationPopup;
  Engine::Ref<Engine::Label> _versionUserIdLabel;
  Engine::Ref<Engine::SceneObject> _termsOfServiceButton, _privacyPolicyButton, _doNotSellMyInfoButton, _supportButton;
  Engine::Ref<Veltrane::UIToggleController> _musicToggle, _sfxToggle, _orientationToggle, _notificationToggle;

  Engine::Ref<ISettingsScreenManager> _settingsManager;
  Engine::Ref<IAudioSettingsScreenManager> _audioSettingsManager;
  Engine::Ref<Veltrane::IDeviceOrientationHandler> _deviceOrientationHandler;
  Engine::Ref<GameDataProxy> _gameDataProxy;
};

/// On a button that keeps taking taps while the screen is on its way, as those of the top bar do.
class SettingsScreenOpener final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SettingsScreenOpener>& type);
  /// Never opens a second one.
  void Open();

 private:
  Engine::Ref<Veltrane::UIScreen> _screen;
};

}  // namespace Zelkin
