#pragma once

#include "engine/frame/routine.h"
#include "game/features/ads/video/contracts.h"

namespace Veltrane {
class IAppEvents;
class UIScreen;
}  // namespace Veltrane

namespace Zelkin {

class GameDataProxy;
class GameModeManager;

/// Shows the banner while the daily puzzle's screen is in front, and decides again whenever a screen comes or goes.
class BannerAdsManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<BannerAdsManager>& type);

  /// At every request to show or hide it.
  Engine::Event<> OnBannerVisibilityChanged;

  Veltrane::AdTypeState State() const { return _adsManager->BannerState(); }
  /// The open game has a banner, though a popup may hide it for now.
  bool IsBannerActive() const;

  void UpdateBannerVisibility();
  void ShowBanner();
  void HideBanner();

 private:
  void Init();
  Engine::Routine SetUpAfterLoad();
  void SetUp();
  void TearDown();
  void Unsubscribe();
  void OnScreenChanged(Veltrane::UIScreen& screen);
  void OnBannerStateUpdate(Veltrane::AdTypeState oldState, Veltrane::AdTypeState newState);

  IGameVideoAdsManager* _adsManager = nullptr;
  Veltrane::IAppEvents* _appEvents = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;

  bool _enabled = false, _enabledOnDailyPuzzle = false;
  int _minLevel = 0;
  bool _mustHide = false;  // the last request was to hide it
  bool _isQuitting = false;
};

}  // namespace Zelkin
