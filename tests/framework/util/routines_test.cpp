/*
 * Checks delayed actions, scene loading and the runners that drive routines. The first tests use a
 * runner that lives in the scene and advances with the engine's frames. The last one steps an
 * UpdateCoroutineRunner by hand and compares it with a runner that does not wait at all. Counters
 * and a text log show when a routine went on, and whether it did so after being stopped.
 */
#include "framework/extras/update/scene_loading.h"
#include "framework/extras/update/update_coroutine_runner.h"
#include "framework/util/update/enjin_update_runner.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

struct RoutinesTest : Testing::EngineTest {
  EnjinUpdateRunner& Runner = Engine::SceneObject::New("Services").AddComponent<EnjinUpdateRunner>();
};

TEST_F(RoutinesTest, DelayedActionsRunOnceWhenTheirTimeHasCome) {
  // At half speed a scaled second takes twice the frames, 120 instead of 60, which tells the two
  // kinds of delay apart.
  Engine::Time::SetScale(0.5f);
  const struct {
    Engine::Routine (*Delay)(ICoroutineRunner&, Engine::Action, float);
    float Time;
    int Frames;
    const char* Warning;
  } cases[] = {
      {&ActionDelayerWithRealSeconds, 1, 60, nullptr},
      {&ActionDelayerWithScaledTime, 1, 120, nullptr},
      {&ActionDelayerWithRealSeconds, 0, 1, nullptr},
      {&ActionDelayerWithScaledTime, -1, 1, "Trying to execute a 'Delayed Action With Scaled Time' with negative time"},
      {&ActionDelayerWithRealSeconds, -1, 1,
       "Trying to execute a 'Delayed Action With Real Seconds Time' with negative time"},
  };
  for (const auto& one : cases) {
    int calls = 0;
    one.Delay(
        Runner, [&] { ++calls; }, one.Time);
    // The action must not have run one frame before its time. Two more frames then allow one of
    // slack and would also show a second call. With zero or negative time, no frame passes before
    // the first check, so the action does not run inside the call itself.
    Frames(one.Frames - 1);
    EXPECT_EQ(calls, 0);
    Frames(2);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(TakeProblems(), one.Warning ? std::vector<std::string>{one.Warning} : std::vector<std::string>());
  }
  // A null action gives no routine, only a warning, whereas a negative time warns and still runs
  // the action.
  EXPECT_EQ(ActionDelayerWithRealSeconds(Runner, nullptr, 1), nullptr);
  EXPECT_EQ(TakeProblems(),
            std::vector<std::string>{"Trying to execute a null action for 'Delayed Action With Real Seconds Time'"});
}

TEST_F(RoutinesTest, TheRunnerStopsRoutinesAndMayBeGoneAlready) {
  int calls = 0;
  const Engine::Routine stopped = Runner.StartCoroutine(DelayOneFrame([&] { ++calls; }));
  Runner.StopCoroutine(stopped);
  Runner.StopCoroutine(nullptr);
  EXPECT_EQ(Runner.StartCoroutine(nullptr), nullptr);
  // Sharing keeps the component's memory alive after its host is destroyed, so calling
  // StopCoroutine on it stays valid. The routine it was running never goes on.
  const auto kept = Engine::Share(&Runner);
  const Engine::Routine left = Runner.StartCoroutine(DelayOneFrame([&] { ++calls; }));
  Engine::DestroyNow(&Runner.Host());
  Runner.StopCoroutine(left);
  Frames(2);
  EXPECT_EQ(calls, 0);
}

TEST_F(RoutinesTest, ScenesLoadWithACallWhenDoneOrInEveryFrame) {
  Content("scenes/level.json", "{}");
  std::vector<bool> plain, progress;
  LoadSceneAsync(Runner, "level", Engine::LoadSceneMode::Additive, [&](auto& op) { plain.push_back(op.IsDone()); });
  Frames(5);
  EXPECT_EQ(plain, std::vector{true});
  LoadSceneAsyncProgress(Runner, "level", Engine::LoadSceneMode::Additive,
                         [&](auto& op) { progress.push_back(op.IsDone()); });
  Frames(5);
  // The callback comes at least once before loading is done and exactly once after, as the last
  // call.
  ASSERT_GE(progress.size(), 2u);
  EXPECT_EQ(std::count(progress.begin(), progress.end(), true), 1);
  EXPECT_TRUE(progress.back());
}

Engine::Routine Write(std::string* log, std::string text, Engine::Routine::Wait wait) {
  *log += text + "(";
  co_yield wait;
  *log += text + ")";
}

TEST_F(RoutinesTest, RoutinesCanRunWithoutTheEngine) {
  using Engine::Routine;
  UpdateCoroutineRunner runner;
  std::string log;
  const Routine inner = Write(&log, "i", Routine::NextFrame{});
  // Starting runs nothing yet. The first update writes "o(", the second enters the nested routine
  // with "i(", and the third ends it and resumes the outer one.
  runner.StartCoroutine(Write(&log, "o", inner));
  EXPECT_EQ(log, "");
  runner.Update();
  runner.Update();
  EXPECT_EQ(log, "o(i(");
  runner.Update();
  EXPECT_EQ(std::exchange(log, ""), "o(i(i)o)") << "it goes on in the update in which the nested one ends";

  const Routine stopped = Write(&log, "i", Routine::NextFrame{});
  runner.StartCoroutine(Write(&log, "o", stopped));
  runner.Update();
  runner.Update();
  runner.StopCoroutine(stopped);
  // This runner cannot wait for seconds, so Update throws once "x(" is written. The routine stays
  // in the runner all the same, and a later update writes "x)".
  runner.StartCoroutine(Write(&log, "x", Routine::Seconds{1}));
  try {
    runner.Update();
    ADD_FAILURE();
  } catch (const InvalidYieldStatementException& exception) {
    EXPECT_STREQ(exception.what(), "[UpdateCoroutineRunner] Cannot process this yield command: Seconds");
  }
  runner.Update();
  runner.Update();
  EXPECT_EQ(std::exchange(log, ""), "o(i(x(x)") << "who waits for a stopped one never goes on";

  ImmediateCoroutineRunner().StartCoroutine(Write(&log, "a", Routine::Seconds{100}));
  EXPECT_EQ(log, "a(a)");
}

}  // namespace
}  // namespace Veltrane
