/*
 * Plays through account linking, the sign-in buttons and the questions about age and tracking, in
 * a game that talks to a test server and to simulated phone services. The fixture's helpers tap
 * through the interface, wait for dialogs or requests and prepare the server's replies; the tests
 * chain them in the order a player would meet them. Much happens over several frames, so a test
 * waits for a visible effect before it goes on. What changes a login or the set of services has to
 * be in place before the game loads.
 */
#include "QV/Rpc/Tarquil/legal_agreement_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/device/device.h"
#include "engine/scene/class_list.h"
#include "engine/ui/widgets/button.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/linking/buttons/login_button_style.h"
#include "framework/backend/linking/facebook/facebook.h"
#include "framework/backend/linking/facebook/facebook_sdk.h"
#include "framework/backend/linking/providers/game_center.h"
#include "framework/backend/linking/providers/google.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/extras/backend/prompting_consents.h"
#include "framework/util/phone/phone_side.h"
#include "game/board/controller/base_board_controller.h"
#include "game/model/modes/game_mode.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using namespace Veltrane;

/// What a phone would bring: a consent that asks, and available sign-in services.
struct PhoneAccountsInstaller final : Installer {
  // Turns an empty service into an available one and leaves the rest of its behaviour as it is,
  // including its failing login. IsBusy is a plain switch that tells nobody of its change.
  template <class Empty>
  struct Available final : Empty {
    bool IsAvailable() const override { return true; }
    bool IsConnecting() const override { return IsBusy; }
    bool IsBusy = false;
  };
  static void Describe(Engine::TypeBuilder<PhoneAccountsInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override {
    Bind<IAdTrackingConsent>(container).ToSingle<EnjinAdTrackingConsent>();
    // Bound under its own class as well, so that a test can ask for this consent directly,
    // although the interface above leads to another one.
    Bind<AppleAdTrackingConsent>(container).ToSingle<AppleAdTrackingConsent>();
    Bind<IGameCenter>(container).ToSingle<Available<EmptyGameCenter>>();
    Bind<IGoogle>(container).ToSingle<Available<EmptyGoogle>>();
  }
};

struct AccountsTest : Testing::OnlineGameTest<Testing::PlayerTest> {
  AccountsTest() {
    // Makes the class known by name, as the settings below refer to the installer by text.
    Engine::ListClasses<PhoneAccountsInstaller>();
    Options.Backend = Server.WriteSettings(
        Folder,
        R"({"userAgreementService": {"enable": true, "popupPrefab": "consent/age_popup"}, "adTrackingService": {}})",
        R"([{"class": "FacebookInstaller"}, {"class": "PhoneAccountsInstaller"}])");
  }

  template <class Service>
  static Service& Get() {
    // Resolved anew on each call, because loading or restarting the game may replace the services.
    // It has to be loaded before this is used.
    return *Services::Get().Resolve<Service>();
  }
  static std::uint64_t UserId() { return Get<IUserService>().UserId(); }

  static FacebookSdkStandIn& Sdk() {
    // Casting to a reference throws if another SDK is bound, so a wrong setup fails here and not
    // later in a test. Each call also puts back the profile and the empty list of friends.
    auto& sdk = dynamic_cast<FacebookSdkStandIn&>(Get<IFacebookSdk>());
    sdk.GraphResults["me"].RawResult = R"({"id": "mia", "name": "Mia"})";
    sdk.GraphResults["/me/friends"].RawResult = R"({"data": []})";
    return sdk;
  }
  void OpenSettings() {
    Pass(1);
    Tap("Bar/Buttons/Settings");
    Settle();
  }
  void Connect() {
    // Assigned and not appended, so that this login finds exactly one dialog answer and none left
    // from before. The settings must be open for the tap.
    Sdk().DialogResults = {IFacebookSdk::Result()};
    Tap("settings/Panel/Facebook");
  }
  void Answer(int button, const std::string& picture = "") {
    // The alert may depend on a reply from the server, so it is awaited before anything is tapped.
    // The number is the one at the end of the button's name; a picture is kept if a name for it is
    // given.
    Await("an alert", [&] { return TryFind("alert"); });
    Pass(0.2);
    if (!picture.empty()) KeepAtAllSizes(picture);
    Tap("alert/Dialog/Panel/Buttons/Button" + std::to_string(button));
  }
  void Sync() {
    bool isSent = false;
    // The callback writes to a local variable, which lives long enough because the wait below ends
    // with that call.
    Get<ICommandQueue>().Send([&] { isSent = true; });
    Await("the sync", [&] { return isSent; });
  }

  void AskForAge(bool isNew, bool skippable, int age) {
    // Changes the reply to logins that come after this call. The arguments are captured by value,
    // as the handler runs when this method has long returned.
    Server.OnLogin([=](Rpc::User_Login_Response& response) {
      response.mutable_generic_data()->mutable_user()->set_is_ngu(isNew);
      auto& terms = *response.mutable_generic_data()->mutable_terms_of_service();
      terms.mutable_config()->set_display(true);
      terms.mutable_config()->set_skippable(skippable);
      terms.mutable_config()->set_default_age(age);
      auto& tracking = *terms.mutable_data()->mutable_ad_tracking_consent();
      tracking.set_display("user_agreement");
      tracking.set_explanation("unknown.key");
      tracking.set_decline_button("unknown.key");
    });
  }
  template <class Request>
  Request AwaitRequest(const std::string& method) {
    std::vector<Request> requests;
    // Asks again until something has arrived, then returns the first of that batch.
    Await(method, [&] { return !(requests = Server.Take<Request>(method)).empty(); });
    return requests.front();
  }
  const std::string Panel = "age_popup/Dialog/Panel/";
};

TEST_F(AccountsTest, ASecondInstallationCancelsKeepsOrChangesToTheFirstOnesGame) {
  const Testing::BackendServer::ExternalAccount account{Rpc::User_Link::FACEBOOK, "mia"};
  OpenLevel();
  // Three wins lead from level 1 to 4, which later tells this game from the second one at level 1.
  for (int level = 0; level < 3; ++level) {
    WinLevel();
    PlayOn();
  }
  GoHome();
  OpenSettings();
  Connect();
  const std::uint64_t first = UserId();
  Await("the link", [&] { return Server.Owner(account) == first; });
  // Sends the progress before quitting, so that the model read from the server below is complete
  // and can be compared at the end.
  Sync();
  Quit();
  const std::string firstGame = Server.Model(first);

  // An empty data folder acts as a second device: the game starts there with a new user.
  Options.Data = Folder / "second";
  Load();
  const std::uint64_t second = UserId();
  OpenSettings();
  Connect();
  // The account belongs to the first user, so the game asks. Button 2 cancels, which signs out and
  // leaves the owner as it was; 1 changes to the other game, 0 keeps the present one.
  Answer(2, "link_question");
  Await("the sign-out", [&] { return !Get<IFacebook>().IsConnected(); });
  EXPECT_EQ(Server.Owner(account), first);

  Connect();
  // Lets the confirmation fail. The message about it is closed with 0, then the question returns
  // and the second 0 answers that.
  Server.Script("LinkConfirm", {.Failure = RpcException(RpcStatusCode::Unavailable, "away")});
  Answer(1);
  Await("the failure", [&] { return !TakeProblems().empty(); });
  Answer(0, "link_failed");
  Answer(0);
  Await("the link", [&] { return !Get<IUserService>().User()->Links.empty(); });
  EXPECT_EQ(UserId(), second);
  EXPECT_EQ(Mode().CurrentLevel(), 1);
  Quit();

  // With a stored session the question comes up while the game loads.
  Server.SetOwner(account, first);
  Start();
  // Comes after Start, since the SDK has to exist, and before loading ends, so that the game finds
  // a session it can resume.
  Sdk().Session.emplace();
  FinishLoading();
  Answer(1);
  Await("the change", [&] { return UserId() == first; });
  // Changing the user loads the game once more.
  FinishLoading();
  EXPECT_EQ(Mode().CurrentLevel(), 4);
  // The change must not overwrite the first game with the state of the second.
  EXPECT_EQ(Server.Model(first), firstGame);
  // The game given up stays on disk, in a folder named after its user.
  bool keepsOldGame = false;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(Options.Data)) {
    keepsOldGame |= entry.path().string().ends_with(std::to_string(second) + "/model.json");
  }
  EXPECT_TRUE(keepsOldGame);
}

TEST_F(AccountsTest, ButtonsFollowTheirServicesAndUnavailableOnesAreGone) {
  Load();
  OpenSettings();
  // The installer does not make this service available, so its button starts hidden; it is
  // switched on by hand just to see its text.
  EXPECT_FALSE(Find("settings/Panel").Transform().Find("AppleSignIn")->Host().IsActive());
  Find("settings/Panel").Transform().Find("AppleSignIn")->Host().SetActive(true);
  Frames(2);
  KeepAtAllSizes("sign_in");
  const auto describe = [&](const std::string& name) { return TextOf("settings/Panel/" + name); };
  EXPECT_EQ(describe("AppleSignIn"), Localized("social.AppleSignIn.Unavailable"));
  Tap("settings/Panel/GameCenter");
  EXPECT_EQ(describe("GameCenter"), Localized("social.GameCenter.LogOut"));
  Tap("settings/Panel/GooglePlay");
  EXPECT_EQ(describe("GooglePlay"), "[GooglePlay] " + Localized("social.GooglePlay.LogOut"));
  // The empty implementation reports a failed login, and this is the one problem that the three
  // taps leave behind.
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"IGoogle login error: 0: Empty Google implementation"});
  Connect();
  EXPECT_EQ(describe("Facebook"), Localized("social.Facebook.Connecting"));
  Await("the link", [&] { return !Get<IUserService>().User()->Links.empty(); });
  // A tap while connected signs out, so the label goes back to the offer to log in.
  Tap("settings/Panel/Facebook");
  Frames(2);
  EXPECT_EQ(describe("Facebook"), "[Facebook] " + Localized("social.Facebook.LogIn"));

  dynamic_cast<PhoneAccountsInstaller::Available<EmptyGoogle>&>(Get<IGoogle>()).IsBusy = true;
  // Setting the flag raises nothing, so the event is raised by hand to make the button refresh.
  Get<IGoogle>().StateChangeEvent().Raise();
  EXPECT_EQ(describe("GooglePlay"), Localized("social.GooglePlay.Connecting"));  // though it is connected
  Find<LoginButtonStyle>("settings/Panel/Facebook").ApplyStyle(LoginButtonStyle::Style::Black);
  Pass(0.3);
  KeepAtAllSizes("sign_in_busy");

  // Without backend settings the phone's installer is not loaded either, and all four buttons are
  // gone.
  Options.Backend.clear();
  Load();
  OpenSettings();
  KeepAtAllSizes("sign_in_none");
  for (const char* name : {"Facebook", "GameCenter", "GooglePlay", "AppleSignIn"}) {
    EXPECT_FALSE(Find("settings/Panel").Transform().Find(name)->Host().IsActive()) << name;
  }
}

TEST_F(AccountsTest, AReturningPlayerGivesAnAgeAndIsAskedAboutTracking) {
  AskForAge(false, false, 53);
  Load();
  Pass(1);
  EXPECT_EQ(TextOf(Panel + "Age"), "53 Years Old");
  KeepAtAllSizes("age_popup");
  const std::string stack = Stack();
  // The popup cannot be skipped here: neither the key nor a tap on a button behind it may change
  // the stack of open views.
  Type("<Escape>");
  Tap("Bar/Buttons/Settings");
  Settle();
  EXPECT_EQ(Stack(), stack);
  std::string page;
  Engine::Device::Get().Browser = [&](const std::string& url) { page = url; };
  Tap(Panel + "Links/Privacy");
  EXPECT_EQ(page, "https://example.com/privacy");

  const std::string handle = Panel + "Slider/Room/Handle";
  // Pulls the handle to the left end, where no age is chosen and accepting is not possible.
  Drag(Middle(handle), {0, Middle(handle).Y});
  EXPECT_FALSE(Find<Engine::Button>(Panel + "Accept").Interactable());
  const Engine::Vec2 zero = Middle(handle);
  // A quarter of the way from the left end to the middle is an eighth of the whole slider, which
  // shows as 12. The end is measured from the handle after the first drag.
  Drag(zero, zero + (Middle(Panel + "Slider") - zero) * 0.25f);
  EXPECT_EQ(TextOf(Panel + "Age"), "12 Years Old");
  Tap(Panel + "Accept");
  EXPECT_EQ(AwaitRequest<Rpc::LegalAgreement_Request>("Send").age(), 12);

  // Going on from the explanation leads to a second alert, and its button 1 gives the consent that
  // is sent below.
  Answer(0, "tracking_explanation");
  EXPECT_TRUE(Get<IUserService>().User()->IsUnderAgeOfConsent);
  Answer(1);
  EXPECT_EQ(AwaitRequest<Rpc::TermsOfService_AdTracking_Request>("AdTracking").ad_tracking_status(), "authorized");
  // Hands over the collected events now. They may arrive in several batches, so the text grows
  // over repeated polls until the last expected name is in it.
  Get<IEventTracker>().Send();
  std::string events;
  Await("the events", [&] {
    for (const auto& event : Server.TakeEvents()) {
      if (event.Name.starts_with("adtracking") || event.Name.starts_with("terms")) {
        // Drops the name up to its first dot and marks a true result with a plus, which makes
        // order and outcome readable in one string.
        events += event.Name.substr(event.Name.find('.') + 1) + (event.Data["result"].ToBool() ? "+ " : " ");
      }
    }
    return events.find("real_dismissed") != std::string::npos;
  });
  EXPECT_EQ(events, "popup_shown explanation_shown explanation_dismissed+ real_shown real_dismissed+ ");
}

TEST_F(AccountsTest, ANewPlayerIsAskedAfterTheTutorialAndARestartEndsTheQuestion) {
  ShowsTutorials = true;
  Options.Mode = "UNCROSSED";  // its tutorial is one word
  AskForAge(true, true, 250);
  OpenLevel();
  Pass(3);
  // A new player gets the popup after the tutorial, so it must still be absent after three
  // seconds.
  EXPECT_FALSE(TryFind("age_popup"));
  SolveWord(Board().GetRemainingWordsToFind()[0]->Word);
  Await("the age popup", [&] { return TryFind("age_popup"); });
  Frames(2);
  // A default of 250 lies beyond the slider's end and is shown as its open upper bound.
  EXPECT_EQ(TextOf(Panel + "Age"), "100+ Years Old");
  KeepAtAllSizes("age_popup_skippable");

  // Prepared before the restart, because that logs in again. The age of 30 shows that the old
  // popup is gone and a new one, for a player no longer new, took its place.
  AskForAge(false, true, 30);
  Get<IRestarter>().RestartGame();
  FinishLoading();
  Frames(2);
  EXPECT_EQ(TextOf(Panel + "Age"), "30 Years Old");
  Tap(Panel + "Dismiss");
  Answer(1);  // declines the explanation
  EXPECT_EQ(AwaitRequest<Rpc::TermsOfService_AdTracking_Request>("AdTracking").ad_tracking_status(), "notdetermined");
  // Checked after the tracking request has arrived: dismissing the popup sent no age, and the flow
  // still went on to its end.
  EXPECT_TRUE(Server.TakeRequests("Send").empty());
  EXPECT_FALSE(TryFind("age_popup"));
}

TEST_F(AccountsTest, WithAnAgeThatDoesNotArriveNothingIsConsentedToAndTheFlowGoesOn) {
  AskForAge(false, false, 9);
  // The request with the age fails at once. The player then counts as under the age of consent,
  // the explanation still appears, and one problem is logged.
  Server.Script("Send",
                {.Delay = 0, .Failure = RpcExceptionExtensions::CreateRpcErrorRpcException("no"), .Garbage = {}});
  Load();
  Frames(2);
  Tap(Panel + "Accept");
  Await("the explanation", [&] { return TryFind("alert"); });
  EXPECT_TRUE(Get<IUserService>().User()->IsUnderAgeOfConsent);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(AccountsTest, TheSystemsPromptComesOnceAndThenAnAlertLeadsToTheSettings) {
  Load();
  auto& consent = Get<AppleAdTrackingConsent>();
  EXPECT_TRUE(consent.Request().IsSuccess());  // not applicable here

  // The device is shared by all tests in the process, so the former platform is kept and put back
  // at the end.
  const auto desktop = std::exchange(Engine::Device::Get().Platform, Engine::Platform::iPhone);
  Veltrane::Phone& phone = Veltrane::Phone::Get();
  // With a status of 0 the request waits for the phone's own prompt, and a second request made
  // meanwhile fails.
  phone.Provide(AppleAdTrackingConsent::BridgeClassName).Method("QVEnjinAdTrackingConsentGetStatus", 0);
  const Engine::Task<> prompt = consent.Request();
  EXPECT_THROW(consent.Request().Result(), std::logic_error);
  phone.Provide(AppleAdTrackingConsent::BridgeClassName).Method("QVEnjinAdTrackingConsentGetStatus", 2);
  // The phone's answer does not finish the task on the spot; that happens in the next frame.
  phone.Raise(AppleAdTrackingConsent::ListenerInterface, "onResult", 2);
  EXPECT_FALSE(prompt.IsDone());
  Frames();
  EXPECT_TRUE(prompt.IsSuccess());

  // With a status of 2 the game shows its own alert instead of the system's prompt.
  const Engine::Task<> alert = consent.Request();
  // Discards the calls recorded so far, so that the first one after the answer is the call that
  // opens the settings.
  phone.TakeCalls();
  Answer(1);
  EXPECT_TRUE(alert.IsSuccess());
  EXPECT_EQ(phone.TakeCalls().at(0), "ios.AdTrackingConsentBridge.QVEnjinAdTrackingConsentOpenSettings()");
  Engine::Device::Get().Platform = desktop;
}

}  // namespace
}  // namespace Zelkin
