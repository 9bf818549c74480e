/*
 * Drives a lifecycle controller by hand through setup, start, updates, teardown, cancellation and
 * failure. Two workers log each call they get, and Updates adds a bar after each controller
 * update, so the expected strings show both the order and the update in which something happened.
 * Workers can report an error or throw at a chosen step. Cancellation ends only when the listeners
 * handed to the components have been answered.
 */
#include "framework/extras/lifecycle/lifecycle_controller.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

struct Worker : Engine::Object,
                ISetupComponent,
                IStartComponent,
                IUpdateComponent,
                ITeardownComponent,
                IExecutionCleanupComponent,
                ICancelComponent,
                IErrorDispatcher,
                IErrorHandler {
  Worker(std::string name, std::string& log) : Name(std::move(name)), Log(log) {}
  void Say(const std::string& what) {
    Log += Name + what + " ";
    // Reports to the controller from inside the running phase, so the error handlers log before
    // Say returns.
    if (what == FailsAt) Handler->OnError(Error("failed"));
    // Forgets the step before throwing, so a repeated call gets through.
    if (what == ThrowsAt && (ThrowsAt = "", true)) throw std::runtime_error("once");
  }
  Engine::Routine Setup() override {
    Say("Setup");
    // The controller does not wait 100 seconds; it resumes the routine at its next update. Each
    // Setup thus takes two updates, as in "aSetup | | ".
    co_yield Engine::Routine::Seconds{100};
  }
  void Start() override { Say("Start"); }
  void Update(float) override { Say("Update"); }
  Engine::Routine Teardown() override {
    Say("Teardown");
    // A null routine leaves nothing to wait for, so the next step can follow in the same or the
    // next update.
    return nullptr;
  }
  void Cleanup() override { Say("Cleanup"); }
  // Only keeps the listener, so that the test decides when and how to answer.
  void Cancel(Engine::Ref<ICancelListener> listener) override { Listener = listener; }
  void OnError(const Error&) override { Say("Error"); }

  std::string Name, FailsAt, ThrowsAt;
  std::string& Log;
  Engine::Ref<ICancelListener> Listener;
};

struct LifecycleControllerTest : testing::Test {
  std::string Updates(int count) {
    for (; count > 0; --count) {
      Controller.Update(0.1f);
      Log += "| ";
    }
    // Not reached when Update throws: the log then keeps its words and they show up in the next
    // result.
    return std::exchange(Log, "");
  }
  // Must be declared before the workers, which are built with a reference to it.
  std::string Log;
  LifecycleController Controller;
  std::shared_ptr<Worker> A = Controller.RegisterComponent(std::make_shared<Worker>("a", Log));
  std::shared_ptr<Worker> B = Controller.RegisterComponent(std::make_shared<Worker>("b", Log));
};

TEST_F(LifecycleControllerTest, PhasesFollowEachOtherAndWrongCallsChangeNothing) {
  // Registering again has no effect; "aSetup " appears only once below.
  Controller.RegisterComponent(A);
  EXPECT_THROW(Controller.Cancel(), std::logic_error);
  Controller.Start();
  EXPECT_THROW(Controller.Start(), std::logic_error);
  EXPECT_THROW(Controller.Teardown(), std::logic_error);
  EXPECT_EQ(Updates(4), "aSetup | | bSetup | | ");
  B->ThrowsAt = "Start";
  EXPECT_THROW(Updates(1), std::runtime_error);
  // The first "aStart bStart " is from the update that threw, without a bar. The next update
  // repeats the whole start phase, including a, which had already succeeded.
  EXPECT_EQ(Updates(2), "aStart bStart aStart bStart | aUpdate bUpdate | ");
  Controller.Teardown();
  // Teardown runs in reverse order with one worker per update, cleanup in order of registration
  // and all within one update.
  EXPECT_EQ(Updates(3), "bTeardown | aTeardown aCleanup bCleanup | | ");
  EXPECT_FALSE(A->Handler);
}

TEST_F(LifecycleControllerTest, ACancellationWaitsForAllAndCannotReviveADisposedController) {
  // Keeps the controller usable after a cancellation, so the second round can start it again.
  Controller.DisposeAfterCancel = false;
  for (const auto& [successful, phase] : {std::pair(true, PhaseType::Stopped), std::pair(false, PhaseType::Start)}) {
    Controller.Start();
    Controller.Cancel();
    // In the second round this refusal decides the outcome, although the last answer is true.
    A->Listener->OnCancelled(successful);
    EXPECT_EQ(Controller.Phase, PhaseType::Cancel);
    B->Listener->OnCancelled(true);
    EXPECT_EQ(Controller.Phase, phase);
  }
  Controller.Dispose();
  B->Listener->OnCancelled(false);
  EXPECT_EQ(Controller.Phase, PhaseType::Cleanup);
}

TEST_F(LifecycleControllerTest, AnErrorInSetupCleansUpOnlyWhatWasReached) {
  A->FailsAt = "Setup";
  Controller.Start();
  // b was never set up, so it is told of the error but not cleaned up.
  EXPECT_EQ(Updates(2), "aSetup aError bError aCleanup | | ");
  EXPECT_EQ(Controller.Phase, PhaseType::Cleanup);
}

TEST_F(LifecycleControllerTest, AnErrorInStartIsFinal) {
  A->FailsAt = "Start";
  Controller.Start();
  // Completes both setups and drops their log, so the next update is the one that starts the
  // workers.
  Updates(4);
  EXPECT_EQ(Updates(2), "aStart aError bError aCleanup bCleanup | | ");
  EXPECT_EQ(Controller.Phase, PhaseType::Cleanup);
}

TEST_F(LifecycleControllerTest, AnOwnerMayLetGoOfItWhenToldOfItsEnd) {
  struct Owner : Engine::Object, IErrorHandler, ICancelListener {
    // Releases the only lasting reference to the controller while it is still calling. It has to
    // finish its cleanup nevertheless.
    void OnError(const Error&) override { Match = nullptr; }
    void OnCancelled(bool) override { Match = nullptr; }
    std::shared_ptr<LifecycleController> Match = std::make_shared<LifecycleController>();
  };
  enum class End { Error, Cancellation, Answer };
  for (const End end : {End::Error, End::Cancellation, End::Answer}) {
    const auto owner = std::make_shared<Owner>();
    const auto worker = std::make_shared<Worker>("w", Log);
    LifecycleController& match = *owner->Match;
    match.RegisterComponent(owner);
    // Registers the worker by single roles, so the controller knows it as error dispatcher or
    // cancel component only in the cases that need it.
    match.RegisterSetupComponent(worker);
    match.RegisterCleanupComponent(worker);
    if (end == End::Error) match.RegisterErrorDispatcher(worker);
    if (end == End::Answer) match.RegisterCancelComponent(worker);
    worker->FailsAt = end == End::Error ? "Setup" : "";
    match.Start();
    match.Update(0);
    // After an error the owner has let go and match refers to nothing, so it must not be touched.
    // With no cancel component registered, Cancel completes at once; otherwise it waits for the
    // answer below.
    if (end != End::Error) match.Cancel();
    if (end == End::Answer) worker->Listener->OnCancelled(true);
    EXPECT_EQ(std::exchange(Log, ""), "wSetup wCleanup ");
    EXPECT_FALSE(owner->Match);
  }
}

}  // namespace
}  // namespace Veltrane
