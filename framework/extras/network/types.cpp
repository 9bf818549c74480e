#include "engine/scene/class_list.h"
#include "framework/extras/network/network_stats_installer.h"

namespace Veltrane {

void RegisterExtrasNetworkTypes() {
  Engine::ListClasses<NetworkStatsInstaller>();
}

}  // namespace Veltrane
