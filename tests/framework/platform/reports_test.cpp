/*
 * Checks what is reported about crashes, errors, reminders, analytics and support, with the
 * services running against a scripted Android phone. Start() begins a new run over the same stored
 * preferences, so a run is judged by the one that follows it. Answers of the phone are set with
 * Phone.Provide() before the code asks for them, its events are sent with Phone.Raise(), and
 * TakePhoneCalls() hands out the calls that matched. Events meant for the backend end up in
 * UrgentEvents, where a test reads them and decides on the answer.
 */
#include <thread>

#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/files/preferences.h"
#include "engine/scene/scene.h"
#include "framework/backend/crash/crash_installer.h"
#include "framework/backend/crash/crash_reporter.h"
#include "framework/backend/crash/exception_reporter.h"
#include "framework/backend/events/empty_event_tracker.h"
#include "framework/backend/sync/command_receiver.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/platform/locale/localization_settings.h"
#include "framework/platform/notifications/notification_manager.h"
#include "framework/util/error/error.h"
#include "framework/vendors/crashlytics/crashlytics_kit.h"
#include "framework/vendors/crashlytics/firebase_crashlytics.h"
#include "framework/vendors/helpshift/enjin_helpshift.h"
#include "tests/support/framework/android_phone.h"
#include "tests/support/framework/platform_test.h"

namespace Veltrane {
namespace {

using Testing::Lines;
using Testing::TakePhoneCalls;

// Records urgent events and answers none of them, so a test chooses when each one is confirmed or
// refused. The using declaration is needed because overriding one overload hides the others of
// that name.
struct UrgentEvents : EmptyEventTracker {
  using EmptyEventTracker::TrackUrgentSystemEvent;
  void TrackUrgentSystemEvent(const std::string&, AttrDic data, ErrorDelegate del, bool) override {
    // The report is the first value of the dictionary under "error", so that dictionary must not
    // be empty.
    Sent.push_back(data["error"].AsDic().begin()->second);
    Answers.push_back(del);
  }
  std::vector<Attr> Sent;
  std::vector<ErrorDelegate> Answers;
};

struct Reminders : BaseNotificationProvider {
  static void Describe(Engine::TypeBuilder<Reminders>& type) { type.Base<BaseNotificationProvider>(); }
  std::vector<Notification> CreateNotifications() override {
    if (Fails) throw std::runtime_error("no reminders today");
    Notification reminder(60, Notification::OffsetType::None);
    // All 32 bits are set, so the phone, which takes a signed number, is handed -1.
    reminder.Id = 0xFFFFFFFF;
    reminder.Title = "Come back";
    return {reminder};
  }
  bool Fails = false;
};

/// What a backend and the features would bind.
struct PhoneServices : SubInstaller {
  void InstallBindings(IBindingContainer& container) override {
    Bind<IEventTracker>(container).ToSingle<UrgentEvents>();
    Bind<ICommandReceiver>(container).ToSingle<CommandReceiver>();
    Bind<IUserService>(container).ToSingle<UserService>();
    // Two providers share one interface, and the one bound first throws. The reminder of the
    // second must still be scheduled.
    Bind<INotificationProvider>(container).ToSingle<Reminders>(
        [](IResolutionContainer&, Reminders& first) { first.Fails = true; });
    Bind<INotificationProvider>(container).ToSingle<Reminders>();
  }
};

struct ReportsTest : Testing::PlatformTest {
  void Start(Lines installers = {}) {
    installers.push_back("installers/crashlytics");
    Restart(installers, {std::make_shared<PhoneServices>(), std::make_shared<CrashInstaller>()});
  }
  // The verdict concerns the run before, so it has to be set before the Start() that reads it.
  void SetVerdict(bool crashed) {
    Phone.Provide(AndroidFirebaseCrashlytics::KitClassName).Method("didCrashOnPreviousExecution", crashed);
  }
  static UrgentEvents& Tracker() { return dynamic_cast<UrgentEvents&>(Get<IEventTracker>()); }
  /// "type/subtype" of each crash that is sent now.
  static std::string SendCrashes() {
    Get<ICrashReporter>().SendCrashes();
    std::string story;
    // The exchange empties the list, so a second call would show only crashes sent since.
    for (const Attr& crash : std::exchange(Tracker().Sent, {}))
      story += crash["type"].ToString() + "/" + crash["subtype"].ToString();
    return story;
  }

  // The type is written with its namespace because the member has the same name.
  Veltrane::Phone& Phone = Testing::ProvideAndroid();
};

TEST_F(ReportsTest, ARunIsJudgedByHowItEnded) {
  // Memory warning, Background, Return, Quit, Ad starts, ad Ends, Update of the system
  const std::tuple<std::string, bool, const char*> runs[] = {
      {"", false, ""},       {"", true, "0/0"},  {"MQ", true, ""},   {"M", false, "1/0"}, {"MB", false, ""},
      {"BRM", false, "1/0"}, {"B", true, "0/0"}, {"A", true, "0/1"}, {"AE", true, "0/0"}, {"U", true, ""}};
  // Type 0 is a crash confirmed by the kit, with subtype 1 if an ad was still running. Type 1 is a
  // run without such a verdict that had a memory warning and then neither went to the background
  // nor quit. A regular quit or a system update in between cancels the report even if the kit says
  // yes.
  for (const auto& [steps, crashed, sent] : runs) {
    // Without this the crashes of the earlier rows would be sent again. It also means that the
    // first start of a row has no previous run to judge.
    Engine::Preferences::Get().Delete(CrashReporter::StorageKey);
    Start();
    for (const char step : steps) {
      if (step == 'M') Events().TriggerMemoryWarning();
      if (step == 'B') Events().TriggerWillGoBackground();
      if (step == 'R') Events().TriggerWasOnBackground();
      if (step == 'Q') Events().TriggerApplicationQuit();
      if (step == 'A') Get<ICrashReporter>().GameStateStart(CrashGameStateType::AdRunning);
      if (step == 'E') Get<ICrashReporter>().GameStateEnd(CrashGameStateType::AdRunning);
      if (step == 'U') Phone.Provide("android.os.Build$VERSION").Field("RELEASE", "12");
    }
    // Set between the two starts: the second one judges the run that has just gone through the
    // steps.
    SetVerdict(crashed);
    Start();
    EXPECT_EQ(SendCrashes(), sent) << steps;
  }
}

TEST_F(ReportsTest, TheLastTenCrashesStayUntilTheyAreConfirmed) {
  // Unreadable stored data costs one logged problem, and the record starts afresh.
  Engine::Preferences::Get().SetText(CrashReporter::StorageKey, "[{broken");
  SetVerdict(true);
  // Thirteen starts leave twelve ended runs, all judged as crashed, of which the ten latest are
  // kept.
  for (int run = 0; run < 13; ++run) Start();
  EXPECT_EQ(TakeProblems().size(), 1u);
  Get<ICrashReporter>().SendCrashes();
  ASSERT_EQ(Tracker().Answers.size(), 10u);
  const Error refusal("refused");
  // A null error confirms a crash. Only the fifth is refused, so it alone must come back in the
  // next run with the same uuid.
  for (const ErrorDelegate& answer : Tracker().Answers) answer(answer == Tracker().Answers[4] ? &refusal : nullptr);
  const std::string refused = Tracker().Sent[4]["uuid"].ToString();
  EXPECT_EQ(TakeProblems().size(), 10u);

  SetVerdict(false);
  Start();
  Get<ICrashReporter>().SendCrashes();
  ASSERT_EQ(Tracker().Sent.size(), 1u);
  EXPECT_EQ(Tracker().Sent[0]["uuid"].ToString() + Tracker().Sent[0]["crash_build_id"].ToString(),
            refused + "2.3.1-1234");
}

TEST_F(ReportsTest, EachErrorIsReportedOnceAScene) {
  Start();
  const auto failure = std::make_exception_ptr(std::runtime_error("oops"));
  for (int i = 0; i < 2; ++i) Engine::Console::Error("twice");
  Engine::Console::Warning("harmless");
  Get<IExceptionReporter>().SetExceptionLogActive(false);
  // Nothing is reported while the log is off, and the failure does not count as seen, so the same
  // one is still reported two lines further on.
  Engine::Console::Exception(failure);
  Get<IExceptionReporter>().SetExceptionLogActive(true);
  Engine::Console::Exception(failure);
  // Loading a scene clears the memory of reported errors, so the known failure is accepted once
  // more.
  Engine::Scenes::Get().SceneLoaded.Raise(*Engine::SceneObject::New().Scene(), Engine::LoadSceneMode::Additive);
  Get<IExceptionReporter>().ReportHandledException(failure);
  Lines sent;
  for (const Attr& event : Tracker().Sent) sent.push_back(event["type"].ToString() + " " + event["message"].ToString());
  // Type 0 marks an exception that reached the console, type 1 a logged error or a handled
  // exception. The warning is missing on purpose.
  EXPECT_EQ(sent, (Lines{"1 twice", "0 runtime_error: oops", "1 runtime_error: oops"}));
  TakeProblems();

  // The length is counted in UTF-16 units: é is one and the emoji two. A limit of 2 would split
  // the emoji, so the cut falls before it.
  EXPECT_EQ(ExceptionReporter::Cut("é😀", 3), "é😀");
  EXPECT_EQ(ExceptionReporter::Cut("é😀", 2), "é...\n[TRUNCATED]");
}

TEST_F(ReportsTest, TheCrashKitGetsKeysBreadcrumbsAndErrorsOfAllThreads) {
  Start();
  Frames(2);
  const Lines keys = TakePhoneCalls("Firebase.Crashlytics");
  ASSERT_EQ(keys.size(), 4u);
  EXPECT_EQ(keys[0], "SetCustomKey('crash_triggered_uuid', '" + Get<ICrashReporter>().ExecutionId() + "')");

  auto& users = dynamic_cast<UserService&>(Get<IUserService>());
  // This id is above the largest signed 64-bit number, about 9.2 quintillion, so it must be
  // printed as unsigned.
  users.SetUserId(18'000'000'000'000'000'000ULL);
  users.SetUser(std::make_shared<LocalUser>());
  users.User()->UserImportance = Rpc::User::KILLER_WHALE;
  users.User()->RegistrationTime = DateTime(2024, 3, 2, 9, 5, 0);
  Events().TriggerGameWasLoaded();
  const auto failure = std::make_exception_ptr(std::runtime_error("oops"));
  Engine::Console::Exception(failure);
  // Joined at once, because the thread refers to a local variable and its report has to come
  // before the next one.
  std::thread([&] { Engine::Console::Exception(failure); }).join();
  Engine::Console::Error("wrong");
  // Once the services are gone the kit no longer listens, so "too late" is absent from the list
  // below.
  Services::ResetStatics();
  Engine::Console::Error("too late");
  EXPECT_EQ(TakePhoneCalls("Firebase.Crashlytics"),
            (Lines{"Log('[GameWasLoaded] Free Memory 1.5 GB')", "SetUserId('18000000000000000000')",
                   "SetCustomKey('user_importance', 'KillerWhale')",
                   "SetCustomKey('user_registration_time', '03/02/2024 09:05:00')",
                   "SetCustomKey('user_cheater', 'False')", "Log('[AfterGameWasLoaded] Free Memory 1.5 GB')",
                   "LogException('ThreadedException', 'runtime_error: oops', '')",
                   "LogException('LogErrorException', 'wrong', '')"}));
  TakeProblems();

  // With no immediate result the kit is not ready until the listener is called. The user set
  // meanwhile must be kept and passed on after the answer 0.
  Phone.Provide(FirebaseCrashlytics::AppClassName).Method("CheckAndFixDependenciesAsync", nullptr);
  Start();
  dynamic_cast<UserService&>(Get<IUserService>()).SetUserId(42);
  dynamic_cast<UserService&>(Get<IUserService>()).SetUser(std::make_shared<LocalUser>());
  Events().TriggerGameWasLoaded();
  Phone.Raise(FirebaseCrashlytics::DependencyListenerInterface, "onComplete", 0);  // the phone had to update first
  Frames();
  EXPECT_EQ(TakePhoneCalls("SetUserId"), Lines{"SetUserId('42')"});

  Start();
  Get<IFirebaseCrashlytics>().Log("too early");
  // Any answer but 0 leaves the kit off: neither the early line nor later events reach the phone,
  // and one problem is logged.
  Phone.Raise(FirebaseCrashlytics::DependencyListenerInterface, "onComplete", 3);
  // The phone's answer is handled on a following frame, so the checks have to wait for it.
  Frames();
  Events().TriggerGameWasLoaded();
  EXPECT_EQ(TakePhoneCalls("Firebase.Crashlytics"), Lines{});
  EXPECT_EQ(TakeProblems(), Lines{"Could not resolve all Firebase dependencies: 3"});
}

TEST_F(ReportsTest, TheIosKitsVerdictReadsAsNoWhenItCannotBeAsked) {
  const IosFirebaseCrashlytics kit;
  EXPECT_FALSE(kit.DidCrashInPreviousExecution());
  EXPECT_EQ(TakeProblems().size(), 1u);
  // The bridge is provided after the kit was built, so the kit has to ask at each call and not
  // just once.
  Phone.Provide(IosFirebaseCrashlytics::BridgeClassName)
      .Method("QVFirebaseCrashlytics_DidCrashInPreviousExecution", true);
  EXPECT_TRUE(kit.DidCrashInPreviousExecution());
}

TEST_F(ReportsTest, RemindersExistOnlyWhileALoadedGameIsAway) {
  Start({"installers/notifications"});
  const Lines started = TakePhoneCalls("NotificationBridge"), cleared = {"cancelPending()", "clearReceived()"};
  EXPECT_TRUE(started.at(0).starts_with("setupChannels(['generic']"));
  EXPECT_EQ(Lines(started.begin() + 1, started.end()), cleared);  // those of the last quit
  // The game is not loaded yet, so old reminders are cleared but none is scheduled.
  Events().TriggerWillGoBackground();
  EXPECT_EQ(TakePhoneCalls("NotificationBridge"), cleared);
  Events().TriggerGameWasLoaded();
  Events().TriggerApplicationQuit();
  // Pending ones are cancelled before scheduling, so leaving twice does not double them.
  EXPECT_EQ(TakePhoneCalls("NotificationBridge"),
            (Lines{cleared[0], cleared[1], "schedule(-1, 60, 'Come back', '', '')"}));
  EXPECT_EQ(TakeProblems().size(), 1u);  // the first provider
  Events().TriggerWasOnBackground();
  EXPECT_EQ(TakePhoneCalls("NotificationBridge"), cleared);

  Notification early(5, Notification::OffsetType::Negative);
  // The offset may bring the reminder forward by up to one, so the delay lies between 5 - 1 = 4
  // and 5.
  early.SetMaxOffset(1);
  EXPECT_TRUE(early.FireDelay() == 4 || early.FireDelay() == 5);
}

TEST_F(ReportsTest, PushedAnalyticsEventsAreForwardedAndBrokenOnesSkipped) {
  Start({"installers/external_analytics"});
  for (
      const char* json :
      {"{broken",
       R"({"common": {"a": "1", "c": 5}, "events": [{"name": ""}, 7, {"name": "x", "parameters": {"b": 3, "a": "2"}}, {"name": "y"}]})"}) {
    Rpc::Packet_PushCommand command;
    command.set_name("external_analytics.send_events");
    *command.mutable_data() = AnyExtensions::FromJson(json);
    // The command counts as received even if its data cannot be parsed; that only adds one
    // problem.
    EXPECT_TRUE(Get<ICommandReceiver>().Receive(command));
  }
  EXPECT_EQ(TakeProblems().size(), 1u);
  // Common parameters come first and an event's own value replaces the one of the same name, so
  // "a" becomes 2 for "x" and stays 1 for "y". Entries without a name, or that are no object, are
  // skipped, and numbers are sent as text.
  EXPECT_EQ(TakePhoneCalls("logEvent"),
            (Lines{"logEvent('x', ['a', 'c', 'b'], ['2', '5', '3'])", "logEvent('y', ['a', 'c'], ['1', '5'])"}));
}

TEST_F(ReportsTest, SupportKnowsThePlayerAfterALogin) {
  // Gives the locale installer an empty but valid table to load.
  Engine::WriteFile(Folder / "texts/en.json", "[]");
  BuildTimeSettings::Load<LocalizationSettings>()->Parameters.BundleDir = Folder / "texts";
  Start({"installers/locale", "installers/helpshift"});
  EXPECT_EQ(
      TakePhoneCalls("Helpshift"),
      (Lines{
          "getInstance()",
          R"(install('', '', '', '{"disableEntryExitAnimations":"no","enableInboxPolling":"yes","enableLogging":"no"}'))",
          "setSDKLanguage('en-IE')"}));

  Rpc::User_Login_GenericData login;
  login.mutable_user()->set_user_id(42);
  login.mutable_user()->set_user_importance(Rpc::User::KILLER_WHALE);
  // The login data reaches the support service through this listener; no user was registered with
  // the phone before it.
  Get<ILoginDataListener>().OnNewGenericData(login);
  EXPECT_EQ(TakePhoneCalls("new Helpshift"), Lines{"Builder('42', none)"});
  Get<ICustomerSupportService>().ShowConversation();
  const std::string shown = TakePhoneCalls("showConversation").at(0);
  // The importance of the player ends up as a tag in lower case.
  EXPECT_TRUE(shown.ends_with(R"("hs-custom-metadata":{"hs-tags":["killerwhale"],"ifda":"ad-id"}}'))")) << shown;

  int known = 0;
  for (const auto& [answer, count] : {std::pair("3", 3), {"many", 0}}) {
    // The call returns the count known so far, and the phone's answer shows up in the next call:
    // 0, then 3, then 0 again, since "many" is no number.
    EXPECT_EQ(Get<IHelpshift>().PendingNotificationsCount(), std::exchange(known, count));
    Phone.Raise(EnjinHelpshift::ListenerInterface, "didReceiveUnreadMessagesCount", answer);
    Frames();
  }
  EXPECT_EQ(Get<IHelpshift>().PendingNotificationsCount(), 0);

  // The failing install must be in place before the start. Support then stays off, and asking for
  // the FAQ makes no call to the phone.
  Phone.Provide(EnjinHelpshift::KitClassName).Method("install", [](const PhoneCall&) { throw PhoneError("bad key"); });
  Start({"installers/locale", "installers/helpshift"});
  Get<ICustomerSupportService>().ShowFAQ();
  EXPECT_EQ(TakePhoneCalls("showFAQs"), Lines{});
  EXPECT_EQ(TakeProblems().size(), 1u);
}

}  // namespace
}  // namespace Veltrane
