/*
 * Drives clocks, timers, scheduled actions and joined callbacks with hand-picked time steps, so
 * that each result can be worked out on paper. The scheduler and the updaters get elapsed time as
 * arguments, while a timer reads a clock: the one it was given, or the engine's if it was given
 * none.
 */
#include <cmath>

#include "framework/extras/update/action_updater.h"
#include "framework/extras/update/scheduled_action.h"
#include "framework/extras/update/timer.h"
#include "framework/util/update/time/step_callback.h"
#include "framework/util/update/update_scheduler.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using TimeTest = Testing::EngineTest;

TEST_F(TimeTest, ATimerFollowsItsClock) {
  GameTime time;
  // At half scale three steps of 0.1 add up to 0.15 scaled and 0.3 unscaled seconds, while
  // DeltaTime reports the 0.1 as it was passed in.
  time.SetScale(0.5f);
  for (int i = 0; i < 3; ++i) time.Update(0.1f);
  EXPECT_FLOAT_EQ(time.Time(), 0.15f);
  EXPECT_FLOAT_EQ(time.UnscaledTime(), 0.3f);
  EXPECT_EQ(time.DeltaTime(), 0.1f);
  EXPECT_EQ(time.FrameCount(), 3);

  time.Now = {.Time = 10};
  Timer timer(&time);
  // A timer that was not yet told to wait counts as finished; after Reset it is neither finished
  // nor waiting.
  EXPECT_TRUE(timer.IsFinished());
  timer.Wait(2);
  time.Update(1);
  EXPECT_TRUE(timer.IsWaiting());
  EXPECT_EQ(timer.Delta(), 1);
  // 1 of 2 seconds gives 0.5; after 3 of 2 the share is held at 1.
  EXPECT_EQ(timer.DeltaNormalized(), 0.5f);
  time.Update(2);
  EXPECT_TRUE(timer.IsFinished());
  EXPECT_EQ(timer.DeltaNormalized(), 1);
  timer.Cancel();
  timer.Reset();
  EXPECT_FALSE(timer.IsFinished() || timer.IsWaiting());

  Timer onEngine;
  onEngine.IgnoreTimeScale = true;
  // With the scale at 0 scaled time stands still, so this timer can finish by unscaled time alone.
  Engine::Time::SetScale(0);
  onEngine.Wait(1);
  EXPECT_TRUE(onEngine.IsWaiting());
  Pass(1.1);
  EXPECT_TRUE(onEngine.IsFinished());
}

struct Counter : Engine::Object {
  void Count() { ++Calls; }
  int Calls = 0;
};

TEST_F(TimeTest, AScheduledActionRunsAsOftenAsItWasTold) {
  UpdateScheduler scheduler;
  const auto counter = std::make_shared<Counter>();
  // The 3 is the number of calls in one run. After them the action leaves the scheduler by itself,
  // so five seconds at an interval of 1 give three calls and not five.
  const auto action = std::make_shared<ScheduledAction>(&scheduler, Engine::Method<&Counter::Count>(counter.get()), 3);
  IUpdateable* element = action.get();
  for (int run = 1; run <= 2; ++run) {
    // Starting again renews the count, hence 3 calls after the first run and 6 after the second.
    action->Start(1);
    for (int second = 0; second < 5; ++second) scheduler.Update(0, 1);
    EXPECT_EQ(counter->Calls, 3 * run);
    EXPECT_FALSE(scheduler.Contains(element));
  }
  // An interval of 0 is due in the next pass, which makes one call: 6 + 1 = 7.
  action->Start(0, UpdateableTimeMode::RealTime);
  scheduler.Update(0, 1);
  EXPECT_EQ(counter->Calls, 7);
}

TEST_F(TimeTest, AnActionDisposedDuringAPassIsNotCalledInIt) {
  UpdateScheduler scheduler;
  const auto counter = std::make_shared<Counter>();
  std::shared_ptr<ScheduledAction> first, second;
  const std::string text = "a closure that owns something";
  // The closure owns a copy of the text and disposes of its own action before reading it, so it
  // has to outlive its running call. The sum of 10 shows three things: the text was still there
  // (else 100), the second action was skipped in the same pass (else 11), and the next pass called
  // neither (else 20).
  first = std::make_shared<ScheduledAction>(&scheduler, [&, text] {
    first->Dispose();
    second->Dispose();
    counter->Calls += text.empty() ? 100 : 10;
  });
  second = std::make_shared<ScheduledAction>(&scheduler, Engine::Method<&Counter::Count>(counter.get()), 1);
  first->Start();
  second->Start();
  scheduler.Update(0, 1);
  scheduler.Update(0, 1);
  EXPECT_EQ(counter->Calls, 10);
  EXPECT_THROW(second->Start(), std::logic_error);
}

TEST_F(TimeTest, AnActionMayBeDroppedInItsOwnCall) {
  UpdateScheduler scheduler;
  std::shared_ptr<ScheduledAction> action;
  // The closure releases the owning pointer while the action is still running, so the pass has to
  // get to its end without it.
  action = std::make_shared<ScheduledAction>(
      &scheduler, [&] { action = nullptr; }, 1);
  action->Start();
  scheduler.Update(0, 1);
  EXPECT_EQ(action, nullptr);
}

TEST_F(TimeTest, AnActionUpdaterKeepsItsPeriodAndSpreadsTheFirstCalls) {
  std::vector<float> calls;
  ActionUpdater updater([&](float period) { calls.push_back(period); }, 1, 0);
  std::vector<std::size_t> counts;
  // With a first delay of 0 the 3.5 seconds owe four calls, at 0, 1, 2 and 3. Each Update makes
  // one at most, so the tiny steps work off the backlog. The callback gets the period, not the
  // elapsed time.
  for (float dt : {3.5f, 0.01f, 0.01f, 0.01f, 0.01f}) {
    updater.Update(dt);
    counts.push_back(calls.size());
  }
  EXPECT_EQ(counts, (std::vector<std::size_t>{1, 2, 3, 4, 4}));
  EXPECT_EQ(calls, std::vector(4, 1.0f));

  std::vector<ActionUpdater> many;
  calls.clear();
  // Without a given delay the first calls are spread over the first period: after half of it some
  // updaters have called but not all, after the whole of it there are 100 calls.
  for (int i = 0; i < 100; ++i) many.emplace_back([&](float period) { calls.push_back(period); }, 1.0f);
  for (auto& one : many) one.Update(0.5f);
  EXPECT_TRUE(calls.size() > 10 && calls.size() < 90) << calls.size();
  for (auto& one : many) one.Update(0.5f);
  EXPECT_EQ(calls.size(), 100u);
}

TEST_F(TimeTest, StepsAreJoinedIntoOneCall) {
  int calls = 0;
  StepCallbackBuilder steps([&] { ++calls; });
  const Engine::Action one = steps.Add(), other = steps.Add();
  one();
  // The callback needs both Ready and the end of each step, and once Ready was called no step can
  // be added.
  steps.Ready();
  EXPECT_EQ(calls, 0);
  EXPECT_THROW(steps.Add(), std::logic_error);
  other();
  // Repeating a finished step counts for nothing.
  other();
  EXPECT_EQ(calls, 1);
  // Without steps Ready itself makes the call.
  StepCallbackBuilder([&] { ++calls; }).Ready();
  EXPECT_EQ(calls, 2);
}

}  // namespace
}  // namespace Veltrane
