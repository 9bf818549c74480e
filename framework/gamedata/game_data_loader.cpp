#include "framework/gamedata/game_data_loader.h"

#include <google/protobuf/any.pb.h>

#include <algorithm>
#include <stdexcept>

#include "engine/files/file_writer.h"
#include "engine/frame/loop.h"
#include "engine/object/copy.h"
#include "engine/object/record.h"
#include "framework/backend/sync/sync_journal.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/gamedata/config_loader.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Method;

namespace {

/// A new player's model with the fields of that text. Called on any thread.
std::shared_ptr<BaseGameModel> ReadModel(const BaseGameModel& initial, const std::string& text) {
  const auto model = Engine::Copy(initial);
  model->PlayerData().UserId = 0;  // remains if the text has no user id
  model->LoadFromJson(text);
  model->IsBetterThan(initial);
  return model;
}

/// The same for a saved game, which has an owner.
std::shared_ptr<BaseGameModel> ReadSavedModel(const BaseGameModel& initial, const std::string& text) {
  auto model = ReadModel(initial, text);
  if (model->PlayerData().UserId == 0) throw std::runtime_error("it is nobody's model");
  return model;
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
  Engine::Loop::Current().During(Engine::Phase::Save) += Method<&GameDataLoader::SaveIfDue>(this);
  _appEvents->GameWillRestart().Add(Method<&GameDataLoader::OnGameWillRestart>(this));
  _appEvents->ApplicationQuit().Add(Method<&GameDataLoader::OnApplicationQuit>(this));
  _commandQueue->SetAutoSync(Method<&GameDataLoader::OnAutoSync>(this));
}

void GameDataLoader::Dispose() {
  if (_appEvents) {
    Engine::Loop::Current().During(Engine::Phase::Save) -= Method<&GameDataLoader::SaveIfDue>(this);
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
  return PathsManager::Combine(UserJsonPath(), ConfigLoader::SavedConfigPath);
}
std::string GameDataLoader::TabularConfigPath() const {
  return PathsManager::Combine(UserJsonPath(), ConfigLoader::SavedTabularConfigPath);
}
std::string GameDataLoader::ModelFilePath() const {
  return SavedGames::ModelOf(_userService->UserId());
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
  const AttrDic config = payload["config"].AsDic();
  const Attr documents = config.Count() > 0 ? Attr(config) : Attr();
  const GameDataParseResult result = DoLoadGameData(documents, payload["user"].AsDic(), true);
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
  if (!_dataAsset || !_dataAsset->Validate()) {
    throw std::logic_error("The game data loader needs the templates of configuration and player model");
  }
  try {
    ConfigLoader configs(*_dataAsset, UserJsonPath());
    configs.AllowRollback = _allowConfigRollback;
    const GameDataParseResult result = configs.Load(configDic, isOnlineLogin);
    if (result != GameDataParseResult::Success) return result;
    GameConfig = configs.Config();
    LoadModel(modelDic);
    return result;
  } catch (const std::exception& error) {
    LogX(error);
    return GameDataParseResult::ParseError;
  }
}

std::shared_ptr<BaseGameModel> GameDataLoader::FindModel(std::uint64_t userId) const {
  if (userId == 0) return nullptr;
  const BaseGameModel& initial = *_dataAsset->GameModelTemplate();
  const bool isPlayed = GameModel && !_isStandIn && GameModel->PlayerData().UserId == userId;
  if (isPlayed) return ReadModel(initial, GameModel->ToJson(false));
  std::shared_ptr<BaseGameModel> model;
  Engine::FileWriter::Get().Read(SavedGames::ModelOf(userId), [&](const std::string& text) {
    const auto read = ReadSavedModel(initial, text);
    // Without a backend each computer has made up an id of its own.
    if (_syncJournal && read->PlayerData().UserId != userId) throw std::runtime_error("it is another player's model");
    model = read;
  });
  return model;
}

std::uint64_t GameDataLoader::FindPlayer(std::uint64_t userId) {
  std::vector<std::uint64_t> users = SavedGames::Users();
  users.insert(users.begin(), userId);  // wins over others that are as far
  std::shared_ptr<BaseGameModel> furthest;
  std::uint64_t unreadable = 0;
  for (const std::uint64_t user : users) {
    try {
      const auto model = FindModel(user);
      if (!model || (furthest && !model->IsBetterThan(*furthest))) continue;
      furthest = model;
      userId = user;
    } catch (const std::filesystem::filesystem_error&) {  // the writer has reported it
      if (unreadable == 0) unreadable = user;
    }
  }
  // Where the preferences have lost the id, too, a new game would be saved under the new one.
  return furthest || unreadable == 0 ? userId : unreadable;
}

void GameDataLoader::LoadModel(const Attr& remote) {
  const std::uint64_t userId = _userService->UserId();
  const AttrDic sent = remote.AsDic();
  const bool isKnown = sent.Count() > 0;
  std::shared_ptr<BaseGameModel> model;
  bool isOwn = false, isStandIn = false;
  try {
    if (!isKnown) model = FindModel(userId);  // before the journal, which may be what cannot be read
    // Also for a new player: read with the first packet, the journal would hold up a frame.
    if (_syncJournal && _syncJournal->Contains(sent)) model = FindModel(userId);
    isOwn = model != nullptr;
    if (!isOwn && !isKnown) model = FindModel(_userService->FormerUserId());
  } catch (const std::filesystem::filesystem_error&) {  // the writer has reported it
    isStandIn = true;
  }
  const BaseGameModel& initial = *_dataAsset->GameModelTemplate();
  if (!model && isKnown) model = ReadModel(initial, JsonAttrSerializer().Serialize(sent));
  if (!model) model = ReadModel(initial, GameModel ? GameModel->ToJson(false) : "{}");
  model->PlayerData().UserId = userId;

  SaveModelLocally();  // the one that is replaced may belong to another user
  GameModel = std::move(model);
  _isStandIn = isStandIn;
  if (_isStandIn) return;
  const std::string saved = SaveModelLocally();
  if (_userService->FormerUserId() != 0) {
    // Until the disk has taken the new file, the progress lies under the former id alone.
    const Engine::Action forget = Method<&IUserService::ForgetFormerUserId>(_userService);
    Engine::FileWriter::Get().Run(
        JsonPath(), [forget] { Engine::Loop::RunOnMainThread(forget); }, ModelFilePath());
  }
  // With the former one as its backup, a damaged file would bring that back, as if it were the newer one.
  if (!isOwn && (isKnown || _syncJournal)) Engine::FileWriter::Get().Replace(ModelFilePath(), saved);
  if (!_syncJournal) return;
  const Attr origin = isKnown ? remote : JsonAttrParser::SimpleParse(saved);  // of all that is played from now on
  if (!isOwn) {
    _syncJournal->StartFrom(origin);  // after the save: before it, the old one would look like a successor of this
  } else if (isKnown) {
    _syncJournal->RecordConfirmed(origin);  // else it grows forever if responses are ignored
  } else {
    _syncJournal->RecordSent(origin);  // a kill may have come between the login that brought it and the journal
  }
}

std::string GameDataLoader::SaveModelLocally() {
  if (!GameModel || _isStandIn) return "";
  const std::uint64_t owner = GameModel->PlayerData().UserId;
  std::string text = GameModel->ToJson(false);
  // Where there is a journal, it says that the file goes on from what the backend has, so no other may stay there.
  Engine::KeptFile::Comparison isBetter;
  if (!_syncJournal) {
    isBetter = [initial = _dataAsset->GameModelTemplate()](const std::string& model, const std::string& other) {
      return ReadSavedModel(*initial, model)->IsBetterThan(*ReadSavedModel(*initial, other));
    };
  }
  Engine::FileWriter::Get().Write(SavedGames::ModelOf(owner), text, {}, std::move(isBetter));
  _isSaveDue = true;
  return owner == _userService->UserId() ? text : "";
}

std::optional<google::protobuf::Any> GameDataLoader::OnAutoSync() {
  std::string text = SaveModelLocally();
  if (_isStandIn && _userService->OwnsSession()) _commandQueue->Flush();  // all else is sent without it
  if (text.empty()) return std::nullopt;
  return AnyExtensions::FromJson(std::move(text));
}

void GameDataLoader::SaveIfDue() {
  if (!_isSaveDue) return;
  SaveModelLocally();
  _isSaveDue = false;
}

void GameDataLoader::OnApplicationQuit() {
  if (_commandQueue->AutoSyncEnabled()) SaveModelLocally();
}

void GameDataLoader::OnGameWillRestart() {
  OnApplicationQuit();
  ResetData();
}

void GameDataLoader::ResetData() {
  SaveIfDue();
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
  const auto& state = _dataAsset->SelectedSaveState();
  if (!state) return false;
  SaveIfDue();
  GameModel = ReadModel(*_dataAsset->GameModelTemplate(), state->ToJson(false));
  GameModel->PlayerData().UserId = _userService->UserId();
  _isStandIn = false;
  return true;
}

void GameDataLoader::ClearMetadata() {
  const std::string file = PathsManager::Combine(UserJsonPath(), ConfigLoader::MetadataFileName);
  Engine::FileWriter::Get().Run(file, [file] { FileUtils::DeleteFile(file); });
}

}  // namespace Veltrane
