/*
 * Steps routines, tasks, clocks and the action queue frame by frame and compares what they left
 * behind. The coroutines are mostly members of Player and write to its Log, Number and OnMain; a
 * test starts them, lets frames pass with Frames and then reads those fields. What another thread
 * completes is taken up in a later frame on the main thread, so tests join or signal that thread
 * before they step. One test runs no engine code of this kind but searches the source tree for
 * await expressions that the compiler gets wrong.
 */
#include <regex>
#include <thread>

#include "engine/files/file.h"
#include "engine/frame/action_queue.h"
#include "engine/frame/clock.h"
#include "engine/frame/routine.h"
#include "engine/frame/task.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

using FrameTest = Testing::EngineTest;

// Its coroutines end with the object, so tests let go of the last shared_ptr to see them cut
// short.
struct Player : Object {
  // The bracket is written before the wait and the word after it, so the log tells a routine that
  // has only started from one that has gone on.
  Routine Wait(Routine::Wait wait, std::string then) {
    Log += "(";
    co_yield wait;
    Log += then;
  }
  Routine Outer() {
    co_yield Wait(Routine::NextFrame{}, "inner ");
    co_yield Wait(Routine::Seconds{0}, "again ");
    Log += "outer";
  }
  Routine Ask(std::shared_ptr<int> times) {
    // Has a name of its own because it captures a shared_ptr, and so has a destructor that must
    // not run twice. It holds at the second asking.
    const auto condition = [times] { return ++*times == 2; };
    co_yield Routine::Until{condition};
    Log += "asked";
  }
  Routine Fail() {
    // Waits first, so that the exception comes out of a later frame and not out of Start.
    co_yield Routine::NextFrame{};
    throw std::runtime_error("lost");
  }
  Routine Catch() {
    try {
      co_yield Fail();
    } catch (const std::exception& error) {
      Log += error.what();
    }
  }
  Task<int> Double(Task<int> number) { co_return 2 * co_await number; }
  Task<> Store(Task<int> number) {
    Number = co_await Double(number);
    // Noted after the await, so it tells which thread went on with the task.
    OnMain = Console::IsMainThread();
  }
  struct Noted {  // a local that notes who frees it
    std::thread::id* FreedOn;
    ~Noted() { *FreedOn = std::this_thread::get_id(); }
  };
  // The local lives in the coroutine's frame across the await, so its destructor runs on whichever
  // thread frees that frame.
  Task<> Hold(Task<int> number, std::thread::id* freedOn) {
    const Noted noted{freedOn};
    co_await number;
  }
  Routine Await(Task<int> number) {
    co_yield number;
    Number = number.Result();
  }
  Routine Nothing() { co_return; }
  // Each inner routine ends without waiting, so the whole loop has to finish within Start, without
  // a frame and without growing the stack with every round.
  Routine Loops(int times) {
    while (times-- > 0) co_yield Nothing();
    Log += "all";
  }
  // Its destructor runs while the routines are being stopped, so the object must still be alive
  // then and the list of routines must bear a new one being added.
  struct Last {  // a local that still needs its object, and starts something
    Player* Self;
    ~Last() {
      Self->Log += "last";
      Routines::Get().Start(Self->Nothing());
    }
  };
  Routine Holds() {
    const Last last{this};
    // Far longer than the test runs, so only a stop ends it.
    co_yield Routine::Seconds{100};
  }
  std::string Log;
  int Number = 0;
  bool OnMain = false;
};

TEST_F(FrameTest, RoutinesWaitAsTheyAsk) {
  // Frames is the number of frames until the routine ends, at 60 a second; 0 stands for the ten of
  // the Until case. At scale 0.5 a frame brings 1/120 of a game second, so Seconds{0.5f} takes 60
  // frames, and RealSeconds takes 60 even at scale 0.
  const struct {
    Routine::Wait Wait;
    double Scale;
    int Frames;
  } cases[] = {
      {Routine::NextFrame{}, 1, 1},      {Routine::Seconds{1}, 1, 60},
      {Routine::Seconds{0.5f}, 0.5, 60}, {Routine::Seconds{0}, 1, 1},
      {Routine::RealSeconds{1}, 0, 60},  {Routine::FixedStep{}, 1.25, 1},  // a frame of game time is longer than a step
      {Routine::EndOfFrame{}, 1, 1},     {Routine::Until{[] { return Time::FrameCount() % 10 == 0; }}, 1, 0},
  };
  for (const auto& one : cases) {
    // Goes on to the next multiple of ten: 3 frames from 7, but a full 10 from 20. The Until
    // condition thus already holds at the start, yet the routine ends ten frames later, because it
    // is first asked in the next frame.
    Frames(10 - Time::FrameCount() % 10);
    Time::SetScale(static_cast<float>(one.Scale));
    auto player = std::make_shared<Player>();
    const Routine routine = Routines::Get().Start(player->Wait(one.Wait, "x"));
    EXPECT_EQ(player->Log, "(") << "runs to its first wait at once";
    int frames = 0;
    // The bound of 100 ends the loop when a routine never does.
    for (; Routines::Get().IsRunning(routine) && frames < 100; ++frames) Frames();
    EXPECT_EQ(player->Log, "(x");
    EXPECT_EQ(frames, one.Frames ? one.Frames : 10) << one.Wait.index();
  }
}

TEST_F(FrameTest, AConditionIsKeptWhileItIsAskedAndNoLonger) {
  auto player = std::make_shared<Player>();
  const auto times = std::make_shared<int>(0);
  Routines::Get().Start(player->Ask(times));
  Frames(2);
  EXPECT_EQ(player->Log, "asked");
  // Only the test's own pointer is left: the routine's parameter and the copy inside the condition
  // are both gone.
  EXPECT_EQ(times.use_count(), 1);
}

TEST_F(FrameTest, ANestedRoutineRunsToItsEndAndHandsItsFailureOn) {
  auto player = std::make_shared<Player>();
  Routines::Get().Start(player->Outer());
  // When the inner wait ends, Outer goes on in the same frame and starts the next one, so the log
  // already has the second bracket.
  Frames(1);
  EXPECT_EQ(player->Log, "(inner (");
  Frames(1);
  EXPECT_EQ(player->Log, "(inner (again outer");
  player->Log.clear();
  // The exception of the inner routine comes out of the co_yield of the outer one, where it can be
  // caught.
  Routines::Get().Start(player->Catch());
  Frames(1);
  EXPECT_EQ(player->Log, "lost");
  // Nobody catches this one, so it lands among the problems, and only once although two frames
  // pass.
  Routines::Get().Start(player->Fail());
  Frames(2);
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"runtime_error: lost"});
}

TEST_F(FrameTest, ARoutineEndsWithItsObjectOrWhenStopped) {
  auto player = std::make_shared<Player>(), other = std::make_shared<Player>(), owner = std::make_shared<Player>();
  Routines& routines = Routines::Get();
  routines.Start(player->Outer());
  // The second argument makes owner the one whose StopAll ends the routine, although the coroutine
  // is a member of other.
  routines.Start(other->Wait(Routine::NextFrame{}, "x"), owner.get());
  const Routine stopped = routines.Start(other->Outer());
  player = nullptr;
  routines.Stop(stopped);
  routines.StopAll(owner.get());
  Frames(3);
  // Both routines of other had run to their first wait within Start, one bracket each, and neither
  // went on.
  EXPECT_EQ(other->Log, "((");
  EXPECT_EQ(routines.Count(), 0u);
}

TEST_F(FrameTest, ManyRoutinesMayEndAtOnce) {
  auto player = std::make_shared<Player>();
  Routines::Get().Start(player->Loops(100000));
  EXPECT_EQ(player->Log, "all");
  for (int i = 0; i < 10; ++i) Routines::Get().Start(player->Holds(), player.get());
  Routines::Get().StopAll(player.get());
  Frames(1);
  // "all" has 3 letters and each of the ten stopped routines adds the 4 of "last", so 43 means
  // that each destructor ran exactly once.
  EXPECT_EQ(player->Log.size(), 3u + 10 * 4);
}

/// GCC 12 destroys closures and plain structs twice that are made inside co_await and co_yield. Only those without a
/// destructor may stand there: closures that capture `this` or references, numbers in braces, what a routine waits for.
bool MakesWhatIsDestroyedTwice(std::string expression) {
  // Takes out what may stand there: string literals, whose braces mean nothing, the opening of a
  // Routine wait, braces around numbers, and closures that capture only this or references. Only
  // opening braces matter, so closing ones may stay behind.
  static const std::regex harmless(
      R"("[^"]*"|Routine::\w+\s*\{|\{[-0-9.f, ]*\}|\[(this|&\w*|, )*\]\s*(\([^()]*\)\s*)?\{)");
  // Any brace that is left makes an object, and so does a closure with captures and a parameter
  // list. "Ask([name] { Send(name)" keeps its brace and is reported.
  static const std::regex made(R"(\{|\[[^\]]+\]\s*\()");
  return std::regex_search(std::regex_replace(expression, harmless, ""), made);
}

TEST_F(FrameTest, NothingIsMadeInsideAnAwaitThatWouldBeDestroyedTwice) {
  EXPECT_TRUE(MakesWhatIsDestroyedTwice("co_await Ask([name] { Send(name)"));
  EXPECT_TRUE(MakesWhatIsDestroyedTwice("co_await Ask(Request{.Name = name})"));
  EXPECT_FALSE(MakesWhatIsDestroyedTwice("co_yield Routine::Until{[this, &count] { return _names[count] == \"{\""));
  for (const char* floor : {"engine", "framework", "game", "tests"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(Paths::Content().parent_path() / floor)) {
      if (file.path().extension() != ".h" && file.path().extension() != ".cpp") continue;
      const std::string text = ReadFile(file.path()).value_or("");
      for (const std::string_view word : {" co_await ", " co_yield "}) {
        // Stepping one character on keeps find from meeting the same place again.
        for (std::size_t at = 0; (at = text.find(word, at)) != std::string::npos; ++at) {
          // The part of the line before the word. On the first line rfind gives npos, and the
          // unsigned sums wrap round to start 0 and length at.
          const std::string line = text.substr(text.rfind('\n', at) + 1, at - text.rfind('\n', at) - 1);
          // A comment or a string before the word means that it is not code, as with the samples
          // at the top of this test.
          if (line.find("//") != std::string::npos || line.find('"') != std::string::npos) continue;
          // Reaches to the first semicolon, which for a closure lies inside its body; that is why
          // the samples above break off there.
          const std::string expression = text.substr(at, text.find(';', at) - at);
          EXPECT_FALSE(MakesWhatIsDestroyedTwice(expression))
              << file.path() << ": give what is made here a name first:" << expression;
        }
      }
    }
  }
}

TEST_F(FrameTest, TasksGoOnInTheMainThread) {
  auto player = std::make_shared<Player>();
  TaskSource<int> source;
  const Task<> stored = player->Store(source.Task());
  Routines::Get().Start(player->Await(source.Task()));
  // Joined before the check, so the result is surely set and the 0 below shows that nothing went
  // on in the other thread.
  std::thread([&] { source.SetResult(4); }).join();
  EXPECT_EQ(player->Number, 0);
  Frames(1);
  EXPECT_TRUE(stored.IsSuccess() && player->OnMain);
  // Store leaves 2 * 4 = 8 and Await the plain 4, so 4 can only stand here if the routine wrote
  // after the task.
  EXPECT_EQ(player->Number, 4);  // the routine came last

  // Awaiting a finished task does not suspend, so 2 * 1 is stored without a frame.
  EXPECT_TRUE(player->Store(Task<int>::FromResult(1)).IsSuccess()) << "complete when all it awaits is";
  EXPECT_EQ(player->Number, 2);
}

TEST_F(FrameTest, ATaskWhoseObjectIsGoneIsFreedOnTheMainThread) {
  auto player = std::make_shared<Player>();
  TaskSource<int> source;
  // Equal to no running thread until the destructor writes to it, so the last check also fails if
  // nothing was freed.
  std::thread::id freedOn;
  const Task<> task = player->Hold(source.Task(), &freedOn);
  std::atomic<int> step = 0;
  const auto reach = [&](int next) {
    step = next;
    step.notify_all();
  };
  source.Task().OnCompleted([&](const Task<int>&) {  // keeps the completing thread busy
    reach(1);
    step.wait(1);
  });
  // The object goes before the answer does, so Hold is not resumed and its frame has only to be
  // freed.
  player = nullptr;
  std::thread answering([&] { source.SetResult(4); });
  // Goes on once the other thread is inside the callback, still in the middle of SetResult while
  // the frame below runs.
  step.wait(0);
  Frames();
  // Must come before the join: the callback waits for it, and the two threads would otherwise wait
  // for each other.
  reach(2);
  answering.join();
  EXPECT_EQ(freedOn, std::this_thread::get_id());
}

TEST_F(FrameTest, TasksFailAreCancelledAndEndWithTheirObject) {
  auto player = std::make_shared<Player>();
  TaskSource<int> failing, cancelled, late;
  const Task<> one = player->Store(failing.Task()), two = player->Store(cancelled.Task()),
               three = player->Store(late.Task());
  failing.SetFailure(std::runtime_error("no"));
  // A source can be completed once; later results are refused and the failure stays.
  EXPECT_FALSE(failing.SetResult(1));
  cancelled.SetCancelled();
  EXPECT_EQ(one.Status(), TaskStatus::Failed);
  EXPECT_THROW(one.Result(), std::runtime_error);
  EXPECT_EQ(two.Status(), TaskStatus::Cancelled);
  player = nullptr;
  // The result finds no object to go on with, so the task ends as cancelled and not as a success.
  late.SetResult(1);
  EXPECT_EQ(three.Status(), TaskStatus::Cancelled);

  CancellationSource source;
  int calls = 0;
  source.Token().Register([&] { ++calls; });
  source.Cancel();
  // The second Cancel calls nobody, while a callback registered afterwards is called at once: 1 +
  // 0 + 1 = 2.
  source.Cancel();
  source.Token().Register([&] { ++calls; });
  EXPECT_EQ(calls, 2);
}

TEST_F(FrameTest, ClocksFollowTheFrames) {
  const double seconds = Clock::Seconds();
  const auto utc = Clock::Utc();
  Time::SetScale(0.5f);
  // Two real seconds are 120 frames. The clocks and the unscaled time gain 2, and game time gains
  // 1 at half speed.
  Pass(2);
  EXPECT_NEAR(Clock::Seconds() - seconds, 2, 1e-6);
  EXPECT_NEAR(std::chrono::duration<double>(Clock::Utc() - utc).count(), 2, 1e-6);
  EXPECT_NEAR(Time::Now(), 1, 1e-6);
  EXPECT_NEAR(Time::UnscaledNow(), 2, 1e-6);
  EXPECT_EQ(Time::FrameCount(), 120);
}

TEST_F(FrameTest, ActionsOfOtherThreadsRunOnceAFrame) {
  std::string log;
  ActionQueue queue;
  queue.Add([&] {
    log += "1";
    // Added while the queue is running, so it is left for the next Run; an action that adds itself
    // again cannot keep a frame from ending.
    queue.Add([&] { log += "3"; });
  });
  // A failure does not stop the actions behind it; Run hands it back to the caller.
  queue.Add([] { throw std::runtime_error("no"); });
  queue.Add([&] { log += "2"; });
  EXPECT_EQ(queue.Run().size(), 1u);
  EXPECT_EQ(log, "12");
  EXPECT_TRUE(queue.Run().empty());
  EXPECT_EQ(log, "123");
}

}  // namespace
}  // namespace Engine
