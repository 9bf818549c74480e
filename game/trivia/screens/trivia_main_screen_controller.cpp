#include "game/trivia/screens/trivia_main_screen_controller.h"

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
#include "game/trivia/round/trivia_mode_handlers.h"
#include "game/ui/assets/ui_asset_controller.h"
#include "game/ui/feedback/audio_ids.h"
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
  return *Host().GetComponent<UIScreen>();
}

void TriviaMainScreenController::Init() {
  using Self = TriviaMainScreenController;
  _bucketManager = Services::Get().Resolve<TriviaBucketManager>();
  _trackingManager = Services::Get().Resolve<TriviaTrackingManager>();

  const TriviaFeatureActiveEventModel& event = _bucketManager->Config().TriviaFeatureActiveEventModel;
  _titleText->SetTextKey(event.TidEventTitle);
  _topDesc->SetTextKey(event.MainScreenDesc);
  _bigIconLockController->Init(_bigIconAsset->Transform(), Engine::Tied(this, [this](bool locked) {
                                 _bigIconGrayscaleController->SetGrayMaterialEnabled(locked);
                               }));

  Screen().Show += Method<&Self::OnScreenShow>(this);
  Screen().Shown += Method<&Self::OnScreenShown>(this);
  Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  screens.ShownScreen += Method<&Self::OnTutorialPopupShown>(this);
  screens.HideScreen += Method<&Self::OnTutorialPopupHide>(this);
  _spinningWheelController->OnRewardsClaimed += Method<&Self::OnWheelRewardsClaimed>(this);
  _spinningWheelController->OnWheelAnimationCompleted +=
      Engine::Tied(this, [this](const Veltrane::CurrencyReward&) { _tapToSkipBkg->SetActive(false); });
}

void TriviaMainScreenController::OnScreenShow(UIScreen&) {
  if (_currentState != ScreenState::Undefined) return;
  _featureMilestonesBarController->Init(Milestones());
  UpdateTheme();
  SetState(ScreenState::NoSpin);  // the wheel opens only after the claims, which may bring its ticket
}

void TriviaMainScreenController::OnScreenShown(UIScreen&) {
  _trackingManager->TrackMainScreenOpen();
  if (std::exchange(_playingBoard, false)) {
    _isBusy = false;
    StartCoroutine(PlayInterstitial());
  }
  if (!_isBusy) TryClaimCurrentMilestone();
}

Engine::Routine TriviaMainScreenController::PlayInterstitial() {
  co_yield Engine::Routine::Seconds{1};
  Services::Get().Resolve<InterstitialAdsManager>()->PlayVideo(AdsSource::PushLevelEndTrivia, GameType::TRIVIA, 1);
}

void TriviaMainScreenController::OnTutorialPopupShown(UIScreen& screen) {
  if (screen.Host().GetComponent<FeatureTutorialController>()) _screenContainer->SetActive(false);
}

void TriviaMainScreenController::OnTutorialPopupHide(UIScreen& screen) {
  if (!screen.Host().GetComponent<FeatureTutorialController>()) return;
  _screenContainer->SetActive(true);
  _isBusy = false;
  TryClaimCurrentMilestone();  // hiding may have cut the bar's animation short
}

bool TriviaMainScreenController::HasTickets() const {
  return _theme && Services::Get().Resolve<ISpinningWheelManager>()->CanSpin(_theme);
}

void TriviaMainScreenController::UpdateState() {
  if (!HasTickets()) UpdateTheme();  // a ticket that is held is spun first
  SetState(HasTickets() ? ScreenState::Spin : ScreenState::NoSpin);
}

void TriviaMainScreenController::SetState(ScreenState state) {
  const bool isNew = std::exchange(_currentState, state) != state;
  for (const TimelineState& timeline : _stateTimelines) {
    if (isNew && timeline.State != state) timeline.Director->Stop();
    if (isNew && timeline.State == state) timeline.Director->Play();
  }
  UpdateMilestoneText();
  _spinButton->SetActive(state == ScreenState::Spin && !isNew);

  if (state == ScreenState::NoSpin) {
    if (_theme) _spinningWheelController->SetLocked(true);
    return SetBigReward();
  }
  ShowWheel(true);
  if (!isNew) return;
  _isBusy = true;
  _spinningWheelController->SetLocked(true);
  _spinningWheelController->LockController->PlayUnlock(Method<&TriviaMainScreenController::OnWheelUnlocked>(this));
}

void TriviaMainScreenController::OnWheelUnlocked() {
  _spinButton->SetActive(true);
  _isBusy = false;
}

void TriviaMainScreenController::UpdateTheme() {
  const Milestone current = Milestones().GetCurrentMilestone();
  if (!current || (_theme && _theme->Id == current->SpinningWheelId)) return;
  _theme = Services::Get().Resolve<GameDataProxy>()->Config()->SpinningWheelModel->GetTheme(current->SpinningWheelId);
  _spinningWheelController->Init(_theme);
}

void TriviaMainScreenController::UpdateMilestoneText() {
  _milestoneRemaining->Host().SetActive(Milestones().GetCurrentMilestone() != nullptr);
  if (!Milestones().GetCurrentMilestone()) return;
  _milestoneRemaining->SetLocalizedTextKey(
      Veltrane::LocalizeTextKey("trivia_main_screen_next_milestone")
          .AddParamText(Engine::ToText(std::max(0, Milestones().GetPointsToNextMilestone()))));
}

bool TriviaMainScreenController::IsNextMilestoneLocked() const {
  return Milestones().TryGetNextMilestoneToClaim() && Milestones().TryGetLastClaimedMilestone();
}

void TriviaMainScreenController::SetBigReward() {
  const Milestone next = Milestones().TryGetNextMilestoneToClaim();
  const bool hasBigIcon = next && next->IconBig;
  ShowWheel(!hasBigIcon);
  if (!hasBigIcon) return;
  if (std::exchange(_bigIconMilestone, next) != next) _bigIconAsset->Init(next->IconBig);
  _bigIconLockController->SetLocked(IsNextMilestoneLocked());
}

void TriviaMainScreenController::ShowWheel(bool show) {
  _spinningWheelController->Host().SetActive(show && _theme);
  _bigIconAsset->Transform().Parent()->Host().SetActive(!show);  // with its lock and its ground
}

bool TriviaMainScreenController::HasClaimToFinish() const {
  return Milestones().HasPendingMilestoneToClaim() || (Milestones().LastMilestone() > 0 && Milestones().IsCompleted());
}

void TriviaMainScreenController::TryClaimCurrentMilestone() {
  _isBusy = HasClaimToFinish();
  const Milestone pending = Milestones().TryGetMilestonePendingClaim();
  if (pending) {
    _spinButton->SetActive(false);
    SetBigReward();
    Milestones().TryClaimNextMilestone();
    _trackingManager->TrackMilestoneClaimed(*pending);
  }
  StartCoroutine(WaitAndDoProgress(pending));
}

Engine::Routine TriviaMainScreenController::WaitAndDoProgress(Milestone claimed) {
  constexpr float kPause = 0.5f;
  const bool isClaiming = _isBusy;
  co_yield Engine::Routine::Seconds{kPause};
  if (_isBusy && !isClaiming) co_return;  // the player has gone on to something else
  _featureMilestonesBarController->PlayTo(Milestones().MilestonePoints(),
                                          Engine::Tied(this,
                                                       [this, claimed, isClaiming] {
                                                         if (isClaiming || !_isBusy) OnBarFilled(claimed);
                                                       }),
                                          claimed);
}

void TriviaMainScreenController::OnBarFilled(const Milestone& claimed) {
  UpdateMilestoneText();
  if (!claimed) return OnRewardsAnimFinished();
  const Engine::Action showReward = Engine::Tied(this, [this, claimed] {
    RewardInstantPopupController::Open(claimed->Reward(),
                                       Method<&TriviaMainScreenController::OnRewardsAnimFinished>(this));
  });
  // The first prize of a cycle has no lock to open.
  const bool wasLocked = claimed->IconBig && claimed != Milestones().Milestones.front();
  wasLocked ? _bigIconLockController->PlayUnlock(showReward) : showReward();
}

void TriviaMainScreenController::OnRewardsAnimFinished() {
  _isBusy = false;
  if (Milestones().LastMilestone() > 0 && Milestones().IsCompleted()) {
    _bucketManager->ResetMilestones();
    _trackingManager->TrackContentCompleted();
    _featureMilestonesBarController->Init(Milestones());
  }
  Milestones().HasPendingMilestoneToClaim() ? TryClaimCurrentMilestone() : UpdateState();
}

void TriviaMainScreenController::SpinButtonOnClick() {
  if (_isBusy || !HasTickets()) return;
  _isBusy = true;
  _spinButton->SetActive(false);
  _tapToSkipBkg->SetActive(true);
  _spinningWheelController->Spin(SpinningWheelSection::Trivia);
  if (const Milestone current = Milestones().GetCurrentMilestone()) _trackingManager->TrackWheelSpin(*current);
}

void TriviaMainScreenController::TapToSkipSpin() {
  _spinningWheelController->OnTapToSkipWheelAnimation();
}

void TriviaMainScreenController::OnWheelRewardsClaimed() {
  _isBusy = false;
  UpdateState();
  Milestones().PointsUpdate();
}

void TriviaMainScreenController::OnQuestionsPressed() {
  if (_isBusy) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  const auto handlers = std::make_shared<TriviaModeHandlers>();
  if (handlers->Round().Questions.empty()) return;

  _isBusy = _playingBoard = true;
  Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  screens.Hide(&Screen(), true, false);  // the board shows it again when it closes
  screens.PushAndShow(_boardScreen.Get(), true, [handlers](UIScreen& board) {
    board.Host().GetComponent<BoardSceneController>()->Init<TriviaBoardController>(handlers, 0);
  });
}

void TriviaMainScreenController::OnInfoPressed() {
  if (std::exchange(_isBusy, true)) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  FeatureTutorialController::SpawnPopup(_bucketManager->Config().FeatureTutorialModel);
}

void TriviaMainScreenController::Close() {
  if (std::exchange(_isBusy, true)) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
  HomeScreenLoader::OpenHome();
}

}  // namespace Zelkin
