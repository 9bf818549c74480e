/*
 * Puts the friends installer, but not the services it binds, on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/social/friends/friends_extension_installer.h"

namespace Veltrane {

void RegisterSocialFriendsTypes() {
  Engine::ListClasses<FriendsExtensionInstaller>();
}

}  // namespace Veltrane
