#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/backend/sync/command_queue.h"
#include "framework/data/gamedata/contracts.h"
#include "framework/data/gamedata/game_data_loader_asset.h"
#include "framework/data/gamedata/saved_data_metadata.h"
#include "framework/data/gamedata/tabular/table_mapping.h"
#include "framework/data/storage/files/file_set.h"

namespace Veltrane {

class IAppEvents;
class IUserService;
class SyncJournal;

/// Owns the two documents that the game runs on: its configuration and the player's model. Game code reads them here
/// and changes the model in place.
///
/// The configuration is the newest of what is built in, saved and sent, with the tables that the backend sent last. The
/// model is the one that the backend sent, unless this device has played on from it since; else the one that is played,
/// else the one saved for the current user, else that of a new player. It is saved when it was loaded, whenever the command queue syncs, when the game restarts and
/// at its end; the copy before the last one stays, and takes the place of one that cannot be read.
class GameDataLoader final : public Engine::Object, public IGameDataLoader, public IDisposable {
 public:
  static constexpr const char* Tag = "GameDataLoader";
  static constexpr const char* GameConfigDocumentsPrefix = "game";
  static constexpr const char* GameConfigDocumentTabName = "References";
  static constexpr const char* SavedJsonPath = "SavedData";
  static constexpr const char* SavedConfigPath = "Config";
  static constexpr const char* SavedTabularConfigPath = "TabularConfig";
  static constexpr const char* MetadataFileName = "metadata.json";
  static constexpr const char* ConfigFileExtension = "json";
  static constexpr const char* ModelFileName = "model.json";

  static void Describe(Engine::TypeBuilder<GameDataLoader>& type);

  /// None until the first load, and between a restart and the next one.
  std::shared_ptr<BaseGameConfig> GameConfig;
  std::shared_ptr<BaseGameModel> GameModel;
  /// Lets a player go on with an older configuration than the one last played with.
  bool AllowConfigRollback = false;

  void SetDataAsset(std::shared_ptr<GameDataLoaderAsset> asset) { _dataAsset = std::move(asset); }
  void AddComponent(IGameDataLoadComponent* comp);

  GameDataParseResult LoadRemote(const google::protobuf::Any& data) override;
  GameDataParseResult LoadLocal() override;
  /// The backend's documents; none for a load without it. Components are not called.
  GameDataParseResult DoLoadGameData(const Attr& configDic, const Attr& modelDic, bool isOnlineLogin);

  /// The model's text, which the disk has now. When the disk refuses that is logged, and the text is given all the
  /// same. Empty when there is no model of the current user; that of another one is saved among his own data.
  std::string SaveModelLocally();
  void ResetData();
  void Dispose() override;

  // Where the current user's data lies
  static std::string JsonPath();
  static std::string UserJsonPath(std::uint64_t userId);
  std::string UserJsonPath() const;
  std::string ConfigPath() const;
  std::string TabularConfigPath() const;
  std::string ModelFilePath() const;
  /// The user whose model was saved last; 0 when there is none.
  static std::uint64_t FindLastSavedUserId();

  // For development
  void CopyCurrentModelToTemplate();
  void CopyCurrentConfigToTemplates();
  void CopyTemplatesConfigToCurrent();
  std::shared_ptr<BaseGameModel> InstantiateInitialState() const;
  /// False when none is selected.
  bool TryLoadSaveState();
  void ClearMetadata();
  GameDataParseResult LoadLocalGameData() { return DoLoadGameData({}, {}, false); }

 private:
  using Records = Engine::OrderedMap<std::string, SerializedConfig>;

  void InitService();
  void Init();
  GameDataParseResult LoadConfig(const Attr& remote, bool isOnlineLogin);
  std::optional<SavedDataMetadata> ReadMetadata() const;
  /// `isDamaged` tells that some of it could not be read.
  Records GetSavedConfigs(const std::optional<SavedDataMetadata>& metadata, bool& isDamaged) const;
  Records GetRemoteConfigs(const Attr& remote) const;
  static Records ConvertRemoteConfigs(const AttrDic& remote);
  /// Saves only what the configuration can use.
  void FillTablesAndSave(const Attr& remote);
  TableMapping::Documents GetSavedTables() const;
  FileSet::Files GetFiles() const;
  void LoadModel(const Attr& remote);
  /// Asks the components in turn, until one reports no success.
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
  TableMapping::Documents _remoteDocumentsData;
};

}  // namespace Veltrane
