/*
 * Enters GRPCInstaller in the engine's class list, nothing more.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/channel/grpc_installer.h"

namespace Veltrane {

void RegisterBackendChannelTypes() {
  Engine::ListClasses<GRPCInstaller>();
}

}  // namespace Veltrane
