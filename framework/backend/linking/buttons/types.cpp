/*
 * Lists the concrete button classes with the engine, grouped by provider. The abstract bases and
 * the templates are left out, and a new button class needs its own entry here.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/linking/buttons/login_button_style.h"
#include "framework/backend/linking/buttons/provider_buttons.h"

namespace Veltrane {

void RegisterBackendLinkingButtonsTypes() {
  // The general style is listed too, as it is usable by itself.
  Engine::ListClasses<LoginButtonStyle, AppleSignInButtonStyle>();
  Engine::ListClasses<FacebookButtonAvailability, FacebookButtonState, FacebookLoginController>();
  Engine::ListClasses<GameCenterButtonAvailability, GameCenterButtonState, GameCenterController>();
  Engine::ListClasses<GooglePlayButtonAvailability, GooglePlayButtonState, GooglePlayLoginController>();
  Engine::ListClasses<AppleSignInButtonAvailability, AppleSignInButtonState, AppleSignInController>();
}

}  // namespace Veltrane
