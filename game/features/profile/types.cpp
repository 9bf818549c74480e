/*
 * Registers the profile's component and its installer with the engine in one call.
 */
#include "engine/scene/class_list.h"
#include "game/features/profile/own_profile_activator.h"
#include "game/features/profile/social_components_installer.h"

namespace Zelkin {

void RegisterFeaturesProfileTypes() {
  Engine::ListClasses<OwnProfileActivator, SocialComponentsInstaller>();
}

}  // namespace Zelkin
