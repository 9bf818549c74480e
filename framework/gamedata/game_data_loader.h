#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/backend/login/game_data_contracts.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/data/storage/files/file_set.h"
#include "framework/data/storage/saved_games.h"
#include "framework/gamedata/game_data_loader_asset.h"
#include "framework/gamedata/saved_data_metadata.h"
#include "framework/gamedata/tabular/table_mapping.h"

namespace Veltrane {

class IAppEvents;
class IUserService;
class SyncJournal;

/// Owns the two documents that the game runs on: its configuration and the player's model. Game code reads them here
/// and changes the model in place.
///
/// The configuration is the newest of the built-in, saved and received objects, with the last received tables applied.
/// The model is, in order of preference: the backend's (unless this device has progressed beyond it), the one in
/// memory, the current user's saved one, a new player's. It is saved after loading, on every sync, on restart and on
/// quit. The previous save is kept as a backup and replaces an unreadable one.
class GameDataLoader final : public Engine::Object, public IGameDataLoader, public IDisposable {
 public:
  static constexpr const char* Tag = "GameDataLoader";
  static constexpr const char* GameConfigDocumentsPrefix = "game";
  static constexpr const char* GameConfigDocumentTabName = "References";
  static constexpr const char* SavedJsonPath = SavedGames::FolderName;
  static constexpr const char* SavedConfigPath = "Config";
  static constexpr const char* SavedTabularConfigPath = "TabularConfig";
  static constexpr const char* MetadataFileName = "metadata.json";
  static constexpr const char* ConfigFileExtension = "json";
  static constexpr const char* ModelFileName = SavedGames::ModelFileName;

  static void Describe(Engine::TypeBuilder<GameDataLoader>& type);

  /// Null until the first load, and between a restart and the next load.
  std::shared_ptr<BaseGameConfig> GameConfig;
  std::shared_ptr<BaseGameModel> GameModel;

  void SetDataAsset(std::shared_ptr<GameDataLoaderAsset> asset) { _dataAsset = std::move(asset); }
  void AddComponent(IGameDataLoadComponent* comp);

  GameDataParseResult LoadRemote(const google::protobuf::Any& data) override;
  GameDataParseResult LoadLocal() override;
  void AllowConfigRollback(bool allow) override { _allowConfigRollback = allow; }
  /// Takes the backend's documents, or null handles for a local load. Does not call the components.
  GameDataParseResult DoLoadGameData(const Attr& configDic, const Attr& modelDic, bool isOnlineLogin);

  /// Saves the model and returns its JSON; a disk error is only logged. Returns "" when there is no model, or when it
  /// belongs to another user, in whose folder it is then saved.
  std::string SaveModelLocally();
  void ResetData();
  void Dispose() override;

  // Paths of the current user's data
  static std::string JsonPath();
  std::string UserJsonPath() const;
  std::string ConfigPath() const;
  std::string TabularConfigPath() const;
  std::string ModelFilePath() const;

  // For development
  void CopyCurrentModelToTemplate();
  void CopyCurrentConfigToTemplates();
  void CopyTemplatesConfigToCurrent();
  std::shared_ptr<BaseGameModel> InstantiateInitialState() const;
  /// False if no save state is selected.
  bool TryLoadSaveState();
  void ClearMetadata();
  GameDataParseResult LoadLocalGameData() { return DoLoadGameData({}, {}, false); }

 private:
  using Records = Engine::OrderedMap<std::string, SerializedConfig>;

  void InitService();
  void Init();
  GameDataParseResult LoadConfig(const Attr& remote, bool isOnlineLogin);
  std::optional<SavedDataMetadata> ReadMetadata() const;
  /// Sets `isDamaged` when a file is unreadable.
  Records GetSavedConfigs(const std::optional<SavedDataMetadata>& metadata, bool& isDamaged) const;
  Records GetRemoteConfigs(const Attr& remote) const;
  static Records ConvertRemoteConfigs(const AttrDic& remote);
  /// Saves only what the configuration can use.
  void FillTablesAndSave(const Attr& remote);
  TableMapping::Documents GetSavedTables() const;
  FileSet::Files GetFiles() const;
  void LoadModel(const Attr& remote);
  /// Calls the components in order, until one fails.
  GameDataParseResult LoadComponents(const std::function<GameDataParseResult(IGameDataLoadComponent&)>& load);

  void OnGameWillRestart();
  void OnApplicationQuit();
  std::optional<google::protobuf::Any> OnAutoSync();

  std::shared_ptr<GameDataLoaderAsset> _dataAsset;
  IUserService* _userService = nullptr;
  IAppEvents* _appEvents = nullptr;
  ICommandQueue* _commandQueue = nullptr;
  SyncJournal* _syncJournal = nullptr;  // only with a backend
  std::vector<IGameDataLoadComponent*> _components;
  bool _allowConfigRollback = false;
  TableMapping::Documents _remoteDocumentsData;
};

}  // namespace Veltrane
