#include "framework/core/storage/storage_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/core/storage/transition_attr_storage.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/data/storage/prefs_attr_storage.h"

namespace Veltrane {

void StorageInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("volatilePrefix", &SettingsData::VolatilePrefix)
      .Field("persistentPrefix", &SettingsData::PersistentPrefix);
}

void StorageInstaller::Describe(Engine::TypeBuilder<StorageInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::ForceGlobal})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &StorageInstaller::Settings);
}

void StorageInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IAttrStorage>(container, VolatileTag).ToMethod([prefix = Settings.VolatilePrefix] {
    return std::make_shared<PrefsAttrStorage>(prefix);
  });
  Bind<IAttrStorage>(container, PersistentTag).ToSingle<TransitionAttrStorage>();
  Bind<IAttrStorage>(container, PlatformPersistentTag).ToMethod([] {
    return std::shared_ptr<IAttrStorage>();  // no supported platform has one
  });
  PathsManager::Init();
}

}  // namespace Veltrane
