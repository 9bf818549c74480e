#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/draw/picture.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/linking/facebook/facebook_link.h"
#include "framework/backend/linking/facebook/facebook_sdk.h"
#include "framework/backend/linking/linking_service.h"
#include "framework/backend/linking/providers/apple_sign_in_link.h"
#include "framework/backend/linking/providers/google_play_link.h"
#include "framework/backend/linking/user_directory.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/user/user_service.h"
#include "framework/extras/backend/enjin_link.h"
#include "framework/extras/backend/game_center_link.h"
#include "tests/support/framework/backend_test.h"
#include "tests/support/http_server.h"

namespace Veltrane {
namespace {

using Link = Rpc::User_Link;

// One object takes three roles, so questions, errors and finished links can be counted in one
// place. It only records; nothing here answers or retries by itself.
struct LinkWitness final : Engine::Object, ILinkingHandler, ILinkingStateListener, ILinkingErrorListener {
  void ConfirmLink(ILink& link, Rpc::User_Link_Type, const Rpc::User_Link_Info&, DecisionDelegate cbk) override {
    Questions.emplace_back(link.Provider(), cbk);
  }
  // Holds just the latest action. A test that waits for another failure has to empty it first, or
  // the wait ends at once on the old one.
  void OnDecisionFailed(const Engine::Action& retry) override { Retry = retry; }
  void OnNewLinkBeforeFriends(ILink&) override {}
  // Counted at the later of the two notifications, which comes even when the friends could not be
  // mapped or the provider has signed out meanwhile.
  void OnNewLinkAfterFriends(ILink&) override { ++Linked; }
  void OnLinkError(LinkErrorType, const Error& error) override { Errors.push_back(error); }

  std::vector<std::pair<Rpc::User_Link_Provider, DecisionDelegate>> Questions;
  std::vector<Error> Errors;
  Engine::Action Retry;
  int Linked = 0;
};

// Joins the lines into one text, so that a single search covers the log received so far.
struct LogText final : Engine::Object {
  void Append(const std::string& line, const std::string&, Engine::LogType) { Text += line; }
  std::string Text;
};

/// With the engine's link first, then that of Facebook, whose dialog may open.
struct LinkingTest : Testing::BackendTest {
  // HasHandler, MoreBindings and the account owners have to be set before this call, since the
  // bindings are made and the player logs in here. Graph answers for "me" and "/me/friends" have
  // to be set after it, because the defaults below overwrite them.
  void Begin(const std::string& services = "{}") {
    Bindings = [this](IBindingContainer& container) {
      Bind<ILinkingStateListener>(container).ToInstance(Witness);
      // The lookups resolve to the instance bound above, so the same witness also receives the
      // errors and the questions.
      Bind<ILinkingErrorListener>(container).ToLookup<ILinkingStateListener>();
      if (HasHandler) Bind<ILinkingHandler>(container).ToLookup<ILinkingStateListener>();
      Bind<IFacebookSdk>(container).ToInstance(Sdk);
      Bind<IEnjinLinkDataProvider>(container).ToSingle<DefaultEnjinLinkDataProvider>();
      Bind<EnjinLink>(container).ToSingle<EnjinLink>();
      Bind<ILink>(container).ToLookup<EnjinLink>();
      if (MoreBindings) MoreBindings(container);
    };
    Sdk->GrantedToken = {"secret", {"email"}};
    // One successful dialog. Opening a dialog uses up one entry, so a test that needs another
    // refills the list; an empty list counts as a cancelled login.
    Sdk->DialogResults = {IFacebookSdk::Result()};
    Sdk->GraphResults["me"].RawResult = R"({"id": "me", "name": "Mia"})";
    Sdk->GraphResults["/me/friends"].RawResult = R"({"data": []})";
    Start(services, R"([{"class": "FacebookInstaller", "settings": {"loginWithUi": true}}])");
    ASSERT_EQ(LogIn(), "");
  }
  // Waits for the sign-ins to end, not for the linking calls that may still be under way, so tests
  // that need those also wait on Linked. An error given to the callback is ignored. A failed
  // ASSERT leaves only this helper, not the test that called it.
  void LogLinksIn() {
    bool isOver = false;
    Get<ILinkingService>().LoginLinks([&](const Error*) { isOver = true; });
    ASSERT_TRUE(Await([&] { return isOver; }));
  }
  // The set sorts the ids as text and drops duplicates, so the result does not depend on the order
  // in which friends arrive: users 3, 1 and 2 give "1 2 3".
  static std::string Friends() {
    std::set<std::string> friends;
    for (const auto& user : Get<IUserService>().Friends()) friends.insert(Engine::Format("{0}", user->Id));
    return StringUtils::Join(friends, " ");
  }

  std::shared_ptr<LinkWitness> Witness = std::make_shared<LinkWitness>();
  std::shared_ptr<FacebookSdkStandIn> Sdk = std::make_shared<FacebookSdkStandIn>();
  std::function<void(IBindingContainer&)> MoreBindings;
  bool HasHandler = true;
};

TEST_F(LinkingTest, QuestionsComeOneAtATimeAndOncePerLink) {
  // Both accounts belong to other users, 7 and 8, so linking either to the logged-in player is a
  // conflict that has to be put to the handler.
  Server.SetOwner({Link::ENJIN, "123456789"}, 7);
  Server.SetOwner({Link::FACEBOOK, "me"}, 8);
  Begin();
  const std::uint64_t self = Get<IUserService>().UserId();
  Get<EnjinLink>().Login(nullptr);
  ASSERT_TRUE(Await([&] { return Witness->Questions.size() == 1; }));
  // Enjin's question is still open when it connects again, and Facebook connects with a conflict
  // of its own. The count must stay at 1: Enjin is not asked about twice, and Facebook waits its
  // turn.
  LogLinksIn();  // the first reports Connected again
  Frames(20);
  ASSERT_EQ(Witness->Questions.size(), 1u);

  // Cancelling signs the Enjin link out and lets the waiting Facebook question through.
  Witness->Questions[0].second(Link::CANCEL);
  ASSERT_TRUE(Await([&] { return Witness->Questions.size() == 2; }));
  EXPECT_EQ(Get<EnjinLink>().State(), LinkState::Disconnected);
  EXPECT_EQ(Witness->Questions[1].first, Link::FACEBOOK);

  // A failed call changes nothing, and the link may try again.
  Server.Script("LinkConfirm",
                {.Delay = 0, .Failure = RpcExceptionExtensions::CreateRpcErrorRpcException("no"), .Garbage = {}});
  Witness->Questions[1].second(Link::CHANGE);
  ASSERT_TRUE(Await([&] { return Witness->Errors.size() == 1; }));
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(Get<IUserService>().UserId(), self);
  // One request for Enjin and one for Facebook, so the repeated Connected report sent none.
  EXPECT_EQ(Server.TakeRequests("Link").size(), 2u);

  Get<IFacebook>().Login(nullptr, false);
  ASSERT_TRUE(Await([&] { return Witness->Questions.size() == 3; }));
  Get<EnjinLink>().Login(nullptr);  // waits behind it, and is dropped by the restart
  Frames(20);
  // This time the confirm call is answered, so the session restarts in order to continue as user
  // 8. Enjin's waiting question must not appear any more, hence still three questions.
  Witness->Questions[2].second(Link::CHANGE);
  ASSERT_TRUE(Await([&] { return Restarts == 1; }));
  EXPECT_EQ(Witness->Questions.size(), 3u);
  // Discards the logins made so far, so that at(0) below is the one made after the restart.
  Server.TakeRequests("Login");
  ASSERT_EQ(LogIn(), "");
  const auto login = Server.Take<Rpc::User_Login_Request>("Login").at(0);
  EXPECT_EQ(login.user_id(), 8u);
  EXPECT_EQ(login.link_type(), Link::LOOSE_TO_LINKED);
}

TEST_F(LinkingTest, AfterCancelNobodyHearsOfANewLinkThoughTheLogoutIsReportedLate) {
  // Logout ignores its delegate and merely makes User return null from then on, so the sign-out
  // can be seen through User before anything has reported it.
  struct HastyGoogle final : EmptyGoogle {
    static void Describe(Engine::TypeBuilder<HastyGoogle>&) {}
    const GoogleUser* User() const override { return HasLoggedOut ? nullptr : EmptyGoogle::User(); }
    void Logout(ErrorDelegate) override { HasLoggedOut = true; }
    bool HasLoggedOut = false;
  };
  MoreBindings = [](IBindingContainer& container) {
    Bind<IGoogle>(container).ToSingle<HastyGoogle>();
    Bind<ILink>(container).ToMethod([] { return std::make_shared<GooglePlayLink>(true); });
  };
  Server.SetOwner({Link::GOOGLE, "DebugGoogleUserID"}, 7);
  Begin();
  Get<IGoogle>().Login(nullptr, true);
  ASSERT_TRUE(Await([&] { return Witness->Questions.size() == 1; }));
  Witness->Questions[0].second(Link::CANCEL);
  ASSERT_TRUE(Await([&] { return !Get<IGoogle>().User(); }));
  // Twenty frames give a late notification the chance to arrive; checking at once would pass even
  // if one were on its way.
  Frames(20);
  EXPECT_EQ(Witness->Linked, 0);
}

TEST_F(LinkingTest, ASilentServerHoldsNothingUpAndTheNextTryWorks) {
  Server.SetOwner({Link::ENJIN, "123456789"}, 7);
  Begin();
  // Leaves a Link call unanswered, which has to end as an error instead of blocking the link. The
  // following Login gets its answer and so reaches a question.
  Silence("Link");
  Get<EnjinLink>().Login(nullptr);
  ASSERT_TRUE(Await([&] { return Witness->Errors.size() == 1; }));
  EXPECT_FALSE(Witness->Retry) << "the player has decided nothing yet";
  Get<EnjinLink>().Login(nullptr);
  ASSERT_TRUE(Await([&] { return Witness->Questions.size() == 1; }));

  Silence("LinkConfirm");
  // Once the player has decided, a failed confirm call also hands over an action to retry, unlike
  // the failure above, which came before the question.
  Witness->Questions[0].second(Link::CHANGE);
  ASSERT_TRUE(Await([&] { return bool(Witness->Retry); }));
  Silence("Link");
  // The action is taken out before it runs, so the wait below can end only on a new one. A retry
  // starts over with Link instead of just repeating LinkConfirm, which is why silencing Link makes
  // it fail again.
  std::exchange(Witness->Retry, nullptr)();
  ASSERT_TRUE(Await([&] { return bool(Witness->Retry); }));
  Witness->Retry();
  // The retry that gets through asks again and does not reuse the earlier CHANGE, so the player
  // may now choose KEEP.
  ASSERT_TRUE(Await([&] { return Witness->Questions.size() == 2; }));
  Witness->Questions[1].second(Link::KEEP);
  EXPECT_TRUE(Await([&] { return Witness->Linked == 1; }));

  Silence("LinkMapping");
  // The first lookup meets the silence and must still call back, with an error. The second is
  // answered and finds user 7, so the failure has not been remembered as a result.
  for (const char* expected : {"failed", "7"}) {
    std::string outcome;
    Get<ILinkingService>().GetUsersById({7}, [&](const auto& users, const Error* error) {
      outcome = error->HasError() ? "failed" : Engine::ToText(users.at(0)->Id);
    });
    EXPECT_TRUE(Await([&] { return outcome == expected; })) << outcome;
  }
  TakeProblems();
}

TEST_F(LinkingTest, AnAccountThatConnectsOfflineOrWhileAnotherIsBeingLinkedIsLinkedToo) {
  Begin();
  const std::uint64_t self = Get<IUserService>().UserId();
  // LogIn succeeds although the server is unavailable: the player gets an offline session. Enjin
  // can connect in it, but no link is made, so the account's owner stays 0 until the next real
  // login.
  Server.Script("Login", {.Failure = RpcException(RpcStatusCode::Unavailable, "away")});
  ASSERT_EQ(LogIn(), "");
  Get<EnjinLink>().Login(nullptr);
  Frames(20);
  EXPECT_EQ(Server.Owner({Link::ENJIN, "123456789"}), 0u);
  TakeProblems();
  ASSERT_EQ(LogIn(), "");
  LogLinksIn();
  EXPECT_TRUE(Await([&] { return Server.Owner({Link::ENJIN, "123456789"}) == self; }));

  // The delay keeps the call for "second" open while the loop signs out and connects "third". Both
  // accounts must end up with the player, so neither the sign-out nor the second connection may
  // lose a link.
  Server.Script("Link", {.Delay = 0.3});
  for (const char* id : {"second", "third"}) {
    Get<IFacebook>().Logout(nullptr);
    // Doubled braces are literal ones for Format, so the id "second" gives {"id": "second"}.
    Sdk->GraphResults["me"].RawResult = Engine::Format(R"({{"id": "{0}"}})", id);
    Sdk->DialogResults = {IFacebookSdk::Result()};
    Get<IFacebook>().Login(nullptr, true);
    ASSERT_TRUE(Await([] { return Get<IFacebook>().IsConnected() && !Get<IFacebook>().IsConnecting(); }));
  }
  for (const char* id : {"second", "third"})
    EXPECT_TRUE(Await([&] { return Server.Owner({Link::FACEBOOK, id}) == self; })) << id;
}

TEST_F(LinkingTest, OneRequestLinksAnAccountThoughItsProviderOrThePlayerHasSignedOutMeanwhile) {
  MoreBindings = [](IBindingContainer& container) {
    Bind<IGoogle>(container).ToSingle<EmptyGoogle>();
    Bind<ILink>(container).ToMethod([] { return std::make_shared<GooglePlayLink>(true); });
  };
  Server.SetOwner({Link::ENJIN, "111111111"}, 1);
  Begin();
  Get<EnjinLink>().Login(nullptr);
  Get<EnjinLink>().Logout();
  EXPECT_TRUE(Await([&] { return Witness->Linked == 1; }));
  // Account 111111111 is a friend owned by user 1 and would show up here as "1". The link has
  // signed out, so its friends are not added although the account itself is linked.
  EXPECT_EQ(Friends(), "");

  Get<IGoogle>().Login(nullptr, true);
  // Takes the player away right after the sign-in, while the link is still to be completed; the
  // count must reach 2 all the same.
  Get<IUserServiceInternal>().SetUser(nullptr);
  EXPECT_TRUE(Await([&] { return Witness->Linked == 2; }));
  // Lets running calls finish first, so that a surplus Link request would be counted too. Two
  // requests mean one per account.
  Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::seconds(20));
  EXPECT_EQ(Server.TakeRequests("Link").size(), 2u);
}

TEST_F(LinkingTest, FriendsGetNamesAndPhotosAndOutlastAnotherProvider) {
  Server.SetOwner({Link::ENJIN, "111111111"}, 1);
  Server.SetOwner({Link::ENJIN, "555555555"}, 2);
  // User 2 is a friend through both providers. The two accounts must merge into one friend, who
  // stays when Facebook signs out, while user 3 is known through Facebook alone.
  Server.SetOwner({Link::FACEBOOK, "both"}, 2);
  Server.SetOwner({Link::FACEBOOK, "a/b"}, 3);
  Begin(R"({"login": {"userMappingsBlock": 2, "autoupdateFriendsPhotoSize": 16}})");
  // The middle entry has no id and so cannot be mapped to a user; two usable friends remain.
  Sdk->GraphResults["/me/friends"].RawResult =
      R"({"data": [{"id": "both", "name": "Bo"}, {"name": "Nobody"}, {"id": "a/b", "name": "Abe"}]})";
  // The slash in "a/b" is percent-encoded, or the id would split into two path segments.
  Sdk->GraphResults["a%2Fb/picture"].Texture = std::make_shared<Engine::Picture>(4, 4);
  Sdk->GraphResults["both/picture"] = {};  // neither a picture nor an error
  LogLinksIn();
  ASSERT_TRUE(Await([&] { return Witness->Linked == 2; }));
  EXPECT_EQ(Friends(), "1 2 3");
  EXPECT_EQ(Get<IUserService>().User()->Links.size(), 2u);
  // A request carries at most two accounts, as set by userMappingsBlock. Facebook's two usable
  // friends fit into one request, and Enjin's friends take the other three.
  EXPECT_EQ(Server.TakeRequests("LinkMapping").size(), 3u + 1u);

  ILinkingService::UserList users;
  Get<ILinkingService>().GetUsersById({1, 2, 3, 4}, [&](const auto& found, const Error*) { users = found; });
  ASSERT_TRUE(Await([&] { return users.size() == 4; }));
  // Users 1, 2 and 3 are already known as friends, so only user 4 is asked for. The result still
  // holds all four, in the order of the ids given.
  EXPECT_EQ(Server.Take<Link::Mapping::Request>("LinkMapping").at(0).accounts_size(), 1);
  EXPECT_EQ(users[0]->Name(), "Enjin Test Friend 1");
  ASSERT_TRUE(users[0]->PhotoTexture());
  EXPECT_EQ(users[0]->PhotoTexture()->Width(), 16);
  EXPECT_FALSE(users[1]->GetPhotoPath(Link::FACEBOOK));
  EXPECT_EQ(users[2]->Name(), "Abe");
  // The file name joins the user's id and the photo size from the settings: user 3 at size 16
  // gives 3_16.png.
  EXPECT_TRUE(users[2]->PhotoPath().value_or("").ends_with("QVLoginFacebook/3_16.png"));
  EXPECT_TRUE(users[2]->PhotoTexture());

  ILinkingService::UserList byTempId;
  // An id that is not in the cache is skipped and leaves no null entry in the list.
  Get<UserDirectory>().GetCachedUsersByTempId({"unknown", users[2]->TempId}, byTempId);
  EXPECT_EQ(byTempId.size(), 1u);

  Get<IFacebook>().Logout(nullptr);
  Frames(2);
  EXPECT_EQ(Friends(), "1 2");
}

TEST_F(LinkingTest, ALookUpKeepsWhatBecomesKnownOfThePlayerMeanwhile) {
  Begin();
  LocalUser& self = *Get<IUserService>().User();
  ILinkingService::UserList users;
  Get<ILinkingService>().GetUsersById({self.Id, 7}, [&](const auto& found, const Error*) { users = found; });
  // Both changes are made while the lookup is pending. Its answer knows nothing of them, so it has
  // to be merged into the player's data and must not replace it.
  self.AddLink({Link::FACEBOOK, "me"});
  self.AddPhotoPath(Link::FACEBOOK, "me.png");
  ASSERT_TRUE(Await([&] { return users.size() == 2; }));
  // Checks the returned user and the player held by the service, without assuming that they are
  // one object. The cast gives both list entries the same type, which the braces need.
  for (User* user : {users[0].get(), static_cast<User*>(&self)}) {
    EXPECT_TRUE(user->HasLink(Link::FACEBOOK, "me"));
    EXPECT_EQ(user->PhotoPath(), "me.png");
  }
}

TEST_F(LinkingTest, FriendsStayWithTheAccountWhoseTheyAre) {
  Server.SetOwner({Link::FACEBOOK, "bo"}, 1);
  Server.SetOwner({Link::FACEBOOK, "abe"}, 2);
  Begin();
  IFacebook& facebook = Get<IFacebook>();
  // Signs in as the given account with exactly one friend and returns once that friend list has
  // been loaded, so later checks start from a settled state.
  const auto logIn = [&](const char* id, const char* friendId) {
    Sdk->GraphResults["me"].RawResult = Engine::Format(R"({{"id": "{0}"}})", id);
    Sdk->GraphResults["/me/friends"].RawResult = Engine::Format(R"({{"data": [{{"id": "{0}"}}]}})", friendId);
    Sdk->DialogResults = {IFacebookSdk::Result()};
    facebook.Login(nullptr, true);
    EXPECT_TRUE(Await([&] { return facebook.IsConnected() && facebook.InitializedFriends(); }));
  };
  logIn("mia", "bo");
  EXPECT_EQ(facebook.GetFriendsIds(), "bo");

  // The refresh is still running when the account signs out. Its late answer must not bring the
  // friends back or mark them as initialized.
  facebook.RefreshFriends(nullptr);
  facebook.Logout(nullptr);  // before the answer
  Frames(3);
  EXPECT_EQ(facebook.GetFriendsIds(), "");
  EXPECT_FALSE(facebook.InitializedFriends());

  logIn("mia", "bo");
  EXPECT_TRUE(Await([] { return Friends() == "1"; }));
  // Drops the SDK's session without a Logout, so the next login replaces mia by ben directly. User
  // 1, who came through mia, has to go as well, leaving only user 2.
  Sdk->Session.reset();  // it has expired
  logIn("ben", "abe");
  Frames(3);
  EXPECT_EQ(facebook.GetFriendsIds(), "abe");
  EXPECT_TRUE(Await([] { return Friends() == "2"; })) << Friends();
}

TEST_F(LinkingTest, ASignInThatFailsIsTrackedAndTheNextLinkIsTried) {
  Begin();
  const auto last = Engine::Share(&Get<EnjinLink>());
  // Puts the Enjin link behind Facebook in the order, so that its connecting shows that the
  // service went on after Facebook had failed.
  Get<ILinkingService>().AddLink(last.get());
  // Signs Enjin out first, so that Connected can only come from this run. Returns the first
  // error's text and empties the list for the next call. It uses EXPECT because ASSERT cannot
  // stand in a function that returns a value.
  const auto fail = [&] {
    last->Logout();
    Get<ILinkingService>().LoginLink(&Get<FacebookLink>(), nullptr);
    EXPECT_TRUE(Await([&] { return last->State() == LinkState::Connected; }));
    EXPECT_FALSE(Get<IFacebook>().IsConnecting());
    return Witness->Errors.empty() ? "" : std::exchange(Witness->Errors, {}).front().Msg;
  };
  Sdk->DialogResults.clear();
  EXPECT_EQ(fail(), "Login cancelled.");
  // Four of the five entries are used up, the first try and its retries, which leaves one.
  Sdk->DialogResults.assign(5, {.ErrorText = "Broken"});
  EXPECT_EQ(fail(), "Broken");
  EXPECT_EQ(Sdk->DialogResults.size(), 1u);  // three retries
  // With a session already open, the sign-in itself succeeds and the failure moves to reading the
  // user: no JSON, a list instead of an object, and an object without an id.
  Sdk->Session = Sdk->GrantedToken;
  for (const char* answer : {"<html>", "[]", R"({"name": "Mia"})"}) {
    Sdk->GraphResults["me"].RawResult = answer;
    EXPECT_EQ(fail(), "Could not read the user json") << answer;
    EXPECT_FALSE(Get<IFacebook>().IsConnected());
    Sdk->DialogResults = {IFacebookSdk::Result()};  // the session may have expired, so the next tap opens the dialog
  }
  EXPECT_EQ(Get<FacebookLink>().State(), LinkState::Disconnected);
  Sdk->GraphResults["me"].RawResult = R"({"id": "me"})";
  Get<IFacebook>().Login(nullptr, false);  // it was kept for a silent try
  EXPECT_TRUE(Await([] { return Get<IFacebook>().IsConnected(); }));
  // The dialog result is still there, so this login made do with the existing session.
  EXPECT_EQ(Sdk->DialogResults.size(), 1u);

  std::string events;
  // Sends anew on every poll and collects the names across polls, since the event may go out in a
  // later batch than the first.
  EXPECT_TRUE(Await([&] {
    Get<IEventTracker>().Send();
    return (events += Server.TakeEventNames()).find("errors.link_login_error") != std::string::npos;
  }));
  bool isRefused = false;
  // A null link is refused through the callback before LoginLink returns, which is why no wait is
  // needed.
  Get<ILinkingService>().LoginLink(nullptr, [&](const Error* error) { isRefused = !Error::IsNullOrEmpty(error); });
  EXPECT_TRUE(isRefused);
}

TEST_F(LinkingTest, NothingIsLinkedAgainstARuleWithoutAHandlerOrOffline) {
  struct NoFacebook final : Engine::Object, ILinkingRule {
    bool ValidateLink(ILink& link) override { return link.Provider() != Link::FACEBOOK; }
  };
  MoreBindings = [](IBindingContainer& container) { Bind<ILinkingRule>(container).ToSingle<NoFacebook>(); };
  HasHandler = false;
  Server.SetOwner({Link::ENJIN, "123456789"}, 7);
  Begin();
  LogLinksIn();
  // User 7 owns the account and nobody can be asked, so the conflict ends with the link signed out
  // and the player without links.
  EXPECT_TRUE(Await([] { return Get<EnjinLink>().State() == LinkState::Disconnected; }));
  EXPECT_TRUE(Get<IUserService>().User()->Links.empty());
  // The rule is consulted before the sign-in: Facebook's SDK has not been called at all.
  EXPECT_TRUE(Sdk->Calls.empty());

  Server.Script("Login", {.Failure = RpcException(RpcStatusCode::Unavailable, "away")});
  ASSERT_EQ(LogIn(), "");
  EXPECT_EQ(TakeProblems().size(), 1u);
  std::string refusal;
  // The refusal comes before the call returns, and Enjin is not even signed in.
  Get<ILinkingService>().LoginLinks([&](const Error* error) { refusal = error->Msg; });
  EXPECT_EQ(refusal, "Linking disabled in offline sessions");
  EXPECT_EQ(Get<EnjinLink>().State(), LinkState::Disconnected);
}

TEST_F(LinkingTest, FailedCallsAreReportedAndNoSecretReachesTheLog) {
  const auto log = std::make_shared<LogText>();
  // Listens before Begin, so that the login, which brings the security token, is covered too.
  Engine::Console::Received() += Engine::Method<&LogText::Append>(log.get());
  Begin();
  // A friend with an id is needed here, since without one there would be nothing to map and
  // LinkMapping would not be called.
  Sdk->GraphResults["/me/friends"].RawResult = R"({"data": [{"id": "bo"}]})";
  for (const char* method : {"Link", "LinkMapping"})
    Server.Script(method, {.Failure = RpcException(RpcStatusCode::Internal, "no")});

  Get<IFacebook>().Login(nullptr, true);
  ASSERT_TRUE(Await([&] { return Witness->Errors.size() == 1; }));
  EXPECT_TRUE(Get<IUserService>().User()->Links.empty());
  Get<IFacebook>().Login(nullptr, true);
  ASSERT_TRUE(Await([&] { return Witness->Linked == 1; }));  // though its friends could not be mapped
  EXPECT_EQ(Witness->Errors.size(), 2u);
  EXPECT_EQ(Get<IUserService>().User()->Links.size(), 1u);
  EXPECT_EQ(TakeProblems().size(), 2u);

  // Shows that the log was really captured; with an empty text the search for secrets below would
  // pass without proving anything.
  EXPECT_NE(log->Text.find("LinkMapping"), std::string::npos);
  for (const std::string& secret : {Sdk->GrantedToken.Text, Get<IUserService>().SecurityToken()})
    EXPECT_EQ(log->Text.find(secret), std::string::npos);
}

TEST_F(LinkingTest, AChangeToNobodyBeginsAsANewUser) {
  Server.SetOwner({Link::ENJIN, "123456789"}, 7);
  // The handler leaves the response at its defaults, so the change names no user to continue as.
  // The restart must then forget the former user, and the next login creates a new one.
  Server.Answer<Link::Confirm::Request, Link::Confirm::Response>("/qv.rpc.tarquil.UserService/LinkConfirm",
                                                                 [](auto&, auto&) {});
  Begin();
  const std::uint64_t former = Get<IUserService>().UserId();
  Get<EnjinLink>().Login(nullptr);
  ASSERT_TRUE(Await([&] { return Witness->Questions.size() == 1; }));
  Witness->Questions[0].second(Link::CHANGE);
  ASSERT_TRUE(Await([&] { return Restarts == 1; }));
  EXPECT_FALSE(Get<IUserService>().UserHasRegistered());
  ASSERT_EQ(LogIn(), "");
  EXPECT_NE(Get<IUserService>().UserId(), former);
}

TEST_F(LinkingTest, AKnownPhotoComesFromItsAddress) {
  Testing::HttpServer photos;
  photos.Answer("/mia", {{200, Engine::Picture(3, 3).EncodePng()}});
  Begin(R"({"login": {"autoupdateFriendsPhotoSize": 16}})");
  // The raw string ends just after the quote that opens the address; the last literal closes that
  // quote and the three braces.
  Sdk->GraphResults["me"].RawResult = R"({"id": "me", "picture": {"data": {"url": ")" + photos.Url("/mia") + "\"}}}";
  LogLinksIn();
  ASSERT_TRUE(Await([&] { return Witness->Linked == 2; }));
  LogLinksIn();  // now that the account is the player's
  EXPECT_TRUE(Get<IUserService>().User()->GetPhotoPath(Link::FACEBOOK));
  EXPECT_FALSE(photos.TakeRequests().empty());
}

TEST_F(LinkingTest, FacebookRequestsComeBackWithTheirResults) {
  Begin();
  IFacebook& facebook = Get<IFacebook>();
  std::string story;
  // Appends "result(error) " to the story, where the error is empty on success, the code if it is
  // not zero, and the message otherwise. The story thus also pins the order of the callbacks.
  const auto tell = [&](const std::string& result, const Error* error) {
    story += Engine::Format("{0}({1}) ", result,
                            Error::IsNullOrEmpty(error) ? ""
                            : error->Code               ? std::to_string(error->Code)
                                                        : error->Msg);
  };
  const auto onInvited = [&](const FacebookAppRequest& request, const Error* error) {
    tell(request.RequestId + ">" + request.StringTo().value_or(""), error);
  };
  FacebookAppRequest invitation;
  invitation.Filter = FacebookAppRequest::FilterType::AppUsers;
  // Sent before Facebook is logged in, so it fails without an id or recipients and begins the
  // story with ">(Facebook is not logged in) ".
  facebook.SendAppRequest(invitation, onInvited);
  LogLinksIn();

  Sdk->Calls.clear();
  // The dialogs take these results in turn, so their order must match the calls below. In the
  // first, the recipients 7 and "8,,7" become "7,8", without the empty part and the repeated id.
  // In the second, code 4201 is reported as 101.
  Sdk->DialogResults = {{.RawResult = R"({"request": 42, "to[0]": 7, "to[1]": "8,,7"})"},
                        {.RawResult = R"({"error_code": 4201})"},
                        {.PostId = "p1"}};
  facebook.SendAppRequest(invitation, onInvited);
  facebook.SendAppRequest({}, onInvited);
  FacebookWallPost post("Won", "");
  // The recipient "me" reaches the SDK as an empty one, as the recorded FeedShare call shows.
  post.To = "me";
  facebook.PostOnWallWithDialog(post,
                                [&](const FacebookWallPost& sent, const Error* error) { tell(sent.PostId, error); });
  FacebookGraphQuery query("me");
  query.AddParam("fields", "name");
  facebook.QueryGraph(query, [&](const FacebookGraphQuery& answered, const Error* error) {
    tell(answered.Response["name"].ToString(), error);
  });
  Frames(2);
  EXPECT_EQ(story, ">(Facebook is not logged in) 42>7,8() >(101) p1() Mia() ");
  EXPECT_EQ(StringUtils::Join(Sdk->Calls, "; "),
            "AppRequest '' to [] among [app_users]; AppRequest '' to [] among []; FeedShare 'Won' to []; Graph me "
            "fields=name");

  story.clear();
  // A plain query accepts any valid JSON, and "0" picks the first element of the list, giving 7.
  // The friends need an object, so "true" and "[7]" fail there just like text that is not JSON.
  for (const char* answer : {"true", "[7]", "<html>"}) {
    Sdk->GraphResults["me"].RawResult = Sdk->GraphResults["/me/friends"].RawResult = answer;
    facebook.QueryGraph(query, [&](const FacebookGraphQuery& answered, const Error* error) {
      tell(answered.Response["0"].ToString(), error);
    });
    facebook.RefreshFriends([&](const Error* error) { tell("friends", error); });
    Frames(2);
  }
  const std::string unreadable = "(Could not read the answer's json) ";
  EXPECT_EQ(story, "() friends" + unreadable + "7() friends" + unreadable + unreadable + "friends" + unreadable);
  // Nested values become bracketed names, by index for lists and by key for dictionaries. Neither
  // "a&b" nor "x y" is escaped at this stage.
  query.Params = AttrDic{{"ids", AttrList::Of(7, 8, AttrDic{{"a&b", "x y"}})}};
  EXPECT_EQ(StringUtils::DictToString(query.FlatParams()), "ids[0]='7' ids[1]='8' ids[2][a&b]='x y' ");
  EXPECT_TRUE(facebook.HasPermissions({"email"}));
  EXPECT_FALSE(facebook.HasPermissions({"email", "likes"}));
}

// Neighbouring parameters share a type, so swapping two of them would still compile; checking the
// last value catches a changed order.
TEST(ProviderRecords, TakeTheirValuesInTheOrderOfTheirMakers) {
  const GameCenterAchievement achievement{"id", 100, 5, false, "Title", "Not yet", "Done"};
  EXPECT_EQ(achievement.AchievedDescription, "Done");
  const GoogleLeaderboard leaderboard{"id", "Title", 1};
  EXPECT_EQ(leaderboard.UserScore, 1);
}

TEST_F(LinkingTest, ThePlatformsLinksDescribeTheirAccounts) {
  struct VerifiedGameCenter final : EmptyGameCenter {
    const GameCenterUser* User() const override { return &Player; }
    GameCenterUser Player{"g1", "Gus", "", GameCenterUser::AgeGroup::Underage, {"https://key", "sig", "pepper", 5}};
  };
  MoreBindings = [](IBindingContainer& container) {
    Bind<IGameCenter>(container).ToSingle<VerifiedGameCenter>();
    Bind<IGoogle>(container).ToSingle<EmptyGoogle>();
    Bind<IAppleSignIn>(container).ToSingle<EmptyAppleSignIn>();
    Bind<ILink>(container).ToSingle<GameCenterLink>();
    Bind<ILink>(container).ToMethod([] { return std::make_shared<GooglePlayLink>(true); });
    Bind<ILink>(container).ToMethod([] { return std::make_shared<AppleSignInLink>(false); });
  };
  Begin();
  LogLinksIn();
  ASSERT_TRUE(Await([&] { return Witness->Linked == 4; }));
  std::map<int, Link::Request> requests;
  // Keyed by the kind of account data, so a repeated kind would overwrite its entry. Four entries
  // therefore mean four different providers.
  for (const auto& request : Server.Take<Link::Request>("Link")) requests[request.Data_case()] = request;
  EXPECT_EQ(requests.size(), 4u);
  EXPECT_EQ(requests[Link::Request::kFacebook].facebook().access_token(), "secret");
  EXPECT_EQ(requests[Link::Request::kGoogle].google().user_name(), "DebugGoogleUserName");
  EXPECT_EQ(requests[Link::Request::kGameCenter].game_center().age_group(), Rpc::User::UNDER_AGE);
  // The signature travels as Base64 text: the three bytes of "sig" become "c2ln".
  EXPECT_EQ(requests[Link::Request::kGameCenter].game_center().verification().signature(), "c2ln");
  // The user's text form must leave out this part of the verification data.
  EXPECT_EQ(Get<IGameCenter>().User()->ToString().find("pepper"), std::string::npos);
  EXPECT_EQ(Witness->Errors.size(), 2u);  // the two empty services
}

}  // namespace
}  // namespace Veltrane
