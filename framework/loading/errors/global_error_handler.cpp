/*
 * Builds the popups for loading, login, upgrade, linking and sync errors. Each Show method picks
 * its texts, gets a fresh alert from NewAlert, and turns the index of the pressed button into the
 * caller's callback. The retry-style popups share ShowRetryPopup, which can add a Support button.
 * The signature is shared state that is copied into an alert when it is built, so SetSignature has
 * to come before the Show call it is meant for. ShowSync takes no callback, because its button
 * restarts the game directly.
 */
#include "framework/loading/errors/global_error_handler.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/core/appevents/restarter.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/alert/alert_view.h"
#include "framework/vendors/customer_support_service.h"

namespace Veltrane {

namespace {

/// These popups must be readable without a text table, so each key has its English text beside it.
struct PopupText {
  const char* Key;
  const char* Default;

  std::string Localize() const { return LocalizeTextKey(Key, Default).Localize(); }
  // An empty text counts as not sent. With RetryButtonKey, Unless("") gives the localized "Retry"
  // text, while Unless("Again") gives "Again" unchanged.
  std::string Unless(const std::string& sent) const { return sent.empty() ? Localize() : sent; }
};

constexpr PopupText RetryButtonKey{"game_errors.retry_button", "Retry"};
constexpr PopupText SupportButtonKey{"game_errors.support_button", "Support"};
constexpr PopupText UpgradeButtonKey{"game_errors.upgrade_button", "Upgrade"};
constexpr PopupText ForceUpgradeTitleKey{"game_errors.force_upgrade_title", "Force Upgrade"};
constexpr PopupText ForceUpgradeMessageKey{
    "game_errors.force_upgrade_message",
    "A new version of the game has been released.\nIt is mandatory to upgrade to continue playing."};
constexpr PopupText SuggestedUpgradeTitleKey{"game_errors.suggested_upgrade_title", "Suggested Upgrade"};
constexpr PopupText SuggestedUpgradeMessageKey{
    "game_errors.suggested_upgrade_message",
    "A new version of the game has been released.\nIt is recommended to upgrade."};
constexpr PopupText UpgradeLaterButtonKey{"game_errors.upgrade_later_button", "Later"};
constexpr PopupText SyncTitleKey{"game_errors.sync_title", "Synchronization Error"};
constexpr PopupText SyncMessageKey{
    "game_errors.sync_message",
    "There was a problem synchronizing the game state with the server. The game will be restarted."};
constexpr PopupText SyncButtonKey{"game_errors.sync_button", "Ok"};
constexpr PopupText MaintenanceModeTitleKey{"game_errors.maintenance_mode_title", "Maintenance Mode"};
constexpr PopupText MaintenanceModeMessageKey{
    "game_errors.maintenance_mode_message",
    "We are performing scheduled maintenance.\nWe should be back online shortly."};
constexpr PopupText MaintenanceModeButtonKey{"game_errors.maintenance_mode_button", "Ok"};
// Only the title and the button have built-in texts here; the body of a generic message comes from
// the backend alone.
constexpr PopupText GenericMessageTitleKey{"gameloading.generic_message_title", "We have some news!"};
constexpr PopupText GenericMessageButtonKey{"gameloading.generic_message_button", "Ok"};
constexpr PopupText ConnectionErrorTitleKey{"game_errors.connection_error_title", "Connection Error"};
constexpr PopupText ConnectionErrorMessageKey{
    "game_errors.connection_error_message", "Could not reach the server. Please check your connection and try again."};
constexpr PopupText ResponseErrorTitleKey{"gameloading.response_error_title", "Login Error"};
constexpr PopupText ResponseErrorMessageKey{"gameloading.response_error_message",
                                            "There was an unknown error logging in. Please try again later."};
constexpr PopupText ConfirmLinkTitleKey{"game_errors.confirm_link_title", "Confirm Link accounts"};
constexpr PopupText ConfirmLinkMessageKey{"game_errors.confirm_link_message", "Choose which account should be linked"};
// Also the second button of the link failure popup.
constexpr PopupText ConfirmLinkButtonCancelKey{"game_errors.confirm_link_button_cancel", "Cancel"};
constexpr PopupText ConfirmLinkButtonKeepKey{"game_errors.confirm_link_button_keep", "Keep"};
constexpr PopupText ConfirmLinkButtonChangeKey{"game_errors.confirm_link_button_change", "Change"};
constexpr PopupText LinkFailedTitleKey{"game_errors.link_failed_title", "Nothing Has Changed"};
constexpr PopupText LinkFailedMessageKey{"game_errors.link_failed_message",
                                         "Your choice did not reach the server.\nWould you like to try again?"};
constexpr PopupText InvalidSecurityTokenTitleKey{"gameloading.invalid_security_token_title", "Invalid Security token"};
constexpr PopupText InvalidSecurityTokenMessageKey{
    "gameloading.invalid_security_token_message",
    "The game state has been corrupted and cannot be recovered automatically.\nPlease contact our support team or "
    "restart the game."};
constexpr PopupText LoginRequiredTitleKey{"game_errors.login_required_title", "Login Required"};
constexpr PopupText LoginRequiredMessageKey{
    "game_errors.login_required_message",
    "The game needs to connect to our servers before continue playing. Please check your connection and try again."};

}  // namespace

// The alert and the restarter are used without null checks, so they must stay required. The
// support service may be absent, so check IsCustomerSupportAvailable before offering anything that
// needs it.
void GlobalErrorHandler::Describe(Engine::TypeBuilder<GlobalErrorHandler>& type) {
  type.Required(&GlobalErrorHandler::_alert)
      .Required(&GlobalErrorHandler::_restarter)
      .Optional(&GlobalErrorHandler::_customerSupportService);
}

std::shared_ptr<IAlertView> GlobalErrorHandler::NewAlert(std::string title, std::string message,
                                                         std::vector<std::string> buttons) const {
  // The injected alert serves as a template. Cloning it keeps the title, buttons and signature of
  // one popup from overwriting those of another.
  std::shared_ptr<IAlertView> alert = _alert->Clone();
  alert->Title = std::move(title);
  alert->Message = std::move(message);
  // Copied now, so a later SetSignature does not change a popup that is already built.
  alert->Signature = _signature;
  alert->Buttons = std::move(buttons);
  return alert;
}

// Button 0 is Retry and button 1, if present, is Support. The caller can ask for Support, but it
// appears only when a support service was injected.
void GlobalErrorHandler::ShowRetryPopup(std::string title, std::string message, bool showSupportButton,
                                        Engine::Action finished) {
  const auto alert = NewAlert(std::move(title), std::move(message), {RetryButtonKey.Localize()});
  if (showSupportButton && IsCustomerSupportAvailable()) alert->Buttons.push_back(SupportButtonKey.Localize());
  // The callback uses this handler's members, so it is tied to the handler. Popups whose callbacks
  // capture only the caller's function do without this.
  alert->Show(Engine::Tied(this, [this, finished](int button) {
    // Runs for both buttons, so pressing Support also counts as an answer and the caller carries
    // on; the FAQ is requested after that.
    finished();
    // Index 1 exists only if the service was available when the popup was built, which is why
    // there is no null check here.
    if (button == 1) _customerSupportService->ShowFAQ();
  }));
}

// Offers Retry alone, even when customer support is available.
void GlobalErrorHandler::ShowConnection(Engine::Action finished) {
  ShowRetryPopup(ConnectionErrorTitleKey.Localize(), ConnectionErrorMessageKey.Localize(), false, finished);
}

// Asks for the Support button every time, since its text tells the player to contact support.
void GlobalErrorHandler::ShowInvalidSecurityToken(Engine::Action finished) {
  ShowRetryPopup(InvalidSecurityTokenTitleKey.Localize(), InvalidSecurityTokenMessageKey.Localize(), true, finished);
}

// The caller decides whether Support is offered, for example only after several failed tries.
void GlobalErrorHandler::ShowLogin(bool showSupportButton, Engine::Action finished) {
  ShowRetryPopup(ResponseErrorTitleKey.Localize(), ResponseErrorMessageKey.Localize(), showSupportButton, finished);
}

void GlobalErrorHandler::ShowLoginRequired(Engine::Action finished) {
  ShowRetryPopup(LoginRequiredTitleKey.Localize(), LoginRequiredMessageKey.Localize(), true, finished);
}

// The only button is Upgrade. This method just reports the press, so whatever the upgrade needs
// must happen in finished.
void GlobalErrorHandler::ShowForceUpgrade(const Rpc::Error_ForceUpgrade& error, Engine::Action finished) {
  const auto alert = NewAlert(ForceUpgradeTitleKey.Unless(error.title()),
                              ForceUpgradeMessageKey.Unless(error.message()), {UpgradeButtonKey.Localize()});
  alert->Show([finished](int) { finished(); });
}

void GlobalErrorHandler::ShowSuggestedUpgrade(const Rpc::User_Login_GenericData_SuggestedUpgrade& data,
                                              Answer finished) {
  // Only the body can be replaced by the backend's text; the title is the built-in one.
  const auto alert = NewAlert(SuggestedUpgradeTitleKey.Localize(), SuggestedUpgradeMessageKey.Unless(data.message()),
                              {UpgradeButtonKey.Localize(), UpgradeLaterButtonKey.Localize()});
  // Upgrade is button 0 and gives true; Later is button 1 and gives false. Swapping the buttons
  // above would reverse the answer.
  alert->Show([finished](int button) { finished(button == 0); });
}

// Title, body and button each fall back on their own, so the backend may send just one of them.
void GlobalErrorHandler::ShowMaintenance(const Rpc::Error_Maintenance& error, Engine::Action finished) {
  const auto alert =
      NewAlert(MaintenanceModeTitleKey.Unless(error.title()), MaintenanceModeMessageKey.Unless(error.message()),
               {MaintenanceModeButtonKey.Unless(error.button())});
  alert->Show([finished](int) { finished(); });
}

void GlobalErrorHandler::ShowGenericLoginMessage(const Rpc::User_Login_GenericData_GenericMessage& message,
                                                 Answer finished) {
  // The body is shown as sent, with no fallback for an empty one.
  const auto alert = NewAlert(GenericMessageTitleKey.Unless(message.title()), message.message(),
                              {GenericMessageButtonKey.Unless(message.button())});
  // With a single button, a press has index 0 and so answers true.
  alert->Show([finished](int button) { finished(button == 0); });
}

void GlobalErrorHandler::ShowSync(const Error& err) {
  const auto alert = NewAlert(SyncTitleKey.Localize(), SyncMessageKey.Localize(), {SyncButtonKey.Localize()});
  // Replaces the signature set by NewAlert with one that also carries the raw error code:
  // signature "queue-7" and code 7 give "queue-7-7".
  alert->Signature = Engine::Format("{0}-{1}", _signature, err.Code);
  // Restarting is the only way on from this popup, so there is no callback to tell a caller that
  // it was closed.
  alert->Show(Engine::Tied(this, [this](int) { _restarter->RestartGame(); }));
}

void GlobalErrorHandler::ShowLink(ILink&, Rpc::User_Link_Type, const Rpc::User_Link_Info&,
                                  Engine::Callback<void(Rpc::User_Link_Decision)> cbk) {
  // The button order, Keep, Change, Cancel, must match the indexes tested in the callback below.
  const auto alert = NewAlert(ConfirmLinkTitleKey.Localize(), ConfirmLinkMessageKey.Localize(),
                              {ConfirmLinkButtonKeepKey.Localize(), ConfirmLinkButtonChangeKey.Localize(),
                               ConfirmLinkButtonCancelKey.Localize()});
  alert->Show([cbk](int button) {
    using Link = Rpc::User::Link;
    // 0 gives KEEP and 1 gives CHANGE. Every other index gives CANCEL, so an unexpected value
    // never picks an account.
    cbk(button == 0 ? Link::KEEP : button == 1 ? Link::CHANGE : Link::CANCEL);
  });
}

void GlobalErrorHandler::ShowLinkFailed(Engine::Action retry) {
  const auto alert = NewAlert(LinkFailedTitleKey.Localize(), LinkFailedMessageKey.Localize(),
                              {RetryButtonKey.Localize(), ConfirmLinkButtonCancelKey.Localize()});
  alert->Show([retry](int button) {
    // Cancel closes the matter without calling anything, so a caller must not wait for an answer
    // in that case.
    if (button == 0) retry();
  });
}

}  // namespace Veltrane
