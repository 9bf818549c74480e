/*
 * Defines three classes for each provider: one that removes the button, one that labels it and one
 * that handles its presses. The templates in login_button.h do the work and find the service by
 * its interface type, so these classes mostly fix that type and describe themselves to the engine.
 * Game Center departs from the pattern, as it can only sign in.
 */
#pragma once

#include "framework/backend/linking/buttons/login_button.h"
#include "framework/backend/linking/facebook/facebook.h"
#include "framework/backend/linking/providers/apple_sign_in.h"
#include "framework/backend/linking/providers/game_center.h"
#include "framework/backend/linking/providers/google.h"

namespace Veltrane {

class FacebookButtonAvailability final : public LoginButtonAvailability<IFacebook> {
 public:
  static void Describe(Engine::TypeBuilder<FacebookButtonAvailability>& type) {
    // Names the plain class as the base and skips the template between them, which has no
    // description of its own. The inherited description brings the "unavailableAction" field.
    type.Base<BaseLoginButtonAvailability>();
  }
};

// The label only reads the service's state; presses are handled by the controller below, and the
// two meet only through the service.
class FacebookButtonState final : public LoginButtonLabel<IFacebook> {
 public:
  static void Describe(Engine::TypeBuilder<FacebookButtonState>& type) { type.Base<BaseLoginButtonLabel>(); }
  FacebookButtonState();
};

class FacebookLoginController final : public LoginLogoutController<IFacebook> {
 public:
  // Self is deduced as this class, so "Login", "Logout" and "SwitchConnection" are bound to its
  // own members.
  static void Describe(Engine::TypeBuilder<FacebookLoginController>& type) { DescribeOperations(type); }
  void Login() override;
};

class GameCenterButtonAvailability final : public LoginButtonAvailability<IGameCenter> {
 public:
  static void Describe(Engine::TypeBuilder<GameCenterButtonAvailability>& type) {
    type.Base<BaseLoginButtonAvailability>();
  }
};

// Overrides the button rule as well as the texts: in the LoggedIn state the button shows its text
// but doesn't react.
class GameCenterButtonState final : public LoginButtonLabel<IGameCenter> {
 public:
  static void Describe(Engine::TypeBuilder<GameCenterButtonState>& type) { type.Base<BaseLoginButtonLabel>(); }
  GameCenterButtonState();

 protected:
  /// There is no sign-out.
  bool ShouldEnableButton(LoginButtonState state) const override { return state == LoginButtonState::Login; }
};

// Built on LoginController and not on LoginLogoutController, so it has no Logout or
// SwitchConnection, and an asset that names one of those operations won't find it here.
class GameCenterController final : public LoginController<IGameCenter> {
 public:
  static void Describe(Engine::TypeBuilder<GameCenterController>& type) {
    // Described by hand because DescribeOperations belongs to the login and logout template and
    // would also need a Logout.
    type.Base<Engine::Asset>().Operation("Login", &GameCenterController::Login);
  }
  void Login() override;
};

class GooglePlayButtonAvailability final : public LoginButtonAvailability<IGoogle> {
 public:
  static void Describe(Engine::TypeBuilder<GooglePlayButtonAvailability>& type) {
    type.Base<BaseLoginButtonAvailability>();
  }
};

class GooglePlayButtonState final : public LoginButtonLabel<IGoogle> {
 public:
  static void Describe(Engine::TypeBuilder<GooglePlayButtonState>& type) { type.Base<BaseLoginButtonLabel>(); }
  GooglePlayButtonState();
};

// Logout and SwitchConnection come from the template; only Login is written per provider, since
// the services' Login calls take different arguments.
class GooglePlayLoginController final : public LoginLogoutController<IGoogle> {
 public:
  static void Describe(Engine::TypeBuilder<GooglePlayLoginController>& type) { DescribeOperations(type); }
  void Login() override;
};

class AppleSignInButtonAvailability final : public LoginButtonAvailability<IAppleSignIn> {
 public:
  static void Describe(Engine::TypeBuilder<AppleSignInButtonAvailability>& type) {
    type.Base<BaseLoginButtonAvailability>();
  }
};

class AppleSignInButtonState final : public LoginButtonLabel<IAppleSignIn> {
 public:
  static void Describe(Engine::TypeBuilder<AppleSignInButtonState>& type) { type.Base<BaseLoginButtonLabel>(); }
  AppleSignInButtonState();
};

// Needs IAppleSignIn to have a Logout that takes a callback, since the inherited Logout calls it.
class AppleSignInController final : public LoginLogoutController<IAppleSignIn> {
 public:
  static void Describe(Engine::TypeBuilder<AppleSignInController>& type) { DescribeOperations(type); }
  void Login() override;
};

}  // namespace Veltrane
