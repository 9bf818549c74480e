/*
 * Runs the event's main screen: it pays out milestones, opens the prize wheel when a ticket is
 * held, and starts rounds. Showing the screen, closing a tutorial and claiming a wheel reward lead
 * to CatchUp, which starts the ClaimAll coroutine unless one is running. ClaimAll works through
 * pending milestones one by one and then settles the screen in Spin or NoSpin. IsBusy joins the
 * running claims, the wheel and the board into one condition that holds back the buttons and the
 * back key.
 */
#include "game/trivia/screens/trivia_main_screen_controller.h"

#include "engine/frame/task.h"
#include "engine/motion/timeline/timeline_director.h"
#include "engine/sound/sounds.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/features/ads/interstitials/interstitial_ads_manager.h"
#include "game/features/milestones/feature_milestones_bar_controller.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/features/rewards/reward_instant_popup_controller.h"
#include "game/model/config/game_data_proxy.h"
#include "game/trivia/config/trivia_config.h"
#include "game/trivia/progress/trivia_bucket_manager.h"
#include "game/trivia/progress/trivia_tracking_manager.h"
#include "game/trivia/round/trivia_board_controller.h"
#include "game/trivia/round/trivia_level_provider.h"
#include "game/trivia/screens/trivia_mode_handlers.h"
#include "game/ui/assets/ui_asset_controller.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/hud/top_bar_activator.h"
#include "game/ui/hud/top_bar_screen_controller.h"
#include "game/ui/navigation/home_screen_loader.h"
#include "game/ui/overlays/lock_controller.h"
#include "game/ui/tutorial/popup/feature_tutorial_controller.h"
#include "game/ui/visuals/ui_grayscale_controller.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;
using Veltrane::UIScreen;
using Veltrane::UIScreenManagerHandler;

void Describe(Engine::EnumBuilder<TriviaMainScreenController::ScreenState>& values) {
  using enum TriviaMainScreenController::ScreenState;
  values.Values<Undefined, Preview, NoSpin, Spin, Completed>();
}

void TriviaMainScreenController::TimelineState::Describe(Engine::TypeBuilder<TimelineState>& type) {
  type.Field("state", &TimelineState::State).Field("director", &TimelineState::Director);
}

void TriviaMainScreenController::Describe(Engine::TypeBuilder<TriviaMainScreenController>& type) {
  using Self = TriviaMainScreenController;
  type.Base<Component>()
      .Field("screenContainer", &Self::_screenContainer)
      .Field("tapToSkipBkg", &Self::_tapToSkipBkg)
      .Field("spinButton", &Self::_spinButton)
      .Field("questionsButton", &Self::_questionsButton)
      .Field("infoButton", &Self::_infoButton)
      .Field("titleText", &Self::_titleText)
      .Field("topDesc", &Self::_topDesc)
      .Field("milestoneRemaining", &Self::_milestoneRemaining)
      .Field("spinningWheelController", &Self::_spinningWheelController)
      .Field("featureMilestonesBarController", &Self::_featureMilestonesBarController)
      .Field("bigIconAsset", &Self::_bigIconAsset)
      .Field("bigIconLockController", &Self::_bigIconLockController)
      .Field("bigIconGrayscaleController", &Self::_bigIconGrayscaleController)
      .Field("boardScreen", &Self::_boardScreen)
      .Field("stateTimelines", &Self::_stateTimelines)
      .Required(&Self::_bucketManager)
      .Required(&Self::_trackingManager)
      .Operation("SpinButtonOnClick", &Self::SpinButtonOnClick)
      .Operation("TapToSkipSpin", &Self::TapToSkipSpin)
      .Operation("OnQuestionsPressed", &Self::OnQuestionsPressed)
      .Operation("OnInfoPressed", &Self::OnInfoPressed)
      .Operation("Close", &Self::Close);
}

FeatureMilestonesManager& TriviaMainScreenController::Milestones() const {
  return *_bucketManager->FeatureMilestonesManager;
}

UIScreen& TriviaMainScreenController::Screen() const {
  return Host().Need<UIScreen>();
}

// Meant to run once for a screen, since a second call would add the handlers again and run them
// twice.
void TriviaMainScreenController::Init() {
  using Self = TriviaMainScreenController;
  const TriviaFeatureActiveEventModel& event = _bucketManager->Config().TriviaFeatureActiveEventModel;
  _titleText->SetTextKey(event.TidEventTitle);
  _topDesc->SetTextKey(event.MainScreenDesc);
  // The big icon is grey for as long as its lock is closed.
  _bigIconLockController->Init(_bigIconAsset->Transform(), Engine::Tied(this, [this](bool locked) {
                                 _bigIconGrayscaleController->SetGrayMaterialEnabled(locked);
                               }));

  Screen().Show += Method<&Self::OnScreenShow>(this);
  Screen().Shown += Method<&Self::OnScreenShown>(this);
  Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  // The manager reports other screens as well, so both handlers look for the tutorial component
  // before they act.
  screens.ShownScreen += Method<&Self::OnTutorialPopupShown>(this);
  screens.HideScreen += Method<&Self::OnTutorialPopupHide>(this);
  _spinningWheelController->OnRewardsClaimed += Method<&Self::OnWheelRewardsClaimed>(this);
  _spinningWheelController->OnWheelAnimationCompleted +=
      Engine::Tied(this, [this](const Veltrane::CurrencyReward&) { _tapToSkipBkg->SetActive(false); });
}

void TriviaMainScreenController::OnScreenShow(UIScreen&) {
  // Sets the screen up on its first showing; a return from the board keeps the state and theme it
  // had.
  if (_currentState != ScreenState::Undefined) return;
  _featureMilestonesBarController->Init(Milestones());
  // The theme has to be chosen before SetState, which uses it to lock and show the wheel.
  UpdateTheme();
  SetState(ScreenState::NoSpin);  // the wheel opens only after the claims, which may bring its ticket
}

void TriviaMainScreenController::OnScreenShown(UIScreen&) {
  _trackingManager->TrackMainScreenOpen();
  // Clears the flag on the way back from a board, and does so before CatchUp: while it is set,
  // IsBusy holds and OnUpdate returns early.
  if (std::exchange(_playingBoard, false)) StartCoroutine(PlayInterstitial());
  CatchUp();
}

void TriviaMainScreenController::OnUpdate() {
  if (_playingBoard) return;  // the screen stays whole until the board covers it
  const bool isBusy = IsBusy();
  _questionsButton->SetActive(!isBusy);
  _infoButton->SetActive(!isBusy);
  auto* activator = Host().GetComponent<TopBarActivator>();  // without one the screen has no bar
  // Stores the new busy state and compares it with the old one, so the top bar is reordered on a
  // change and not in each frame.
  if (!activator || std::exchange(activator->BlocksButtonBack, isBusy) == isBusy) return;
  if (auto* topBar = TopBarScreenController::Find()) topBar->UpdateTopBarScreenOrder();
}

// SpinButtonOnClick, OnQuestionsPressed, OnInfoPressed and OnBackKey test this themselves, because
// the buttons are switched only in OnUpdate.
bool TriviaMainScreenController::IsBusy() const {
  return _playingBoard || IsClaiming() || _spinningWheelController->IsAnimating() ||
         _spinningWheelController->IsShowingReward();
}

// Runs beside the claims, which do not wait for it.
Engine::Routine TriviaMainScreenController::PlayInterstitial() {
  co_yield Engine::Routine::Seconds{1};
  Services::Get().Resolve<InterstitialAdsManager>()->PlayVideo(AdsSource::PushLevelEndTrivia, GameType::TRIVIA, 1);
}

void TriviaMainScreenController::OnTutorialPopupShown(UIScreen& screen) {
  // Hides the contents and not the screen, so the screen's own coroutines and events can go on.
  if (screen.Host().GetComponent<FeatureTutorialController>()) _screenContainer->SetActive(false);
}

void TriviaMainScreenController::OnTutorialPopupHide(UIScreen& screen) {
  if (!screen.Host().GetComponent<FeatureTutorialController>()) return;
  _screenContainer->SetActive(true);
  CatchUp();  // hiding may have cut the bar's animation short
}

bool TriviaMainScreenController::HasTickets() const {
  // Without a theme there is no wheel to spin, and the manager is not asked.
  return _theme && Services::Get().Resolve<ISpinningWheelManager>()->CanSpin(_theme);
}

// A second call during the claims starts nothing, since the running loop looks for pending
// milestones again after each claim.
void TriviaMainScreenController::CatchUp() {
  if (!IsClaiming()) _claims = StartCoroutine(ClaimAll());
  OnUpdate();  // in this frame already
}

Engine::Routine TriviaMainScreenController::ClaimAll() {
  for (;;) {
    // Tested on each pass, so claiming the last milestone starts the next cycle before the lookup
    // below, which then sees the new cycle's milestones.
    if (Milestones().LastMilestone() > 0 && Milestones().IsCompleted()) BeginNewCycle();
    const Milestone pending = Milestones().TryGetMilestonePendingClaim();
    if (!pending) break;
    co_yield ClaimMilestone(pending);
  }
  // Nothing is pending any more, so the bar can run to the points as they stand.
  _featureMilestonesBarController->PlayTo(Milestones().MilestonePoints(), {});

  // Changing the theme now would swap the wheel under a ticket that belongs to the old one.
  if (!HasTickets()) UpdateTheme();  // a ticket that is held is spun first
  // Has to be read before SetState overwrites the current state. It is true on entering Spin, so a
  // second ticket does not play the unlocking again.
  const bool opensWheel = HasTickets() && _currentState != ScreenState::Spin;
  SetState(HasTickets() ? ScreenState::Spin : ScreenState::NoSpin);
  if (opensWheel) {
    // SetState does not lock the wheel in Spin, and the unlocking needs a closed lock to start
    // from.
    _spinningWheelController->SetLocked(true);
    co_yield Unlock(_spinningWheelController->LockController);
  }
  // Comes last, so the player cannot spin before the wheel has finished unlocking.
  _spinButton->SetActive(HasTickets());
}

// One claim from start to end: the bar fills, the icon unlocks, the reward popup closes, and then
// the milestone is granted. The order matters because ClaimAll finds the same milestone again
// until it is granted.
Engine::Routine TriviaMainScreenController::ClaimMilestone(Milestone pending) {
  // Stays off through the claims; ClaimAll switches it on again when a ticket is held.
  _spinButton->SetActive(false);
  SetBigReward();
  co_yield Engine::Routine::Seconds{0.5f};
  _featureMilestonesBarController->PlayTo(Milestones().MilestonePoints(), {}, pending);
  // Holds the reward back until the bar has finished moving.
  co_yield Engine::Routine::Until{[this] { return !_featureMilestonesBarController->IsFilling(); }};
  if (pending->IconBig) co_yield Unlock(_bigIconLockController);

  co_yield Veltrane::UIScreenManagerExtension::UntilOnTop(*this);  // the player may have opened the settings
  // The callback keeps a copy of this source, and completing the copy ends the wait below.
  const Engine::TaskSource<> shown;
  RewardInstantPopupController::Open(pending->Reward(), [shown] { shown.SetResult(); });
  co_yield shown.Task();
  // Granted last, so that the top bar counts up after the popup. Until then the claim stays pending.
  if (Milestones().TryClaimNextMilestone()) _trackingManager->TrackMilestoneClaimed(*pending);
  UpdateMilestoneText();
}

// Waits on the lock's own state, so the caller goes on once the lock reports open, however long
// the animation takes.
Engine::Routine TriviaMainScreenController::Unlock(Engine::Ref<LockController> lock) {
  lock->PlayUnlock({});
  while (lock->IsLocked()) co_yield Engine::Routine::NextFrame{};
}

void TriviaMainScreenController::BeginNewCycle() {
  // The reset comes first, because the bar is set up from the milestones as they are after it.
  _bucketManager->ResetMilestones();
  _trackingManager->TrackContentCompleted();
  _featureMilestonesBarController->Init(Milestones());
}

void TriviaMainScreenController::SetState(ScreenState state) {
  // Entering the same state again refreshes the text, wheel and icon below but does not restart
  // the timeline.
  const bool isNew = std::exchange(_currentState, state) != state;
  for (const TimelineState& timeline : _stateTimelines) {
    if (isNew && timeline.State != state) timeline.Director->Stop();
    if (isNew && timeline.State == state) timeline.Director->Play();
  }
  UpdateMilestoneText();
  // A held ticket puts the wheel in front, even when the next milestone has a big icon.
  if (state == ScreenState::Spin) return ShowWheel(true);
  if (_theme) _spinningWheelController->SetLocked(true);
  SetBigReward();
}

void TriviaMainScreenController::UpdateTheme() {
  const Milestone current = Milestones().GetCurrentMilestone();
  // Keeps the present theme when no milestone is current or its wheel is the same, so the wheel is
  // not set up again without need.
  if (!current || (_theme && _theme->Id == current->SpinningWheelId)) return;
  _theme = Services::Get().Resolve<GameDataProxy>()->Config()->SpinningWheelModel->GetTheme(current->SpinningWheelId);
  _spinningWheelController->Init(_theme);
}

void TriviaMainScreenController::UpdateMilestoneText() {
  _milestoneRemaining->Host().SetActive(Milestones().GetCurrentMilestone() != nullptr);
  if (!Milestones().GetCurrentMilestone()) return;
  // With 3 points to go the text carries the number 3; at 0 or below it says that the milestone is
  // reached.
  const int rounds = Milestones().GetPointsToNextMilestone();
  if (rounds <= 0) return _milestoneRemaining->SetTextKey("trivia_main_screen_milestone_reached");
  _milestoneRemaining->SetLocalizedTextKey(
      Veltrane::LocalizeTextKey("trivia_main_screen_next_milestone").AddParamText(Engine::ToText(rounds)));
}

// Needs both a milestone still to claim and one already claimed, so before the first claim of a
// cycle the icon shows unlocked.
bool TriviaMainScreenController::IsNextMilestoneLocked() const {
  return Milestones().TryGetNextMilestoneToClaim() && Milestones().TryGetLastClaimedMilestone();
}

void TriviaMainScreenController::SetBigReward() {
  const Milestone next = Milestones().TryGetNextMilestoneToClaim();
  const bool hasBigIcon = next && next->IconBig;
  ShowWheel(!hasBigIcon);
  if (!hasBigIcon) return;
  // The icon is set up again only for another milestone, while the lock below is brought up to
  // date in any case.
  if (std::exchange(_bigIconMilestone, next) != next) _bigIconAsset->Init(next->IconBig);
  _bigIconLockController->SetLocked(IsNextMilestoneLocked());
}

// Wheel and big icon exclude each other. Asked for the wheel without a theme, it hides both.
void TriviaMainScreenController::ShowWheel(bool show) {
  _spinningWheelController->Host().SetActive(show && _theme);
  _bigIconAsset->Transform().Parent()->Host().SetActive(!show);  // with its lock and its ground
}

void TriviaMainScreenController::SpinButtonOnClick() {
  if (IsBusy() || !HasTickets()) return;
  _spinningWheelController->Spin(SpinningWheelSection::Trivia);
  // The spin may not have started; then the button stays, nothing is tracked and no skip area
  // covers the screen.
  if (!_spinningWheelController->IsAnimating()) return;
  _spinButton->SetActive(false);
  _tapToSkipBkg->SetActive(true);
  if (const Milestone current = Milestones().GetCurrentMilestone()) _trackingManager->TrackWheelSpin(*current);
}

void TriviaMainScreenController::TapToSkipSpin() {
  _spinningWheelController->OnTapToSkipWheelAnimation();
}

// Looks at the tickets again: once none is held, ClaimAll takes up the current milestone's theme
// and returns to NoSpin.
void TriviaMainScreenController::OnWheelRewardsClaimed() {
  CatchUp();
  Milestones().PointsUpdate();
}

void TriviaMainScreenController::OnQuestionsPressed() {
  if (IsBusy()) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  // Making the handlers draws the round's questions, so an empty round is noticed while this
  // screen is still untouched.
  const auto handlers = std::make_shared<TriviaModeHandlers>();
  if (handlers->Round().Questions.empty()) return;

  // Set before hiding, so a second press is refused and OnUpdate leaves the buttons alone.
  // OnScreenShown clears it on the return.
  _playingBoard = true;
  Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  screens.Hide(&Screen(), true, false);  // the board shows it again when it closes
  // The callback holds the handlers, which keeps the drawn round alive until the board takes it
  // over.
  screens.PushAndShow(_boardScreen.Get(), true, [handlers](UIScreen& board) {
    board.Host().Need<BoardSceneController>().Init<TriviaBoardController>(handlers, 0);
    if (auto* activator = board.Host().GetComponent<TopBarActivator>()) activator->ShowButtonBack = true;
  });
}

void TriviaMainScreenController::OnInfoPressed() {
  if (IsBusy()) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  FeatureTutorialController::SpawnPopup(_bucketManager->Config().FeatureTutorialModel);
}

void TriviaMainScreenController::Close() {
  // The sound plays only when the screen is really left, not on a press that is refused.
  if (OnBackKey()) Engine::Sounds::Get().Play(AudioIds::kBtnClose);
}

bool TriviaMainScreenController::OnBackKey() {
  // While the screen is busy, ReturnHome is not called and the result is false.
  return !IsBusy() && HomeScreenLoader::ReturnHome();
}

}  // namespace Zelkin
