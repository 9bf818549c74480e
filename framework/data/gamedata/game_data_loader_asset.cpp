#include "framework/data/gamedata/game_data_loader_asset.h"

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
      .Field("_selectedSaveState", &GameDataLoaderAsset::_selectedSaveState)
      .Field("_sharedSaveStates", &GameDataLoaderAsset::_sharedSaveStates);
}

void GameDataLoaderAsset::OnLoaded() {
  _configLoadingMode = ConfigLoadingModeEnum::UseNewest;
  std::erase(_sharedSaveStates, nullptr);
}

}  // namespace Veltrane
