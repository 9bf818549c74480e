/*
 * Adds the push installer to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/push/pellor_installer.h"

namespace Veltrane {

void RegisterBackendPushTypes() {
  Engine::ListClasses<PellorInstaller>();
}

}  // namespace Veltrane
