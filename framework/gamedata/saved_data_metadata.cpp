/*
 * Records the version of each configuration object and the application version at the time of
 * saving. SavedDataMetadata takes both from a live configuration and the device. Validate later
 * builds the same kind of version list from a new configuration and compares the two.
 */
#include "framework/gamedata/saved_data_metadata.h"

#include <algorithm>

#include "engine/device/device.h"
#include "framework/gamedata/config/base_game_config.h"

namespace Veltrane {

using Engine::Format;

void ConfigVersioning::ConfigVersion::Describe(Engine::TypeBuilder<ConfigVersion>& type) {
  type.Field("Name", &ConfigVersion::Name).Field("Version", &ConfigVersion::Version);
}

void ConfigVersioning::Describe(Engine::TypeBuilder<ConfigVersioning>& type) {
  type.Field("_data", &ConfigVersioning::_data);
}

ConfigVersioning::ConfigVersioning(const BaseGameConfig& config) {
  // The modification date serves as the version, so a larger number means a newer object.
  for (const auto& [identifier, object] : config.AllConfigs()) _data.push_back({identifier, object->DateModified()});
}

std::int64_t ConfigVersioning::GetVersion(const std::string& name) const {
  const auto found =
      std::find_if(_data.begin(), _data.end(), [&](const ConfigVersion& known) { return known.Name == name; });
  return found == _data.end() ? 0 : found->Version;
}

bool ConfigVersioning::IsCompatible(const ConfigVersioning& other) const {
  // Only names listed in the other set are checked. With 5 known here, a 3 there fails, while 5, 7
  // or an undated 0 passes. A name unknown here counts as 0, so its positive version passes too.
  return std::none_of(other._data.begin(), other._data.end(), [this](const ConfigVersion& config) {
    return config.Version != 0 && config.Version < GetVersion(config.Name);
  });
}

void SavedDataMetadata::Describe(Engine::TypeBuilder<SavedDataMetadata>& type) {
  type.Field("_configVersioning", &SavedDataMetadata::_configVersioning)
      .Field("_configGameVersion", &SavedDataMetadata::_configGameVersion);
}

SavedDataMetadata::SavedDataMetadata(const BaseGameConfig& localConfig)
    : _configVersioning(localConfig), _configGameVersion(Engine::Device::Get().AppVersion) {}

bool SavedDataMetadata::IsSupportedAppVersion() const {
  // The texts must be equal; data from a newer version is as unsupported as data from an older
  // one.
  return _configGameVersion == Engine::Device::Get().AppVersion;
}

bool SavedDataMetadata::Validate(const BaseGameConfig& newConfig) const {
  return _configVersioning.IsCompatible(ConfigVersioning(newConfig));
}

std::string SavedDataMetadata::ToString() const {
  std::string text =
      Format("Supported App Version {0}\nConfig App Version {1}\n", IsSupportedAppVersion(), _configGameVersion);
  for (const auto& config : _configVersioning.Data()) text += Format(" - {0} => {1}\n", config.Name, config.Version);
  return text;
}

}  // namespace Veltrane
