/*
 * Runs the presence component and the player name generators against a test backend. Presence
 * reaches the manager in two ways, by a poll each second and by pushed notifications, and both end
 * in the same PresenceUpdated event, which the test turns into one string. The name test writes
 * its list and installer as content files before each start, since the generator is built from
 * them.
 */
#include "QV/Rpc/UserPresence/user_presence_service.pb.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/push/contracts.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/social/names/player_name_generators.h"
#include "framework/social/presence/component/contracts.h"
#include "framework/social/presence/component/user_presence_component_installer.h"
#include "tests/support/framework/backend_test.h"
#include "tests/support/framework/social_server.h"

namespace Veltrane {
namespace {

using SocialComponentsTest = Testing::BackendTest;

TEST_F(SocialComponentsTest, PresencesArePolledAndPushedAndBrokenDataHarmsNobodyElse) {
  Testing::SocialServer social(Server);
  social.SetPresence(7, 2, R"({"presenceData":"In game"})");
  social.SetPresence(8, 3, "{broken");
  // Has to be assigned before Start(), which applies the bindings. The refresh of one second lets
  // a short Pass() cover exactly one poll.
  Bindings = [](IBindingContainer& container) {
    const auto installer = std::make_shared<UserPresenceComponentInstaller>();
    installer->Settings.SchedulerRefreshSeconds = 1;
    container.Install(installer);
  };
  Start("{}", R"([{ "class": "UserPresenceExtensionInstaller" }])");
  ASSERT_EQ(LogIn(), "");

  auto& manager = Get<IUserPresenceManager>();
  std::string seen;
  manager.PresenceUpdated += [&](const IUserPresenceManager::Presences& presences) {
    for (const auto& one : presences)
      seen += Engine::Format("[{0} {1} {2} {3}]", one->UserId(), one->IsOnline(), one->Data().State,
                             one->Data().StringData);
  };
  // Moves the time on, waits for the open calls to finish, then returns and clears what was seen,
  // so each check covers its own span.
  const auto seenAfter = [&](double seconds) {
    Pass(seconds);
    Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::seconds(20));
    return std::exchange(seen, "");
  };

  manager.RegisterUserIds({7, 8, 9});
  manager.RegisterUserIds({7});
  // User 7 is registered twice but listed once. User 8 keeps the state 3 although its custom data
  // is broken, and user 9, unknown to the server, is left out.
  EXPECT_EQ(seenAfter(0.5), "[7 False 2 In game][8 False 3 ]");
  EXPECT_EQ(TakeProblems().size(), 1u);
  manager.UnregisterUserIds({8});
  EXPECT_EQ(seenAfter(1), "[7 False 2 In game]");

  Get<IPellorNotificationService>().Subscribe("presence");
  ASSERT_TRUE(Await([&] { return Server.SubscriberCount("presence") == 1; }));
  PresenceRpc::PresenceChangedNotification changed;
  changed.mutable_presence()->set_user_id(7);
  *changed.mutable_presence()->mutable_presence_data()->mutable_custom_data() = AnyExtensions::FromJson("[");
  Server.Publish("presence", changed);
  PresenceRpc::OnlineStateChangedNotification online;
  online.set_online(true);
  // User 9 goes first, so once 7 is seen online the notification for 9 has already been handled
  // and its absence from the text means something.
  for (const std::uint64_t userId : {9u, 7u}) {
    online.set_user_id(userId);
    Server.Publish("presence", online);
  }
  ASSERT_TRUE(Await([&] { return seen.find("True") != std::string::npos; }));
  // The pushed presence sets no state and has unreadable data, so it replaces "In game" with 0 and
  // an empty text.
  EXPECT_EQ(std::exchange(seen, ""), "[7 False 0 ][7 True 0 ]");
  EXPECT_EQ(TakeProblems().size(), 1u);

  // Removes 7 for good despite its two registrations. With no ids left, polling stops at the two
  // requests counted below.
  manager.UnregisterUserIds({7, 9});
  manager.SetPresence({1, "Main Menu"});
  AppEvents().TriggerWillGoBackground();
  EXPECT_EQ(seenAfter(1.5), "");
  EXPECT_EQ(Server.TakeRequests("GetPresence").size(), 2u);
  EXPECT_EQ(Server.TakeRequests("Offline").size(), 1u);
  const auto sent = Server.Take<PresenceRpc::SetPresenceRequest>("SetPresence").at(0).presence_data();
  EXPECT_EQ(AnyExtensions::ToJson(&sent.custom_data()), R"({"presenceData":"Main Menu"})");
}

TEST_F(SocialComponentsTest, NamesComeFromTheListOrFromItsLetters) {
  const auto drawn = [&](const std::string& names, const std::string& type) {
    Content("names.txt", names);
    Content("installers/names.json", R"({ "class": "RandomGenInstaller", "settings": { "playerNames": "names",
                                          "playerNameType": ")" +
                                         type + "\" } }");
    Start("{}", R"(["installers/names"])");
    std::set<std::string> results;
    // With three or four equally likely names, 200 draws make a missing one practically
    // impossible.
    for (int draw = 0; draw < 200; ++draw) results.insert(Get<IPlayerNameGenerator>().Generate().value_or("null"));
    return results;
  };
  // The carriage return is stripped, and the end of the last line leaves an empty name that can be
  // drawn too.
  EXPECT_EQ(drawn("Ann\r\nBo\n", "List"), (std::set<std::string>{"Ann", "Bo", ""}));
  // Names are built letter by letter: Z and J both lead to o, and o leads to é or t, which gives
  // four names. The é has to be treated as one letter, not as two bytes.
  EXPECT_EQ(drawn("Zoé\nJot\n", "Markov"), (std::set<std::string>{"Zoé", "Zot", "Joé", "Jot"}));
  EXPECT_EQ(MarkovPlayerNameGenerator({"", ""}).Generate(), std::nullopt);

  Start("{}", R"([{ "class": "RandomGenInstaller" }])");
  try {
    // Missing settings do not stop the start; the exception comes when the generator is first
    // requested.
    Get<IPlayerNameGenerator>();
    ADD_FAILURE();
  } catch (const std::exception& failure) {
    EXPECT_STREQ(failure.what(), "Invalid player names configuration for RandomGenInstaller");
  }
}

}  // namespace
}  // namespace Veltrane
