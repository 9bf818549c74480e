#pragma once

#include "engine/object/asset.h"
#include "engine/scene/component.h"
#include "framework/backend/linking/contracts.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/util/log/log.h"

// The parts of a sign-in button. T is a provider's service, an ILoginStatus; provider_buttons.h has a set for each.

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Veltrane {

enum class LoginButtonState { Unavailable, Login, Connecting, LoggedIn };

/// Keeps the label below a button, and whether the button reacts, in step with the service.
class BaseLoginButtonLabel : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BaseLoginButtonLabel>& type);
  /// Throws std::out_of_range for what is no state.
  virtual std::string GetLabelForState(LoginButtonState state) const;

 protected:
  struct Keys {
    LocalizeTextKey UnavailableKey, LogInKey, ConnectingKey, LogOutKey;
  };
  explicit BaseLoginButtonLabel(Keys keys) : _keys(std::move(keys)) {}

  virtual ILoginStatus* ResolveStatus() const = 0;
  virtual bool ShouldEnableButton(LoginButtonState state) const;
  void OnStart() override;
  void OnDestroy() override;

 private:
  void UpdateState();

  Keys _keys;
  Engine::Ref<Engine::Button> _button;
  Engine::Ref<Engine::Label> _text;
  Engine::Ref<ILoginStatus> _loginStatus;
};

template <class T>
class LoginButtonLabel : public BaseLoginButtonLabel {
 protected:
  explicit LoginButtonLabel(Keys keys) : BaseLoginButtonLabel(std::move(keys)) {}
  ILoginStatus* ResolveStatus() const override { return Services::Get().Resolve<T>(); }
};

/// Takes the button away, once and for good, when the service is not available.
class BaseLoginButtonAvailability : public Engine::Component {
 public:
  enum class UnavailableAction { Destroy, Inactive };
  static void Describe(Engine::TypeBuilder<BaseLoginButtonAvailability>& type);

 protected:
  virtual ILoginStatus* ResolveStatus() const = 0;
  void OnStart() override;

 private:
  UnavailableAction _unavailableAction = UnavailableAction::Destroy;
};
void Describe(Engine::EnumBuilder<BaseLoginButtonAvailability::UnavailableAction>& values);

template <class T>
class LoginButtonAvailability : public BaseLoginButtonAvailability {
 protected:
  ILoginStatus* ResolveStatus() const override { return Services::Get().Resolve<T>(); }
};

/// An asset whose operations a button calls: "click": "sign_in/game_center.Login". Without the service they do nothing.
template <class T>
class LoginController : public Engine::Asset {
 public:
  virtual void Login() = 0;

 protected:
  static T* ThirdPartyLoginService() { return Services::Get().Resolve<T>(); }
  static void DefaultCallback(const Error* err) {
    const std::string line =
        Engine::Format("{0} login error: {1}", Engine::Type::Of<T>().ShortName(), err ? err->ToString() : "");
    if (Error::IsNullOrEmpty(err)) {
      LogI(line);
    } else {
      LogW(line);
    }
  }
};

template <class T>
class LoginLogoutController : public LoginController<T> {
 public:
  virtual void Logout() {
    if (T* service = this->ThirdPartyLoginService()) service->Logout(&LoginLogoutController::DefaultCallback);
  }
  void SwitchConnection() {
    const T* service = this->ThirdPartyLoginService();
    if (!service || !service->IsAvailable() || service->IsConnecting()) return;
    service->IsConnected() ? Logout() : this->Login();
  }

 protected:
  template <class Self>
  static void DescribeOperations(Engine::TypeBuilder<Self>& type) {
    type.template Base<Engine::Asset>()
        .Operation("Login", &Self::Login)
        .Operation("Logout", &Self::Logout)
        .Operation("SwitchConnection", &Self::SwitchConnection);
  }
};

}  // namespace Veltrane
