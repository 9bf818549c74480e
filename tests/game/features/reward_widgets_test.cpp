/*
 * Drives the progress bars and the instant reward popup through real scenes and simulated time.
 * The bar tests build a small canvas from JSON, wire one bar component to a slider and a label,
 * and compare what the label and slider show after Init and after animated changes. The popup test
 * runs on a loaded game and watches the screen stack and the closing callback.
 */
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"
#include "framework/economy/models/reward.h"
#include "game/features/progress/milestone_progress_bar.h"
#include "game/features/progress/progress_bar.h"
#include "game/features/rewards/reward_instant_popup_controller.h"
#include "tests/support/game/game_test.h"
#include "tests/support/ui_test.h"

namespace Zelkin {
namespace {

class ProgressBarsTest : public Testing::UiTest {
 protected:
  template <class Bar>
  Bar& ShowBar(const std::string& fields) {
    // The component's type name becomes its key in the JSON, so one layout serves any bar type
    // whose progress fields have these names. The extra fields follow a comma, so they must not be
    // empty.
    const std::string name(Engine::Type::Of<Bar>().ShortName());
    Show(
        R"({ "/Bar": { "rect": "center 100x40", "Slider": {}, "/Count": { "Text": {} }, "/Fill": {}, "/Full": { "CanvasGroup": {} },
      "/Marks": {}, "/Mark": { "rect": "center 4", "active": false },
      ")" +
        name + R"(": { "progressBar": "@Slider", "progressBarText": "@Count", )" + fields + "} } }");
    return Find<Bar>("Bar");
  }
  std::string Shown() {
    return Engine::Format("{0} at {1:0.00}", Find<Engine::Label>("Bar/Count").Text(),
                          Find<Engine::Slider>("Bar").Value());
  }
};

TEST_F(ProgressBarsTest, ABarWithSeparatorsCountsUpAndChangesItsLookWhenFull) {
  auto& bar = ShowBar<ProgressBarWithSeparators>(
      R"("barSeparator": "@Mark", "separatorsContainer": "@Marks", "fillArea": "@Fill", "completedBar": "@Full")");
  bar.Init(2, 10, 4, 8);
  EXPECT_EQ(Shown(), "2 / 10 at 0.00");
  std::vector<float> marks;
  // Seven marks cut the 100 wide bar into eight steps of 12.5. They land on whole units, with
  // halves going to the even neighbour: -37.5 becomes -38 and -12.5 becomes -12.
  for (const auto& mark : Find("Bar/Marks").Transform().Children()) marks.push_back(mark->LocalPosition().X);
  EXPECT_EQ(marks, (std::vector<float>{-38, -25, -12, 0, 12, 25, 38}));

  int finished = 0;
  bar.SetValueAnimated(
      2, [&] { ++finished; }, 1);
  bar.SetValueAnimated(
      99, [&] { ++finished; }, 1);
  // At 0.9 of the second animation's one second, just the first callback has run. At 1.1 both
  // have, and the target of 99 is held at the goal of 10.
  Pass(0.9);
  EXPECT_EQ(finished, 1);
  Pass(0.2);
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(Shown(), "10 / 10 at 1.00");
  EXPECT_TRUE(Find("Bar/Full").IsActive() && !Find("Bar/Fill").IsActive());

  // With a goal of zero the bar counts as full instead of dividing by zero.
  bar.Init(0, 0, 0, 1);
  EXPECT_EQ(Shown(), "0 / 0 at 1.00");
}

TEST_F(ProgressBarsTest, AFullBarShowsItsRewardAndWaitsForTheTemplate) {
  auto& bar = ShowBar<ProgressBarWithReward>(R"("rewardGroup": "@Full")");
  bar.InitWithoutGivingReward(1, 3);
  bool isFinished = false;
  bar.SetValueAnimated(
      3, [&] { isFinished = true; }, 0.1f, true);
  Pass(1);
  EXPECT_EQ(Find<Engine::CanvasGroup>("Bar/Full").Alpha, 1);
  // The reward is in full view, but the callback is held back until OnRewardAnimationFinished is
  // called.
  EXPECT_FALSE(isFinished);
  bar.OnRewardAnimationFinished();
  EXPECT_TRUE(isFinished);

  bool isBack = false;
  bar.ShowProgressBar([&] { isBack = true; });
  Pass(0.7);
  EXPECT_TRUE(isBack);
  EXPECT_EQ(Find<Engine::CanvasGroup>("Bar/Full").Alpha, 0);
}

TEST_F(ProgressBarsTest, MilestonesFillEvenlyBetweenTheirMarkers) {
  auto& bar = ShowBar<MilestoneProgressBar>(R"("container": "@Marks")");
  // The bar spans -50 to 50, so the markers sit at 0.2, 0.5 and 1. The value 15 is halfway from 10
  // to 20 and so halfway from 0.2 to 0.5, which is 0.35; 5 is halfway to the first marker, 0.1.
  for (const auto& [value, shown] :
       {std::pair{15, "15 / 40 at 0.35"}, {30, "30 / 40 at 0.75"}, {50, "40 / 40 at 1.00"}, {5, "5 / 40 at 0.10"}}) {
    bar.Init(value, {10, 20, 40}, {-30, 0, 50});
    EXPECT_EQ(Shown(), shown);
  }
  bar.SetValueAnimated(30, nullptr, 0.5f);
  Pass(0.6);
  EXPECT_EQ(Shown(), "30 / 40 at 0.75");
}

using RewardPopupTest = Testing::GameTest;

TEST_F(RewardPopupTest, ItClosesByItselfAndSaysSoOnce) {
  using Veltrane::CurrencySetReward;
  Load();
  Settle();
  const std::string before = Stack();
  const auto three =
      std::make_shared<CurrencySetReward>(Veltrane::CurrencySet{{"gold", 1500}, {"hint", 2}, {"unknown", 1}});
  // An empty reward and a null one have nothing to show, yet their callback must still run once,
  // within the first second. The filled one is still open then and closes by itself later.
  for (const auto& reward : {three, std::make_shared<CurrencySetReward>(), std::shared_ptr<CurrencySetReward>()}) {
    int closed = 0;
    RewardInstantPopupController::Open(reward, [&] { ++closed; });
    Pass(1);
    EXPECT_EQ(closed, reward == three ? 0 : 1);
    if (reward == three) KeepAtAllSizes("reward_popup");
    Pass(1.7);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(Stack(), before);
  }
}

}  // namespace
}  // namespace Zelkin
