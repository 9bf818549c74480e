/*
 * Tests a track of milestones, the bar that shows it, the lock of a prize wheel and the loading
 * blocker, all on a loaded home screen. The manager works directly on the fixture's Progress, so a
 * test sets points there and reads the effect through the manager or the bar. The overlay tests
 * share the fixture under another name and check that a lock returns to a reusable state and that
 * a blocker closes nothing but itself.
 */
#include "engine/files/resources.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/slider.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/json_attr_parser.h"
#include "game/features/milestones/feature_milestones_bar_controller.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/model/player/game_model.h"
#include "game/ui/overlays/loading_blocker_controller.h"
#include "game/ui/overlays/lock_controller.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

class MilestonesTest : public Testing::PlayerTest {
 protected:
  MilestonesTest() {
    Options.Mode = "TRIVIA";
    Load();
    // AddToHome looks up the home column, so the screen must have settled before a test body runs.
    Settle();
  }

  /// Goals 3, 6 and 10, listed out of order; each is its own id and pays as many coins.
  static std::vector<Milestone> Track() {
    Veltrane::AttrList entries;
    for (const int goal : {10, 3, 6}) {
      const std::string base = R"("rotation": [0, 0, 0], "rect": [0, 0, 92, 92])";
      // Format turns doubled braces into single ones. The last argument is the marker's place on
      // the bar: goal 3 gives 3 / 10.0 = 0.3, so its background reaches from 0 to 0.3 and its tick
      // is centred at 0.3.
      entries.Add(Veltrane::JsonAttrParser::SimpleParse(Engine::Format(
          R"({{"id": {0}, "goal": {0}, "reward": {{"gold": {0}}}, "icon": {{{1}, "texture": "prize_gift"}},
               "background_ui": {{{1}, "anchor": [0, 0, {2}, 1], "offset": [0, 0, 0, 0]}},
               "completed_ui": {{{1}, "anchor": [{2}, 0.5, {2}, 0.5], "offset": [-62, -62, 62, 62], "pivot": [0.5, 0.5]}}}})",
          goal, base, goal / 10.0)));
    }
    return FeatureMilestoneDataCollection(entries).GetMilestones({10, 3, 6});
  }

  template <class Controller>
  Controller& AddToHome(const std::string& path) {
    const auto source = Engine::Resources::Get().Load<Engine::SceneObject>(path);
    return Engine::Instantiate(*source->GetComponent<Controller>(), &Find("home/Column").Transform());
  }

  // The managers keep using this object after construction, so it has to outlive them.
  FeatureMilestoneStorageData Progress;
};

TEST_F(MilestonesTest, GoalsAreClaimedOnceEachLowestFirst) {
  FeatureMilestonesManager track("trivia", Track(), Progress);
  const std::int64_t coins = Model().Currency["gold"];
  EXPECT_FALSE(track.TryClaimNextMilestone());
  // Seven points pass goals 3 and 6 and leave 10 - 7 = 3 to the last.
  for (int point = 0; point < 7; ++point) track.IncreaseMilestoneCount();

  std::string claims;
  const auto note = [&](const Milestone& milestone) { claims += Engine::Format("{0} ", milestone->Goal); };
  while (track.TryClaimNextMilestone(note)) continue;
  EXPECT_EQ(claims, "3 6 ");
  EXPECT_EQ(track.GetPointsToNextMilestone(), 3);
  EXPECT_FALSE(track.IsCompleted());

  // Points may exceed the last goal: 10 - 12 = -2 is reported as it is, not cut to zero.
  Progress.MilestonePoints = 12;
  EXPECT_TRUE(track.TryClaimNextMilestone());
  EXPECT_TRUE(track.IsCompleted());
  EXPECT_EQ(track.GetPointsToNextMilestone(), -2);
  EXPECT_EQ(Model().Currency["gold"], coins + 19);
  EXPECT_TRUE(track.GetCurrentMilestone()->AreAllAssetsDownloaded());
}

TEST_F(MilestonesTest, TheBarFillsUpToItsMarkersAndTicksOffWhatIsClaimed) {
  Progress = {.MilestoneGoalClaimed = 3, .Level = 5, .MilestonePoints = 5};
  FeatureMilestonesManager track("trivia", Track(), Progress);
  auto& bar = AddToHome<FeatureMilestonesBarController>("milestones/bar");
  const auto ticks = [&] {
    std::string shown;
    for (const auto* marker : bar.Host().GetComponentsInChildren<FeatureMilestoneObjectController>()) {
      const auto& icon = *marker->Transform().Find("Icon")->Host().GetComponent<Engine::Image>();
      if (icon.Sprite && Visibility(icon) > 0) shown += marker->Transform().Find("Done")->Host().IsActive() ? 'x' : '.';
    }
    return shown;
  };
  bar.Init(track);
  // A second Init must replace the markers of the first; otherwise more than three would be
  // counted.
  bar.Init(track);
  EXPECT_EQ(ticks(), "x..");

  bool isDone = false;
  bar.PlayTo(
      6, [&] { isDone = true; }, track.Milestones[1]);
  Await("the bar", [&] { return isDone; });
  EXPECT_EQ(ticks(), "xx.");
  EXPECT_NEAR(bar.Host().GetComponent<Engine::Slider>()->Value(), 0.6, 1e-3);
  KeepPicture("milestones_bar");
}

using OverlaysTest = MilestonesTest;

TEST_F(OverlaysTest, AWheelUnlocksAndCanBeLockedAgain) {
  auto& wheel = AddToHome<SpinningWheelController>("wheel/wheel");
  wheel.Init(Veltrane::Services::Get().Resolve<ISpinningWheelManager>()->Model()->GetTheme(2));
  // The second round starts from what the first unlock left behind, so a lock that stayed faded
  // out or a body that stayed scaled would show.
  for (int round = 0; round < 2; ++round) {
    wheel.SetLocked(true);
    Pass(0.2);
    KeepAtAllSizes("wheel_locked");
    bool isOpen = false;
    wheel.LockController->PlayUnlock([&] { isOpen = true; });
    Await("the lock", [&] { return isOpen; });
    const auto& locked = *wheel.LockController->Host().GetComponentInChildren<Engine::CanvasGroup>(true);
    EXPECT_FALSE(locked.Host().IsActive());
    EXPECT_EQ(locked.Alpha, 1);
    EXPECT_FLOAT_EQ(wheel.Transform().Find("Body")->LocalScale().X, 1);
  }
  KeepPicture("wheel_unlocked");
}

TEST_F(OverlaysTest, ALoadingBlockerClosesByItselfOrWhenFinishedHoweverEarly) {
  const std::string home = Stack();
  LoadingBlockerController::StartLoading(nullptr, 2);
  Pass(1.5);
  KeepAtAllSizes("loading_blocker");
  EXPECT_EQ(Stack(), home + " LoadingBlocker");
  Pass(1);
  EXPECT_EQ(Stack(), home);

  // With a limit of 60, a blocker that is gone after half a second was closed by Finish, here
  // called twice from within its own callback.
  LoadingBlockerController::StartLoading(
      [](LoadingBlockerController& blocker) {
        blocker.Finish();
        blocker.Finish();
      },
      60);
  Pass(0.5);
  EXPECT_EQ(Stack(), home);
}

TEST_F(OverlaysTest, FinishingABlockerThatTheBackKeyRemovesClosesNothingElse) {
  const std::string home = Stack();
  Engine::Action finish;
  LoadingBlockerController::StartLoading(
      [&](LoadingBlockerController& blocker) { finish = Engine::Method<&LoadingBlockerController::Finish>(&blocker); },
      60);
  Settle();
  Type("<Escape>");
  // The key has already taken the blocker away. If Finish closed whatever is on top, either of
  // these two calls would remove the home screen.
  finish();
  Settle();
  finish();
  Settle();
  EXPECT_EQ(Stack(), home);
}

}  // namespace
}  // namespace Zelkin
