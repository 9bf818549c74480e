/*
 * Supplies the default and selected environment names according to the kind of build. Outside
 * debug builds the production name is the default, and a stored selection is neither read nor
 * changed.
 */
#include "framework/core/environment/backend_environment_storage.h"

#include "engine/files/preferences.h"
#include "framework/util/log/debug_utils.h"

namespace Veltrane {

std::string DefaultBackendEnvironmentStorage::Default() const {
  return DebugUtils::IsDebugBuild() ? _default : _production;
}

std::string PersistentBackendEnvironmentStorage::Selected() const {
  return DebugUtils::IsDebugBuild() ? Engine::Preferences::Get().Text(SelectedBackendEnvPrefsKey) : "";
}

void PersistentBackendEnvironmentStorage::SetSelected(const std::string& name) {
  if (!DebugUtils::IsDebugBuild()) return;
  if (name.empty()) {
    // Empty stands for no selection, so the key is removed instead of holding an empty text.
    Engine::Preferences::Get().Delete(SelectedBackendEnvPrefsKey);
  } else {
    Engine::Preferences::Get().SetText(SelectedBackendEnvPrefsKey, name);
  }
}

}  // namespace Veltrane
