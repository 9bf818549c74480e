/*
 * Turns a configuration document into the tables the game plays with. LoadRemote takes the
 * document from the login, LoadLocal the cached copy of an earlier login or else the built-in one.
 * Both run Parse, which fills the GameConfig and the played mode, and then give a new player the
 * starting currencies. LoadRemote finally writes its document to the cache for a later LoadLocal.
 */
#include "game/program/zelkin_config_data_parser_service.h"

#include "engine/files/file_writer.h"
#include "engine/files/resources.h"
#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/container/container_extensions.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/gamedata/game_data_loader.h"
#include "framework/util/log/log.h"
#include "game/board/vanity/vanity_config.h"
#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/features/reminders/notification_collection_data.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/economy/new_player_data.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

using Veltrane::Attr, Veltrane::GameDataParseResult, Veltrane::JsonAttrParser;

namespace {

using ParserService = ZelkinConfigDataParserService;

Engine::Path CachedDocumentFile() {
  return Engine::Path(Veltrane::PathsManager::AppPersistentDataPath()) / "local_config.json";
}

// The version has a file of its own, so an outdated cache is noticed without parsing the whole
// document.
Engine::Path CachedVersionFile() {
  return Engine::Path(Veltrane::PathsManager::AppPersistentDataPath()) / "local_config_version.json";
}

// Nothing is left to fall back on behind the built-in files, so a missing one throws.
Attr ReadBuiltIn(const std::string& name) {
  const auto asset = Engine::Resources::Get().Load<Engine::TextAsset>(name);
  if (!asset) throw std::runtime_error("The built-in \"" + name + "\" is missing");
  return JsonAttrParser::SimpleParse(asset->Text);
}

/// None when it is missing, broken or older than that version.
Attr ReadCachedDocument(std::int64_t minimumVersion) {
  // The cache is written through the same FileWriter, so a write still under way must end before
  // the files are read.
  Engine::FileWriter::Get().Wait();
  const auto versionText = Engine::ReadFile(CachedVersionFile());
  // Without a version file there is no usable cache, as on a first start, so this is not worth a
  // warning.
  if (!versionText) return {};
  try {
    const Attr version = JsonAttrParser::SimpleParse(*versionText)[ParserService::ZelkinConfigVersionKey];
    // An updated program can bring a newer document than the cached one. With a built-in version
    // of 12, a cached 11 is dropped and a cached 12 is used.
    if (version.ToLong() < minimumVersion) return {};
    const Attr document = JsonAttrParser::SimpleParse(Engine::ReadFile(CachedDocumentFile()).value_or(""));
    if (!document[ParserService::ZelkinKeyConfig].IsDic()) throw std::runtime_error("it is missing or empty");
    return document;
  } catch (const std::exception& error) {
    LogW(Engine::Format("The cached configuration cannot be used, so the built-in one is: {0}", error.what()));
    return {};
  }
}

/// The document goes first, so that a version never vouches for a document that was not written.
void WriteCachedDocument(const Attr& document) {
  const Veltrane::JsonAttrSerializer serializer;
  const Veltrane::AttrDic version{
      {ParserService::ZelkinConfigVersionKey, ParserService::GetZelkinConfigVersion(document)}};
  // Both texts are made before the writer gets the job and are held by the lambda, so the job
  // needs nothing of the document any more.
  const auto write = [documentText = serializer.Serialize(document), versionText = serializer.Serialize(version)] {
    // The document is the login's whole payload, which holds the player's model too.
    Engine::WriteFile(CachedDocumentFile(), documentText, Engine::Access::OwnerOnly);
    Engine::WriteFile(CachedVersionFile(), versionText);
  };
  Engine::FileWriter::Get().Run(CachedDocumentFile(), write);
}

}  // namespace

// All are required because the methods below use them without a check for null.
void ZelkinConfigDataParserService::Describe(Engine::TypeBuilder<ZelkinConfigDataParserService>& type) {
  type.Required(&ParserService::_gameDataProxy)
      .Required(&ParserService::_gameModeManager)
      .Required(&ParserService::_gameDataLoader)
      .Required(&ParserService::_userService)
      .Required(&ParserService::_assetBundleManager);
}

GameDataParseResult ZelkinConfigDataParserService::LoadRemote(const Attr& document) {
  // Returns before anything is written, so an empty answer does not replace a good cached
  // document.
  if (document[ZelkinKeyConfig].AsDic().Count() == 0) {
    LogE("The login brought no configuration, so the one before is used");
    return LoadLocal();
  }
  Parse(document, ReadBuiltIn(InitialZelkinConfigFile));
  // If the answer to a player's very first login was lost, the next one no longer calls them new.
  GiveStartingCurrencies(_userService->User()->IsNewUser || document["user"].AsDic().Count() == 0);
  // Comes after Parse, so a document that makes Parse throw never reaches the cache.
  WriteCachedDocument(document);
  return GameDataParseResult::Success;
}

GameDataParseResult ZelkinConfigDataParserService::LoadLocal() {
  // The same constant names the built-in version resource and the key within it.
  const Attr cached = ReadCachedDocument(ReadBuiltIn(ZelkinConfigVersionKey)[ZelkinConfigVersionKey].ToLong());
  const Attr builtIn = ReadBuiltIn(InitialZelkinConfigFile);
  // Without a cached document the built-in one is passed twice, as the document and as its own
  // fallback.
  Parse(cached.IsNone() ? builtIn : cached, builtIn);
  GiveStartingCurrencies(_userService->User()->IsNewUser);
  return GameDataParseResult::Success;
}

// The version is one entry in a list of key and value pairs, two levels of globals down. A
// document without it counts as version 0, so its cached copy is refused as soon as the built-in
// version is above 0.
std::int64_t ZelkinConfigDataParserService::GetZelkinConfigVersion(const Attr& document) {
  const Attr globals = document[ZelkinKeyConfig][ZelkinKeyGlobals][ZelkinKeyGlobals];
  if (!globals.IsList()) return 0;
  for (const Attr& entry : globals.AsList()) {
    if (entry[ZelkinKeyGlobalKey] == ZelkinConfigVersionKey) return entry[ZelkinKeyGlobalValue].ToLong();
  }
  return 0;
}

// The built-in document stands in at two places: for globals that cannot be used, and for the
// levels when the document has none of the played mode. The model is not touched here.
void ZelkinConfigDataParserService::Parse(const Attr& document, const Attr& builtIn) {
  // The bundle manager gets the whole document, while the parsers below get only its configuration
  // part.
  _assetBundleManager->Init(document);
  const Veltrane::AttrDic usual = builtIn[ZelkinKeyConfig].AsDic();
  const Veltrane::AttrDic config = GlobalsConfigParser::WithUsableGlobals(document[ZelkinKeyConfig].AsDic(), usual);
  GameConfig& target = *_gameDataProxy->Config();
  GlobalsConfigParser(target).Parse(config);
  target.VideoAdsConfigCollection = std::make_shared<VideoAdsConfigCollection>(config);
  target.NotificationCollectionData = NotificationConfigParser::Parse(config);
  target.VanityConfig = VanityConfigParser::Parse(config["vanity"]);
  IGameMode& mode = *_gameModeManager->GameMode();
  mode.Parse(config);
  // Whether the document had levels shows only after the mode has parsed it, so the fallback below
  // is a second pass.
  if (mode.MaxLevel() > 0) return;

  LogE("The configuration has no levels of the played mode, so the built-in ones count");
  // GameModeSettings::Select puts the played mode's tables into the configuration loaded under
  // this same name.
  const auto tables = Engine::Resources::Get().Load<GameConfig>("gamedata/game_config");
  target.StackLevelsConfigTabular = tables->StackLevelsConfigTabular;
  target.StackCrossedLevelsConfigTabular = tables->StackCrossedLevelsConfigTabular;
  target.SearchLevelsConfigTabular = tables->SearchLevelsConfigTabular;
  // The tables serve the stack and search modes. The others have their levels in the document
  // itself, so the mode now reads the built-in one.
  mode.Parse(usual);
}

// Needs the model to be loaded and Parse to have run, since it reads both the wallet and the
// configuration.
void ZelkinConfigDataParserService::GiveStartingCurrencies(bool isNewPlayer) {
  GameModel& model = *_gameDataProxy->Model();
  const auto newPlayerData = _gameDataProxy->Config()->NewPlayerData;
  // The flag in the model is set only when the player is new and there is data to give from, so an
  // early return for either reason does not use up the gift. A second call finds it set and does
  // nothing.
  if (!isNewPlayer || !newPlayerData || std::exchange(model.HasStartingCurrencies, true)) return;

  const auto initial = std::static_pointer_cast<GameModel>(_gameDataLoader->InstantiateInitialState());
  for (const auto& entry : newPlayerData->Currencies.Configs()) {
    // The gift tops up what a fresh model already holds, and does not look at the current wallet.
    // If the new player's amount is 500 and the initial state has 200, 300 are added; if the
    // initial state has 600, nothing is added or taken away.
    const std::int64_t missing = entry->Amount - initial->Currency[entry->Id];
    if (missing > 0) model.Currency.Add(Veltrane::CurrencyValue(entry->Id, missing));
  }
  _gameDataProxy->Save();  // a player is new only once
}

void ZelkinConfigParserInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  Veltrane::Bind<Veltrane::IInitializable>(container).ToInstance(this);
  Veltrane::Bind<ParserService>(container).ToSingle<ParserService>();
  // Leads to the single above, so the loader and the Initialize below deal with the same object.
  Veltrane::Bind<Veltrane::IGameDataLoadComponent>(container).ToLookup<ParserService>();
}

void ZelkinConfigParserInstaller::Initialize(Veltrane::IResolutionContainer& container) {
  Veltrane::Resolve<ParserService>(container);  // the loader hears of it, before the first load
}

}  // namespace Zelkin
