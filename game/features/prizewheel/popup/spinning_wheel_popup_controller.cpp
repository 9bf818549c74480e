#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"

#include "engine/input/screen.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/core/services/services.h"
#include "framework/marketing/ads/ad_placement.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/ads/video/video_ads_placements.h"
#include "game/features/prizewheel/popup/spinning_wheel_info_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_theme_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_ui_state_controller.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/model/time/date_utils.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/timeline/timeline_extensions.h"
#include "game/ui/tutorial/overlay/gui_tutorial_highlight_object.h"

namespace Zelkin {
namespace {

using Engine::Method;
using Veltrane::UIScreen;
using WheelPopup = SpinningWheelPopupController;

constexpr const char* kPremiumToFree = "PremiumToFree";
constexpr const char* kFreeToPremium = "FreeToPremium";
constexpr float kToastFadeTime = 2;

Veltrane::IUIScreenManager& Screens() {
  return *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
}

/// The wheel shrinks on wide screens. From 3:4 on the column gets no wider, so the wheel gets no smaller.
float WheelScale() {
  constexpr float kReferenceRatio = 0.66f, kWidestRatio = 0.75f;
  const Engine::Vec2 size = Engine::Screen::Get().Size();
  return kReferenceRatio / std::clamp(size.X / size.Y, kReferenceRatio, kWidestRatio);
}

}  // namespace

void SpinningWheelPopupController::Describe(Engine::TypeBuilder<SpinningWheelPopupController>& type) {
  type.Base<Engine::Component>()
      .Field("wheel", &WheelPopup::_wheel)
      .Field("wheelTransform", &WheelPopup::_wheelTransform)
      .Field("themeController", &WheelPopup::_themeController)
      .Field("spinButton", &WheelPopup::_spinButton)
      .Field("spinButtonLabel", &WheelPopup::_spinButtonLabel)
      .Field("premiumSpinButton", &WheelPopup::_premiumSpinButton)
      .Field("premiumTicketLabel", &WheelPopup::_premiumTicketLabel)
      .Field("videoButton", &WheelPopup::_videoButton)
      .Field("videoButtonLabel", &WheelPopup::_videoButtonLabel)
      .Field("loadingVideoIndicator", &WheelPopup::_loadingVideoIndicator)
      .Field("tapToSkipBackground", &WheelPopup::_tapToSkipBackground)
      .Field("toastText", &WheelPopup::_toastText)
      .Field("toastGroup", &WheelPopup::_toastGroup)
      .Field("freeTabButton", &WheelPopup::_freeTabButton)
      .Field("freeTabActive", &WheelPopup::_freeTabActive)
      .Field("freeTabInactive", &WheelPopup::_freeTabInactive)
      .Field("freeNewBadge", &WheelPopup::_freeNewBadge)
      .Field("premiumTabActive", &WheelPopup::_premiumTabActive)
      .Field("premiumTabInactive", &WheelPopup::_premiumTabInactive)
      .Field("premiumNewBadge", &WheelPopup::_premiumNewBadge)
      .Field("premiumTabGraphics", &WheelPopup::_premiumTabGraphics)
      .Field("tabTimeline", &WheelPopup::_tabTimeline)
      .Field("tabSignals", &WheelPopup::_tabSignals)
      .Field("vipSpinTimeline", &WheelPopup::_vipSpinTimeline)
      .Field("vipSpinFinishTimeline", &WheelPopup::_vipSpinFinishTimeline)
      .Operation("ShowFreeWheel", &WheelPopup::ShowFreeWheel)
      .Operation("ShowPremiumWheel", &WheelPopup::ShowPremiumWheel)
      .Operation("SpinButtonOnClick", &WheelPopup::SpinButtonOnClick)
      .Operation("ShowAd", &WheelPopup::ShowAd)
      .Operation("TapToSkipSpin", &WheelPopup::TapToSkipSpin)
      .Operation("ShowRewardInfo", &WheelPopup::ShowRewardInfo)
      .Operation("ShowWheelInfo", &WheelPopup::ShowWheelInfo)
      .Operation("Close", &WheelPopup::ClosePopup)
      .Operation("OnFreeWheelTutorialStart", &WheelPopup::OnFreeWheelTutorialStart)
      .Operation("OnFreeWheelTutorialIntroStepCompleted", &WheelPopup::OnFreeWheelTutorialIntroStepCompleted)
      .Operation("OnFreeWheelTutorialCompleted", &WheelPopup::OnFreeWheelTutorialCompleted);
}

// Opening and closing

UIScreen* SpinningWheelPopupController::LoadPrefab() {
  return UIScreen::Load("SpinningWheelPopup");
}

void SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource openingSource) {
  std::vector<Engine::Ref<UIScreen>> visible;
  for (UIScreen* screen : Screens().ScreenStack()) {
    if (screen->IsActiveAndEnabled()) visible.emplace(visible.begin(), screen);
  }
  Screens().PushAndShowHideAll(LoadPrefab(), false, true, [openingSource, visible](UIScreen& screen) {
    WheelPopup& popup = *screen.Host().GetComponent<WheelPopup>();
    popup._hiddenScreens = visible;
    popup.Init(openingSource);
  });
}

void SpinningWheelPopupController::OnAwake() {
  Host().GetComponent<UIScreen>()->Shown += Engine::Tied(this, [this](UIScreen&) { LoadVideo(); });
  _tabSignals->Reaction("ChangeToFree") += Method<&WheelPopup::UpdateFreeWheelData>(this);
  _tabSignals->Reaction("ChangeToPremium") += Method<&WheelPopup::UpdatePremiumWheelData>(this);
  _tabSignals->Reaction("TransitionFinished") += Method<&WheelPopup::OnTransitionFinished>(this);
  _vipSpinTimeline->Stopped += Method<&WheelPopup::OnVipWheelSpinStopped>(this);
  _vipSpinFinishTimeline->Stopped += Method<&WheelPopup::OnVipWheelSpinFinishStopped>(this);
}

void SpinningWheelPopupController::Init(SpinningWheelTrackingOpenSource openingSource) {
  _manager = &SpinningWheelManager::Resolve();
  _tracking = Veltrane::Services::Get().Resolve<ISpinningWheelTrackingManager>();
  _rewardedAds = Veltrane::Services::Get().Resolve<RewardedAdsManager>();
  _tracking->TrackOpenUI(openingSource);

  const bool prefersPremium = openingSource != SpinningWheelTrackingOpenSource::DailyTicket &&
                              (IsPremiumSpinAvailable() || !(IsFreeSpinAvailable() || _manager->CanWatchAd()));
  _section = prefersPremium && _manager->VipTheme() ? Section::Premium : Section::Free;
}

void SpinningWheelPopupController::OnStart() {
  _wheel->Init(Theme());
  _wheel->OnWheelAnimationCompleted += Method<&WheelPopup::WheelAnimationCompleted>(this);
  _wheel->OnRewardsClaimed += Method<&WheelPopup::OnRewardsClaimed>(this);
  _manager->RewardsUpdated += Engine::Tied(this, [this](const WheelList&) { UpdateVisualState(); });
  Veltrane::FindPlayerCurrency()->Modified +=
      Engine::Tied(this, [this](Veltrane::CurrencySet&) { UpdateVisualState(); });
  _rewardedAds->OnError += Method<&WheelPopup::RewardedAdError>(this);
  WatchPlacement();
  _themeController->InitTheme(*_manager);
  UpdateVisualState();
}

void SpinningWheelPopupController::ClosePopup() {
  if (IsBusy()) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  UIScreen& screen = *Host().GetComponent<UIScreen>();
  screen.SetInteractionsEnabled(false);
  _menuState = MenuState::Transition;

  // A screen that is shown comes to the front; these must reappear behind the popup, which then fades away.
  Screens().ShowScreen += Method<&WheelPopup::StayInFront>(this);
  for (const Engine::Ref<UIScreen>& hidden : _hiddenScreens) {
    if (hidden) Screens().Show(hidden.Get(), true);
  }
  Screens().Hide(&screen, false, true);
}

void SpinningWheelPopupController::ShowRewardInfo() {
  ShowInfo(SpinningWheelRewardListController::LoadPrefab());
}

void SpinningWheelPopupController::ShowWheelInfo() {
  ShowInfo(SpinningWheelInfoController::LoadPrefab());
}

void SpinningWheelPopupController::ShowInfo(const UIScreen* popup) {
  if (IsBusy()) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  Screens().PushAndShowHideAll(popup, false, true);
}

// What is shown

SpinningWheelController& SpinningWheelPopupController::WheelController() const {
  return *_wheel;
}

WheelTheme SpinningWheelPopupController::Theme() const {
  return _section == Section::Premium ? _manager->VipTheme() : _manager->ActiveTheme();
}

bool SpinningWheelPopupController::IsFreeSpinAvailable() const {
  return _manager->StandardTicket() > 0 && _manager->ActiveTheme();
}

bool SpinningWheelPopupController::IsPremiumSpinAvailable() const {
  return _manager->VipTicket() > 0 && _manager->VipTheme() && _manager->IsPremiumWheelUnlocked();
}

void SpinningWheelPopupController::UpdateVisualState() {
  UpdateTabs();
  UpdateTicketIndicators();
  const float scale = WheelScale();
  _wheelTransform->SetLocalScale({scale, scale, 1});

  const SpinningWheelVisualState state = SpinningWheelUIHelper::GetVisualState(Theme(), *_manager);
  for (auto* modifier : Host().GetComponents<ISpinningWheelUIStateModifier>()) modifier->ModifyVisuals(state);
  if (_isSpinning && !_wheel->IsShowingReward()) HideSpinButtons();
}

void SpinningWheelPopupController::UpdateTabs() {
  const bool isPremium = _section == Section::Premium;
  _freeTabActive->SetActive(!isPremium);
  _freeTabInactive->SetActive(isPremium);
  _premiumTabActive->SetActive(isPremium);
  _premiumTabInactive->SetActive(!isPremium);
  _freeNewBadge->SetActive(isPremium && IsFreeSpinAvailable());
  _premiumNewBadge->SetActive(!isPremium && IsPremiumSpinAvailable());
  _themeController->ChangeBackground(_section);
}

void SpinningWheelPopupController::UpdateTicketIndicators() {
  _premiumTicketLabel->SetText(Engine::ToText(_manager->VipTicket()));
  _spinButtonLabel->SetLocalizedTextKey(
      Veltrane::LocalizeTextKey(_spinButtonLabel->Key()).AddParamValue(_manager->StandardTicket()));
  _videoButtonLabel->SetLocalizedTextKey(Veltrane::LocalizeTextKey(_videoButtonLabel->Key())
                                             .AddParamValue(_rewardedAds->GetRemainingAds(AdsSource::DailyReward)));
}

void SpinningWheelPopupController::HideSpinButtons() {
  for (const auto& button : {_spinButton, _premiumSpinButton, _videoButton}) button->SetActive(false);
}

// Tabs

void SpinningWheelPopupController::ShowFreeWheel() {
  ChangeTab(Section::Free, kPremiumToFree);
}

void SpinningWheelPopupController::ShowPremiumWheel() {
  if (_manager->IsPremiumWheelUnlocked() && _manager->VipTheme()) return ChangeTab(Section::Premium, kFreeToPremium);
  if (!IsBusy()) ShowLockedToast();
}

void SpinningWheelPopupController::ChangeTab(Section section, const char* timelineGroup) {
  if (IsBusy() || section == _section) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  _section = section;
  _menuState = MenuState::Transition;
  _tabTimeline->Stop();
  TimelineExtensions::PlayGroup(*_tabTimeline, timelineGroup);
  UpdateTabs();
}

void SpinningWheelPopupController::ShowWheelOf(Section section) {
  _section = section;
  _wheel->Init(Theme());
  UpdateVisualState();
}

void SpinningWheelPopupController::OnTransitionFinished() {
  _menuState = MenuState::Idle;
  for (const char* group : {kFreeToPremium, kPremiumToFree})
    TimelineExtensions::MuteGroup(*_tabTimeline, group, true, true);
}

void SpinningWheelPopupController::ShowLockedToast() {
  if (_toastGroup->Host().IsActiveSelf()) return;
  const SpinningWheelModel& model = *_manager->Model();
  Veltrane::LocalizeTextKey text("vip_wheel_not_available_toast");
  if (model.PremiumWheelEnabled && _manager->VipTheme()) {
    text = Veltrane::LocalizeTextKey("vip_wheel_not_unlock_toast").AddParamValue(model.PremiumWheelUnlockLevel);
  }
  _toastText->SetText(text.Localize());
  _toastGroup->Alpha = 1;
  _toastGroup->Host().SetActive(true);
  Engine::FadeTo(*_toastGroup, 0, kToastFadeTime).SetEase(Engine::Ease::InExpo).OnComplete(Engine::Tied(this, [this] {
    _toastGroup->Host().SetActive(false);
  }));
}

// Spinning

void SpinningWheelPopupController::SpinButtonOnClick() {
  if (_isSpinning || !_manager->CanSpin(Theme())) return;
  using enum SpinningWheelTrackingSpinningSource;
  _tracking->TrackSpinStart(_section == Section::Premium ? PremiumTicket : DailyTicket);
  SpinTheWheel();
}

void SpinningWheelPopupController::SpinTheWheel() {
  if (IsBusy()) return;
  _wheel->Init(Theme());  // a time window may have opened or closed: the wheel must be that of the ticket
  _isSpinning = true;
  _skipAnimation = false;
  HideSpinButtons();
  _tapToSkipBackground->SetActive(true);
  if (_section == Section::Premium) return _vipSpinTimeline->Play();
  _wheel->Spin(_section);
}

void SpinningWheelPopupController::OnVipWheelSpinStopped() {
  if (!_vipSpinTimeline->IsActiveAndEnabled() || !_manager || !_manager->Model()) return;  // the game is going down
  _wheel->Spin(Section::Premium);
  if (_skipAnimation) _wheel->OnTapToSkipWheelAnimation();
}

void SpinningWheelPopupController::TapToSkipSpin() {
  _skipAnimation = true;
  _wheel->OnTapToSkipWheelAnimation();
}

void SpinningWheelPopupController::WheelAnimationCompleted(const Veltrane::CurrencyReward& reward) {
  _tracking->TrackRewardGiven(reward);
  _tapToSkipBackground->SetActive(false);
  if (_section == Section::Premium) {
    TimelineExtensions::Reset(*_vipSpinTimeline);
    if (!_skipAnimation) return _vipSpinFinishTimeline->Play();
  }
  OnGetRewardFromSpin();
}

void SpinningWheelPopupController::OnVipWheelSpinFinishStopped() {
  if (_vipSpinFinishTimeline->IsActiveAndEnabled() && _manager && _manager->Model()) OnGetRewardFromSpin();
}

void SpinningWheelPopupController::OnGetRewardFromSpin() {
  _wheel->GiveReward();
  UpdateVisualState();
}

// A video in place of a ticket

void SpinningWheelPopupController::WatchPlacement() {
  using Veltrane::PlacementState;
  Veltrane::AdPlacement* placement =
      Veltrane::Services::Get().Resolve<VideoAdsPlacements>()->GetRewardedVideoPlacement(AdsSource::DailyReward);
  if (!placement) return;
  _loadingVideoIndicator->SetActive(placement->State() == PlacementState::Loading);
  placement->StateChanged += Engine::Tied(this, [this](Veltrane::AdPlacement&, PlacementState, PlacementState state) {
    _loadingVideoIndicator->SetActive(state == PlacementState::Loading);
  });
}

void SpinningWheelPopupController::LoadVideo() {
  if (!_manager->CanWatchAd() || _rewardedAds->IsVideoLoaded(AdsSource::DailyReward)) return;
  _rewardedAds->LoadRewardedVideo(AdsSource::DailyReward);
}

void SpinningWheelPopupController::ShowAd() {
  if (IsBusy()) return;
  if (!_rewardedAds->IsVideoLoaded(AdsSource::DailyReward)) return LoadVideo();  // the last load may have failed
  _rewardedAds->OnRewardApproved -= Method<&WheelPopup::GiveRewardFromAd>(this);
  _rewardedAds->OnRewardApproved += Method<&WheelPopup::GiveRewardFromAd>(this);
  if (!_rewardedAds->PlayRewardedVideo(AdsSource::DailyReward)) return RewardedAdError();
  GameModel& player = *Veltrane::Services::Get().Resolve<GameDataProxy>()->Model();
  player.SpinningWheelData.LastWatchAdsFreeSpinningWheelTimestamp = DateUtils::NowServerTimestamp();
}

void SpinningWheelPopupController::GiveRewardFromAd() {
  _rewardedAds->OnRewardApproved -= Method<&WheelPopup::GiveRewardFromAd>(this);
  _manager->SpendTicket(_manager->ActiveTheme());
  LoadVideo();
  _tracking->TrackSpinStart(SpinningWheelTrackingSpinningSource::VideoAd);
  // The reward may come seconds after the video has closed; it never pays for the premium wheel.
  if (_manager->IsFreeWheelTutorialCompleted() && _section == Section::Free) SpinTheWheel();
  UpdateVisualState();
}

void SpinningWheelPopupController::RewardedAdError() {
  _rewardedAds->OnRewardApproved -= Method<&WheelPopup::GiveRewardFromAd>(this);
}

// The tutorial

bool SpinningWheelPopupController::IsStableForTutorial() const {
  return !IsBusy() && _spinButton->IsActive() && Host().GetComponent<UIScreen>()->InteractionsEnabled();
}

void SpinningWheelPopupController::OnFreeWheelTutorialStart() {
  constexpr float kGrey = 0.4627451f;
  for (const auto& graphic : _premiumTabGraphics) graphic->Tint = {kGrey, kGrey, kGrey, 1};
}

void SpinningWheelPopupController::OnFreeWheelTutorialIntroStepCompleted() {
  if (auto* highlight = _freeTabButton->GetComponent<GUITutorialHighlightObject>()) highlight->CleanUp();
}

void SpinningWheelPopupController::OnFreeWheelTutorialCompleted() {
  for (const auto& graphic : _premiumTabGraphics) graphic->Tint = {1, 1, 1, 1};
}

}  // namespace Zelkin
