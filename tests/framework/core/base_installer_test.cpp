/*
 * Tests the services that BaseInstaller sets up, above all the way work gets from any thread to
 * the main one. The fixture builds the global Services anew for each test and tears it down
 * afterwards. Work is queued, and nothing of it runs until Frames plays a frame, so the tests
 * compare the state before and after each frame. Updateable services and the change of scheduler
 * are checked by the same means.
 */
#include "framework/core/services/base_installer.h"

#include <thread>

#include "framework/core/services/services.h"
#include "framework/extras/util/task_extensions.h"
#include "framework/util/log/log_source.h"
#include "framework/util/update/cancellation_token_utils.h"
#include "framework/util/update/enjin_update_runner.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

struct Worker : Engine::Object, IUpdateable {
  void Update() override { ++Updates; }
  int Updates = 0;
};

/// Hands work to the main thread in its Initialize, from there or from a thread of its own.
struct EarlyInstaller : Installer, IInitializable {
  static void Describe(Engine::TypeBuilder<EarlyInstaller>& type) { type.Base<Installer>(); }
  // Binding itself as IInitializable is what gets Initialize called while the services are set up.
  void InstallBindings(IBindingContainer& container) override { Bind<IInitializable>(container).ToInstance(this); }
  void Initialize(IResolutionContainer&) override {
    Here = RunOnMainThreadAsync([] { return 1; });
    // The join waits only for the handing over, not for the work, which needs a later frame of the
    // main thread; it also ensures that There is set before anyone reads it.
    std::thread([this] { There = RunOnMainThreadAsync([] { return 2; }); }).join();
  }
  Engine::Task<int> Here, There;
};

struct BaseInstallerTest : Testing::EngineTest {
  BaseInstallerTest() {
    Content("installers/none.json", "{}");
    // Early already exists here, though it is declared further down, because member initializers
    // run before the constructor body. It stands before BaseInstaller in the list.
    Services::SetupInstance({Early, std::make_shared<BaseInstaller>()});
    TakeProblems();  // there is no global list here
  }
  // Runs even after a test that has called ResetStatics itself, so a second call must do no harm.
  ~BaseInstallerTest() override { Services::ResetStatics(); }
  std::shared_ptr<EarlyInstaller> Early = std::make_shared<EarlyInstaller>();
};

TEST_F(BaseInstallerTest, ServicesBoundAsUpdateableAreCalledEveryFrame) {
  DependencyContainer& container = Services::Get().Container();
  // The cast turns the runner into the interface pointer, so the comparison shows that both
  // bindings give one object.
  EXPECT_EQ(Resolve<IUpdateScheduler>(container),
            static_cast<IUpdateScheduler*>(Resolve<EnjinUpdateRunner>(container)));
  EXPECT_EQ(Resolve<ILogSource>(container)->Name(), "Log");
  Bind<Worker>(container).ToSingle<Worker>();
  // This lookup is what brings the first worker its updates; the one named "alone" has no such
  // binding and stays at 0 after three frames.
  Bind<IUpdateable>(container).ToLookup<Worker>();
  Bind<Worker>(container, "alone").ToSingle<Worker>();
  const Worker* worker = Resolve<Worker>(container);
  const Worker* alone = Resolve<Worker>(container, "alone");
  Frames(3);
  EXPECT_EQ(worker->Updates, 3);
  EXPECT_EQ(alone->Updates, 0);
}

TEST_F(BaseInstallerTest, WorkOfOtherThreadsRunsInTheNextFrameAndOneFailureStopsNobody) {
  MainThreadActionDispatcher& dispatcher = *Services::Get().Resolve<MainThreadActionDispatcher>();
  std::string order;
  std::thread([&] {
    dispatcher.Add([&] {
      order += "1";
      // Added while the queue is being worked off, so it waits for the following frame: "12" after
      // the first, "123" after the second.
      dispatcher.Add([&] { order += "3"; });
    });
    dispatcher.Add([] { throw std::runtime_error("a"); });
    dispatcher.Add([] { throw std::runtime_error("b"); });
    dispatcher.Add([&] { order += "2"; });
  }).join();
  // The thread has been joined, so all its work is queued by now, and still none has run.
  EXPECT_EQ(order, "");
  Frames(1);
  EXPECT_EQ(order, "12");
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"runtime_error: a", "runtime_error: b"}));
  Frames(1);
  EXPECT_EQ(order, "123");
}

TEST_F(BaseInstallerTest, ADispatcherLeavesItsSchedulerForAnother) {
  const auto dispatcher = std::make_shared<MainThreadActionDispatcher>();
  UpdateScheduler first, second;
  dispatcher->SetScheduler(&first);
  dispatcher->SetScheduler(&second);
  EXPECT_FALSE(first.Contains(dispatcher.get()));
  EXPECT_TRUE(second.Contains(dispatcher.get()));
  // Null takes the dispatcher out of its scheduler without joining another.
  dispatcher->SetScheduler(nullptr);
  EXPECT_FALSE(second.Contains(dispatcher.get()));
}

TEST_F(BaseInstallerTest, TasksGoOnInTheMainThreadWithTheirOutcome) {
  using Engine::Task;
  using enum Engine::TaskStatus;
  Task<int> seven;
  // The work itself asks where it runs, so 7 comes back only from the main thread.
  std::thread([&] { seven = RunOnMainThreadAsync([] { return Engine::Console::IsMainThread() ? 7 : 0; }); }).join();
  const Task<> failing = RunOnMainThreadAsync([] { throw std::runtime_error("lost"); });
  Engine::CancellationSource source;
  const Task<int> late = RunOnMainThreadAsync([] { return 1; }, source.Token());
  const Engine::TaskSource<> slow;
  const Task<> givenUp = ContinueWithOnMainThread(
      slow.Task(), [](const Task<>&) { FAIL(); }, source.Token());
  // Cancelling ends givenUp at once, without a frame, and its callback must not run even when the
  // slow task finishes later. The work of late is still queued and ends as cancelled too.
  source.Cancel();
  EXPECT_EQ(givenUp.Status(), Cancelled);
  slow.SetResult();
  const auto look = [](const Task<>& task) { return task.Failure() ? 1 : 2; };
  const Task<int> looked = ContinueWithOnMainThread(failing, look);
  // The option asks for success, and failing fails, so look is never called for this one and the
  // task is cancelled.
  const Task<int> skipped = ContinueWithOnMainThread(failing, look, TaskContinuationOptions::OnlyOnRanToCompletion);
  EXPECT_FALSE(seven.IsDone());
  Frames(1);
  EXPECT_EQ(Early->Here.Result() + Early->There.Result(), 3);
  EXPECT_EQ(seven.Result(), 7);
  EXPECT_EQ(failing.Status(), Failed);
  EXPECT_EQ(late.Status(), Cancelled);
  EXPECT_EQ(skipped.Status(), Cancelled);
  // The continuation is itself handed to the main thread once failing has ended, so it takes one
  // frame more; look then finds a failure and returns 1.
  Frames(1);
  EXPECT_EQ(looked.Result(), 1);
  Services::ResetStatics();
  // With the services gone there is no frame to wait for, so the task comes back already cancelled
  // instead of staying pending.
  EXPECT_EQ(RunOnMainThreadAsync([] { return 1; }).Status(), Cancelled);

  CancellationTokenUtils::Source work;
  CancellationTokenUtils::Refresh(work);
  const auto token = work->Token();
  // The first Refresh fills an empty source; this one cancels it and puts a new one in its place,
  // so the old token is cancelled while the new source is not.
  CancellationTokenUtils::Refresh(work);
  EXPECT_TRUE(token.IsCancelled() && !work->IsCancelled());
  CancellationTokenUtils::Release(work);
  // Releasing an empty source does nothing.
  CancellationTokenUtils::Release(work);
  EXPECT_FALSE(work);
}

}  // namespace
}  // namespace Veltrane
