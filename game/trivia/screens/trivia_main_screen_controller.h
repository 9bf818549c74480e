#pragma once

#include <vector>

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/features/milestones/feature_milestone_data.h"
#include "game/features/prizewheel/spinning_wheel_theme.h"

namespace Engine {
class TimelineDirector;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

class DownloadableUiAssetController;
class FeatureMilestonesBarController;
class FeatureMilestonesManager;
class LockController;
class SpinningWheelController;
class TriviaBucketManager;
class TriviaTrackingManager;
class UIGrayscaleController;

/// The home of the trivia event: the track of milestones, the next big prize or the wheel, and the way into a round.
/// It waits hidden under the board, and claims what a round has reached when it is shown again.
class TriviaMainScreenController final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  enum class ScreenState { Undefined = 0, Preview = 1, NoSpin = 2, Spin = 3, Completed = 4 };
  struct TimelineState {
    static void Describe(Engine::TypeBuilder<TimelineState>& type);
    ScreenState State = ScreenState::Undefined;
    Engine::Ref<Engine::TimelineDirector> Director;
  };

  static void Describe(Engine::TypeBuilder<TriviaMainScreenController>& type);
  static Veltrane::UIScreen* LoadPrefab() { return Veltrane::UIScreen::Load("Trivia/TriviaMainScreen"); }

  /// After TriviaBucketManager::CheckNewPlayer.
  void Init();
  /// The player holds the ticket of the wheel that is shown.
  bool HasTickets() const;
  /// During the claims, a spin and a round the buttons do nothing; in the first two they are not shown either.
  bool IsBusy() const;
  bool OnBackKey() override;

 protected:
  void OnUpdate() override;

 private:
  void OnScreenShow(Veltrane::UIScreen&);
  void OnScreenShown(Veltrane::UIScreen&);
  Engine::Routine PlayInterstitial();
  void OnTutorialPopupShown(Veltrane::UIScreen& screen);
  void OnTutorialPopupHide(Veltrane::UIScreen& screen);

  /// Starts the claims, unless they are running.
  void CatchUp();
  bool IsClaiming() const { return Engine::Routines::Get().IsRunning(_claims); }
  /// Claims what the player has reached, then shows the next prize or opens the wheel.
  Engine::Routine ClaimAll();
  Engine::Routine ClaimMilestone(Milestone pending);
  Engine::Routine Unlock(Engine::Ref<LockController> lock);
  void BeginNewCycle();

  void SetState(ScreenState state);
  void UpdateTheme();
  void UpdateMilestoneText();
  void SetBigReward();
  void ShowWheel(bool show);
  bool IsNextMilestoneLocked() const;

  void SpinButtonOnClick();
  void TapToSkipSpin();
  void OnWheelRewardsClaimed();
  void OnQuestionsPressed();
  void OnInfoPressed();
  void Close();

  FeatureMilestonesManager& Milestones() const;
  Veltrane::UIScreen& Screen() const;

  Engine::Ref<Engine::SceneObject> _screenContainer, _tapToSkipBkg, _spinButton, _questionsButton, _infoButton;
  Engine::Ref<Veltrane::LocalizedTextMesh> _titleText, _topDesc, _milestoneRemaining;
  Engine::Ref<SpinningWheelController> _spinningWheelController;
  Engine::Ref<FeatureMilestonesBarController> _featureMilestonesBarController;
  Engine::Ref<DownloadableUiAssetController> _bigIconAsset;
  Engine::Ref<LockController> _bigIconLockController;
  Engine::Ref<UIGrayscaleController> _bigIconGrayscaleController;
  Engine::Ref<Veltrane::UIScreen> _boardScreen;
  std::vector<TimelineState> _stateTimelines;

  Engine::Ref<TriviaBucketManager> _bucketManager;
  Engine::Ref<TriviaTrackingManager> _trackingManager;
  ScreenState _currentState = ScreenState::Undefined;
  WheelTheme _theme;
  Milestone _bigIconMilestone;  // whose big icon was loaded last
  Engine::Routine _claims;
  bool _playingBoard = false;
};
void Describe(Engine::EnumBuilder<TriviaMainScreenController::ScreenState>& values);

}  // namespace Zelkin
