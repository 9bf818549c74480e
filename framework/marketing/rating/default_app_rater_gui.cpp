/*
 * Puts the rating question with an alert, or hands it to the platform's review dialog. With the
 * native dialog, Show answers Accept at once, and the rater calls back into Rate, which opens the
 * dialog. With the alert, the index of the pressed button becomes the answer.
 */
#include "framework/marketing/rating/default_app_rater_gui.h"

#include "framework/platform/hardware/native_utils.h"
#include "framework/ui/alert/alert_view.h"

namespace Veltrane {

void DefaultAppRaterGUI::Describe(Engine::TypeBuilder<DefaultAppRaterGUI>& type) {
  type.Optional(&DefaultAppRaterGUI::_nativeUtils).Required(&DefaultAppRaterGUI::_alertView);
}

bool DefaultAppRaterGUI::UseNativeRateDialog() const {
  return _nativeRateDialog && _nativeUtils && _nativeUtils->SupportsReviewDialog();
}

bool DefaultAppRaterGUI::Show(bool showLaterButton) {
  if (UseNativeRateDialog()) {
    _appRater->OnRequestResult(RateRequestResult::Accept);
    return true;
  }
  // Works on a clone, so the injected alert view keeps its own texts and buttons.
  const auto alert = _openAlert ? nullptr : _alertView->Clone();
  if (!alert) return false;
  alert->Title = "Rate this app";
  alert->Message = "Help us rating this app";
  alert->Buttons = {"Ok", "Cancel"};
  if (showLaterButton) alert->Buttons.push_back("Later");
  alert->Input = false;
  _openAlert = alert;
  alert->Show(Engine::Method<&DefaultAppRaterGUI::OnButtonPressed>(this));
  return true;
}

void DefaultAppRaterGUI::OnButtonPressed(int index) {
  // The order must match the buttons in Show: index 0 is "Ok", 1 is "Cancel" and 2 is "Later".
  constexpr RateRequestResult kAnswers[] = {RateRequestResult::Accept, RateRequestResult::Decline,
                                            RateRequestResult::Delay};
  // Cleared before the answer is passed on, and for an index out of range too, so that Show can
  // open an alert again.
  _openAlert = nullptr;
  if (index >= 0 && index < std::ssize(kAnswers)) _appRater->OnRequestResult(kAnswers[index]);
}

void DefaultAppRaterGUI::Rate() {
  if (UseNativeRateDialog()) return _nativeUtils->DisplayReviewDialog();
  if (_nativeUtils) _nativeUtils->OpenReview();
}

}  // namespace Veltrane
