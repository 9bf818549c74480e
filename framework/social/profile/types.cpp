/*
 * Lists the portrait config and the profile service installer with the engine in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/social/profile/portrait_config.h"
#include "framework/social/profile/user_profile_installer.h"

namespace Veltrane {

void RegisterSocialProfileTypes() {
  Engine::ListClasses<PortraitConfig, UserProfileInstaller>();
}

}  // namespace Veltrane
