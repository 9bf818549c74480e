#include "framework/gamedata/game_data_loader.h"

#include <google/protobuf/any.pb.h>

#include <algorithm>
#include <stdexcept>

#include "engine/files/full_disk.h"
#include "engine/object/copy.h"
#include "engine/object/record.h"
#include "framework/backend/sync/sync_journal.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Method;

namespace {

/// Runs optional work: a full or unreadable disk must not keep the player out.
template <class Work>
void Attempt(const Work& work) {
  try {
    work();
  } catch (const std::exception& error) {
    if (!Engine::ReportIfDiskIsFull(error)) LogX(error);
  }
}

/// Adds the file's name to any error.
template <class Record>
void ReadSaved(Record& record, const std::string& path) {
  try {
    Engine::ReadRecord(record, FileUtils::ReadAllText(path));
  } catch (const std::exception& error) {
    throw std::runtime_error(Engine::Format("{0} is of no use and is replaced: {1}", path, error.what()));
  }
}

}  // namespace

void GameDataLoader::Describe(Engine::TypeBuilder<GameDataLoader>& type) {
  type.Required(&GameDataLoader::_userService)
      .Required(&GameDataLoader::_appEvents)
      .Required(&GameDataLoader::_commandQueue)
      .Optional(&GameDataLoader::_syncJournal)
      .Initializer(&GameDataLoader::InitService);
}

void GameDataLoader::InitService() {
  _appEvents->GameWillRestart().Add(Method<&GameDataLoader::OnGameWillRestart>(this));
  _appEvents->ApplicationQuit().Add(Method<&GameDataLoader::OnApplicationQuit>(this));
  _commandQueue->SetAutoSync(Method<&GameDataLoader::OnAutoSync>(this));
}

void GameDataLoader::Dispose() {
  if (_appEvents) {
    _appEvents->GameWillRestart().Remove(Method<&GameDataLoader::OnGameWillRestart>(this));
    _appEvents->ApplicationQuit().Remove(Method<&GameDataLoader::OnApplicationQuit>(this));
    _commandQueue->SetAutoSync(nullptr);
  }
  ResetData();
}

void GameDataLoader::AddComponent(IGameDataLoadComponent* comp) {
  const bool isKnown = std::find(_components.begin(), _components.end(), comp) != _components.end();
  if (comp && !isKnown) _components.push_back(comp);
}

std::string GameDataLoader::JsonPath() {
  return SavedGames::Folder();
}
std::string GameDataLoader::UserJsonPath() const {
  return SavedGames::FolderOf(_userService->UserId());
}
std::string GameDataLoader::ConfigPath() const {
  return PathsManager::Combine(UserJsonPath(), SavedConfigPath);
}
std::string GameDataLoader::TabularConfigPath() const {
  return PathsManager::Combine(UserJsonPath(), SavedTabularConfigPath);
}
std::string GameDataLoader::ModelFilePath() const {
  return PathsManager::Combine(UserJsonPath(), ModelFileName);
}

GameDataParseResult GameDataLoader::LoadRemote(const google::protobuf::Any& data) {
  if (!AnyExtensions::IsJson(&data)) return GameDataParseResult::ParseError;
  Attr payload;
  try {
    payload = AnyExtensions::ToAttr(&data);
  } catch (const std::exception& error) {
    LogX(error);
    return GameDataParseResult::ParseError;
  }
  const GameDataParseResult result = DoLoadGameData(payload["config"].AsDic(), payload["user"].AsDic(), true);
  if (result != GameDataParseResult::Success) return result;
  return LoadComponents([&](IGameDataLoadComponent& component) { return component.LoadRemote(payload); });
}

GameDataParseResult GameDataLoader::LoadLocal() {
  const GameDataParseResult result = LoadLocalGameData();
  if (result != GameDataParseResult::Success) return result;
  return LoadComponents([](IGameDataLoadComponent& component) { return component.LoadLocal(); });
}

GameDataParseResult GameDataLoader::LoadComponents(
    const std::function<GameDataParseResult(IGameDataLoadComponent&)>& load) {
  GameDataParseResult result = GameDataParseResult::Success;
  try {
    for (std::size_t at = 0; at < _components.size() && result == GameDataParseResult::Success; ++at) {
      result = load(*_components[at]);
    }
  } catch (const std::exception& error) {
    LogX(error);
    return GameDataParseResult::ParseError;
  }
  return result;
}

GameDataParseResult GameDataLoader::DoLoadGameData(const Attr& configDic, const Attr& modelDic, bool isOnlineLogin) {
  Init();
  try {
    const GameDataParseResult result = LoadConfig(configDic, isOnlineLogin);
    if (result == GameDataParseResult::Success) LoadModel(modelDic);
    return result;
  } catch (const std::exception& error) {
    LogX(error);
    return GameDataParseResult::ParseError;
  }
}

void GameDataLoader::Init() {
  if (!_dataAsset || !_dataAsset->Validate()) {
    throw std::logic_error("The game data loader needs the templates of configuration and player model");
  }
  GameConfig = Engine::Copy(*_dataAsset->GameConfigTemplate());
  GameConfig->Name = _dataAsset->GameConfigTemplate()->Name;
  GameConfig->InstantiateAndRegisterAllConfigs();
  GameConfig->Init();
}

GameDataParseResult GameDataLoader::LoadConfig(const Attr& remote, bool isOnlineLogin) {
  std::optional<SavedDataMetadata> metadata;
  Records saved;
  bool isDamaged = false;  // some saved data is unusable
  Attempt([&] {
    FileSet(UserJsonPath()).Finish();
    metadata = ReadMetadata();
    saved = GetSavedConfigs(metadata, isDamaged);
  });
  const Records sent = GetRemoteConfigs(remote);

  const auto load = [&](const Records& local) {
    Records newest = local;
    for (const auto& [identifier, config] : sent) {
      const SerializedConfig* known = newest.Find(identifier);
      newest.Set(identifier, known ? SerializedConfig::GetNewer(*known, config) : config);
    }
    std::vector<SerializedConfig> records;
    for (auto& [identifier, config] : newest) records.push_back(std::move(config));
    GameConfig->LoadFromJson(records, _dataAsset->ConfigLoadingMode() != ConfigLoadingModeEnum::UseNewest);
  };
  try {
    load(saved);
  } catch (const std::exception& error) {
    if (saved.empty()) throw;
    LogX(error);
    isDamaged = true;
    Init();
    load({});
  }

  if (!isOnlineLogin && metadata && !metadata->Validate(*GameConfig)) {
    constexpr const char* kMessage =
        "Game config rollback detected. Current user did a previous login using newer config than the one found for "
        "this login. You need to do an online login or reset your user";
    if (!_allowConfigRollback && !isDamaged) {
      LogE(Tag, kMessage);
      return GameDataParseResult::GameConfigRollback;
    }
    LogW(Tag, kMessage);
  }
  FillTablesAndSave(remote);
  return GameDataParseResult::Success;
}

void GameDataLoader::FillTablesAndSave(const Attr& remote) {
  const ConfigDescriptor& tables = _dataAsset->Tables();
  const ConfigLoadingModeEnum mode = _dataAsset->ConfigLoadingMode();
  const bool areSent = !remote.IsNone() && mode != ConfigLoadingModeEnum::Saved;
  if (mode != ConfigLoadingModeEnum::SettingsAssets) {
    _remoteDocumentsData = areSent ? TableMapping::ReadRemoteConfigTables(tables, remote.AsDic()) : GetSavedTables();
  }
  const FileSet::Files files = GetFiles();  // before the tables change anything
  const auto fill = [&] { TableMapping::ModifyValues(tables, _remoteDocumentsData, *GameConfig); };
  areSent ? fill() : Attempt(fill);  // saved tables may be from an older app version
  Attempt([&] { FileSet(UserJsonPath()).Replace(files); });
}

std::optional<SavedDataMetadata> GameDataLoader::ReadMetadata() const {
  const std::string path = PathsManager::Combine(UserJsonPath(), MetadataFileName);
  if (!FileUtils::ExistsFile(path)) return std::nullopt;
  SavedDataMetadata metadata;
  ReadSaved(metadata, path);
  return metadata;
}

GameDataLoader::Records GameDataLoader::GetSavedConfigs(const std::optional<SavedDataMetadata>& metadata,
                                                        bool& isDamaged) const {
  Records configs;
  const ConfigLoadingModeEnum mode = _dataAsset->ConfigLoadingMode();
  const bool isWanted = mode == ConfigLoadingModeEnum::UseNewest || mode == ConfigLoadingModeEnum::Saved;
  const bool isUsable = metadata && metadata->IsSupportedAppVersion() && _dataAsset->LocalConfigsEnabled();
  if (!isWanted || !isUsable) return configs;
  for (const std::string& path : FileUtils::Find(ConfigPath())) {
    const std::size_t count = configs.size();
    Attempt([&] {
      SerializedConfig config;
      ReadSaved(config, path);
      if (config.Identifier.empty()) throw std::runtime_error(path + " holds no configuration");
      configs.Set(config.Identifier, config);
    });
    if (configs.size() == count) isDamaged = true;
  }
  return configs;
}

GameDataLoader::Records GameDataLoader::GetRemoteConfigs(const Attr& remote) const {
  switch (_dataAsset->ConfigLoadingMode()) {
    case ConfigLoadingModeEnum::UseNewest:
      return remote.IsNone() ? Records() : ConvertRemoteConfigs(remote.AsDic());
    case ConfigLoadingModeEnum::Remote:
      if (remote.IsNone()) throw std::runtime_error("There is no remote configuration");
      return ConvertRemoteConfigs(remote.AsDic());
    default:
      return {};
  }
}

GameDataLoader::Records GameDataLoader::ConvertRemoteConfigs(const AttrDic& remote) {
  const AttrDic::Entry* document = nullptr;
  for (const AttrDic::Entry& entry : remote) {
    if (!entry.first.starts_with(GameConfigDocumentsPrefix)) continue;
    if (document) {
      LogE(Tag,
           "Config starting with 'game' prefix already found before: '" + document->first + "' - '" + entry.first +
               "'.\nYou should only provide one remote config starting with 'game' in your Config Manager 'builds' "
               "config, 'versions' table, 'login_config_documents' column");
    } else {
      document = &entry;
    }
  }
  Records configs;
  if (!document) {
    LogW(Tag, "Couldn't find remote config starting with 'game'");
    return configs;
  }
  const JsonAttrSerializer serializer;
  for (const Attr& element : document->second[GameConfigDocumentTabName].AsList()) {
    SerializedConfig config;
    Engine::ReadRecord(config, serializer.Serialize(element));
    const Attr data = element["Data"];
    if (!data.IsValue() || data.AsValue().AttrValueType() != AttrValueType::STRING) {
      LogE(Tag, "Error parsing remote configs. The format of the data is incorrect in file " + config.Identifier);
      continue;
    }
    if (configs.contains(config.Identifier)) {
      throw std::runtime_error("The remote configuration has two objects " + config.Identifier);
    }
    configs.Set(config.Identifier, config);
  }
  return configs;
}

TableMapping::Documents GameDataLoader::GetSavedTables() const {
  TableMapping::Documents documents;
  for (const auto& [name, tables] : _dataAsset->Tables().Documents()) {
    Attempt([&, &name = name] {
      const std::string path = PathsManager::Combine(TabularConfigPath(), name + "." + ConfigFileExtension);
      if (!FileUtils::ExistsFile(path)) return;
      RemoteDocumentData document;
      ReadSaved(document, path);
      documents.Set(name, std::move(document));
    });
  }
  return documents;
}

FileSet::Files GameDataLoader::GetFiles() const {
  FileSet::Files files;
  for (const SerializedConfig& config : GameConfig->ToJson(false)) {
    if (Engine::StaysInside(config.Identifier)) {
      files.Set(Engine::Format("{0}/{1}.{2}", SavedConfigPath, config.Identifier, ConfigFileExtension),
                Engine::WriteRecord(config));
    } else {
      LogE(Tag,
           Engine::Format("\"{0}\" cannot be the name of a file: this configuration is not saved", config.Identifier));
    }
  }
  files.Set(Engine::Format("{0}/", SavedTabularConfigPath), "");
  for (const auto& [name, document] : _remoteDocumentsData) {
    files.Set(Engine::Format("{0}/{1}.{2}", SavedTabularConfigPath, name, ConfigFileExtension),
              Engine::WriteRecord(document));
  }
  files.Set(MetadataFileName, Engine::WriteRecord(SavedDataMetadata(*GameConfig)));
  return files;
}

void GameDataLoader::LoadModel(const Attr& remote) {
  const std::uint64_t userId = _userService->UserId();
  std::shared_ptr<BaseGameModel> model;
  const auto use = [&](const std::string& text, bool isOwn) {
    const auto candidate = InstantiateInitialState();
    candidate->PlayerData().UserId = ~userId;  // remains if the text has no user id
    candidate->LoadFromJson(text);
    if (isOwn && candidate->PlayerData().UserId != userId) {
      throw std::runtime_error("it is not the model of this player");
    }
    candidate->IsBetterThan(*_dataAsset->GameModelTemplate());
    candidate->PlayerData().UserId = userId;
    model = candidate;
  };
  const auto useOwn = [&] {
    const std::string played = SaveModelLocally();
    if (played.empty())
      return Engine::KeptFile(ModelFilePath()).Read([&](const std::string& text) { use(text, true); });
    use(played, true);
    return true;
  };
  const AttrDic sent = remote.AsDic();
  const bool isOwnNewer = sent.Count() > 0 && _syncJournal && _syncJournal->Contains(sent) && useOwn();
  const bool takesSent = sent.Count() > 0 && !isOwnNewer;
  if (takesSent) {
    use(JsonAttrSerializer().Serialize(sent), false);
  } else if (!isOwnNewer && !useOwn()) {
    // A new player, or the current one under the new id that the backend assigned.
    use(GameModel ? GameModel->ToJson(false) : "{}", false);
  }
  GameModel = std::move(model);
  SaveModelLocally();
  // Only after the save: if killed in between, the old save would look like a successor of the backend's model.
  if (takesSent && _syncJournal) _syncJournal->StartFrom(sent);
  if (isOwnNewer) _syncJournal->RecordConfirmed(sent);  // else the journal grows forever if responses are ignored
}

std::string GameDataLoader::SaveModelLocally() {
  if (!GameModel) return "";
  const std::uint64_t owner = GameModel->PlayerData().UserId;
  std::string text = GameModel->ToJson(false);
  Attempt([&] {
    const std::string path = PathsManager::Combine(SavedGames::FolderOf(owner), ModelFileName);
    if (Engine::ReadFile(path) != text) Engine::KeptFile(path).Write(text);
  });
  return owner == _userService->UserId() ? text : "";
}

std::optional<google::protobuf::Any> GameDataLoader::OnAutoSync() {
  std::string text = SaveModelLocally();
  if (text.empty()) return std::nullopt;
  return AnyExtensions::FromJson(std::move(text));
}

void GameDataLoader::OnApplicationQuit() {
  if (_commandQueue->AutoSyncEnabled()) SaveModelLocally();
}

void GameDataLoader::OnGameWillRestart() {
  OnApplicationQuit();
  ResetData();
}

void GameDataLoader::ResetData() {
  GameConfig = nullptr;
  GameModel = nullptr;
}

void GameDataLoader::CopyCurrentModelToTemplate() {
  if (!GameModel) {
    LogE(Tag, "Trying to copy model to template but current model is empty");
    return;
  }
  _dataAsset->GameModelTemplate()->LoadFromJson(GameModel->ToJson(false));
}

void GameDataLoader::CopyCurrentConfigToTemplates() {
  if (!GameConfig) {
    LogE(Tag, "Trying to copy config to template but current config is empty");
    return;
  }
  _dataAsset->GameConfigTemplate()->LoadFromJson(GameConfig->ToJson(false), true);
}

void GameDataLoader::CopyTemplatesConfigToCurrent() {
  if (!GameConfig) {
    LogE(Tag, "Trying to copy config from template but current config is empty");
    return;
  }
  GameConfig->LoadFromJson(_dataAsset->GameConfigTemplate()->ToJson(false), true);
}

std::shared_ptr<BaseGameModel> GameDataLoader::InstantiateInitialState() const {
  return Engine::Copy(*_dataAsset->GameModelTemplate());
}

bool GameDataLoader::TryLoadSaveState() {
  if (!_dataAsset->SelectedSaveState()) return false;
  GameModel = Engine::Copy(*_dataAsset->SelectedSaveState());
  return true;
}

void GameDataLoader::ClearMetadata() {
  FileUtils::DeleteFile(PathsManager::Combine(UserJsonPath(), MetadataFileName));
}

}  // namespace Veltrane
