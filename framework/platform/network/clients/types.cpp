/*
 * Makes the class of the HTTP client installer known to the engine.
 */
#include "engine/scene/class_list.h"
#include "framework/platform/network/clients/http_client_installer.h"

namespace Veltrane {

void RegisterPlatformNetworkClientsTypes() {
  Engine::ListClasses<HttpClientInstaller>();
}

}  // namespace Veltrane
