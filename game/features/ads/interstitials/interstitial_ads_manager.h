#pragma once

#include <map>

#include "framework/loading/managers/game_manager.h"
#include "game/features/ads/interstitials/base_interstitial_source_controller.h"
#include "game/model/modes/game_type.h"

namespace Zelkin {

class GameDataProxy;
class GameModeManager;
class VideoAdsConfig;

/// Decides when an interstitial is loaded and shown. In order of precedence: the player's protection and the switch,
/// the forced levels, the minimum level, the source's frequency rule.
class InterstitialAdsManager final : public Engine::Object, public Veltrane::IGameManager {
 public:
  static void Describe(Engine::TypeBuilder<InterstitialAdsManager>& type);

  IGameVideoAdsManager::StateEvent OnVideoAdsStateUpdate;

  /// The game has loaded. Before, no interstitial is due.
  bool Initialized() const { return !_sourceControllers.empty(); }
  Veltrane::AdTypeState InterstitialAdState() const { return _gameVideoAdsManager->InterstitialAdState(); }
  /// An interstitial is on the screen or on its way there.
  bool IsShowing() const { return Veltrane::IsBusyWithAd(InterstitialAdState()); }

  // With `tryNextLevel` the question is about the level after this one.
  bool CanVideoBePlayed(AdsSource source, GameType gameType, int level, bool tryNextLevel);
  bool IsForcedLevel(GameType gameType, int level, bool tryNextLevel);
  void LoadVideo(AdsSource source, GameType gameType, int level, bool tryNextLevel);
  /// True when one was due and was asked for. It shows only if it is loaded: see IsShowing.
  bool PlayVideo(AdsSource source, GameType gameType, int level);
  void OnLevelEnded(AdsSource source);

  Engine::Task<> OnGameDataLoaded(std::shared_ptr<Veltrane::BaseGameConfig> config,
                                  std::shared_ptr<Veltrane::BaseGameModel> model) override;
  Engine::Task<> OnAllManagersLoaded() override { co_return; }
  void OnGameDataCleanup() override { _sourceControllers.clear(); }

 private:
  void Init();
  void OnStateUpdate(Veltrane::AdTypeState oldState, Veltrane::AdTypeState newState);
  /// Null, with an error in the log, for a source without a rule.
  BaseInterstitialSourceController* FindController(AdsSource source);
  /// Null while no game is loaded.
  const VideoAdsConfig* AdsModel() const;

  IGameVideoAdsManager* _gameVideoAdsManager = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;

  std::map<AdsSource, BaseInterstitialSourceController> _sourceControllers;  // empty while no game is loaded
  // Reported once each
  bool _wasCalledTooEarly = false;
  bool _wasAskedAboutTrivia = false;
};

}  // namespace Zelkin
