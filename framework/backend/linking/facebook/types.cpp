/*
 * Puts FacebookInstaller on the engine's class list when the function is called.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/linking/facebook/facebook_installer.h"

namespace Veltrane {

void RegisterBackendLinkingFacebookTypes() {
  Engine::ListClasses<FacebookInstaller>();
}

}  // namespace Veltrane
