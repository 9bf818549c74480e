/*
 * Ties the banner to the application's life cycle and to the stack of screens. SetUp reads the
 * settings and subscribes after a game was loaded or the application returns; TearDown hides the
 * banner and unsubscribes before a restart or a move to the background. In between, each screen
 * event leads to UpdateBannerVisibility, which asks IsBannerActive whether the open game has a
 * banner and then looks at the screen on top. ShowBanner and HideBanner record the latest wish in
 * _mustHide, for a banner whose state changes later.
 */
#include "game/features/ads/banners/banner_ads_manager.h"

#include "framework/core/appevents/app_events.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/ads/video/ads_protection.h"
#include "game/features/ads/video/ads_screen.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/ui/overlays/loading_blocker_controller.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::AdTypeState;
using Veltrane::UIScreenManagerHandler;

void BannerAdsManager::Describe(Engine::TypeBuilder<BannerAdsManager>& type) {
  using Self = BannerAdsManager;
  type.Required(&Self::_adsManager)
      .Required(&Self::_appEvents)
      .Required(&Self::_gameDataProxy)
      .Required(&Self::_gameModeManager)
      .Initializer(&Self::Init);
}

void BannerAdsManager::Init() {
  _appEvents->GameWillRestart().Add(0, Method<&BannerAdsManager::TearDown>(this));
  _appEvents->WillGoBackground().Add(0, Method<&BannerAdsManager::TearDown>(this));
  _appEvents->AfterGameWasLoaded().Add(0, Method<&BannerAdsManager::SetUpAfterLoad>(this));
  _appEvents->WasOnBackground().Add(0, Method<&BannerAdsManager::SetUp>(this));
  // Screens may still be removed while the application quits; the flag makes OnScreenChanged
  // ignore them.
  _appEvents->ApplicationQuit().Add(0, Engine::Tied(this, [this] { _isQuitting = true; }));
}

Engine::Routine BannerAdsManager::SetUpAfterLoad() {
  SetUp();
  co_return;
}

void BannerAdsManager::SetUp() {
  // Leaving here keeps the earlier settings and subscriptions as they are.
  if (!_adsManager->VideoAdsModelCollection()) return;  // no game is loaded
  const GameConfig& config = *_gameDataProxy->Config();
  _enabled = config.GetBannerGlobal("banner_enabled").ToBool();
  _minLevel = config.GetBannerGlobal("banner_min_level").ToInt();
  _enabledOnDailyPuzzle = config.GetBannerGlobal("banner_enabled_daily_puzzle").ToBool();

  // SetUp can run more than once, and without this each screen event would be handled several
  // times.
  Unsubscribe();
  _adsManager->OnBannerStateUpdate += Method<&BannerAdsManager::OnBannerStateUpdate>(this);
  if (auto* screens = UIScreenManagerHandler::TryResolveUIScreenManager()) {
    screens->ShownScreen += Method<&BannerAdsManager::OnScreenChanged>(this);
    screens->RemovedScreen += Method<&BannerAdsManager::OnScreenChanged>(this);
  }
}

void BannerAdsManager::TearDown() {
  HideBanner();
  Unsubscribe();
}

void BannerAdsManager::Unsubscribe() {
  _adsManager->OnBannerStateUpdate -= Method<&BannerAdsManager::OnBannerStateUpdate>(this);
  if (auto* screens = UIScreenManagerHandler::TryResolveUIScreenManager()) {
    screens->ShownScreen -= Method<&BannerAdsManager::OnScreenChanged>(this);
    screens->RemovedScreen -= Method<&BannerAdsManager::OnScreenChanged>(this);
  }
}

bool BannerAdsManager::IsBannerActive() const {
  // The daily puzzle's switch can rule out everything, because the last line of this method
  // accepts that game type alone.
  if (!_enabled || !_enabledOnDailyPuzzle || !_adsManager->VideoAdsModelCollection()) return false;
  // The minimum is included: with 10, level 9 has no banner and level 10 has one.
  if (_gameModeManager->GameMode()->CurrentLevel() < _minLevel || HasAdsProtection(*_gameDataProxy)) return false;
  // Searches the stack instead of only its top, so the answer stays true while a popup lies over
  // the game.
  const auto* game = Veltrane::UIScreenManagerExtension::FindStacked<IAdsScreen>();
  return game && game->PlayedGameType() == GameType::DAILY_PUZZLE;
}

void BannerAdsManager::UpdateBannerVisibility() {
  if (!IsBannerActive()) return HideBanner();
  // An active banner implies a stacked game screen, so there is a top screen to look at.
  const Engine::SceneObject& top = UIScreenManagerHandler::ResolveUIScreenManager()->TopScreen()->Host();
  // The loading blocker counts as well, so the banner doesn't vanish while it lies over the game.
  if (top.GetComponent<IAdsScreen>() || top.GetComponent<LoadingBlockerController>()) return ShowBanner();
  HideBanner();
}

void BannerAdsManager::ShowBanner() {
  // Raised before the request goes out, so listeners should ask IsBannerActive, which depends on
  // neither State nor _mustHide.
  OnBannerVisibilityChanged.Raise();
  _mustHide = false;
  _adsManager->ShowBanner(AdsSource::LevelBanner);
}

void BannerAdsManager::HideBanner() {
  OnBannerVisibilityChanged.Raise();
  _mustHide = true;
  // A banner that isn't showing yet gets no call here; _mustHide keeps the wish until
  // OnBannerStateUpdate sees the next change.
  if (State() == AdTypeState::Showing) _adsManager->HideBanner(AdsSource::LevelBanner);
}

void BannerAdsManager::OnScreenChanged(Veltrane::UIScreen&) {
  if (!_isQuitting) UpdateBannerVisibility();
}

void BannerAdsManager::OnBannerStateUpdate(AdTypeState, AdTypeState) {
  if (_mustHide || !IsBannerActive()) HideBanner();  // it finished loading after the player had left
}

}  // namespace Zelkin
