/*
 * Puts the leaderboards installer on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/social/leaderboards/leaderboards_extension_installer.h"

namespace Veltrane {

void RegisterSocialLeaderboardsTypes() {
  Engine::ListClasses<LeaderboardsExtensionInstaller>();
}

}  // namespace Veltrane
