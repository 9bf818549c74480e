/*
 * Checks a queue ordered by priority and the two kinds of event built on it, one for plain
 * functions and one for routines. Higher priorities come first, and the queue gives equal ones in
 * the order they were added. Handlers may change the queue while it is being walked, so much here
 * settles which changes the running walk still sees. A failing handler does not stop the others;
 * its error is reported instead. The routine tests step by hand or use a runner that finishes at
 * once, so their order does not depend on frames.
 */
#include "framework/extras/update/update_coroutine_runner.h"
#include "framework/util/priority/priority_action.h"
#include "framework/util/priority/priority_coroutine_action.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using PriorityTest = Testing::EngineTest;

template <class Queue>
std::string All(const Queue& queue) {
  std::string all;
  for (const auto& value : queue) all += value;
  return all;
}

TEST_F(PriorityTest, AQueueGivesHigherPrioritiesFirstAndTheOldestOfEach) {
  enum class Urgency { Low, Normal, High };
  PriorityQueue<Urgency, std::string> queue;
  queue.Add(Urgency::Normal, "c");
  queue.Add(Urgency::High, "a");
  queue.Add("d");
  queue.Add(Urgency::High, "b");
  EXPECT_EQ(All(queue), "abcd");
  const auto copy = queue.Clone();
  std::string taken;
  while (queue.Count()) taken += queue.Remove();
  EXPECT_EQ(taken, "abcd");
  // An empty queue gives a default value instead of failing.
  EXPECT_EQ(queue.Remove(), "");
  EXPECT_EQ(All(*copy), "abcd");

  // A positive result puts the first argument ahead. For 1 and 2 this gives 2 - 1 = 1, so the
  // lower priority comes first.
  PriorityQueue<int, std::string> lowestFirst([](int x, int y) { return y - x; });
  lowestFirst.Add(2, "b");
  lowestFirst.Add(1, "a");
  EXPECT_EQ(All(lowestFirst), "ab");
}

TEST_F(PriorityTest, RemovingTakesTheFirstEqualValueOfEveryPriority) {
  PriorityQueue<int, std::string> queue;
  for (int priority : {5, 5, 0}) queue.Add(priority, "x");
  // One call takes one value from each priority: of three, the first 5 and the 0 go, and the
  // second 5 is left for the next call.
  EXPECT_TRUE(queue.Remove("x"));
  EXPECT_EQ(queue.Count(), 1);
  EXPECT_TRUE(queue.Remove("x"));
  EXPECT_FALSE(queue.Remove("x"));
  int levels = 0;
  for (const auto& level : queue.GetPriorityEnumerator()) levels += level.Priority == 5 || level.Priority == 0;
  EXPECT_EQ(levels, 2) << "emptied priorities stay";
}

TEST_F(PriorityTest, AWalkSeesChangesOfPrioritiesYetToCome) {
  PriorityQueue<int, std::string> queue;
  for (int priority : {3, 2, 1}) queue.Add(priority, std::to_string(priority));
  std::string seen;
  for (const std::string& value : queue) {
    seen += value;
    if (value == "3") {
      // The walk has already taken its values for priority 3 and is past 4, so neither addition is
      // seen. Priority 1 is still to come, so it gains "yes", and "2" is gone before its turn.
      queue.Add(3, "no");
      queue.Add(4, "no");
      queue.Add(0, "no");
      queue.Add(1, "yes");
      queue.Remove("2");
    }
    // Clearing does not take "yes" from the walk, because the values of a priority are copied once
    // it is reached.
    if (value == "1") queue.Clear();
  }
  EXPECT_EQ(seen, "31yes");
}

struct Subscriber : Engine::Object {
  void OnLoaded() { Log += "loaded;"; }
  void OnSource(std::string source) { Log += source; }
  std::string Log;
};

TEST_F(PriorityTest, ActionsRunByPriorityAndFailuresAreReportedAtTheEnd) {
  using Engine::Method;
  PriorityAction<> loaded;
  auto& handler = loaded.QueueHandler();
  std::string log;
  // The name is captured by value because the parameter is gone when the handler runs; the log
  // outlives the run and can be a reference.
  const auto add = [&](int priority, std::string name) { handler.Add(priority, [&log, name] { log += name; }); };
  add(-100, "d");
  handler.Add([&] {
    log += "b";
    throw std::runtime_error("first");
  });
  add(100, "a");
  // While priority 0 runs, an addition to it waits for another run, but one to -100 is still
  // reached. The error comes after both additions and takes nothing back.
  handler.Add([&] {
    log += "c";
    add(0, "no");
    add(-100, "e");
    throw std::runtime_error("second");
  });
  handler.Add(nullptr);
  loaded.Run();
  EXPECT_EQ(log, "abcde");
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"runtime_error: first", "runtime_error: second"}));

  PriorityAction<int, std::string> source;
  const auto subscriber = std::make_shared<Subscriber>();
  source.QueueHandler().Add(Method<&Subscriber::OnSource>(subscriber.get()));
  source.QueueHandler().Add(5, Method<&Subscriber::OnSource>(subscriber.get()));
  // The copy has its own list of handlers. Removing the subscriber from the source clears it from
  // both priorities there, while the copy still calls it twice.
  PriorityAction<int, std::string> copy = source;
  source.Run("link;");
  source.QueueHandler().Remove(Method<&Subscriber::OnSource>(subscriber.get()));
  source.Run("no");
  EXPECT_EQ(std::exchange(subscriber->Log, ""), "link;link;");
  copy.Run("copy;");
  EXPECT_EQ(subscriber->Log, "copy;copy;");
}

/// Writes its name at every step.
Engine::Routine Steps(std::string* log, std::string name, int count) {
  // A routine of count steps yields count - 1 times, so with 1 it ends in its first step without
  // waiting.
  for (int step = 1; step < count; ++step) {
    *log += name;
    co_yield Engine::Routine::Seconds{100};  // not looked at
  }
  *log += name;
}
Engine::Routine FailSecond() {
  co_yield Engine::Routine::NextFrame{};
  throw std::runtime_error("step");
}

TEST_F(PriorityTest, RoutinesOfAPriorityRunSideBySideAndTheNextOneWaits) {
  std::string log;
  PriorityCoroutineAction<> action(nullptr);
  auto& handler = action.QueueHandler();
  handler.Add(10, [&] { return Steps(&log, "a", 3); });
  handler.Add(10, [&] {
    handler.Add(5, [&] { return Steps(&log, "new", 1); });
    return Steps(&log, "b", 1);
  });
  handler.Add(10, [&] { return FailSecond(); });
  // This fails while the routine is being made, FailSecond while it is running. Both are counted
  // and reported, and the rest of the priority goes on.
  handler.Add(10, []() -> Engine::Routine { throw std::runtime_error("factory"); });
  handler.Add(7, nullptr);  // takes no frame
  handler.Add(5, [&] { return Steps(&log, "c", 1); });
  handler.Add(0, [] { return Engine::Routine(); });  // takes one
  int failures = 0;
  action.ExceptionThrown += [&](std::exception_ptr) { ++failures; };

  Engine::Routine run = action.RunCoroutine();
  std::vector<std::string> steps;
  while (run.MoveNext()) steps.push_back(std::exchange(log, ""));
  // Routines of one priority are stepped from the last added to the first, hence "ba" and "newc".
  // Priority 10 lasts three steps because "a" has three. "new" was added while 10 was starting, in
  // time for 5. The empty string is the step of the empty routine at 0.
  EXPECT_EQ(steps, (std::vector<std::string>{"ba", "a", "a", "newc", ""}));
  EXPECT_EQ(failures, 2);
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"runtime_error: factory", "runtime_error: step"}));
  // RunCoroutine leaves the stepping to the caller, but Run needs a runner, and this action was
  // given null.
  EXPECT_THROW(action.Run(), std::logic_error);
}

TEST_F(PriorityTest, DefaultRoutinesComeAtEveryPriority) {
  std::string log;
  ImmediateCoroutineRunner runner;
  PriorityCoroutineAction<> action(&runner);
  const PriorityCoroutineAction<>::DefaultAction each = [&](int priority) {
    return Steps(&log, std::to_string(priority), 1);
  };
  // Adding the same default again has no effect: it runs once per priority, ahead of the "x"
  // there, and one Remove is enough to end it.
  action.Add(each);
  action.Add(each);
  for (int priority : {0, 5}) action.QueueHandler().Add(priority, [&] { return Steps(&log, "x", 1); });
  action.Run();
  EXPECT_EQ(std::exchange(log, ""), "5x0x");
  action.Remove(each);
  action.Run();
  EXPECT_EQ(log, "xx");
}

}  // namespace
}  // namespace Veltrane
