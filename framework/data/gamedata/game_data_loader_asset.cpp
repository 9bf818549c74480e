/*
 * Describes the settings asset's fields to the engine and puts its state in order after loading.
 * OnLoaded derives the table descriptor from the configuration template and then prunes the
 * in-development list against it. GetAvailableConfigNames subtracts that list from the
 * descriptor's names, so its answer rests on what OnLoaded has built.
 */
#include "framework/data/gamedata/game_data_loader_asset.h"

#include <algorithm>

namespace Veltrane {

void Describe(Engine::EnumBuilder<ConfigLoadingModeEnum>& values) {
  using enum ConfigLoadingModeEnum;
  values.Values<UseNewest, SettingsAssets, Saved, Remote>();
}

void GameDataLoaderAsset::Describe(Engine::TypeBuilder<GameDataLoaderAsset>& type) {
  type.Base<Asset>()
      .Field("_gameModelTemplate", &GameDataLoaderAsset::_gameModelTemplate)
      .Field("_gameConfigTemplate", &GameDataLoaderAsset::_gameConfigTemplate)
      .Field("_configLoadingMode", &GameDataLoaderAsset::_configLoadingMode)
      .Field("_localConfigsEnabled", &GameDataLoaderAsset::_localConfigsEnabled)
      .Field("_enableTableMapping", &GameDataLoaderAsset::_enableTableMapping)
      .Field("_defaultMode", &GameDataLoaderAsset::_defaultMode)
      .Field("_configsInDevelopment", &GameDataLoaderAsset::_configsInDevelopment)
      .Field("_selectedSaveState", &GameDataLoaderAsset::_selectedSaveState)
      .Field("_sharedSaveStates", &GameDataLoaderAsset::_sharedSaveStates)
      .Field("_localSaveStates", &GameDataLoaderAsset::_localSaveStates)
      .Field("_configManagerProjectName", &GameDataLoaderAsset::_configManagerProjectName)
      .Field("_extraBuildDocuments", &GameDataLoaderAsset::_extraBuildDocuments)
      .Field("_readOnlyTableFields", &GameDataLoaderAsset::_readOnlyTableFields);
}

void GameDataLoaderAsset::OnLoaded() {
  // A stored mode does not survive loading: each load starts from UseNewest, just as the local
  // save states start empty.
  _configLoadingMode = ConfigLoadingModeEnum::UseNewest;
  std::erase(_sharedSaveStates, nullptr);
  _localSaveStates.clear();
  // Without the flag or the template, _tables keeps the value it had, and the pruning below works
  // with that.
  if (_enableTableMapping && _gameConfigTemplate) {
    _tables = ConfigDescriptor(Engine::Type::Of(*_gameConfigTemplate), _defaultMode);
  }
  // Has to follow the assignment to _tables, whose names decide which entries stay.
  UpdateConfigsInDevelopment();
}

void GameDataLoaderAsset::UpdateConfigsInDevelopment() {
  const std::vector<std::string> names = _tables.AllConfigNames();
  std::erase_if(_configsInDevelopment,
                [&](const std::string& name) { return std::find(names.begin(), names.end(), name) == names.end(); });
}

std::vector<std::string> GameDataLoaderAsset::GetAvailableConfigNames() const {
  std::vector<std::string> names = _tables.AllConfigNames();
  // With the names b, a, c and c in development, b and a remain, and sorting returns a, b.
  std::erase_if(names, [this](const std::string& name) {
    return std::find(_configsInDevelopment.begin(), _configsInDevelopment.end(), name) != _configsInDevelopment.end();
  });
  std::sort(names.begin(), names.end());
  return names;
}

}  // namespace Veltrane
