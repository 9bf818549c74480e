/*
 * Runs the settings screen and the button that opens it. On awake the controller hides what this
 * build or device does not offer, subscribes to the toggles and fills them from the stored
 * settings. A toggle then passes its value to the owner of the setting: the audio manager, the
 * player's model or, after a confirmation and with a restart, the orientation handler. The
 * settings live outside the screen, so RefreshToggles can bring the toggles back in line with
 * them. The opener pushes the screen only when the stack is at rest and does not hold one yet.
 */
#include "game/screens/settings/settings_screen_controller.h"

#include "engine/device/device.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/notifications/notification_services.h"
#include "framework/ui/messages/confirmation_popup.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"
#include "framework/vendors/customer_support_service.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/screens/settings/settings_screen_installer.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;
using Veltrane::UIScreenOrientation;

// The four link operations are published by name, while the toggle handlers are not: OnAwake
// subscribes those in code.
void SettingsScreenController::Describe(Engine::TypeBuilder<SettingsScreenController>& type) {
  using Self = SettingsScreenController;
  type.Base<Component>()
      .Field("confirmationPopup", &Self::_confirmationPopup)
      .Field("versionUserIdLabel", &Self::_versionUserIdLabel)
      .Field("termsOfServiceButton", &Self::_termsOfServiceButton)
      .Field("privacyPolicyButton", &Self::_privacyPolicyButton)
      .Field("doNotSellMyInfoButton", &Self::_doNotSellMyInfoButton)
      .Field("supportButton", &Self::_supportButton)
      .Field("musicToggle", &Self::_musicToggle)
      .Field("sfxToggle", &Self::_sfxToggle)
      .Field("orientationToggle", &Self::_orientationToggle)
      .Field("notificationToggle", &Self::_notificationToggle)
      .Required(&Self::_settingsManager)
      .Required(&Self::_audioSettingsManager)
      .Required(&Self::_deviceOrientationHandler)
      .Required(&Self::_gameDataProxy)
      .Operation("OnTermsOfService", &Self::OnTermsOfService)
      .Operation("OnPrivacyPolicy", &Self::OnPrivacyPolicy)
      .Operation("OnDoNotSellMyInfo", &Self::OnDoNotSellMyInfo)
      .Operation("OnSupport", &Self::OnSupport);
}

void SettingsScreenController::OnAwake() {
  Services& services = Services::Get();
  _orientationToggle->Host().SetActive(_settingsManager->ShowOrientationToggle());
  const auto* notifications = services.Resolve<Veltrane::INotificationServices>();
  // The row stays hidden both where no notification service is bound and where the service says it
  // is not available.
  _notificationToggle->Host().SetActive(notifications && notifications->Available());
  _musicToggle->Toggled += Method<&SettingsScreenController::OnMusicToggle>(this);
  _sfxToggle->Toggled += Method<&SettingsScreenController::OnSfxToggle>(this);
  _orientationToggle->Toggled += Method<&SettingsScreenController::OnOrientationToggle>(this);
  _notificationToggle->Toggled += Method<&SettingsScreenController::OnNotificationsToggle>(this);
  RefreshToggles();

  _supportButton->SetActive(_settingsManager->ShowSupportButton());
  _termsOfServiceButton->SetActive(!_settingsManager->TermsOfServiceUrl().empty());
  _privacyPolicyButton->SetActive(!_settingsManager->PrivacyPolicyUrl().empty());
  _doNotSellMyInfoButton->SetActive(!_settingsManager->DoNotSellMyInfoUrl().empty());

  // The app info and the user service are used without a null check, so both must be bound before
  // this screen awakes.
  const auto& app = *services.Resolve<Veltrane::IAppInfo>();
  // Short version 1.4, version 57 and user 1203 give "1.4 - 57 1203".
  _versionUserIdLabel->SetText(Engine::Format("{0} - {1} {2}", app.ShortVersion(), app.Version(),
                                              std::to_string(services.Resolve<Veltrane::IUserService>()->UserId())));
}

// Reads each value from its owner instead of remembering the last one, which lets a declined
// orientation change undo a toggle that has already moved.
void SettingsScreenController::RefreshToggles() {
  _musicToggle->SetValue(_audioSettingsManager->MusicEnabled());
  _sfxToggle->SetValue(_audioSettingsManager->SfxEnabled());
  // On stands for landscape. Any other orientation shows as off.
  _orientationToggle->SetValue(_deviceOrientationHandler->Orientation() == UIScreenOrientation::Landscape);
  _notificationToggle->SetValue(_gameDataProxy->Model()->NotificationModel.Enabled);
}

void SettingsScreenController::OnMusicToggle(bool isOn) {
  _audioSettingsManager->SetMusicEnabled(isOn);
}

void SettingsScreenController::OnSfxToggle(bool isOn) {
  _audioSettingsManager->SetSfxEnabled(isOn);
}

void SettingsScreenController::OnNotificationsToggle(bool isOn) {
  // Switching off leaves this null, so permission is requested only when switching on, and then
  // only if it has not been granted yet.
  auto* notifications = isOn ? Services::Get().Resolve<Veltrane::INotificationServices>() : nullptr;
  if (notifications && notifications->AuthorizationStatus() != Veltrane::AuthorizationStatusType::Authorized) {
    notifications->RequestPermissions();
  }
  // Stored and saved whatever comes of the request, so Enabled records what the player chose here
  // and not what the system allows.
  _gameDataProxy->Model()->NotificationModel.Enabled = isOn;
  _gameDataProxy->Save();
}

void SettingsScreenController::OnOrientationToggle(bool isOn) {
  auto* screens = Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager();
  if (!screens) return;
  const UIScreenOrientation wanted = isOn ? UIScreenOrientation::Landscape : UIScreenOrientation::Portrait;
  Veltrane::ConfirmationPopup::Data data;
  data.Title = "ORIENTATION CHANGE";
  data.Description = Engine::Format("The game will restart to change the orientation to {0}. Do you want to continue?",
                                    isOn ? "landscape" : "portrait");
  data.LeftButton.Text = "Change";
  // The orientation is captured by value, because this method has long returned when the button is
  // pressed.
  data.LeftButton.Pressed = Engine::Tied(this, [this, wanted] { ChangeOrientation(wanted); });
  // The toggle has moved before the popup opens, but nothing is stored yet. Declining or tapping
  // the background rereads the settings and so moves it back: with portrait stored, a toggle
  // switched on returns to off.
  data.RightButton.Pressed = data.CloseWithBackgroundAction = Method<&SettingsScreenController::RefreshToggles>(this);
  // The callback holds its own copy of the data, so it does not matter whether it runs before or
  // after this method returns.
  screens->PushAndShow(_confirmationPopup.Get(), false, [data](Veltrane::UIScreen& popup) {
    popup.Host().Need<Veltrane::ConfirmationPopup>().Init(data);
  });
}

void SettingsScreenController::ChangeOrientation(UIScreenOrientation newOrientation) {
  // Setting the current orientation again would restart the game for nothing, so the call is
  // logged and dropped.
  if (newOrientation == _deviceOrientationHandler->Orientation()) {
    LogE("Trying to change orientation but it's the same one");
    return;
  }
  // The new orientation has to be set before the restart is asked for. Where no restarter is
  // bound, it is set all the same and no restart follows.
  _deviceOrientationHandler->SetOrientation(newOrientation);
  if (auto* restarter = Services::Get().Resolve<Veltrane::IRestarter>()) restarter->RestartGame();
}

void SettingsScreenController::OnTermsOfService() {
  // There is no check for an empty address here or in the next two methods, because OnAwake hides
  // the button of such an address.
  Engine::Device::Get().OpenUrl(_settingsManager->TermsOfServiceUrl());
}

void SettingsScreenController::OnPrivacyPolicy() {
  Engine::Device::Get().OpenUrl(_settingsManager->PrivacyPolicyUrl());
}

void SettingsScreenController::OnDoNotSellMyInfo() {
  Engine::Device::Get().OpenUrl(_settingsManager->DoNotSellMyInfoUrl());
}

void SettingsScreenController::OnSupport() {
  // The service may be the web page that the installer binds as a default. Where none is bound,
  // the tap does nothing.
  if (auto* support = Services::Get().Resolve<Veltrane::ICustomerSupportService>()) support->ShowConversation();
}

void SettingsScreenOpener::Describe(Engine::TypeBuilder<SettingsScreenOpener>& type) {
  type.Base<Component>().Field("screen", &SettingsScreenOpener::_screen).Operation("Open", &SettingsScreenOpener::Open);
}

void SettingsScreenOpener::Open() {
  Veltrane::IUIScreenManager* screens = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  // Drops taps that arrive while screens are still moving, and the next check catches a settings
  // screen that is already on the stack. Both are needed to keep quick taps from pushing two.
  if (!screens->IsAtRest()) return;
  if (Veltrane::UIScreenManagerExtension::GetStackedComponent<SettingsScreenController>(screens)) return;
  const auto* board = Veltrane::UIScreenManagerExtension::GetStackedComponent<BoardSceneController>(screens);
  // Done after both checks, so a dropped tap leaves the big picture as it is. A stack without a
  // board, or a board without a crossword controller, skips this and opens the settings directly.
  if (board && board->CrosswordWordController()) board->CrosswordWordController()->HideBigPicture();
  screens->PushAndShow(_screen.Get());
}

}  // namespace Zelkin
