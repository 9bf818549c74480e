/*
 * Answers whether an interstitial is due for a source, and passes load and play requests on to the
 * video ads manager. Each supported source has its own controller, created when game data is
 * loaded and dropped at cleanup. A level's end raises that source's count, a play request resets
 * it, and the end of an ad renews the cooldowns.
 */
#include "game/features/ads/interstitials/interstitial_ads_manager.h"

#include "framework/util/log/log.h"
#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/features/ads/video/ads_protection.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

using Veltrane::AdTypeState;

void InterstitialAdsManager::Describe(Engine::TypeBuilder<InterstitialAdsManager>& type) {
  using Self = InterstitialAdsManager;
  type.Required(&Self::_gameVideoAdsManager)
      .Required(&Self::_gameDataProxy)
      .Required(&Self::_gameModeManager)
      .Initializer(&Self::Init);
}

void InterstitialAdsManager::Init() {
  _gameVideoAdsManager->OnInterstitialAdsStateUpdate += Engine::Method<&InterstitialAdsManager::OnStateUpdate>(this);
}

Engine::Task<> InterstitialAdsManager::OnGameDataLoaded(std::shared_ptr<Veltrane::BaseGameConfig>,
                                                        std::shared_ptr<Veltrane::BaseGameModel>) {
  // Without clearing, try_emplace would keep the old controllers, and their counts would carry
  // over into the newly loaded game.
  _sourceControllers.clear();
  for (AdsSource source :
       {AdsSource::PushLevelEnd, AdsSource::PushLevelEndMultiplayer, AdsSource::PushLevelEndTrivia}) {
    _sourceControllers.try_emplace(source, source, *_gameVideoAdsManager);
  }
  if (_wasCalledTooEarly)
    LogE("InterstitialAdsManager was called before initialization but now it's initializing properly");
  co_return;
}

void InterstitialAdsManager::OnStateUpdate(AdTypeState oldState, AdTypeState newState) {
  // The cooldown runs from the end of an ad, and for all sources, so an ad from one source also
  // delays the time rule of the others. It is renewed before the event is raised, so listeners
  // that ask again already meet the new times.
  if (oldState == AdTypeState::Showing && newState == AdTypeState::Idle) {
    for (auto& [source, controller] : _sourceControllers) controller.RenewCooldown();
  }
  OnVideoAdsStateUpdate.Raise(oldState, newState);
}

const VideoAdsConfig* InterstitialAdsManager::AdsModel() const {
  const VideoAdsConfigCollection* configs = _gameVideoAdsManager->VideoAdsModelCollection();
  return configs ? &configs->AdsModel() : nullptr;
}

BaseInterstitialSourceController* InterstitialAdsManager::FindController(AdsSource source) {
  if (const auto found = _sourceControllers.find(source); found != _sourceControllers.end()) return &found->second;
  LogE("Tried to ask for an interstitial Ads Source that is not supported [" + Engine::ToText(source) + "]");
  return nullptr;
}

bool InterstitialAdsManager::CanVideoBePlayed(AdsSource source, GameType gameType, int level, bool tryNextLevel) {
  if (!Initialized()) {
    if (!std::exchange(_wasCalledTooEarly, true)) LogE("InterstitialAdsManager is called before being initialized");
    return false;
  }
  const VideoAdsConfig* config = AdsModel();
  if (!config || !config->InterstitialVideosEnabled || HasAdsProtection(*_gameDataProxy)) return false;
  // A forced level returns before the source is looked up, so it also works for a source that has
  // no controller.
  if (IsForcedLevel(gameType, level, tryNextLevel)) return true;
  if (_gameModeManager->GameMode()->CurrentLevel() < config->InterstitialVideoMinLevel) return false;
  const BaseInterstitialSourceController* controller = FindController(source);
  return controller && controller->CanShowAd(tryNextLevel);
}

bool InterstitialAdsManager::IsForcedLevel(GameType gameType, int level, bool tryNextLevel) {
  if (gameType == GameType::TRIVIA && !std::exchange(_wasAskedAboutTrivia, true))
    LogE("Trying to check if Interstitial forced level with an incorrect gameType");
  if (gameType != GameType::MAIN && gameType != GameType::EVENT) return false;
  const VideoAdsConfig* config = AdsModel();
  // While level 4 is under way, tryNextLevel looks for 5 in the forced list.
  return config && config->AreInterstitialAdsForcedInLevel(tryNextLevel ? level + 1 : level);
}

void InterstitialAdsManager::LoadVideo(AdsSource source, GameType gameType, int level, bool tryNextLevel) {
  // A load is started only from Idle, so repeated calls do not ask again while an ad is loading or
  // showing.
  if (CanVideoBePlayed(source, gameType, level, tryNextLevel) && InterstitialAdState() == AdTypeState::Idle) {
    _gameVideoAdsManager->LoadInterstitialVideo(source);
  }
}

bool InterstitialAdsManager::PlayVideo(AdsSource source, GameType gameType, int level) {
  // The level under way is not added here, so OnLevelEnded has to come first. With an interval of
  // 3, LoadVideo can pass during the third level with 2 + 1, but this check needs the count itself
  // to be 3, unless the cooldown has passed.
  if (!CanVideoBePlayed(source, gameType, level, false) || InterstitialAdState() != AdTypeState::Idle) return false;
  _gameVideoAdsManager->PlayInterstitialVideo(source);
  // The map is searched directly because a forced level may come from a source without a
  // controller, for which FindController would log an error.
  if (const auto found = _sourceControllers.find(source); found != _sourceControllers.end()) {
    found->second.OnAdStartPlaying();
    ++_gameDataProxy->Model()->PlayerStatistics.VideoAdsPlayed;
  }
  return true;
}

void InterstitialAdsManager::OnLevelEnded(AdsSource source) {
  if (!Initialized()) return;
  if (BaseInterstitialSourceController* controller = FindController(source)) controller->OnLevelFinished();
}

}  // namespace Zelkin
