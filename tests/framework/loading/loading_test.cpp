/*
 * Drives the loading sequence from login to loaded scenes and compares what happened with short
 * texts. A scripted double plays login, game managers, support and alerts; it keeps the callbacks
 * it is given, so a test decides when a login is answered or a button is pressed. Steps, opened
 * addresses and support requests gather in one story, and the latest alert becomes a one-line
 * popup text; both are emptied when read. A test usually starts loading, answers the login, reads
 * the story, then takes the popup and presses a button. Reading the story also runs frames, which
 * is what lets waiting steps move on.
 */
#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/device/device.h"
#include "engine/files/file.h"
#include "engine/files/resources.h"
#include "engine/scene/scene.h"
#include "framework/backend/crash/contracts.h"
#include "framework/backend/linking/empty_linking_service.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/sync/server/server_sync_installer.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/lifecycle/app_events_installer.h"
#include "framework/core/services/base_installer.h"
#include "framework/core/services/services.h"
#include "framework/extras/backend/enjin_link.h"
#include "framework/loading/errors/global_error_handler.h"
#include "framework/loading/loading_installer.h"
#include "framework/loading/loading_manager.h"
#include "framework/loading/managers/game_managers_service.h"
#include "framework/platform/hardware/enjin/empty_native_utils.h"
#include "framework/ui/alert/alert_view.h"
#include "framework/vendors/customer_support_service.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

/// Everything around the loading sequence. It answers when the test says so, and writes down what it is asked.
struct Surroundings : Engine::Object, IInstaller, ILoginService, IGameManagersService, ICustomerSupportService {
  struct Alert : Engine::Object, IAlertView {
    std::optional<std::string> InputText() const override { return std::nullopt; }
    // Copying the whole alert keeps Owner, so a clone reports to the same Surroundings as the
    // bound original.
    std::shared_ptr<IAlertView> Clone() const override { return std::make_shared<Alert>(*this); }
    void Dispose() override {}
    void Show(ResultDelegate callback) override {
      // Gives for example "Login Error (login-4) Retry Support": title, signature in brackets,
      // then the buttons in index order, so Retry is pressed with 0 and Support with 1.
      Owner->Popup = Title + " (" + Signature + ")";
      for (const std::string& button : Buttons) Owner->Popup += " " + button;
      Owner->Press = callback;
    }
    Surroundings* Owner = nullptr;
  };

  void InstallBindings(IBindingContainer& container) override {
    // The container gets plain pointers to this object, which the fixture owns, so the services
    // have to be reset before the fixture lets go of it.
    Bind<ILoginService>(container).ToInstance(this);
    Bind<IGameManagersService>(container).ToInstance(this);
    Bind<ICustomerSupportService>(container).ToInstance(this);
    Bind<IAlertView>(container).ToSingle<Alert>([this](IResolutionContainer&, Alert& alert) { alert.Owner = this; });
    Bind<ILinkingService>(container).ToSingle<EmptyLinkingService>();
    Bind<ICrashReporter>(container).ToSingle<EmptyCrashReporter>();
    Bind<INativeUtils>(container).ToSingle<EmptyNativeUtils>();
  }
  void Login(ErrorDelegate callback) override {
    Story += "login ";
    // Nothing is answered here. The sequence stays at the login until a test calls Answer, with
    // nullptr for success or a pointer to an error.
    Answer = callback;
  }
  void Initialize(std::vector<IGameManager*>) override {}
  Engine::Task<> OnGameDataAvailable() override {
    Story += "managers ";
    return Managers;
  }
  void ShowFAQ() override { Story += "faq "; }
  void ShowConversation() override {}

  std::string Story, Popup;
  ErrorDelegate Answer;
  Engine::Callback<void(int)> Press;
  // Already finished by default, so the managers hold nothing up unless a test puts a pending task
  // here.
  Engine::Task<> Managers = Engine::Task<>::FromResult();
};

struct LoadingTest : Testing::EngineTest {
  LoadingTest() {
    Content("installers/GlobalDependencyConfigurer.json", "{}");
    // The scene order names just "first", where the game starts; "main" and "hud" come in later as
    // the scene group that loading brings up.
    Content("scenes/order.json", R"(["first"])");
    for (const char* name : {"first", "main", "hud"}) Content(Engine::Format("scenes/{0}.json", name), "{}");
    const auto loading = std::make_shared<LoadingInstaller>();
    loading->Settings.SceneGroup = std::make_shared<SceneGroup>(SceneField("main"), std::vector{SceneField("hud")});
    const auto sync = std::make_shared<ServerSyncInstaller>();
    sync->Settings.UseEmpty = true;
    Services::SetupInstance(
        {std::make_shared<BaseInstaller>(), std::make_shared<AppEventsInstaller>(), sync, Around, loading});
    Manager = Services::Get().Resolve<LoadingManager>();
    // This entry closes a successful story, so a story without "loaded " shows that the sequence
    // stopped or is still waiting.
    Services::Get().Resolve<IAppEvents>()->GameWasLoaded().Add([this] { Around->Story += "loaded "; });
    Engine::Device::Get().Browser = [this](const std::string& url) { Around->Story += url + " "; };
  }
  // Runs before the members are destroyed, so the services are gone while Around, which they point
  // to, still exists.
  ~LoadingTest() override { Services::ResetStatics(); }

  /// What has happened by the time that the sequence waits again.
  std::string Story() {
    Frames(20);
    return std::exchange(Around->Story, "");
  }
  std::string TakePopup() { return std::exchange(Around->Popup, ""); }
  // The callback is taken out before it is called, because it may show the next alert at once and
  // store a new callback, which clearing afterwards would wipe out.
  void Press(int button) { std::exchange(Around->Press, nullptr)(button); }
  void FailLogin(const Rpc::Error& cause) {
    const Error error = ErrorExtensions::ToError(cause);
    // The manager hears of the error first and the login callback second. The error is a local
    // object, so its address is good just for the duration of the call.
    Manager->OnLoginError(error);
    Around->Answer(&error);
    EXPECT_EQ(TakeProblems().size(), 1u);
  }

  // Set by its initializer before the constructor body runs, which already hands it to the
  // services.
  std::shared_ptr<Surroundings> Around = std::make_shared<Surroundings>();
  LoadingManager* Manager = nullptr;
};

TEST_F(LoadingTest, StepsRunInOrderAndShareTheBar) {
  Manager->SetGameOperationsSource(
      [] { return ILoadingManager::Operations{std::make_shared<WaitLoadingOperation>(0.03f, "waiting")}; });
  std::vector<std::string> shown;
  Manager->ProgressChangedEvent() += [&](float progress) {
    // The bar is counted in eighths. The small addition keeps a float that lands just under a
    // whole number, such as 2.9999998, from being cut down to 2.
    const std::string line = Engine::Format("{0} {1}", static_cast<int>(progress * 8 + 0.001f), Manager->Message());
    // Repeated reports of the same eighth and message are folded into one line, so the list
    // doesn't depend on how many frames a step takes.
    if (shown.empty() || shown.back() != line) shown.push_back(line);
  };
  Manager->StartLoading();
  // Login has been called by the time StartLoading returns, so this is the first session's
  // callback; the second start replaces Answer with its own.
  const ErrorDelegate abandoned = Around->Answer;
  Manager->StartLoading();
  // Success for the abandoned session must not move the new one: the story stays at two logins,
  // without "managers ".
  abandoned(nullptr);
  EXPECT_EQ(Story(), "login login ");
  Around->Answer(nullptr);
  EXPECT_EQ(Story(), "managers loaded ");
  EXPECT_EQ(shown, (std::vector<std::string>{"1 logging in...", "2 ", "3 ", "4 ", "5 ", "6 waiting",
                                             "7 Loading Scenes...", "8 "}));
  EXPECT_TRUE(Engine::Scenes::Get().Find("main") && Engine::Scenes::Get().Find("hud"));
}

TEST_F(LoadingTest, EachKindOfLoginErrorHasItsPopup) {
  using E = ErrorExtensions;
  const std::pair<Rpc::Error, const char*> cases[] = {
      {E::CreateMaintenanceError("", "", "Fine"), "Maintenance Mode (login-14) Fine"},
      {E::CreateTimeoutError(""), "Connection Error (login-5) Retry"},
      {E::CreateInvalidSecurityTokenError(""), "Invalid Security token (login-12) Retry Support"},
      {E::CreateLoginRequiredError(""), "Login Required (login-16) Retry Support"},
      {E::CreateGameDataError(""), "Login Error (login-17) Retry"},
      {E::CreateRPCError(""), "Login Error (login-4) Retry"},
      {Rpc::Error(), "Login Error (login-0) Retry"}};
  Manager->StartLoading();
  for (const auto& [cause, popup] : cases) {
    // Taken before the failure, to compare with what the same path yields after the button is
    // pressed.
    const auto content = Engine::Resources::Get().Load<Engine::SceneObject>("scenes/main");
    EXPECT_EQ(Story(), "login ");
    FailLogin(cause);
    EXPECT_EQ(TakePopup(), popup);
    Press(0);
    const bool isReadAgain = Engine::Resources::Get().Load<Engine::SceneObject>("scenes/main") != content;
    // Popups titled "Login Error" make a retry read the content afresh; maintenance, connection,
    // token and login-required popups keep what is loaded.
    EXPECT_EQ(isReadAgain, std::string_view(popup).starts_with("Login Error")) << popup;
  }
  // This error offered just Retry in the table above; after the failures in between, Support is
  // offered too.
  FailLogin(E::CreateRPCError(""));
  EXPECT_EQ(TakePopup(), "Login Error (login-4) Retry Support");
  Press(1);
  // The first login comes from the last retry in the loop. Pressing Support logs in again and also
  // opens the FAQ, so the player isn't left without a running sequence.
  EXPECT_EQ(Story(), "login login faq ");

  Rpc::Error upgrade = E::CreateForceUpgradeError("Too old", "");
  upgrade.mutable_force_upgrade_error()->set_store_url("market://details");
  FailLogin(upgrade);
  EXPECT_EQ(TakePopup(), "Too old (login-15) Upgrade");
  Press(0);
  EXPECT_EQ(Story(), "market://details ");
  EXPECT_EQ(TakePopup(), "Too old (login-15) Upgrade") << "the player may come back without the update";
}

TEST_F(LoadingTest, TheBackendsMessagesWaitForThePlayerAndOpenOnlyPages) {
  Rpc::User::Login::GenericData data;
  // Not a web page, so the address must be reported as a problem and never reach the browser,
  // where it would show up in the story.
  data.mutable_message()->set_url("file:///etc/passwd");
  data.mutable_message()->set_blocking(true);
  data.mutable_suggested_upgrade()->set_store_url("https://example.org/new");
  const auto logIn = [&] {
    Manager->OnNewGenericData(data);
    Around->Answer(nullptr);
    EXPECT_EQ(Story(), "login ");
    EXPECT_EQ(TakePopup(), "We have some news! () Ok");
    Press(0);
  };
  Manager->StartLoading();
  // After a blocking message the button leads back to the login, which is the "login " that the
  // second round finds.
  logIn();
  EXPECT_EQ(TakeProblems().size(), 1u);

  data.mutable_message()->set_url("https://example.org/news");
  // Without blocking, the page opens and the same session goes on to the suggested upgrade; Later
  // then lets loading finish.
  data.mutable_message()->set_blocking(false);
  logIn();
  EXPECT_EQ(Story(), "https://example.org/news ");
  EXPECT_EQ(TakePopup(), "Suggested Upgrade () Upgrade Later");
  Press(1);
  EXPECT_EQ(Story(), "managers loaded ");
}

TEST_F(LoadingTest, WhatAnEarlierSessionAskedIsNotAskedAgain) {
  Rpc::User::Login::GenericData data;
  data.mutable_message()->set_blocking(true);
  Manager->StartLoading();
  Manager->OnNewGenericData(data);
  Around->Answer(nullptr);
  EXPECT_EQ(Story(), "login ");
  EXPECT_EQ(TakePopup(), "We have some news! () Ok");
  // Pressing the button logs in again before it returns, so the next Answer already belongs to the
  // new session.
  Press(0);
  Around->Answer(nullptr);  // an offline session: the backend has said nothing
  EXPECT_EQ(Story(), "login managers loaded ");
  EXPECT_EQ(TakePopup(), "");

  Manager->StartLoading();
  const auto link = std::make_shared<EnjinLink>();
  Manager->ConfirmLink(*link, Rpc::User_Link::LOOSE_TO_LINKED, {}, nullptr);  // waits for the end of loading
  // The restart has to drop the link question that was waiting for the end of loading; otherwise
  // it would pop up after the next session has loaded.
  Services::Get().Resolve<IRestarter>()->RestartGame();
  Manager->StartLoading();
  Around->Answer(nullptr);
  EXPECT_EQ(Story(), "login login managers loaded ");
  EXPECT_EQ(TakePopup(), "");
}

TEST_F(LoadingTest, AFailingManagerOrAMissingSceneCanBeRetried) {
  const auto expectRetryPopup = [&] {
    EXPECT_EQ(TakePopup(), "Login Error (login-0) Retry");
    EXPECT_EQ(TakeProblems().size(), 1u);
    EXPECT_FALSE(Engine::Scenes::Get().Find("main"));
  };
  // Stays pending until SetFailure, which shows that the sequence really waits for the managers
  // before it goes on.
  const Engine::TaskSource<> managers;
  Around->Managers = managers.Task();
  const Engine::Path hud = Folder / "content/scenes/hud.json";
  // Removed from the start, but it matters just in the second attempt, as the first one fails
  // before it reaches the scenes.
  std::filesystem::remove(hud);
  Manager->StartLoading();
  Around->Answer(nullptr);
  EXPECT_EQ(Story(), "login managers ");
  managers.SetFailure(std::runtime_error("no data"));
  EXPECT_EQ(Story(), "");
  expectRetryPopup();

  Around->Managers = Engine::Task<>::FromResult();
  Press(0);
  Around->Answer(nullptr);
  EXPECT_EQ(Story(), "login managers ");
  // "main" could be loaded and "hud" could not, yet "main" must not be found either: the group
  // appears whole or not at all.
  expectRetryPopup();

  // The retry succeeds because the file is looked for again, not remembered as missing.
  Engine::WriteFile(hud, "{}");
  Press(0);
  Around->Answer(nullptr);
  EXPECT_EQ(Story(), "login managers loaded ");
}

TEST_F(LoadingTest, ABrokenSynchronizationRestartsTheGameAndEndsTheRunningSequence) {
  Manager->StartLoading();
  Services::Get().Resolve<ICommandQueue>()->GeneralError().Raise(
      ErrorExtensions::ToError(ErrorExtensions::CreateClockChangeError("")));
  EXPECT_EQ(TakePopup(), "Synchronization Error (queue-8-0) Ok");
  Press(0);
  // The restart has ended the sequence, so this late success leads nowhere and the story holds the
  // one login.
  Around->Answer(nullptr);
  EXPECT_EQ(Story(), "login ");
  // The restart returns to the first scene, and no new login follows because nothing here calls
  // StartLoading again.
  EXPECT_TRUE(Engine::Scenes::Get().Find("first"));
}

}  // namespace
}  // namespace Veltrane
