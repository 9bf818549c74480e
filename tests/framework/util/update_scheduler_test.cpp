/*
 * Runs an update scheduler through passes whose elapsed times the tests choose, and checks the
 * order of calls, changes made while a pass runs, intervals, time sources and errors. Elements
 * write their names into the fixture's log, and Called runs one pass and joins them, so that
 * "abcd" tells who was called and in which order. Meters keep the elapsed times they were given
 * instead. The last test puts the scheduler behind a scene component and lets engine frames drive
 * it.
 */
#include "engine/frame/clock.h"
#include "engine/scene/scene.h"
#include "framework/util/update/compound_exception.h"
#include "framework/util/update/enjin_update_runner.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Log = std::vector<std::string>;

/// Writes its name whenever it is called, then does what it was told to.
struct Element : Engine::Object, IUpdateable {
  // Holds a reference to the log, which therefore has to outlive the element.
  Element(Log& log, std::string name) : Lines(log), Name(std::move(name)) {}
  void Update() override {
    // Written before the action runs, so an element that throws still shows up in the log.
    Lines.push_back(Name);
    Then();
  }
  Log& Lines;
  std::string Name;
  Engine::Action Then;
};

template <class T>
struct Meter : Engine::Object, IDeltaUpdateable<T> {
  void Update(T elapsed) override { Elapsed.push_back(elapsed); }
  std::vector<T> Elapsed;
};

struct UpdateSchedulerTest : Testing::EngineTest {
  std::shared_ptr<Element> Make(std::string name) { return std::make_shared<Element>(Lines, std::move(name)); }
  // Takes the unscaled time first, the reverse of the scheduler's own order: Pass(0.4f, 0.2f) is
  // 0.4 unscaled and 0.2 scaled seconds.
  void Pass(float unscaled = 0.1f, float scaled = 0.1f) { Scheduler.Update(scaled, unscaled); }
  /// Names of those that a pass calls.
  std::string Called() {
    // Drops what earlier passes wrote, so the result stands for this pass alone.
    Lines.clear();
    Pass();
    std::string names;
    for (const std::string& name : Lines) names += name;
    return names;
  }
  Log Lines;
  UpdateScheduler Scheduler;
};

TEST_F(UpdateSchedulerTest, CallsInTheOrderOfPlacesAndFreedOnesAreTakenAgain) {
  const auto a = Make("a"), b = Make("b"), c = Make("c"), d = Make("d"), e = Make("e"), f = Make("f");
  Scheduler.Add({a.get(), b.get(), c.get(), d.get()});
  EXPECT_EQ(Called(), "abcd");
  Scheduler.Remove(a.get());
  Scheduler.Remove(c.get());
  EXPECT_EQ(Called(), "bd");
  Scheduler.Add(b.get(), 0.05f);  // keeps its place
  // The places of a and c, first and third, are free. The one freed last is taken first: e gets
  // the third, f the first, and a, finding none left, goes to the end. With b and d where they
  // were, that makes "fbeda".
  for (const auto& one : {e, f, a}) Scheduler.Add(one.get());
  EXPECT_EQ(Called(), "fbeda");
}

TEST_F(UpdateSchedulerTest, ChangesDuringAPassCountAfterIt) {
  const auto a = Make("a"), b = Make("b"), c = Make("c"), d = Make("d");
  for (const auto& one : {a, b, c}) Scheduler.Add(one.get());
  std::shared_ptr<Element> freed = Make("x");
  Scheduler.Add(freed.get());
  // Runs in the middle of a pass and tries each kind of change: b is removed but still called in
  // this pass, d is added and waits for the next, c is removed and added again and is called as
  // usual. Contains already answers by the new state, before the pass is over.
  a->Then = [&] {
    Scheduler.Remove(b.get());
    Scheduler.Add(d.get());
    Scheduler.Remove(c.get());
    Scheduler.Add(c.get());
    EXPECT_FALSE(Scheduler.Contains(b.get()));
    EXPECT_TRUE(Scheduler.Contains(d.get()) && Scheduler.Contains(c.get()));
    // Destroys an element that is still registered and was due later in this pass; it has to be
    // skipped, not called.
    freed = nullptr;
    // Clears the action, so the next pass shows the result of these changes and makes no new ones.
    a->Then = nullptr;
  };
  EXPECT_EQ(Called(), "abc") << "a removed one is still called, one that is gone is not";
  EXPECT_EQ(Called(), "acd");
  // Added and removed between two passes, it leaves no trace in the next one.
  Scheduler.Add(b.get());
  Scheduler.Remove(b.get());
  EXPECT_EQ(Called(), "acd");
}

TEST_F(UpdateSchedulerTest, ARemovedObjectLivesToTheEndOfThePass) {
  struct Once : Engine::Object, IUpdateable {
    Once(UpdateScheduler& scheduler, std::shared_ptr<Once>& owner, Log& log)
        : Scheduler(scheduler), Owner(owner), Lines(log) {}
    // Removes itself once more, though Update already did so; a repeated removal has to be
    // harmless even from a destructor.
    ~Once() override {
      Lines.push_back("gone");
      Scheduler.Remove(this);
    }
    void Update() override {
      Scheduler.Remove(this);
      // Gives up the owning pointer in the middle of its own call. The line after it still uses a
      // member, so the scheduler has to hold the object until the pass ends; "done" before "gone"
      // proves that order.
      Owner = nullptr;
      Lines.push_back("done");
    }
    UpdateScheduler& Scheduler;
    std::shared_ptr<Once>& Owner;
    Log& Lines;
  };
  std::shared_ptr<Once> once;
  // The constructor just binds a reference to the owner, which is still empty here and filled by
  // this very assignment.
  once = std::make_shared<Once>(Scheduler, once, Lines);
  Scheduler.Add(once.get());
  EXPECT_EQ(Called(), "donegone");
  EXPECT_EQ(Called(), "");
}

TEST_F(UpdateSchedulerTest, AnObjectIsRegisteredOnceThroughAnyOfItsInterfaces) {
  struct Both : Meter<float>, IUpdateable {
    using Meter::Update;
    void Update() override { ++Calls; }
    int Calls = 0;
  };
  const auto both = std::make_shared<Both>();
  Scheduler.Add(static_cast<IUpdateable*>(both.get()));
  // Registers the same object again through its other interface. This replaces the first
  // registration: the plain Update is not called, the one with a time is called once.
  Scheduler.Add(static_cast<IDeltaUpdateable<>*>(both.get()));
  Pass();
  EXPECT_EQ(both->Calls, 0);
  EXPECT_EQ(both->Elapsed.size(), 1u);
  EXPECT_TRUE(Scheduler.Contains(static_cast<IUpdateable*>(both.get())));
  // Either interface finds the object, so this ends the registration made through the other one.
  Scheduler.Remove(static_cast<IUpdateable*>(both.get()));
  Pass();
  EXPECT_EQ(both->Elapsed.size(), 1u);
  // Adding null is ignored, and null does not count as registered.
  Scheduler.Add(static_cast<IUpdateable*>(nullptr));
  EXPECT_FALSE(Scheduler.Contains(static_cast<IUpdateable*>(nullptr)));
}

TEST_F(UpdateSchedulerTest, AnIntervalIsCalledOnceAPassAndCarriesTheRestOver) {
  Meter<float> every, second, real;
  Meter<int> millis, ticks;
  Scheduler.Add(&every, UpdateableTimeMode::GameTimeScaled);
  Scheduler.Add(&second, 1);
  Scheduler.Add(&real, UpdateableTimeMode::RealTime, 1);
  Scheduler.Add(&millis);
  Scheduler.Add(&ticks, UpdateableTimeIntMode::Ticks);
  std::vector<int> passes;
  for (int pass = 1; pass <= 10; ++pass) {
    const std::size_t calls = second.Elapsed.size();
    // Intervals count unscaled time unless told otherwise. Three passes make 1.2, so the call
    // comes in the third and 0.2 is carried over; 0.2 + 0.8 makes the next one due in the fifth.
    // The same repeats in the eighth and tenth. The meter is given the interval of 1, not the time
    // that went by.
    Pass(0.4f, 0.2f);
    if (second.Elapsed.size() > calls) passes.push_back(pass);
  }
  EXPECT_EQ(passes, (std::vector{3, 5, 8, 10}));
  EXPECT_EQ(second.Elapsed, std::vector(4, 1.0f));
  EXPECT_EQ(every.Elapsed, std::vector(10, 0.2f));
  EXPECT_EQ(real.Elapsed.size(), 0u) << "the clock stood still";

  // The real-time meter and the one for ticks follow this clock and not the times given to a pass.
  // 3.5 seconds owe three whole intervals, so three of the five passes below call the real-time
  // meter.
  Engine::Clock::Advance(3.5);
  millis.Elapsed.clear();
  for (float delta : {0.0166667f, 0.0164f, 0.0f, 0.0f, 0.0f}) Pass(delta);
  // Seconds become whole milliseconds by rounding: 16.6667 gives 17 and 16.4 gives 16.
  EXPECT_EQ(millis.Elapsed, (std::vector{17, 16, 0, 0, 0}));
  EXPECT_EQ(real.Elapsed, std::vector(3, 1.0f)) << "a backlog is worked off one interval a pass";
  // The ten passes before the clock moved fill places 0 to 9. The next one gets all 3.5 seconds at
  // once, in ticks of 100 nanoseconds, and the one after it gets nothing.
  EXPECT_EQ(ticks.Elapsed[10], 35'000'000);
  EXPECT_EQ(ticks.Elapsed[11], 0);
  EXPECT_THROW(Scheduler.Add(&every, static_cast<UpdateableTimeMode>(3)), std::logic_error);
}

TEST_F(UpdateSchedulerTest, FailuresAreReportedTogetherAfterThePass) {
  const auto a = Make("a"), b = Make("b"), c = Make("c");
  for (const auto& one : {a, b, c}) Scheduler.Add(one.get());
  a->Then = [] { throw std::runtime_error("first"); };
  b->Then = [] {
    try {
      throw std::out_of_range("cause");
    } catch (...) {
      std::throw_with_nested(std::runtime_error("second"));
    }
  };
  // An element that throws does not keep the later ones from being called.
  EXPECT_EQ(Called(), "abc");
  EXPECT_EQ(TakeProblems(), (Log{"runtime_error: first", "runtime_error: second\n  because of out_of_range: cause"}));

  Log heard;
  // Kept in a variable because the same handler is needed to take it off again. It refers to a
  // local log, so it must not stay registered beyond this test.
  const Engine::Event<std::exception_ptr>::Handler listener = [&](std::exception_ptr) { heard.push_back("heard"); };
  CompoundException::Triggered() += listener;
  EXPECT_EQ(Called(), "abc");
  CompoundException::Triggered() -= listener;
  // The listener hears each exception by itself, two in one pass.
  EXPECT_EQ(heard.size(), 2u);

  Loop = nullptr;  // without a game to log for they reach the caller
  try {
    Pass();
    ADD_FAILURE();
  } catch (const CompoundException& exception) {
    // The caller gets one exception after the pass that holds both failures; its text numbers them
    // and indents the cause below the second.
    EXPECT_EQ(exception.Exceptions.size(), 2u);
    EXPECT_STREQ(exception.what(),
                 "Multiple Exceptions thrown:\n1. runtime_error: first\n2. runtime_error: second\n"
                 "    out_of_range: cause\n");
  }
}

TEST_F(UpdateSchedulerTest, TheRunnerPassesEachFrameOnAndLimitsLongOnes) {
  auto& runner = Engine::SceneObject::New("Services").AddComponent<EnjinUpdateRunner>();
  Meter<float> scaled, unscaled;
  IUpdateScheduler& scheduler = runner;
  scheduler.Add(&scaled, UpdateableTimeMode::GameTimeScaled);
  scheduler.Add(&unscaled);
  Engine::Time::SetScale(2);
  // A frame of 2 seconds at scale 2 passes on 4 scaled seconds, while the unscaled time is cut to
  // 0.5.
  Loop->Step(2);
  EXPECT_EQ(scaled.Elapsed, std::vector{4.0f});
  EXPECT_EQ(unscaled.Elapsed, std::vector{0.5f});
  EXPECT_EQ(Engine::Type::Of(runner).Name, "Veltrane.Utils.EnjinUpdateRunner");
}

}  // namespace
}  // namespace Veltrane
