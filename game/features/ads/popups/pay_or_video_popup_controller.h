#pragma once

#include <string>

#include "framework/economy/currency/currency_value.h"
#include "framework/marketing/ads/ad_placement.h"
#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/model/player/ads_source.h"

namespace Engine {
class Button;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

class BackButtonManager;
class RewardedAdsManager;
class SimpleResourceWidget;

/// Offers something for a price or a rewarded video, and reports the player's choice once. The back key is locked
/// meanwhile. Features derive their own popups from it.
class PayOrVideoPopupController : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  enum class Decision { Close = 0, PayResource = 1, WatchVideo = 2 };
  struct Config {
    std::string TitleTid, DescriptionTid;
    std::string CancelTid;  // empty keeps the template's
    std::string TrackSubcategory;
    Engine::Callback<void(Decision)> DecisionCallback;
    Zelkin::AdsSource AdsSource = AdsSource::PayOrVideoPopup;
    bool ForceDisableVideos = false;
    Engine::Action OnClose;
    Veltrane::CurrencyValue ResourceCost;
  };

  static void Describe(Engine::TypeBuilder<PayOrVideoPopupController>& type);
  static void SpawnPopup(Veltrane::ScreenCreatedCallback onCreated) { Spawn("PayOrVideoPopup", std::move(onCreated)); }

  void Init(Config config);
  bool DoNotShowRewardedVideo() const;
  /// For a template's way to the shop, where the back key must work.
  void OnPlayerNotEnoughResources();
  /// Refused also once that has released the key: whoever opened the popup waits for a decision.
  bool OnBackKey() override { return false; }

 protected:
  static void Spawn(std::string_view path, Veltrane::ScreenCreatedCallback onCreated);
  virtual void SetButtonsCallbacksEnabled(bool enabled) { _areCallbacksEnabled = enabled; }
  virtual void CloseWithDecision(Decision decision);
  void OnClosePressed();
  void OnAwake() override;
  void OnDestroy() override;

  Engine::Ref<Veltrane::LocalizedTextMesh> _titleText, _descriptionText, _cancelText;
  Engine::Ref<Engine::Button> _payCoinsButton, _watchVideoButton, _closeButton;
  Config _config;

 private:
  bool CanPay() const;
  void UpdatePayButton();
  void OnPayPressed();
  void OnVideoPressed();

  void OnScreenShow(Veltrane::UIScreen& screen);
  void OnScreenHide(Veltrane::UIScreen& screen);
  void PrepareVideo();
  void SetVideoLoaded(bool isLoaded);
  void OnPlacementStateChanged(Veltrane::AdPlacement&, Veltrane::PlacementState, Veltrane::PlacementState state);
  void OnVideoDone(bool isRewarded);

  Engine::Ref<SimpleResourceWidget> _resourceWidget;
  Engine::Ref<Engine::SceneObject> _loadingVideo;
  Engine::Ref<RewardedAdsManager> _rewardedAdsManager;
  Engine::Ref<BackButtonManager> _backButtonManager;
  Engine::Ref<Veltrane::AdPlacement> _placement;  // null for a source that has none
  bool _areCallbacksEnabled = false;
};

}  // namespace Zelkin
