/*
 * Runs the game against a simulated Android phone and a local server, and checks what reaches each
 * of them. One test starts this same program again as a child that kills itself during an ad, then
 * starts the game three times on the data left behind to follow the crash record until it is sent
 * and gone. The other provokes failed logins, a pause, a resume and a logged error, and looks for
 * the matching phone calls and server events. Calls, events and problems are taken out as they are
 * read, so the order of the checks matters.
 */
#include <csignal>

#include "framework/backend/crash/crash_reporter.h"
#include "framework/platform/notifications/notification_manager.h"
#include "framework/util/log/log.h"
#include "framework/vendors/crashlytics/crashlytics_kit.h"
#include "tests/support/framework/android_phone.h"
#include "tests/support/framework/platform_test.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/program.h"

namespace Zelkin {
namespace {

using namespace Veltrane;
using Testing::Lines;
using Testing::TakePhoneCalls;

constexpr const char* kLifecycle = "android.app.Application$ActivityLifecycleCallbacks";

// Not a test of its own: the child process of the one below.
using DoomedGame = Testing::GameTest;
TEST_F(DoomedGame, DISABLED_IsKilledDuringAnAd) {
  // Only the parent test sets these variables, so a plain run of the disabled tests skips this one
  // instead of killing the whole program.
  if (!std::getenv("ZELKIN_DATA")) GTEST_SKIP();
  Options.Data = std::getenv("ZELKIN_DATA");
  Options.Backend = std::getenv("ZELKIN_BACKEND");
  BeforeStart = &Testing::ProvideAndroid;
  Start();
  Services::Get().Resolve<ICrashReporter>()->GameStateStart(CrashGameStateType::AdRunning);
  // No destructor runs after SIGKILL, so the child's own folder has to go now. The data folder
  // belongs to the parent and stays, since the next start reads it.
  std::filesystem::remove_all(Folder);
  std::raise(SIGKILL);
}

struct AndroidGameTest : Testing::OnlineGameTest<> {
  AndroidGameTest() {
    Options.Backend =
        Server.WriteSettings(Folder, R"({"crashes": {"useEmpty": false}})", R"(["installers/helpshift"])");
    // The field is read when this function runs and not when the fixture is built, so a test can
    // change the kit's answer between two starts.
    BeforeStart = [this] {
      Testing::ProvideAndroid()
          .Provide(AndroidFirebaseCrashlytics::KitClassName)
          .Method("didCrashOnPreviousExecution", KitSawACrash);
    };
  }
  void StepUntil(const std::function<bool()>& isDone) { Testing::StepUntil(*Loop, isDone); }
  void StartAndWaitFor(const std::string& object) {
    Start();
    StepUntil([&] { return TryFind(object); });
  }
  /// The "error" of each event of a name that has reached the server.
  std::vector<Attr> TakeErrors(const std::string& name) {
    std::vector<Attr> errors;
    // Events with other names are dropped along with the batch, so a test that needs two names
    // cannot ask for them one after the other.
    for (const auto& event : Server.TakeEvents()) {
      if (event.Name == name) errors.push_back(event.Data["error"]);
    }
    return errors;
  }

  bool KitSawACrash = false;
};

TEST_F(AndroidGameTest, AKilledRunIsReportedOnceAServerIsThereAndThenForgotten) {
  // With exec the child takes the place of the shell. Its death by signal then shows in the status
  // itself, and not as a shell's exit code of 137.
  const std::string child = Engine::Format(
      "ZELKIN_DATA='{0}' ZELKIN_BACKEND='{1}' exec {2} --gtest_also_run_disabled_tests --gtest_filter='DoomedGame.*'",
      Options.Data, Options.Backend, Testing::ShellWord(std::filesystem::read_symlink("/proc/self/exe")));
  const int status = std::system(child.c_str());
  ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << status;

  // The first start after the kill finds no server, so the record has to outlive this run too.
  Server.Stop();
  KitSawACrash = true;
  Start();
  // Without a server the start may end in an error or at home, and either will do here.
  StepUntil([&] { return TryFind("alert") || TryFind("home"); });
  Quit();
  TakeProblems();

  Server.Start();
  // The kit no longer speaks of a crash, so a report can only come from what the earlier run has
  // kept.
  KitSawACrash = false;
  Server.Script("Login", {.Delay = Testing::RpcServer::Silence});  // the record needs no login
  Start();
  Lines log;
  StepUntil([&] { return !(log = TakeProblems()).empty(); });
  const std::vector<Attr> crashes = TakeErrors(CrashReporter::EventName);
  // Two starts have seen the same crash by now, and still it is reported a single time.
  ASSERT_EQ(crashes.size(), 1u);
  const Attr crash = crashes[0]["mobile"];
  EXPECT_EQ(log, Lines{"sent crash " + crash["uuid"].ToString() + " successfully"});
  EXPECT_EQ(Engine::Format("{0} {1} {2}", crash["type"].ToInt(), crash["subtype"].ToInt(),
                           crash["crash_build_id"].ToString()),
            "0 1 2.3.1-1234");
  // The report came while the login was still unanswered; this makes sure that a login was tried
  // at all.
  StepUntil([&] { return !Server.TakeRequests("Login").empty(); });
  Quit();
  TakeProblems();

  // The third start shows that a sent record is not sent again.
  StartAndWaitFor("home");
  EXPECT_EQ(TakeErrors(CrashReporter::EventName).size(), 0u);
}

TEST_F(AndroidGameTest, SupportRemindersAnalyticsAndErrorsReachTheirServices) {
  // Four failures cover the first login and the three retries below, so the start after them gets
  // through.
  Server.Script("Login", {.Failure = RpcException(RpcStatusCode::Internal, "broken")}, 4);
  StartAndWaitFor("alert");
  for (int retry = 0; retry < 3; ++retry) {  // then support is offered
    Frames(2);
    Tap("alert/Dialog/Panel/Buttons/Button0");
    StepUntil([&] { return TryFind("alert"); });
  }
  Frames(2);
  KeepAtAllSizes("loading_error");
  Tap("alert/Dialog/Panel/Buttons/Button1");
  EXPECT_EQ(TakePhoneCalls("showFAQs").size(), 1u);
  TakeProblems();

  StartAndWaitFor("home");
  EXPECT_EQ(TakePhoneCalls("HelpshiftSdk.login").size(), 1u);
  struct Reminder : Engine::Object, INotificationProvider {
    std::vector<Notification> Notifications() override { return {Notification(3600, Notification::OffsetType::None)}; }
  } reminder;
  Services::Get().Resolve<NotificationManager>()->AddProvider(&reminder);

  Server.PushCommand("external_analytics.send_events",
                     R"({"events": [{"name": "purchase", "parameters": {"coins": 50}}]})");
  Veltrane::Phone::Get().Raise(kLifecycle, "onActivityPaused");
  Frames(2);
  // The calls are kept in one list that grows below, because the analytics call may come before or
  // after the reminder, and taking the calls removes them from the phone.
  Lines calls = Veltrane::Phone::Get().TakeCalls();
  const auto has = [&](std::string_view text) {
    return std::ranges::any_of(calls, [text](const std::string& call) { return call.find(text) != std::string::npos; });
  };
  EXPECT_TRUE(has("NotificationBridge.schedule("));
  StepUntil([&] {
    std::ranges::copy(Veltrane::Phone::Get().TakeCalls(), std::back_inserter(calls));
    return has("logEvent('purchase', ['coins'], ['50'])");
  });
  // Coming back to the game withdraws the reminder that the pause has scheduled.
  Veltrane::Phone::Get().Raise(kLifecycle, "onActivityResumed");
  Frames(2);
  EXPECT_EQ(TakePhoneCalls("NotificationBridge"), (Lines{"cancelPending()", "clearReceived()"}));

  // Earlier events are cleared away, so that the error found below is the one logged next.
  Server.TakeEvents();
  LogE("something is wrong");
  std::vector<Attr> errors;
  StepUntil([&] { return !(errors = TakeErrors("errors.enjin_exception")).empty(); });
  // The message on the server has to equal the single problem in the log, which also shows that
  // reporting an error logs no further one.
  EXPECT_EQ(Lines{errors[0]["enjin_exception"]["message"].ToString()}, TakeProblems());
}

}  // namespace
}  // namespace Zelkin
