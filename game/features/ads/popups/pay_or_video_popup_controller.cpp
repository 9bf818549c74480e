/*
 * Runs a popup that lets the player pay a price, watch a rewarded video or close it, and tells the
 * caller which it was. Init must fill in the configuration before the popup is shown, because
 * showing it reads the ad source and the price from there. While it is shown, the popup follows
 * the placement's state to switch the video button. The three decisions all end in
 * CloseWithDecision, which turns the button callbacks off before it calls anyone.
 */
#include "game/features/ads/popups/pay_or_video_popup_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/economy/currency/currency_set.h"
#include "framework/economy/models/cost.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/ads/video/video_ads_placements.h"
#include "game/features/rewards/simple_resource_widget.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/navigation/back_button_manager.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::PlacementState;
using Veltrane::Services;
using Veltrane::UIScreen;

namespace {
constexpr const char* kPayOrVideoLock = "PayOrVideoPopupController";
}

void PayOrVideoPopupController::Describe(Engine::TypeBuilder<PayOrVideoPopupController>& type) {
  using Self = PayOrVideoPopupController;
  type.Base<Component>()
      .Field("titleText", &Self::_titleText)
      .Field("descriptionText", &Self::_descriptionText)
      .Field("cancelText", &Self::_cancelText)
      .Field("resourceWidget", &Self::_resourceWidget)
      .Field("payCoinsButton", &Self::_payCoinsButton)
      .Field("watchVideoButton", &Self::_watchVideoButton)
      .Field("closeButton", &Self::_closeButton)
      .Field("loadingVideo", &Self::_loadingVideo)
      .Required(&Self::_rewardedAdsManager)
      .Required(&Self::_backButtonManager)
      .Operation("OnPlayerNotEnoughResources", &Self::OnPlayerNotEnoughResources)
      .Operation("OnPayPressed", &Self::OnPayPressed)
      .Operation("OnClosePressed", &Self::OnClosePressed);
}

void PayOrVideoPopupController::Spawn(std::string_view path, Veltrane::ScreenCreatedCallback onCreated) {
  // When no screen is found at the path, nothing opens and onCreated is dropped without being
  // called.
  if (const UIScreen* popup = UIScreen::Load(path)) {
    Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(popup, true, std::move(onCreated));
  }
}

void PayOrVideoPopupController::OnAwake() {
  UIScreen& screen = Host().Need<UIScreen>();
  screen.Show += Method<&PayOrVideoPopupController::OnScreenShow>(this);
  screen.Hide += Method<&PayOrVideoPopupController::OnScreenHide>(this);
  screen.Uncovered += Engine::Tied(this, [this](UIScreen&) { UpdatePayButton(); });  // the shop may have been above
  _payCoinsButton->Clicked += Method<&PayOrVideoPopupController::OnPayPressed>(this);
  _watchVideoButton->Clicked += Method<&PayOrVideoPopupController::OnVideoPressed>(this);
  if (_closeButton) _closeButton->Clicked += Method<&PayOrVideoPopupController::OnClosePressed>(this);
  // The lock is held from here until OnDestroy, however the popup goes, unless
  // OnPlayerNotEnoughResources gives it up earlier.
  _backButtonManager->AddLock(kPayOrVideoLock);
}

void PayOrVideoPopupController::OnDestroy() {
  if (_backButtonManager) _backButtonManager->RemoveLock(kPayOrVideoLock);
}

void PayOrVideoPopupController::Init(Config config) {
  _config = std::move(config);
  if (_titleText) _titleText->SetTextKey(_config.TitleTid);
  _descriptionText->SetTextKey(_config.DescriptionTid);
  // With an empty CancelTid the label keeps the text it already has.
  if (_cancelText && !_config.CancelTid.empty()) _cancelText->SetTextKey(_config.CancelTid);
  _resourceWidget->Setup(_config.ResourceCost.Currency.Id(), _config.ResourceCost.Amount);
  UpdatePayButton();
}

bool PayOrVideoPopupController::DoNotShowRewardedVideo() const {
  // The cap belongs to the ad source and is asked for afresh each time, so PrepareVideo hides the
  // button once the cap is reached, even while the popup stays open.
  return _config.ForceDisableVideos || _rewardedAdsManager->IsRewardedVideoCapped(_config.AdsSource);
}

void PayOrVideoPopupController::OnPlayerNotEnoughResources() {
  Engine::Sounds::Get().Play(AudioIds::kBtnShop);
  _backButtonManager->RemoveLock(kPayOrVideoLock);
}

void PayOrVideoPopupController::OnScreenShow(UIScreen&) {
  SetButtonsCallbacksEnabled(true);
  UpdatePayButton();
  // The placement is looked up on showing rather than in OnAwake, because the ad source is known
  // only after Init.
  _placement = Services::Get().Resolve<VideoAdsPlacements>()->GetRewardedVideoPlacement(_config.AdsSource);
  if (_placement) {
    // Removing the handler first keeps it subscribed once, even if the screen is shown again
    // without having been hidden.
    _placement->StateChanged -= Method<&PayOrVideoPopupController::OnPlacementStateChanged>(this);
    _placement->StateChanged += Method<&PayOrVideoPopupController::OnPlacementStateChanged>(this);
  }
  // This follows the subscription, so that a state change set off by the load is not missed.
  PrepareVideo();
}

void PayOrVideoPopupController::OnScreenHide(UIScreen&) {
  SetButtonsCallbacksEnabled(false);
  // A hidden popup no longer reacts to the placement; OnScreenShow subscribes again.
  if (_placement) _placement->StateChanged -= Method<&PayOrVideoPopupController::OnPlacementStateChanged>(this);
}

void PayOrVideoPopupController::PrepareVideo() {
  const bool isAllowed = !DoNotShowRewardedVideo();
  if (isAllowed) _rewardedAdsManager->LoadRewardedVideo(_config.AdsSource);
  // Without a connection no load starts, and the button would spin for ever.
  _watchVideoButton->Host().SetActive(isAllowed && _placement && _placement->State() != PlacementState::NotReady);
  // The video may have been loaded before the popup opened. No state change would then follow, so
  // the button is set from the current state here.
  SetVideoLoaded(_rewardedAdsManager->IsVideoLoaded(_config.AdsSource));
}

void PayOrVideoPopupController::SetVideoLoaded(bool isLoaded) {
  // The spinner and the button are opposites: one is active exactly while the other cannot be
  // pressed.
  if (_loadingVideo) _loadingVideo->SetActive(!isLoaded);
  _watchVideoButton->SetInteractable(isLoaded);
}

void PayOrVideoPopupController::OnPlacementStateChanged(Veltrane::AdPlacement&, PlacementState, PlacementState state) {
  // Any state but Ready disables the button again, so a video that is lost after loading cannot be
  // pressed.
  SetVideoLoaded(state == PlacementState::Ready);
}

void PayOrVideoPopupController::OnVideoPressed() {
  if (!_areCallbacksEnabled) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  _rewardedAdsManager->WatchVideo(_config.AdsSource, Method<&PayOrVideoPopupController::OnVideoDone>(this));
}

void PayOrVideoPopupController::OnVideoDone(bool isRewarded) {
  if (!_areCallbacksEnabled) return;  // the player has decided otherwise meanwhile
  // Without a reward the popup stays open and prepares another video, so the player can try again
  // or pay instead.
  isRewarded ? CloseWithDecision(Decision::WatchVideo) : PrepareVideo();
}

bool PayOrVideoPopupController::CanPay() const {
  const Veltrane::CurrencySet* wallet = Veltrane::FindPlayerCurrency();
  // Without a wallet the answer is no, which leaves the pay button disabled.
  return wallet && wallet->Contains(_config.ResourceCost);
}

void PayOrVideoPopupController::UpdatePayButton() {
  _payCoinsButton->SetInteractable(CanPay());
}

void PayOrVideoPopupController::OnPayPressed() {
  // The price is checked again because the button is refreshed only by Init, on showing and on
  // uncovering, and the wallet may have changed since.
  if (!_areCallbacksEnabled || !CanPay()) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  // The cost is spent before the decision is passed on, so whoever receives PayResource must not
  // charge for it again.
  Services::Get().Resolve<PlayerInventoryProvider>()->SpendCost(
      std::make_shared<Veltrane::CurrencyCost>(_config.ResourceCost), PlayerInventoryTracker::TrackType::Unknown);
  Engine::Sounds::Get().Play(AudioIds::kSfxStingerPositiveAchievement02);
  CloseWithDecision(Decision::PayResource);
}

void PayOrVideoPopupController::OnClosePressed() {
  if (!_areCallbacksEnabled) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  CloseWithDecision(Decision::Close);
}

void PayOrVideoPopupController::CloseWithDecision(Decision decision) {
  SetButtonsCallbacksEnabled(false);  // the screen goes some frames later, and a second tap would pay twice
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  // The decision comes first and OnClose second, both before the screen is told to close. OnClose
  // follows all three decisions, so work that belongs to just one of them goes into
  // DecisionCallback.
  _config.DecisionCallback(decision);
  _config.OnClose();
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

}  // namespace Zelkin
