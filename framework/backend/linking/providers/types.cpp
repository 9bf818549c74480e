/*
 * Lists the installers and settings of the sign-in providers with the engine; a new described
 * class must be added to the list by hand.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/linking/providers/sign_in_installers.h"

namespace Veltrane {

void RegisterBackendLinkingProvidersTypes() {
  Engine::ListClasses<AppleSignInInstaller, EnjinLinkInstaller, GameCenterInstaller, GoogleClientSettings,
                      GoogleInstaller>();
}

}  // namespace Veltrane
