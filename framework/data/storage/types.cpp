/*
 * Adds StorageInstaller to the engine's class list when called.
 */
#include "engine/scene/class_list.h"
#include "framework/data/storage/storage_installer.h"

namespace Veltrane {

void RegisterDataStorageTypes() {
  Engine::ListClasses<StorageInstaller>();
}

}  // namespace Veltrane
