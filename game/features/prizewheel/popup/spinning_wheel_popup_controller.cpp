/*
 * Runs the wheel popup from opening to closing. Init chooses the tab and OnStart gives the wheel
 * its theme. A spin goes through SpinTheWheel, for the premium wheel also through a timeline, to
 * WheelAnimationCompleted, then to OnGetRewardFromSpin, and ends in OnRewardsClaimed. _menuState
 * and _isSpinning together make the popup busy, and a busy popup starts no other spin, tab change,
 * page or closing. A spin paid by a video that cannot start yet waits in _isSpinPaid until the
 * tabs rest or the prize is claimed.
 */
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"

#include "engine/draw/render/view.h"
#include "engine/input/screen.h"
#include "engine/sound/sounds.h"
#include "engine/ui/graphics/label.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/prizewheel/popup/spinning_wheel_info_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_theme_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_reward_list.h"
#include "game/features/prizewheel/popup/spinning_wheel_tabs_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_ui_state_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_video_controller.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/timeline/timeline_extensions.h"

namespace Zelkin {
namespace {

using Engine::Method;
using Veltrane::UIScreen;
using WheelPopup = SpinningWheelPopupController;

Veltrane::IUIScreenManager& Screens() {
  return *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
}

}  // namespace

void SpinningWheelPopupController::Describe(Engine::TypeBuilder<SpinningWheelPopupController>& type) {
  type.Base<Engine::Component>()
      .Field("wheel", &WheelPopup::_wheel)
      .Field("wheelTransform", &WheelPopup::_wheelTransform)
      .Field("themeController", &WheelPopup::_themeController)
      .Field("spinButton", &WheelPopup::_spinButton)
      .Field("spinButtonLabel", &WheelPopup::_spinButtonLabel)
      .Field("premiumTicketLabel", &WheelPopup::_premiumTicketLabel)
      .Field("actions", &WheelPopup::_actions)
      .Field("closedNotice", &WheelPopup::_closedNotice)
      .Field("video", &WheelPopup::_video)
      .Field("tapToSkipBackground", &WheelPopup::_tapToSkipBackground)
      .Field("tabs", &WheelPopup::_tabs)
      .Field("vipSpinTimeline", &WheelPopup::_vipSpinTimeline)
      .Field("vipSpinFinishTimeline", &WheelPopup::_vipSpinFinishTimeline)
      .Operation("ShowFreeWheel", &WheelPopup::ShowFreeWheel)
      .Operation("ShowPremiumWheel", &WheelPopup::ShowPremiumWheel)
      .Operation("SpinButtonOnClick", &WheelPopup::SpinButtonOnClick)
      .Operation("ShowAd", &WheelPopup::ShowAd)
      .Required(&WheelPopup::_manager)
      .Required(&WheelPopup::_tracking)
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
  Screens().PushAndShowHideAll(LoadPrefab(), false, true, [openingSource](UIScreen& screen) {
    screen.Host().Need<WheelPopup>().Init(openingSource);
  });
}

// WheelLeft swaps the wheel while the tabs are still changing, and TransitionFinished ends the
// busy state. The Stopped events of the two timelines carry a premium spin on to its next stage.
void SpinningWheelPopupController::OnAwake() {
  Host().Need<UIScreen>().Shown += Engine::Tied(this, [this](UIScreen&) { _video->LoadVideo(); });
  _tabs->WheelLeft += Method<&WheelPopup::ShowWheelOfSection>(this);
  _tabs->TransitionFinished += Method<&WheelPopup::OnTabsChanged>(this);
  _video->SpinPaid += Method<&WheelPopup::OnSpinPaidByVideo>(this);
  _vipSpinTimeline->Stopped += Method<&WheelPopup::OnVipWheelSpinStopped>(this);
  _vipSpinFinishTimeline->Stopped += Method<&WheelPopup::OnVipWheelSpinFinishStopped>(this);
}

void SpinningWheelPopupController::Init(SpinningWheelTrackingOpenSource openingSource) {
  for (UIScreen* screen : Screens().ScreenStack()) {
    if (screen->IsActiveAndEnabled() && !screen->IsTransitioningOut()) {
      // Putting each screen in front reverses the walk through the stack: C, B, A is kept as A, B,
      // C. Screens already on their way out are left aside, or closing the popup would bring them
      // back.
      _hiddenScreens.emplace(_hiddenScreens.begin(), screen);
    }
  }
  _video->Init(*_manager);
  _tracking->TrackOpenUI(openingSource);

  // A DailyTicket opening leads to the free tab. Other sources prefer the premium tab if it has a
  // spin, or if the free wheel has neither a ticket nor a video. With one standard ticket and no
  // premium one, hasFreeSpin is true and the free tab opens. With nothing on either wheel the
  // premium tab opens, provided that it has a theme.
  const bool hasFreeSpin = IsFreeSpinAvailable() || (_manager->ActiveTheme() && _manager->CanWatchAd());
  const bool prefersPremium =
      openingSource != SpinningWheelTrackingOpenSource::DailyTicket && (IsPremiumSpinAvailable() || !hasFreeSpin);
  _section = prefersPremium && _manager->VipTheme() ? Section::Premium : Section::Free;
}

void SpinningWheelPopupController::OnStart() {
  _wheel->Init(Theme());
  _wheel->OnWheelAnimationCompleted += Method<&WheelPopup::WheelAnimationCompleted>(this);
  _wheel->OnRewardsClaimed += Method<&WheelPopup::OnRewardsClaimed>(this);
  _manager->RewardsUpdated += Engine::Tied(this, [this](const WheelList&) { UpdateVisualState(); });
  Veltrane::FindPlayerCurrency()->Modified +=
      Engine::Tied(this, [this](Veltrane::CurrencySet&) { UpdateVisualState(); });
  UpdateVisualState();
}

void SpinningWheelPopupController::ClosePopup() {
  // The sound belongs to the button: the back key calls OnBackKey directly, and a refused closing
  // stays silent.
  if (OnBackKey()) Engine::Sounds::Get().Play(AudioIds::kBtnClose);
}

bool SpinningWheelPopupController::OnBackKey() {
  if (IsBusy()) return false;
  UIScreen& screen = Host().Need<UIScreen>();
  screen.SetInteractionsEnabled(false);
  // No tab change is running at this point, so nothing sets the state back to Idle, and the popup
  // refuses spins and a second closing while it fades.
  _menuState = MenuState::Transition;

  // A screen that is shown comes to the front; these must reappear behind the popup, which then fades away.
  Screens().ShowScreen += Method<&WheelPopup::StayInFront>(this);
  // Going from the bottom up restores the order of these screens among themselves. An empty
  // reference is skipped.
  for (const Engine::Ref<UIScreen>& hidden : _hiddenScreens) {
    if (hidden) Screens().Show(hidden.Get(), true);
  }
  Screens().Hide(&screen, false, true);
  return true;
}

void SpinningWheelPopupController::ShowRewardInfo() {
  // The theme is that of the wheel on show, not the manager's current one, so the list matches
  // what the player sees even if the wheel's time has just ended.
  ShowInfo(SpinningWheelRewardListController::LoadPrefab(), [theme = _wheel->Theme()](UIScreen& screen) {
    Engine::Ref(screen.Host().GetComponentInChildren<SpinningWheelRewardList>(true))->Theme = theme;
  });
}

void SpinningWheelPopupController::ShowWheelInfo() {
  ShowInfo(SpinningWheelInfoController::LoadPrefab());
}

void SpinningWheelPopupController::ShowInfo(const UIScreen* popup, Veltrane::ScreenCreatedCallback onCreated) {
  if (IsBusy()) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  // The picture is taken while the callback is being built, before the call hides the popup, so
  // the popup is still on it.
  Screens().PushAndShowHideAll(popup, false, true,
                               [behind = Engine::View::Get().Capture(), onCreated](UIScreen& screen) {
                                 screen.Host().Need<SpinningWheelInfoController>().ShowBehind(behind);
                                 if (onCreated) onCreated(screen);
                               });
}

// What is shown

SpinningWheelController& SpinningWheelPopupController::WheelController() const {
  return *_wheel;
}

// Null when the section has no wheel at present. UpdateVisualState then shows the closed notice in
// place of the actions.
WheelTheme SpinningWheelPopupController::Theme() const {
  return _section == Section::Premium ? _manager->VipTheme() : _manager->ActiveTheme();
}

bool SpinningWheelPopupController::IsFreeSpinAvailable() const {
  return _manager->StandardTicket() > 0 && _manager->ActiveTheme();
}

bool SpinningWheelPopupController::IsPremiumSpinAvailable() const {
  return _manager->VipTicket() > 0 && _manager->VipTheme() && _manager->IsPremiumWheelUnlocked();
}

/// The wheel shrinks on wide screens. From 3:4 on the column gets no wider, so the wheel gets no smaller.
void SpinningWheelPopupController::OnResized() {
  constexpr float kReferenceRatio = 0.66f, kWidestRatio = 0.75f;
  const Engine::Vec2 size = Engine::Screen::Get().Size();
  // A tall 1080 x 1920 screen has the ratio 0.5625, which is raised to 0.66 and gives scale 1. A
  // ratio of 0.7 gives about 0.94. At 0.75 and above the scale stays at 0.88.
  const float scale = kReferenceRatio / std::clamp(size.X / size.Y, kReferenceRatio, kWidestRatio);
  _wheelTransform->SetLocalScale({scale, scale, 1});
}

void SpinningWheelPopupController::UpdateVisualState() {
  UpdateTabs();
  UpdateTicketIndicators();

  const WheelTheme theme = Theme();
  const SpinningWheelVisualState state = SpinningWheelUIHelper::GetVisualState(theme, *_manager);
  for (auto* modifier : Host().GetComponents<ISpinningWheelUIStateModifier>()) modifier->ModifyVisuals(state);
  // _isSpinning lasts until the prize is claimed, but the actions return as soon as the prize is
  // shown. That is why OnGetRewardFromSpin refreshes right after GiveReward.
  const bool isTurning = _isSpinning && !_wheel->IsShowingReward();
  _actions->SetActive(!isTurning && theme);
  _closedNotice->SetActive(!isTurning && !theme);
}

void SpinningWheelPopupController::UpdateTabs() {
  _tabs->Update(_section, IsFreeSpinAvailable(), IsPremiumSpinAvailable());
  _themeController->InitTheme(*_manager);  // again: a wheel's time may have begun or ended
  // Has to follow InitTheme, which stores the manager that ChangeBackground reads.
  _themeController->ChangeBackground(_section);
}

void SpinningWheelPopupController::UpdateTicketIndicators() {
  _premiumTicketLabel->SetText(Engine::ToText(_manager->VipTicket()));
  // The ticket count is a parameter of the text, so the label is given its own key again with the
  // new number.
  _spinButtonLabel->SetLocalizedTextKey(
      Veltrane::LocalizeTextKey(_spinButtonLabel->Key()).AddParamValue(_manager->StandardTicket()));
  _video->UpdateLabel();
}

// Tabs

void SpinningWheelPopupController::ShowFreeWheel() {
  ChangeTab(Section::Free);
}

void SpinningWheelPopupController::ShowPremiumWheel() {
  // ChangeTab checks for a busy popup itself, so only the toast needs its own check.
  if (_manager->IsPremiumWheelUnlocked() && _manager->VipTheme()) return ChangeTab(Section::Premium);
  if (!IsBusy()) _tabs->ShowLockedToast(*_manager);
}

void SpinningWheelPopupController::ChangeTab(Section section) {
  if (IsBusy() || section == _section) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  // The section and the state are set before the tabs start to move, because the tab events rely
  // on them: ShowWheelOfSection reads the new section through Theme, and OnTabsChanged sets the
  // state back to Idle. The tabs and the background change at once, the wheel only on WheelLeft.
  _section = section;
  _menuState = MenuState::Transition;
  _tabs->ChangeTo(section);
  UpdateTabs();
}

void SpinningWheelPopupController::ShowWheelOfSection() {
  _wheel->Init(Theme());
  UpdateVisualState();
}

void SpinningWheelPopupController::OnTabsChanged() {
  // Idle comes first, since SpinIfPaid does nothing while the popup is busy.
  _menuState = MenuState::Idle;
  SpinIfPaid();
}

// Spinning

void SpinningWheelPopupController::SpinButtonOnClick() {
  if (_isSpinning) return;
  if (!_manager->CanSpin(Theme())) {  // the wheel's time may have ended
    // The toast is for a premium wheel that is gone. If the wheel is there but cannot be spun, the
    // refresh alone answers the tap.
    if (!Theme() && _section == Section::Premium) _tabs->ShowLockedToast(*_manager);
    return UpdateVisualState();
  }
  using enum SpinningWheelTrackingSpinningSource;
  _tracking->TrackSpinStart(_section == Section::Premium ? PremiumTicket : DailyTicket);
  SpinTheWheel();
}

void SpinningWheelPopupController::SpinTheWheel() {
  if (IsBusy()) return;
  _wheel->Init(Theme());  // a time window may have opened or closed: the wheel must be that of the ticket
  _isSpinning = true;
  // Cleared for each spin before the tap area appears, so a skip in the last spin does not shorten
  // this one.
  _skipAnimation = false;
  UpdateVisualState();
  _tapToSkipBackground->SetActive(true);
  // The premium wheel does not turn yet: OnVipWheelSpinStopped spins it when this timeline stops.
  if (_section == Section::Premium) return _vipSpinTimeline->Play();
  _wheel->Spin(_section);
}

void SpinningWheelPopupController::OnVipWheelSpinStopped() {
  if (!_vipSpinTimeline->IsActiveAndEnabled() || !_manager || !_manager->Model()) return;  // the game is going down
  _wheel->Spin(Section::Premium);
  // A tap during the timeline came before Spin. _skipAnimation has kept it, and it is passed on
  // now that the wheel has been started.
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
    // An unskipped premium spin gives its prize when the finishing timeline stops. A skipped one
    // leaves that timeline out and, like a free spin, gives the prize at once.
    if (!_skipAnimation) return _vipSpinFinishTimeline->Play();
  }
  OnGetRewardFromSpin();
}

void SpinningWheelPopupController::OnVipWheelSpinFinishStopped() {
  // The same checks as in OnVipWheelSpinStopped, so a timeline that stops because the game is
  // going down gives no prize.
  if (_vipSpinFinishTimeline->IsActiveAndEnabled() && _manager && _manager->Model()) OnGetRewardFromSpin();
}

void SpinningWheelPopupController::OnGetRewardFromSpin() {
  _wheel->GiveReward();
  UpdateVisualState();
}

void SpinningWheelPopupController::OnRewardsClaimed() {
  // Has to be cleared before SpinIfPaid, which would otherwise take the popup for busy.
  _isSpinning = false;
  SpinIfPaid();
}

void SpinningWheelPopupController::ShowAd() {
  if (!IsBusy()) _video->Watch();
}

void SpinningWheelPopupController::OnSpinPaidByVideo() {
  _manager->SpendTicket(_manager->ActiveTheme());  // takes none: only players without a ticket are offered a video
  _tracking->TrackSpinStart(SpinningWheelTrackingSpinningSource::VideoAd);
  // Until the tutorial of the free wheel is completed, the wheel does not start by itself after a
  // video.
  _isSpinPaid = _manager->IsFreeWheelTutorialCompleted();
  SpinIfPaid();
  UpdateVisualState();
}

/// A video never pays for the premium wheel, to which the player may have gone meanwhile.
void SpinningWheelPopupController::SpinIfPaid() {
  // A refusal leaves _isSpinPaid set, so the spin is not lost. If the video ends while the premium
  // tab is open, the spin starts once the player is back on the free tab and OnTabsChanged calls
  // this again.
  if (!_isSpinPaid || IsBusy() || _section != Section::Free) return;
  // Cleared before the spin, so one video starts the wheel once.
  _isSpinPaid = false;
  SpinTheWheel();
}

// The tutorial

bool SpinningWheelPopupController::IsStableForTutorial() const {
  return !IsBusy() && _spinButton->IsActive() && Host().Need<UIScreen>().InteractionsEnabled();
}

void SpinningWheelPopupController::OnFreeWheelTutorialStart() {
  // Lasts until OnFreeWheelTutorialCompleted, which FreeWheelTutorialObserver also calls on a
  // reset, so a tutorial that is broken off gives the tab its look back too.
  _tabs->SetPremiumTabGrey(true);
}

void SpinningWheelPopupController::OnFreeWheelTutorialIntroStepCompleted() {
  _tabs->RemoveHighlight();
}

void SpinningWheelPopupController::OnFreeWheelTutorialCompleted() {
  _tabs->SetPremiumTabGrey(false);
}

}  // namespace Zelkin
