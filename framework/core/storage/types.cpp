#include "engine/scene/class_list.h"
#include "framework/core/storage/storage_installer.h"

namespace Veltrane {

void RegisterCoreStorageTypes() {
  Engine::ListClasses<StorageInstaller>();
}

}  // namespace Veltrane
