/*
 * Derives a button's text and its readiness from the state of a login service, and removes buttons
 * whose service is missing or unavailable. The label follows the service through its change event
 * from OnStart to OnDestroy, whereas availability is checked a single time, in OnStart.
 */
#include "framework/backend/linking/buttons/login_button.h"

#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/button.h"

namespace Veltrane {

void BaseLoginButtonLabel::Describe(Engine::TypeBuilder<BaseLoginButtonLabel>& type) {
  type.Base<Engine::Component>();
}

void BaseLoginButtonLabel::OnStart() {
  _button = Host().GetComponent<Engine::Button>();
  _text = Host().GetComponentInChildren<Engine::Label>(true);
  _loginStatus = ResolveStatus();
  // Called once by hand, so the label is right before the first event, and also when there is no
  // service to send one.
  UpdateState();
  if (_loginStatus) _loginStatus->StateChangeEvent() += Engine::Method<&BaseLoginButtonLabel::UpdateState>(this);
}

void BaseLoginButtonLabel::OnDestroy() {
  if (_loginStatus) _loginStatus->StateChangeEvent() -= Engine::Method<&BaseLoginButtonLabel::UpdateState>(this);
}

void BaseLoginButtonLabel::UpdateState() {
  using enum LoginButtonState;
  // Stays in force when the service is null or not available.
  LoginButtonState state = Unavailable;
  if (_loginStatus && _loginStatus->IsAvailable()) {
    // Connecting is tested first, so it wins even if the service also reports that it is
    // connected.
    state = _loginStatus->IsConnecting() ? Connecting : _loginStatus->IsConnected() ? LoggedIn : Login;
  }
  _text->SetText(GetLabelForState(state));
  _button->SetInteractable(ShouldEnableButton(state));
}

std::string BaseLoginButtonLabel::GetLabelForState(LoginButtonState state) const {
  switch (state) {
    case LoginButtonState::Unavailable:
      return _keys.UnavailableKey.Localize();
    case LoginButtonState::Login:
      return _keys.LogInKey.Localize();
    case LoginButtonState::Connecting:
      return _keys.ConnectingKey.Localize();
    case LoginButtonState::LoggedIn:
      return _keys.LogOutKey.Localize();
  }
  // Reached only by a value outside the enum, such as a cast of 4.
  throw std::out_of_range("state");
}

bool BaseLoginButtonLabel::ShouldEnableButton(LoginButtonState state) const {
  // A signed-in button stays active because pressing it can sign out. A provider without sign-out
  // overrides this.
  return state == LoginButtonState::Login || state == LoginButtonState::LoggedIn;
}

void Describe(Engine::EnumBuilder<BaseLoginButtonAvailability::UnavailableAction>& values) {
  using Action = BaseLoginButtonAvailability::UnavailableAction;
  values.Values<Action::Destroy, Action::Inactive>();
}

void BaseLoginButtonAvailability::Describe(Engine::TypeBuilder<BaseLoginButtonAvailability>& type) {
  type.Base<Engine::Component>().Field("unavailableAction", &BaseLoginButtonAvailability::_unavailableAction);
}

void BaseLoginButtonAvailability::OnStart() {
  if (const ILoginStatus* status = ResolveStatus(); status && status->IsAvailable()) return;
  // Inactive keeps the object in the scene, so other code can still activate it; Destroy, the
  // default, does not.
  _unavailableAction == UnavailableAction::Inactive ? Host().SetActive(false) : Engine::Destroy(&Host());
}

}  // namespace Veltrane
