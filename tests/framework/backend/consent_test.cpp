/*
 * Checks what the game does with the player's consent, first for tracking and then for the ad
 * networks. A login reply carries the terms, the services pass them on to bound listeners, and the
 * tests read the outcome from a counter or from the calls that reached the phone's side. The
 * networks begin with the strictest answer, a child who refuses, and hear a milder one only from
 * an online login whose terms still hold. Bindings and login replies have to be set before the
 * start or login that uses them.
 */
#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/legal_agreement_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/consent/age/user_agreement_service.h"
#include "framework/backend/consent/tracking/ad_tracking_service.h"
#include "framework/backend/consent/tracking/ad_tracking_service_delegate.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/user/user_service.h"
#include "framework/marketing/ads/audiencenetwork/fb_audience_network_manager.h"
#include "framework/marketing/ads/contracts.h"
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"
#include "framework/util/phone/phone_side.h"
#include "tests/support/framework/backend_test.h"

namespace Veltrane {
namespace {

/// A platform's consent whose player agrees at once.
struct ReadyConsent final : BaseAdTrackingConsent {
  StatusType Status() const override { return StatusType::Authorized; }
  Engine::Task<> Request(Engine::CancellationToken) override {
    // Listeners are told before the finished task is returned, so the answer is in by the time the
    // caller goes on.
    NotifyListeners(Status());
    return Engine::Task<>::FromResult();
  }
};

struct NoExplanation final : Engine::Object, IAdTrackingServiceDelegate {
  // Agrees without showing anything, so the flow goes straight on to the platform's question.
  Engine::Task<bool> ShowExplanation(ExplanationData, Engine::CancellationToken) override { co_return true; }
};

struct ConsentCounter final : Engine::Object, IAdTrackingConsentListener {
  // Counts the calls whatever the status, since the tests ask how often listeners were told.
  void OnAdTrackingUpdated(StatusType) override { ++Count; }
  int Count = 0;
};

struct ConsentTest : Testing::BackendTest {
  ConsentTest() {
    Bindings = [this](IBindingContainer& container) {
      Bind<IAdTrackingConsent>(container).ToSingle<ReadyConsent>();
      Bind<IAdTrackingServiceDelegate>(container).ToSingle<NoExplanation>();
      // Bound as an instance, so the test holds the same counter that the service calls.
      Bind<IAdTrackingConsentListener>(container).ToInstance(Answers);
    };
    Start(R"({"adTrackingService": {}})");
  }
  std::shared_ptr<ConsentCounter> Answers = std::make_shared<ConsentCounter>();
};

TEST_F(ConsentTest, ThePlayerIsAskedOnceWhenTheLoginSaysAndListenersHearTheAnswer) {
  // Both counts run from the login, so 1 and 1 means that the player was asked after loading and
  // not again after the tutorial. A new player is asked after the tutorial when the login says so;
  // one who is not new has it behind him and is asked at once.
  const struct {
    std::string Display;
    bool IsNewUser;
    int AfterLoading, AfterTutorial;
  } table[] = {{"game_loaded", true, 1, 1},
               {"main_tutorial", true, 0, 1},
               {"main_tutorial", false, 1, 1},
               {"", false, 0, 0},
               {"on_request", false, 0, 0}};
  for (const auto& row : table) {
    // The row is copied, because the server keeps the handler beyond this statement.
    Server.OnLogin([row](Rpc::User_Login_Response& response) {
      auto& data = *response.mutable_generic_data();
      data.mutable_user()->set_is_ngu(row.IsNewUser);
      data.mutable_terms_of_service()->mutable_data()->mutable_ad_tracking_consent()->set_display(row.Display);
    });
    Answers->Count = 0;
    ASSERT_EQ(LogIn(), "");
    EXPECT_EQ(Answers->Count, row.AfterLoading) << row.Display;
    AppEvents().TriggerMainTutorialFinished();
    // The second event must not lead to a second question.
    AppEvents().TriggerMainTutorialFinished();
    EXPECT_EQ(Answers->Count, row.AfterTutorial) << row.Display;
  }
}

TEST_F(ConsentTest, AnOutcomeThatGetsNoAnswerCanBeSentAgain) {
  ASSERT_EQ(LogIn(), "");
  Silence("AdTracking");
  // The first outcome gets no answer and the flow gives false. It must not be marked as sent, so
  // the second flow sends it again and gives true.
  for (const bool isAnswered : {false, true}) {
    const Engine::Task<bool> flow = Get<AdTrackingService>().Trigger({}, {});
    ASSERT_TRUE(Await([&] { return flow.IsDone(); }));
    EXPECT_EQ(flow.Result(), isAnswered);
  }
  EXPECT_EQ(TakeProblems().size(), 1u);
}

/// What the ad networks know of the player, with every network's kit present.
struct NetworksTest : Testing::BackendTest {
  // Plays both the popup and the listener: it answers with Age at once and counts how often it was
  // shown and how often the agreement was done with.
  struct AgePopup final : Engine::Object, IUserAgreementDelegate, IUserAgreementListener {
    Engine::Task<UserAgreementPopupResult> ShowPopup(UserAgreementPopupConfig, Engine::CancellationToken) override {
      ++Shown;
      return Engine::Task<UserAgreementPopupResult>::FromResult(UserAgreementPopupResult{true, Age});
    }
    void OnUserAgreementProcessed() override { ++Processed; }
    int Age = 0;
    int Shown = 0;
    int Processed = 0;
  };

  /// Bound below the networks' own, and so in no list of them.
  struct LesserListener final : Engine::Object, IConsentListener {
    static void Describe(Engine::TypeBuilder<LesserListener>&) {}
    void OnGDPRUpdated(bool given) override { HasConsent = given; }
    void OnCCPAUpdated(bool) override {}
    void OnCOPPAUpdated(bool) override {}
    bool HasConsent = false;
  };

  NetworksTest() {
    Phone::Get().Provide(IronSourceAgent::ClassName);
    Phone::Get().Provide(FbAudienceNetworkManager::AndroidBridge);
    Bindings = [this](IBindingContainer& container) {
      Bind<IUserAgreementDelegate>(container).ToInstance(Popup);
      Bind<IUserAgreementListener>(container).ToInstance(Popup);
      // Bound as a default, unlike the two above, to show that a listener of lower rank is told as
      // well.
      BindDefault<IConsentListener>(container).ToInstance(Lesser);
    };
  }

  void StartWithAds() {
    // What an earlier start said must not count for this one, as Known expects all four facts to
    // be heard again.
    Heard.clear();
    Start(R"({"userAgreementService": {"enable": true}})",
          R"([{"class": "AdsInstaller"}, {"class": "FBAudienceNetworkInstaller"},
              {"class": "IronSourceInstaller", "environments": [{"androidSettings": {"appKey": "key"}}]}])");
    Get<IAdsManager>().Enable();
  }
  /// Every login brings these terms, and asks for the age if there is a popup to show.
  void SetTerms(bool consents, bool isUnderAge, bool asksForAge = false) {
    // The values are copied into the handler, which stays in place for later logins until it is
    // set again.
    Server.OnLogin([=](Rpc::User_Login_Response& response) {
      response.mutable_generic_data()->mutable_user()->set_is_ngu(false);
      auto& terms = *response.mutable_generic_data()->mutable_terms_of_service();
      terms.mutable_data()->set_video_ads_gdpr_consent(consents);
      terms.mutable_data()->set_is_under_age_of_consent(isUnderAge);
      terms.mutable_config()->set_display(asksForAge);
    });
  }
  void LogInOffline() {
    // Only the login call fails, and the game still starts without an error. The problem that this
    // logs is expected and thrown away.
    Server.Script("Login", {.Failure = RpcException(RpcStatusCode::Unavailable, "away")});
    ASSERT_EQ(LogIn(), "");
    TakeProblems();
  }

  /// "consents", "refuses", "consents, child" or "refuses, child"; all that was said must agree.
  std::string Known() {
    // Taking the calls empties the list, but Heard keeps the last value of each fact. Without new
    // calls the result is therefore the same as before.
    for (const std::string& call : Phone::Get().TakeCalls()) {
      const std::size_t value = std::max(call.rfind('('), call.rfind(", ")) + 1;
      for (const char* fact : {"setConsent", "AdMob_TFUA", "do_not_sell", "GiveConsentCCPA"}) {
        // Looks for "rue" so that both "true" and "True" match, as the networks do not spell it
        // alike.
        if (call.find(fact) != std::string::npos) Heard[fact] = call.find("rue", value) != std::string::npos;
      }
    }
    EXPECT_EQ(Heard.size(), 4u);
    // This fact is the opposite of consent: a player who refuses must be reported as not to be
    // sold, and one who consents must not.
    EXPECT_EQ(Heard["do_not_sell"], !Heard["setConsent"]);
    EXPECT_EQ(Heard["GiveConsentCCPA"], Heard["setConsent"]);
    return std::string(Heard["setConsent"] ? "consents" : "refuses") + (Heard["AdMob_TFUA"] ? ", child" : "");
  }
  // Each poll runs the checks in Known as well, so all four facts must have been heard before the
  // first one.
  bool AwaitKnown(const std::string& expected) {
    return Await([&] { return Known() == expected; });
  }

  std::shared_ptr<AgePopup> Popup = std::make_shared<AgePopup>();
  std::shared_ptr<LesserListener> Lesser = std::make_shared<LesserListener>();
  std::map<std::string, bool> Heard;
};

TEST_F(NetworksTest, TheNetworksHearWhatTheLoginSaysAndNothingFromBefore) {
  const std::tuple<bool, bool, const char*> logins[] = {{false, false, "refuses"},
                                                        {true, false, "consents"},
                                                        {false, true, "refuses, child"},
                                                        {true, true, "consents, child"}};
  StartWithAds();
  // Before any login the networks are already told the strictest answer, not left without one.
  EXPECT_EQ(Known(), "refuses, child");
  ASSERT_EQ(LogIn(), "");
  EXPECT_EQ(Known(), "refuses") << "a login without terms";
  for (const auto& [consents, isUnderAge, expected] : logins) {
    SetTerms(consents, isUnderAge);
    ASSERT_EQ(LogIn(), "");
    EXPECT_EQ(Known(), expected);
    EXPECT_EQ(Lesser->HasConsent, consents);
    // A restart takes back the last answer at once, before another login, so that the next player
    // does not inherit it.
    AppEvents().TriggerGameWillRestart();
    EXPECT_EQ(Known(), "refuses, child") << "after " << expected;
    LogInOffline();
    EXPECT_EQ(Known(), "refuses, child") << "offline after " << expected;
  }
  // The terms of the last row still apply here, consent and under age. Going offline in the same
  // run must drop the consent.
  ASSERT_EQ(LogIn(), "");
  LogInOffline();
  EXPECT_EQ(Known(), "refuses, child") << "a retry without a restart";
}

// The login's terms say consent and not under age throughout, so a different result comes from the
// age and from what the backend did with it.
TEST_F(NetworksTest, AnAgeCountsOnceTheBackendHasAnsweredIt) {
  const RpcException refusal(RpcStatusCode::InvalidArgument, "no");
  const RpcException absence(RpcStatusCode::Unavailable, "away");
  const struct {
    const char* Name;
    int Age;
    std::optional<Testing::RpcServer::Fault> Fault;
    const char* Known;
  } table[] = {{"a child", 12, {}, "refuses, child"},
               {"an adult", 30, {}, "consents"},
               {"a refused child", 12, {{.Failure = refusal}}, "refuses, child"},
               {"a refused adult", 30, {{.Failure = refusal}}, "refuses, child"},
               {"a child without a server", 12, {{.Failure = absence}}, "refuses, child"},
               {"an adult without an answer", 30, {{.Delay = Testing::RpcServer::Silence}}, "refuses, child"}};
  // More than any row sends, so the fault lasts until ClearScript.
  constexpr int kAlways = 99;
  for (const auto& row : table) {
    SCOPED_TRACE(row.Name);
    SetTerms(true, false, true);
    if (row.Fault) Server.Script("Send", *row.Fault, kAlways);
    Popup->Age = row.Age;
    StartWithAds();
    ASSERT_EQ(LogIn(), "");
    EXPECT_TRUE(AwaitKnown(row.Known));

    StartWithAds();
    // Offline even an age that the backend accepted does not count, so each row gives the
    // strictest answer here.
    LogInOffline();
    EXPECT_EQ(Known(), "refuses, child");

    if (row.Fault) {
      // The fault is still active, and the age from the first start has had no good answer. The
      // login's milder terms must not be believed before it has one.
      StartWithAds();
      ASSERT_EQ(LogIn(), "");
      EXPECT_EQ(Known(), "refuses, child") << "the login's terms are older than the age";
      Server.ClearScript();
      StartWithAds();
      ASSERT_EQ(LogIn(), "");
      // Waits until the stored age has been answered; only then does it decide, 30 for consent and
      // 12 for a child.
      EXPECT_TRUE(Await([] { return !Get<IUserServiceInternal>().UnansweredAge(); }));
      EXPECT_EQ(Known(), row.Age < 16 ? "refuses, child" : "consents");
    }
    TakeProblems();
    Get<IUserService>().ClearStoredUser();  // the next row has another player
  }
}

TEST_F(NetworksTest, ARefusedAgeHidesTheLoginsTermsUntilALoginAsksForNone) {
  Rpc::Error ofTheService;
  ofTheService.mutable_service_error();
  Popup->Age = 30;
  // Two forms of refusal that must act alike: a plain status, and one with an error of the service
  // in its details.
  for (const RpcException& refusal :
       {RpcException(RpcStatusCode::InvalidArgument, "no"),
        RpcExceptionExtensions::CreateRpcExceptionWithStatusDetails(RpcStatusCode::OutOfRange, "no", ofTheService)}) {
    SCOPED_TRACE(refusal.what());
    Server.ClearScript();
    Server.Script("Send", {.Failure = refusal}, 3);
    // Three launches: the first login asks for the age and the backend refuses it. The second asks
    // for none, but its terms stay hidden. The third asks for none again, and now its consent is
    // passed on.
    for (const auto& [asksForAge, known] :
         {std::pair(true, "refuses, child"), {false, "refuses, child"}, {false, "consents"}}) {
      SetTerms(true, false, asksForAge);
      StartWithAds();
      ASSERT_EQ(LogIn(), "");
      // The age is sent in the background, so its outcome has to be in before the networks'
      // knowledge is compared.
      Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::seconds(20));
      EXPECT_EQ(Known(), known);
    }
    EXPECT_EQ(TakeProblems().size(), 2u);
  }
}

TEST_F(NetworksTest, OfflineNobodyIsAskedForTheAgeThatAnEarlierLoginWanted) {
  Server.OnLogin([](Rpc::User_Login_Response& response) {
    // For a new player the question waits for the end of the tutorial, which leaves time to go
    // offline in between.
    response.mutable_generic_data()->mutable_user()->set_is_ngu(true);
    response.mutable_generic_data()->mutable_terms_of_service()->mutable_config()->set_display(true);
  });
  StartWithAds();
  ASSERT_EQ(LogIn(), "");
  LogInOffline();  // a retry without a restart
  AppEvents().TriggerMainTutorialFinished();
  // The offline login has replaced the earlier wish, so the end of the tutorial shows nothing.
  // After the next online login it does.
  EXPECT_EQ(Popup->Shown, 0);
  ASSERT_EQ(LogIn(), "");
  AppEvents().TriggerMainTutorialFinished();
  EXPECT_EQ(Popup->Shown, 1);
}

TEST_F(NetworksTest, AnAgeIsSentUntilTheBackendAnswersAndNothingWaitsForIt) {
  SetTerms(true, false, true);
  Popup->Age = 30;
  int launches = 0;
  // Two launches in which the backend fails, then one in which it stays silent.
  for (const bool isSilent : {false, false, true}) {
    if (!isSilent) Server.Script("Send", {.Failure = RpcException(RpcStatusCode::Internal, "broken")});
    StartWithAds();
    if (isSilent) Silence("Send");
    ASSERT_EQ(LogIn(), "");
    EXPECT_EQ(Popup->Processed, ++launches);  // so the question about tracking may follow
    ASSERT_TRUE(Await([&] { return !TakeProblems().empty(); }));
    // Shown once over all three launches: the given age is kept and sent again, and the player is
    // not asked twice.
    EXPECT_EQ(Popup->Shown, 1);
    EXPECT_EQ(Known(), "refuses, child");
  }
  // Goes just past the delay, after which the age is sent again within the same run. This time it
  // is answered and the consent gets through.
  Step(UserAgreementService::SendAgainDelay + 1);
  EXPECT_TRUE(AwaitKnown("consents"));
}

}  // namespace
}  // namespace Veltrane
