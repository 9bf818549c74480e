/*
 * Supplies what differs between the four providers: the label texts and the arguments of the login
 * call. Each constructor hands its texts to the shared label class, and each Login passes the
 * shared callback, which logs the outcome.
 */
#include "framework/backend/linking/buttons/provider_buttons.h"

namespace Veltrane {

// The four entries fill Keys by position: unavailable, log in, connecting, log out. Swapping two
// would compile and show the wrong text. Each pairs a key with an English text.
FacebookButtonState::FacebookButtonState()
    : LoginButtonLabel({LocalizeTextKey("social.Facebook.Unavailable", "<sprite=0> Facebook isn't available"),
                        LocalizeTextKey("social.Facebook.LogIn", "<sprite=0> Connect to Facebook"),
                        LocalizeTextKey("social.Facebook.Connecting", "<sprite=0> Connecting"),
                        LocalizeTextKey("social.Facebook.LogOut", "<sprite=0> Disconnect from Facebook")}) {}

void FacebookLoginController::Login() {
  // A null service makes the press do nothing, and the callback isn't called either. The other
  // three controllers do the same.
  if (IFacebook* service = ThirdPartyLoginService()) service->Login(&DefaultCallback, /*withUi=*/true);
}

// The last text states a fact where the other providers offer to disconnect, because this button
// can't sign out and is disabled once signed in.
GameCenterButtonState::GameCenterButtonState()
    : LoginButtonLabel({LocalizeTextKey("social.GameCenter.Unavailable", "<sprite=0> GameCenter isn't available"),
                        LocalizeTextKey("social.GameCenter.LogIn", "<sprite=0> Connect to GameCenter"),
                        LocalizeTextKey("social.GameCenter.Connecting", "<sprite=0> Connecting"),
                        LocalizeTextKey("social.GameCenter.LogOut", "<sprite=0> Connected to GameCenter")}) {}

void GameCenterController::Login() {
  if (IGameCenter* service = ThirdPartyLoginService()) service->Login(&DefaultCallback);
}

GooglePlayButtonState::GooglePlayButtonState()
    : LoginButtonLabel({LocalizeTextKey("social.GooglePlay.Unavailable", "<sprite=0> Google Play isn't available"),
                        LocalizeTextKey("social.GooglePlay.LogIn", "<sprite=0> Connect to Google Play"),
                        LocalizeTextKey("social.GooglePlay.Connecting", "<sprite=0> Connecting"),
                        LocalizeTextKey("social.GooglePlay.LogOut", "<sprite=0> Disconnect from Google Play")}) {}

void GooglePlayLoginController::Login() {
  // The flag has the opposite sense to withUi in the Facebook and Apple calls: false here goes
  // with true there.
  if (IGoogle* service = ThirdPartyLoginService()) service->Login(&DefaultCallback, /*silent=*/false);
}

// The sprite markup carries a tint here, which the other providers' texts lack.
AppleSignInButtonState::AppleSignInButtonState()
    : LoginButtonLabel(
          {LocalizeTextKey("social.AppleSignIn.Unavailable", "<sprite=0 tint=1> Sign in with Apple isn't available"),
           LocalizeTextKey("social.AppleSignIn.LogIn", "<sprite=0 tint=1> Sign in with Apple"),
           LocalizeTextKey("social.AppleSignIn.Connecting", "<sprite=0 tint=1> Connecting"),
           LocalizeTextKey("social.AppleSignIn.LogOut", "<sprite=0 tint=1> Disconnect from Apple")}) {}

// Runs both for the "Login" operation and from SwitchConnection, which calls it when the service
// is available but neither connected nor connecting.
void AppleSignInController::Login() {
  if (IAppleSignIn* service = ThirdPartyLoginService()) service->Login(&DefaultCallback, /*withUi=*/true);
}

}  // namespace Veltrane
