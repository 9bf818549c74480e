#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/gamedata/base_game_model.h"
#include "framework/gamedata/config/base_game_config.h"
#include "framework/gamedata/tabular/config_descriptor.h"

namespace Veltrane {

/// Where the configuration comes from.
enum class ConfigLoadingModeEnum {
  UseNewest = 0,       // the newest version of each object: built-in, saved or remote
  SettingsAssets = 1,  // built in, with the saved tables of the backend
  Saved = 2,
  Remote = 3
};
void Describe(Engine::EnumBuilder<ConfigLoadingModeEnum>& values);

/// The loader's defaults: the built-in configuration and a new player's model.
class GameDataLoaderAsset final : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<GameDataLoaderAsset>& type);

  const std::shared_ptr<BaseGameModel>& GameModelTemplate() const { return _gameModelTemplate; }
  const std::shared_ptr<BaseGameConfig>& GameConfigTemplate() const { return _gameConfigTemplate; }
  ConfigLoadingModeEnum ConfigLoadingMode() const { return _configLoadingMode; }
  /// For development; lasts until the asset is reloaded.
  void SetConfigLoadingMode(ConfigLoadingModeEnum mode) { _configLoadingMode = mode; }
  bool LocalConfigsEnabled() const { return _localConfigsEnabled; }
  bool EnableTableMapping() const { return _enableTableMapping; }
  TableMappingMode DefaultMode() const { return _defaultMode; }

  /// The backend tables that may fill the configuration; empty while table mapping is switched off.
  const ConfigDescriptor& Tables() const { return _tables; }
  /// Those tables that are not in development, sorted, as "document.table".
  std::vector<std::string> GetAvailableConfigNames() const;

  /// Removes unknown table names from ConfigsInDevelopment.
  void UpdateConfigsInDevelopment();
  const std::vector<std::string>& ConfigsInDevelopment() const { return _configsInDevelopment; }

  // For editing and build tools; the game does not read these.
  bool ReadOnlyTableFields() const { return _readOnlyTableFields; }
  const std::string& ConfigManagerProjectName() const { return _configManagerProjectName; }
  const std::vector<std::string>& ExtraBuildDocuments() const { return _extraBuildDocuments; }

  /// Prepared player models, for development.
  const std::shared_ptr<BaseGameModel>& SelectedSaveState() const { return _selectedSaveState; }
  const std::vector<std::shared_ptr<BaseGameModel>>& SharedSaveStates() const { return _sharedSaveStates; }
  /// Private to one developer; cleared whenever the asset is loaded.
  std::vector<std::shared_ptr<BaseGameModel>>& LocalSaveStates() { return _localSaveStates; }

  bool Validate() const { return _gameModelTemplate && _gameConfigTemplate; }
  void OnLoaded() override;

 private:
  std::shared_ptr<BaseGameModel> _gameModelTemplate;
  std::shared_ptr<BaseGameConfig> _gameConfigTemplate;
  ConfigLoadingModeEnum _configLoadingMode = ConfigLoadingModeEnum::UseNewest;
  bool _localConfigsEnabled = false;
  bool _enableTableMapping = false;
  TableMappingMode _defaultMode = TableMappingMode::UpdateValues;
  std::vector<std::string> _configsInDevelopment;
  std::shared_ptr<BaseGameModel> _selectedSaveState;
  std::vector<std::shared_ptr<BaseGameModel>> _sharedSaveStates;
  std::vector<std::shared_ptr<BaseGameModel>> _localSaveStates;
  std::string _configManagerProjectName;
  std::vector<std::string> _extraBuildDocuments;
  bool _readOnlyTableFields = true;
  ConfigDescriptor _tables;
};

}  // namespace Veltrane
