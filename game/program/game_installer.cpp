/*
 * Tells the container which class answers which interface, then connects the created services to
 * the framework's events. InstallBindings only declares. Initialize gets a container that can
 * resolve, hooks the reading of the built-in data to the start of loading, and makes the services
 * that must be there early. The installer is also bound as the framework's source of currencies,
 * shop and HUD. It answers from the model and configuration that GameDataProxy holds at that
 * moment and keeps no copy, so a newly loaded game shows at the next call.
 */
#include "game/program/game_installer.h"

#include "framework/assets/downloads/bundle_preload_manager.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/debug/debug_preferences.h"
#include "framework/core/services/services.h"
#include "framework/gamedata/game_data_loader.h"
#include "framework/loading/loading_manager.h"
#include "framework/marketing/ads/manager/empty_ad_type_providers.h"
#include "framework/marketing/rating/app_rater.h"
#include "game/features/ads/banners/banner_ads_manager.h"
#include "game/features/ads/interstitials/interstitial_ads_manager.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/ads/video/ads_tracking_data_provider.h"
#include "game/features/ads/video/game_video_ads_manager.h"
#include "game/features/bonuswords/bonus_word_manager.h"
#include "game/features/progress/player_model_providers.h"
#include "game/features/rating/game_app_rater_gui.h"
#include "game/features/reminders/notifications_manager.h"
#include "game/features/themes/player_theme_provider.h"
#include "game/features/themes/player_tile_reward_provider.h"
#include "game/model/economy/game_economy_config.h"
#include "game/model/inventory/economy_providers.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/inventory/purchase_saver.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/player/trivia_player_model.h"
#include "game/model/providers/levels_providers.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/program/game_mode_settings.h"
#include "game/ui/navigation/back_button_manager.h"

namespace Zelkin {

using namespace Veltrane;

namespace {

/// Each class as a single instance under its own name.
template <class... Classes>
void BindSingles(IBindingContainer& container) {
  (Bind<Classes>(container).template ToSingle<Classes>(), ...);
}

// Called from Initialize with the installer's own configuration and again at every start of
// loading with the data just read, so the tracker has a mode before loading and the selected one
// after it.
void TrackMode(IEventTracker& tracker, const GameModeData& mode) {
  tracker.SetGameplay(Engine::ToText(mode.Mode));
  tracker.SetTheme(Engine::ToText(mode.Theme));
}

/// On every start of loading, so that a retry takes repaired files.
void ReadBuiltInData() {
  // This throws when a file is missing or broken, and then neither the loader nor the tracker is
  // touched.
  const auto data = GameModeSettings::LoadBuiltInData();
  Services::Get().Resolve<GameDataLoader>()->SetDataAsset(data);
  // The static cast below holds because LoadBuiltInData returns only data whose template it has
  // found to be a GameConfig.
  TrackMode(*Services::Get().Resolve<IEventTracker>(),
            static_cast<GameConfig&>(*data->GameConfigTemplate()).GameModeData);
}

void BindAds(IBindingContainer& container) {
  BindSingles<GameVideoAdsManager, VideoAdsPlacements, RewardedAdsManager, InterstitialAdsManager, BannerAdsManager>(
      container);
  // A lookup leads to the single that is bound under the class's own name, so the interface and
  // the class give the same object.
  Bind<IGameVideoAdsManager>(container).ToLookup<GameVideoAdsManager>();
  Bind<IPlayerVideoAdsDataProvider>(container).ToLookup<GameDataProxy>();
  Bind<IGameManager>(container).ToLookup<InterstitialAdsManager>();
  Bind<IAdsTrackingData>(container).ToSingle<AdsTrackingDataProvider>();
  // For the kinds that no network serves, as surveys.
  BindDefault<IRewardedVideosAdTypeProvider>(container).ToSingle<EmptyRewardedVideosAdTypeProvider>();
  BindDefault<IInterstitialsAdTypeProvider>(container).ToSingle<EmptyInterstitialsAdTypeProvider>();
  BindDefault<IBannersAdTypeProvider>(container).ToSingle<EmptyBannersAdTypeProvider>();
  BindDefault<ISurveyWallAdTypeProvider>(container).ToSingle<EmptySurveyWallAdTypeProvider>();
}

// In trivia the level is that of the player's model for the theme, in the other modes the current
// level of the played one. It is 0 while there is no configuration or no model.
int UserLevel() {
  const GameModeManager& modes = *Services::Get().Resolve<GameModeManager>();
  // The rater keeps this function after the event that sets it, so both are looked up afresh at
  // each call and may be absent.
  if (!modes.Config() || !Services::Get().Resolve<GameDataProxy>()->Model()) return 0;
  const bool isTrivia = modes.Config()->GameModeData.Mode == GameMode::TRIVIA;
  return isTrivia ? modes.GetPlayerTriviaModelByTheme()->Level() : modes.GameMode()->CurrentLevel();
}

// Must run after loading, as on GameWasLoaded: the threshold comes from the globals of the loaded
// configuration, which is dereferenced without a check.
void InitializeAppRaterConditions() {
  // Both settings are members of AppRater, so with another class behind the interface there is
  // nothing to set.
  auto* rater = dynamic_cast<AppRater*>(Services::Get().Resolve<IAppRater>());
  if (!rater) return;
  const GameConfig& config = *Services::Get().Resolve<GameDataProxy>()->Config();
  // The mode's data makes the key from the pattern, so the threshold can differ between modes.
  // Without an entry the rater keeps the one it has.
  const Attr* trigger = config.Globals.Find(config.GameModeData.Key("{0}_rating_popup_level_trigger"));
  if (trigger) rater->UserLevelUntilPrompt = trigger->ToInt();
  rater->SetGetUserLevel(&UserLevel);
}

}  // namespace

void GameInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("gameConfig", &SettingsData::GameConfig);
}

void GameInstaller::Describe(Engine::TypeBuilder<GameInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Game"}).Field("settings", &GameInstaller::Settings);
}

void GameInstaller::InstallBindings(IBindingContainer& container) {
  // Binding the installer itself is how the container comes to call Initialize.
  Bind<IInitializable>(container).ToInstance(this);

  // One proxy answers for the model and the configuration under three names. The installer
  // implements both provider interfaces too, but whoever asks the container for them gets the
  // proxy.
  BindSingles<GameDataProxy>(container);
  Bind<IGameModelProvider>(container).ToLookup<GameDataProxy>();
  Bind<IGameConfigProvider>(container).ToLookup<GameDataProxy>();
  BindEconomy(container);

  BindSingles<StandardPlayerModelProvider, PlayerWordStackModelProvider, PlayerWordStackCrossedModelProvider,
              PlayerWordSearchModelProvider>(container);
  BindSingles<StackLevelsProvider, StackCrossedLevelsProvider, SearchLevelsProvider>(container);
  BindSingles<ThemeCollectionConfigProvider, TileCollectionConfigProvider>(container);
  BindSingles<PlayerThemeProvider, PlayerTileRewardProvider>(container);
  BindSingles<PlayerInventoryProvider, PlayerInventoryTracker, TrackingManager>(container);
  BindDefault<IDebugPreferences>(container).ToSingle<DebugPreferencesEmpty>();

  BindAds(container);

  container.Install(std::make_shared<WordValidationManagerInstaller>());
  container.Install(std::make_shared<BonusWordManagerInstaller>());

  BindSingles<BundlePreloadManager, BackButtonManager>(container);

  BindSingles<NotificationsManager>(container);
  Bind<INotificationProvider>(container).ToLookup<NotificationsManager>();

  Bind<IAppRaterGUI>(container).ToMethod([] { return std::make_shared<GameAppRaterGUI>(/*nativeRateDialog=*/false); });
}

// The bindings to this hand over a plain pointer, so the installer must live as long as the
// services that reach it through them.
void GameInstaller::BindEconomy(IBindingContainer& container) {
  BindSingles<EnergyProvider>(container);
  Bind<IEnergySetProvider>(container).ToLookup<EnergyProvider>();
  Bind<IEnergyConfigProvider>(container).ToLookup<EnergyProvider>();
  Bind<IHudConfigProvider>(container).ToInstance(this);
  Bind<IHudCurrencyConfigProvider>(container).ToInstance(this);
  Bind<IShopConfigProvider>(container).ToInstance(this);
  Bind<ICurrencySetProvider>(container).ToInstance(this);
  Bind<ICurrencyConfigProvider>(container).ToInstance(this);
  Bind<IEconomyItemViewConfigProvider>(container).ToSingle<EconomyItemViewConfigProvider>();
  Bind<ITypeTransactionListener<GenericTransaction>>(container).ToSingle<PurchaseSaver>();
}

void GameInstaller::Initialize(IResolutionContainer& container) {
  // The setting may be empty; then the tracker first hears of a mode when loading begins.
  if (Settings.GameConfig) TrackMode(*Resolve<IEventTracker>(container), Settings.GameConfig->GameModeData);
  // The loader gets its data asset from this handler, so it has to be hooked before the first
  // load.
  Resolve<ILoadingManager>(container)->LoadingBeginsEvent() += &ReadBuiltInData;

  // These must exist from the start.
  Resolve<IGameVideoAdsManager>(container);
  // The results are dropped, since resolving is done here only to have the instances made.
  Resolve<RewardedAdsManager>(container);
  Resolve<InterstitialAdsManager>(container);
  Resolve<BannerAdsManager>(container);
  Resolve<TrackingManager>(container);
  Resolve<BackButtonManager>(container);

  Resolve<IAppEvents>(container)->GameWasLoaded().Add(&InitializeAppRaterConditions);
}

// Goes through the global Services and not through the container of Initialize, so it needs
// Services to be set up.
GameModel* GameInstaller::Model() const {
  return Services::Get().Resolve<GameDataProxy>()->Model();
}

GameConfig* GameInstaller::Config() const {
  return Services::Get().Resolve<GameDataProxy>()->Config();
}

// The wallet is a member of the model, so the pointer is good only as long as that model lives.
CurrencySet* GameInstaller::Currency() {
  GameModel* model = Model();
  return model ? &model->Currency : nullptr;
}

// Empty also when there is a configuration but its Economy is unset.
std::vector<ICurrencyConfig*> GameInstaller::Currencies() {
  const GameConfig* config = Config();
  if (!config || !config->Economy) return {};
  return config->Economy->Currencies();
}

// The configuration stays the owner. Null also when it has no HUD part.
IHudConfig* GameInstaller::Hud() {
  const GameConfig* config = Config();
  return config ? config->HudConfig.get() : nullptr;
}

// Gives the same currencies in the same order as Currencies. The cast goes through the game's own
// class, which joins both interfaces, and is not checked at run time: each currency in the Economy
// must be a GameCurrencyConfig.
std::vector<IHudCurrencyConfig*> GameInstaller::HudCurrencies() {
  std::vector<IHudCurrencyConfig*> currencies;
  for (ICurrencyConfig* currency : Currencies()) currencies.push_back(static_cast<GameCurrencyConfig*>(currency));
  return currencies;
}

IShopConfig* GameInstaller::Shop() {
  const GameConfig* config = Config();
  return config ? config->ShopConfig.get() : nullptr;
}

}  // namespace Zelkin
