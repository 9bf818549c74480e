/*
 * Shows an alert ahead of the platform's own tracking prompt and turns the pressed button into a
 * yes or no. ShowExplanation picks the message and button texts through GetLocalizedText, hands
 * them to the AlertQuestion member and suspends until that answers. Both injected pointers are
 * required, since they are used without a check.
 */
#include "framework/backend/consent/tracking/ad_tracking_service_delegate.h"

#include "framework/platform/locale/localization.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/alert/alert_view.h"

namespace Veltrane {

namespace {
const LocalizeTextKey DefaultTitle("ad_tracking.explanation.title", "Allow Personalized Ads");
const LocalizeTextKey DefaultMessage("ad_tracking.explanation.body",
                                     "Thank you for playing!\nNext you will get a pop-up where you can click "
                                     "<b>ALLOW</b> to help this game remain <b>free</b>");
const LocalizeTextKey DefaultConfirmButton("ad_tracking.explanation.positive", "Continue");
const LocalizeTextKey DefaultDeclineButton("ad_tracking.explanation.negative", "Not now");
}  // namespace

void DefaultAdTrackingServiceDelegate::Describe(Engine::TypeBuilder<DefaultAdTrackingServiceDelegate>& type) {
  type.Required(&DefaultAdTrackingServiceDelegate::_alertView)
      .Required(&DefaultAdTrackingServiceDelegate::_localization);
}

Engine::Task<bool> DefaultAdTrackingServiceDelegate::ShowExplanation(ExplanationData data,
                                                                     Engine::CancellationToken token) {
  // Confirm goes in first and so has index 0, which the result below relies on. A decline button,
  // when the backend names one, gets index 1 and yields false.
  std::vector<std::string> buttons{GetLocalizedText(data.ConfirmButton, DefaultConfirmButton)};
  if (!data.DeclineButton.empty()) buttons.push_back(GetLocalizedText(data.DeclineButton, DefaultDeclineButton));
  const Engine::Task<int> answer = _question.Ask(*_alertView, DefaultTitle.Localize(),
                                                 GetLocalizedText(data.Description, DefaultMessage), buttons, token);
  const int button = co_await answer;
  co_return button == 0;
}

std::string DefaultAdTrackingServiceDelegate::GetLocalizedText(const std::string& remoteKey,
                                                               const LocalizeTextKey& defaultKey) const {
  // A result equal to the key counts as a missing entry, just as an empty one does: for the key
  // "a.b", a lookup that gives "a.b" or "" leads to the default text.
  const std::string text = remoteKey.empty() ? "" : _localization->Get(remoteKey);
  return text.empty() || text == remoteKey ? defaultKey.Localize() : text;
}

}  // namespace Veltrane
