#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/backend/login/game_data_contracts.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/data/storage/saved_games.h"
#include "framework/gamedata/game_data_loader_asset.h"

namespace Veltrane {

class IAppEvents;
class IUserService;
class SyncJournal;

/// Owns the two documents that the game runs on: its configuration and the player's model. Game code reads them here
/// and changes the model in place.
///
/// The configuration is the newest of the built-in, saved and received objects, with the last received tables applied.
/// The model is, in order of preference: the backend's (unless this device has progressed beyond it), the one in
/// memory, the current user's saved one, the one under the id from before the first login, a new player's. Whoever
/// changes it calls RequestSave; it is also saved after loading, on every sync, on restart and on quit. The previous save
/// is kept as a backup and replaces a damaged one.
///
/// Saved games are also copied and synced between computers, each of which has made up an id of its own. Without a backend
/// the one that has come furthest counts: it is played, and no save replaces it until the player has come further.
class GameDataLoader final : public Engine::Object, public IGameDataLoader, public IDisposable {
 public:
  static constexpr const char* Tag = "GameDataLoader";
  static constexpr const char* SavedJsonPath = SavedGames::FolderName;
  static constexpr const char* ModelFileName = SavedGames::ModelFileName;

  static void Describe(Engine::TypeBuilder<GameDataLoader>& type);

  /// Null until the first load, and between a restart and the next load.
  std::shared_ptr<BaseGameConfig> GameConfig;
  std::shared_ptr<BaseGameModel> GameModel;

  void SetDataAsset(std::shared_ptr<GameDataLoaderAsset> asset) { _dataAsset = std::move(asset); }
  void AddComponent(IGameDataLoadComponent* comp);

  GameDataParseResult LoadRemote(const google::protobuf::Any& data) override;
  GameDataParseResult LoadLocal() override;
  std::uint64_t FindPlayer(std::uint64_t userId) override;
  void AllowConfigRollback(bool allow) override { _allowConfigRollback = allow; }
  /// Takes the backend's documents, or null handles for a local load. Does not call the components.
  GameDataParseResult DoLoadGameData(const Attr& configDic, const Attr& modelDic, bool isOnlineLogin);

  /// Has the model saved once, at the end of this frame, as it stands then: what happens in one frame is kept or lost
  /// together.
  void RequestSave() { _isSaveDue = true; }
  /// Saves the model at once, for moments after which no frame may end, and again at the end of the frame. Returns its
  /// JSON, or "" when there is none to sync: also when it belongs to another user, in whose folder it is then saved, or
  /// when it stands in for one that cannot be read, and must not replace that anywhere.
  std::string SaveModelLocally();
  /// Lets go of both documents; a save that was asked for comes first.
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
  /// The current user goes on from the selected save state. False if none is selected.
  bool TryLoadSaveState();
  void ClearMetadata();
  GameDataParseResult LoadLocalGameData() { return DoLoadGameData({}, {}, false); }

 private:
  void InitService();
  /// Chooses the player's model before it changes anything.
  void LoadModel(const Attr& remote);
  /// The user's model as it is played or was saved last; null when there is none. Throws when it cannot be read.
  std::shared_ptr<BaseGameModel> FindModel(std::uint64_t userId) const;
  /// Calls the components in order, until one fails.
  GameDataParseResult LoadComponents(const std::function<GameDataParseResult(IGameDataLoadComponent&)>& load);

  void SaveIfDue();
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
  bool _isSaveDue = false;  // at the end of this frame
  bool _isStandIn = false;  // for a model that cannot be read
};

}  // namespace Veltrane
