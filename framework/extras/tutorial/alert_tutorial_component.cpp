/*
 * Runs a tutorial step as an alert: Start clones the view that Services resolves, fills it in and
 * shows it, and the answer completes the step. The clone stays in _alert until Reset disposes of
 * it, after which Start can show a new one.
 */
#include "framework/extras/tutorial/alert_tutorial_component.h"

#include "framework/core/services/services.h"
#include "framework/ui/alert/alert_view.h"

namespace Veltrane {

void AlertTutorialComponent::Describe(Engine::TypeBuilder<AlertTutorialComponent>& type) {
  type.Field("alertTitle", &AlertTutorialComponent::_alertTitle)
      .Field("alertMessage", &AlertTutorialComponent::_alertMessage)
      .Mark(TutorialActionAttribute{{"Alert Action", "Shows an alert dialog with title, text, and OK button"}});
}

void AlertTutorialComponent::Start() {
  // A repeated Start without a Reset would otherwise show a second alert and drop the pointer to
  // the first.
  if (_alert) return;
  const auto* prototype = Services::Get().Resolve<IAlertView>();
  if (!prototype) throw std::logic_error("Could not find alert view");
  _alert = prototype->Clone();
  _alert->Title = _alertTitle;
  _alert->Message = _alertMessage;
  _alert->Input = false;
  _alert->Buttons = {"Ok"};
  _alert->Show(Engine::Tied(this, [this](int) { Complete(); }));
}

void AlertTutorialComponent::Reset() {
  _completed = false;
  // The member is emptied before Dispose runs, so anything Dispose sets off finds no alert here.
  if (const auto alert = std::exchange(_alert, nullptr)) alert->Dispose();
}

}  // namespace Veltrane
