/*
 * Names the presence extension installer to the engine's class list, through one function.
 */
#include "engine/scene/class_list.h"
#include "framework/social/presence/user_presence_extension_installer.h"

namespace Veltrane {

void RegisterSocialPresenceTypes() {
  Engine::ListClasses<UserPresenceExtensionInstaller>();
}

}  // namespace Veltrane
