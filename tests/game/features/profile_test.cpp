/*
 * Runs the game against a scripted server to check how the player's profile is generated, fetched,
 * changed, uploaded and kept between starts. A typical test scripts replies or failures, enters
 * the game, changes the profile by code or through the popups, then compares Own with
 * Social.Profile, both written in the same form. Scripts must be set before the call they are
 * meant for, and settings before the start that reads them. Waiting at the end of frames keeps the
 * order of calls and replies repeatable.
 */
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/button.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/social/presence/component/contracts.h"
#include "framework/social/presence/user_presence_service.h"
#include "framework/social/profile/component/mock_user_profile_manager.h"
#include "framework/social/profile/popups/portrait_item_view.h"
#include "framework/social/profile/popups/user_profile_popup_control.h"
#include "tests/support/framework/platform_test.h"
#include "tests/support/framework/social_server.h"
#include "tests/support/game/online_game_test.h"

namespace Zelkin {
namespace {

using namespace Veltrane;

class ProfileTest : public Testing::OnlineGameTest<> {
 protected:
  ProfileTest() { UseComponents(R"("installers/social_components")"); }

  // The installer is inserted as raw JSON, either a quoted path or a whole object. The change
  // takes effect with the next start, since it only rewrites the settings.
  void UseComponents(const std::string& installer, const std::string& services = "{}") {
    const std::string social = Testing::SocialServer::Installers;
    Options.Backend =
        Server.WriteSettings(Folder, services, "[" + social + R"(, "installers/player_names", )" + installer + "]");
  }

  template <class Service>
  static Service& Get() {
    return *Services::Get().Resolve<Service>();
  }
  static std::uint64_t Me() { return Get<IUserService>().UserId(); }
  static void AwaitCalls() { Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::seconds(20)); }

  /// Starts the game; however slow the server is, no call is cut short by a frame or by quitting.
  void Enter() {
    // The waits are hooked in before loading finishes, so that they cover the calls made while
    // loading too.
    Start();
    Loop->During(Engine::Phase::EndOfFrame) += [] {
      if (Services::Instance()) AwaitCalls();
    };
    Get<IAppEvents>().ApplicationQuit().Add(AppMoment::EndSession, &AwaitCalls);
    FinishLoading();
    Settle();
    if (auto* presence = dynamic_cast<UserPresenceService*>(&Get<IUserPresenceService>())) presence->QuitTimeOut = 20;
  }

  /// In the form of SocialServer::Profile.
  static std::string Own() {
    const auto own = Get<IUserProfileManager>().OwnUser();
    return own ? Described(own->Name().value(), own->PortraitId().value(), own->Trophies()) : "";
  }
  static std::string Described(const std::string& name, const std::string& portrait, std::int64_t trophies = 0) {
    // The name is joined outside Format, so braces in it are left alone. Described("Anna",
    // "portrait-3", 70) gives Anna {"portraitId":"portrait-3","trophies":70}.
    return name + Engine::Format(R"( {{"portraitId":"{0}","trophies":{1}}})", portrait, trophies);
  }
  void Rename(const std::string& name) { Change(&UserProfileData::Name, name); }
  void Change(std::optional<std::string> UserProfileData::*field, const std::string& value) {
    // Starts from a copy of the present profile so that the fields not named keep their values. A
    // profile must exist at this point.
    UserProfileData data(*Get<IUserProfileManager>().OwnUser());
    data.*field = value;
    Get<IUserProfileManager>().UpdateOwnUser(data);
    AwaitCalls();
  }
  void MakeUnavailable(const std::string& method, int times = 1) {
    Server.Script(method, {.Failure = RpcException(RpcStatusCode::Unavailable, "Away")}, times);
  }
  /// The player has an account and a profile at the backend, and no profile on this device.
  void BecomeAReturningPlayer(const std::string& data) {
    // This first start runs without the social components: it creates the account, while the
    // portrait button stays hidden. The profile is then put on the server, and the components are
    // switched on for the next start.
    Options.Backend = Server.WriteSettings(Folder);
    Enter();
    EXPECT_FALSE(Find("home/Column/Portrait").Transform().Find("Button")->Host().IsActive());
    Social.SetProfile(Me(), "Veteran", data);
    UseComponents(R"("installers/social_components")");
  }
  void TapAndSettle(const std::string& path) {
    Tap(path);
    Settle();
  }
  /// The id of the cell that holds the highlight; empty while that is hidden.
  std::string Highlighted() {
    const auto* highlight = TryFind("Highlight");
    return highlight ? highlight->GetComponentInParent<PortraitItemView>()->PortraitItem().Id : "";
  }
  std::shared_ptr<Engine::Sprite> HomePortrait() { return Find<Engine::Image>("Portrait/Button/Face/Icon").Sprite; }

  Testing::SocialServer Social{Server};
};

TEST_F(ProfileTest, ANewPlayerGetsAProfileChangesItAndFindsItAgain) {
  // Some backends say that instead of an empty reply.
  Server.Script("RetrieveProfile", {.Failure = RpcException(RpcStatusCode::NotFound, "")});
  Enter();
  TakeProblems();
  EXPECT_NE(Own(), "");
  EXPECT_EQ(Social.Profile(Me()), Own());
  KeepAtAllSizes("profile_home");

  TapAndSettle("home/Column/Portrait/Button");
  const Engine::Vec2 grid = Middle("edit_popup/Panel/Grid");
  for (int swipe = 0; swipe < 3; ++swipe) {
    // Three drags bring the grid to its end, where the last portraits are in view.
    Drag(grid, Middle("edit_popup/Panel/Title"));
    Pass(0.6);
  }
  const IPortraitConfig& portraits = *Get<IPortraitConfigProvider>().PortraitConfig();
  const int count = static_cast<int>(portraits.PortraitItems().size());
  const auto idOf = [&](int index) { return portraits.PortraitItems()[index].Id; };
  const auto& cells = Find<PortraitGridAdapter>("edit_popup/Panel/Grid");
  EXPECT_GT(cells.ScrollPosition(), 0.9);
  Tap(Middle(cells.VisibleItem(count - 2)->Root()));
  EXPECT_EQ(Highlighted(), idOf(count - 2));
  Find<UserProfilePopupControl>("edit_popup").SetPortraitId(idOf(count - 3));
  EXPECT_EQ(Highlighted(), idOf(count - 3));
  Tap(Middle(cells.VisibleItem(count - 1)->Root()));

  TapAndSettle("edit_popup/Panel/Rename");
  Frames();
  // Names hold at most 15 characters, so 15 deletions empty whatever name was generated, and the
  // longer text typed below is cut to "Wilhelmina Word".
  for (int letter = 0; letter < 15; ++letter) Type("<Backspace>");
  EXPECT_FALSE(Find<Engine::Button>("name_popup/Panel/Ok").Interactable());
  Type("Wilhelmina Wordsworth");
  KeepAtAllSizes("profile_name");
  TapAndSettle("name_popup/Panel/Ok");
  EXPECT_EQ(TextOf("edit_popup/Panel/Name"), "Wilhelmina Word");
  EXPECT_EQ(Highlighted(), idOf(count - 1));
  KeepAtAllSizes("profile_edit");
  TapAndSettle("edit_popup/Panel/Confirm");

  const std::string chosen = Described("Wilhelmina Word", idOf(count - 1));
  EXPECT_FALSE(TryFind("edit_popup"));
  EXPECT_EQ(Social.Profile(Me()), chosen);
  EXPECT_EQ(HomePortrait(), portraits.PortraitItems().back().Portrait);
  Quit();
  EXPECT_EQ(Server.TakeRequests("Offline").size(), 1u);
  Enter();
  EXPECT_EQ(Own(), chosen);
  EXPECT_TRUE(HomePortrait());
}

TEST_F(ProfileTest, AProfileGeneratedWithoutAnAnswerNeverReplacesTheRealOne) {
  BecomeAReturningPlayer(R"({"portraitId":"portrait-3","trophies":70})");
  // Without an answer the game cannot tell a new player from a returning one, so the profile it
  // makes up stays on the device and nothing is uploaded.
  MakeUnavailable("RetrieveProfile", 2);
  Enter();
  EXPECT_NE(Own(), "");
  Rename("Anna");
  EXPECT_EQ(TakeProblems().size(), 4u);
  EXPECT_TRUE(Server.TakeRequests("UpdateProfile").empty());

  Enter();
  EXPECT_EQ(Own(), Described("Anna", "portrait-3", 70)) << "only what the player chose is carried over";
  EXPECT_EQ(Social.Profile(Me()), Own());
}

TEST_F(ProfileTest, AChangeThatWasNotUploadedOutlastsTheNextFetch) {
  // Data that cannot be parsed costs the portrait and is logged once; the name is stored apart
  // from it and survives.
  BecomeAReturningPlayer("{broken");
  Enter();
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(Own(), Described("Veteran", ""));

  // One failure meets the upload after the rename, the other the retry at the next start; the
  // start after that gets through.
  MakeUnavailable("UpdateProfile", 2);
  Rename("Anna");
  Enter();
  EXPECT_EQ(TakeProblems().size(), 4u);
  EXPECT_EQ(Own(), Described("Anna", ""));
  Enter();
  EXPECT_EQ(Social.Profile(Me()), Described("Anna", ""));
  EXPECT_EQ(Own(), Described("Anna", ""));
}

TEST_F(ProfileTest, ARenameKeepsThePortraitOfTheServerThoughThisVersionLacksIt) {
  Enter();
  // Both an unknown id and an empty one show the first portrait of the catalogue, while the id
  // itself is kept and sent back unchanged with the new name.
  for (const char* portrait : {"a newer version's", ""}) {
    Social.SetProfile(Me(), "Veteran", Engine::Format(R"({{"portraitId":"{0}"}})", portrait));
    for (const bool isOnline : {true, false}) {
      // Without a login the game starts from the profile stored by the round before, which must
      // hold the same values.
      if (!isOnline) MakeUnavailable("Login");
      Enter();
      EXPECT_EQ(HomePortrait(), Get<IPortraitConfigProvider>().PortraitConfig()->PortraitItems().front().Portrait);
      if (isOnline) Rename("Anna");
      EXPECT_EQ(Own(), Described("Anna", portrait));
      EXPECT_EQ(Social.Profile(Me()), Own());
    }
  }
  Quit();
  TakeProblems();
}

TEST_F(ProfileTest, AChangeThatIsRefusedGivesWayToTheProfileOfTheBackend) {
  Enter();
  const std::string accepted = Own();
  const RpcException refusal(RpcStatusCode::InvalidArgument, "Not that name");
  Server.Script("UpdateProfile", {.Failure = refusal});
  Rename("Rude");
  AwaitCalls();
  EXPECT_EQ(Own(), accepted);

  // Unavailable is a passing failure, so the new name stays and is due for upload at the next
  // start.
  MakeUnavailable("UpdateProfile");
  Rename("Ruder");
  EXPECT_NE(Own(), accepted);
  Server.Script("UpdateProfile", {.Failure = refusal}, 2);
  Server.TakeRequests();
  // The first start uploads the name once, is refused and drops it; the second has nothing left to
  // send, although another refusal is scripted.
  for (const std::size_t uploads : {1, 0}) {
    Enter();
    EXPECT_EQ(Own(), accepted);
    EXPECT_EQ(Server.TakeRequests("UpdateProfile").size(), uploads);
  }
  TakeProblems();
}

TEST_F(ProfileTest, OnlyAFailureThatASecondTryWouldMeetAgainUndoesAName) {
  Enter();
  const std::string accepted = Own();
  using enum RpcStatusCode;
  // InvalidArgument and AlreadyExists would come again for the same name, so it is undone; after
  // Unauthenticated or Internal the name stays and waits for a later upload.
  for (const auto& [code, isUndone] :
       {std::pair{InvalidArgument, true}, {AlreadyExists, true}, {Unauthenticated, false}, {Internal, false}}) {
    Server.Script("UpdateProfile", {.Failure = RpcException(code, "")});
    Rename("Anna");
    AwaitCalls();
    EXPECT_EQ(Own() == accepted, isUndone) << Engine::ToText(code);
  }
  Enter();
  EXPECT_TRUE(Own().starts_with("Anna "));
  EXPECT_EQ(Social.Profile(Me()), Own());

  // The first of two changes is refused after the second was made.
  Server.Script("UpdateProfile", {.Delay = 0.2, .Failure = RpcException(InvalidArgument, "")});
  MakeUnavailable("UpdateProfile");
  Server.TakeRequests();
  UserProfileData data(*Get<IUserProfileManager>().OwnUser());
  data.Name = "Rude";
  // Called directly, since Rename would wait for the reply and the second change has to be made
  // while the first call is still open.
  Get<IUserProfileManager>().UpdateOwnUser(data);
  while (Server.TakeRequests("UpdateProfile").empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  Rename("Berta");
  AwaitCalls();
  EXPECT_TRUE(Own().starts_with("Berta ")) << "no fetch replaces what is to be uploaded";
  TakeProblems();
}

TEST_F(ProfileTest, ANewPlayersProfileReachesTheBackendHoweverItsUploadsFail) {
  // Both starts lose their upload, one to a passing failure and one to a refusal. The profile must
  // survive both, so that the third start can upload the same one.
  for (const auto code : {RpcStatusCode::Internal, RpcStatusCode::InvalidArgument}) {
    Server.Script("UpdateProfile", {.Failure = RpcException(code, "")});
    Enter();
    EXPECT_EQ(Social.Profile(Me()), "");
  }
  const std::string own = Own();
  Enter();
  EXPECT_EQ(Own(), own);
  EXPECT_EQ(Social.Profile(Me()), own);
  TakeProblems();
}

TEST_F(ProfileTest, AnUnreadableProfileAndAnEmptyCatalogueStillGiveAProfile) {
  UseComponents(R"({ "class": "SocialComponentsInstaller", "profile": { "editProfilePopup": "profile/edit_popup" } })");
  Enter();
  EXPECT_EQ(Get<IUserProfileManager>().OwnUser()->PortraitId(), "");
  const std::string name = Get<IUserProfileManager>().OwnUser()->Name().value();
  // The stored profile is made unreadable and the fetch fails, which leaves the next start with no
  // source but generating a profile again.
  Services::Get().Resolve<IAttrStorage>(StorageInstaller::PersistentTag)->Save("UserProfile", "garbage");
  MakeUnavailable("RetrieveProfile", 3);
  Enter();
  EXPECT_NE(Own(), "");
  for (int time = 0; time < 2; ++time) Change(&UserProfileData::PortraitId, "portrait-3");
  Enter();
  EXPECT_EQ(Own(), Described(name, "portrait-3")) << "but for the choice, the backend's replaces the generated one";
  EXPECT_EQ(TakeProblems().size(), 6u);

  // A player without a name is led on to the name popup, where an empty name cannot be confirmed.
  Rename("");
  TapAndSettle("home/Column/Portrait/Button");
  EXPECT_TRUE(Stack().ends_with("name_popup")) << Stack();
  EXPECT_FALSE(Find<Engine::Button>("name_popup/Panel/Ok").Interactable());
}

TEST_F(ProfileTest, ASilentServerHoldsUpTheQuitForHalfASecond) {
  // Load is used instead of Enter, whose hooks would add waits of up to 20 seconds.
  Load();
  TakeProblems();
  Server.Script("Offline", {.Delay = Testing::RpcServer::Silence});
  // However slow the machine is, this wait is over long before the deadline of an ordinary call.
  Get<IAppEvents>().ApplicationQuit().Add(AppMoment::EndSession,
                                          [] { Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::seconds(3)); });
  Quit();
  const auto problems = TakeProblems();
  ASSERT_EQ(problems.size(), 2u);
  EXPECT_NE(problems[0].find("DeadlineExceeded"), std::string::npos) << problems[0];
}

TEST_F(ProfileTest, NoServiceThatIsSilentKeepsThePlayerFromHome) {
  UseComponents(R"("installers/social_components")", R"({"login": {"timeout": 2}})");
  // The second start finds an upload that is due.
  for (const char* method : {"UpdateProfile", "UpdateProfile", "RetrieveProfile", "Login", "Ping", "Packet", "Track",
                             "UnauthorizedTrack", "SetPresence"}) {
    SCOPED_TRACE(method);
    Server.Script(method, {.Delay = Testing::RpcServer::Silence}, 100);
    // Enter would not do here: its wait at the end of a frame would hold the loop up for the
    // silent call.
    Start();
    Testing::StepUntil(*Loop, [&] { return TryFind("home"); });  // half a minute at most
    Quit();
    Server.ClearScript();
  }
  TakeProblems();
}

TEST_F(ProfileTest, ANewNameLeavesThePortraitThatArrivedMeanwhile) {
  Enter();
  TapAndSettle("home/Column/Portrait/Button");
  TapAndSettle("edit_popup/Panel/Rename");
  UserProfileData fetched(*Get<IUserProfileManager>().OwnUser());
  // The id must differ from the present one, or the final check could not tell the fetched
  // portrait from the old one.
  fetched.PortraitId = fetched.PortraitId == "portrait-3" ? "portrait-4" : "portrait-3";
  // Plays the part of a fetch that completes while both popups are open. A popup that wrote back
  // the whole profile it was opened with would undo this portrait.
  Get<IUserProfileUpdater>().UpdateOwnUserProfile(fetched);
  TapAndSettle("name_popup/Panel/Ok");
  EXPECT_EQ(Get<IUserProfileManager>().OwnUser()->PortraitId(), fetched.PortraitId);
}

TEST_F(ProfileTest, AProfileOfAnotherUserCountsAsNoneAndThePopupsThenOnlyClose) {
  Enter();
  TakeProblems();
  TapAndSettle("home/Column/Portrait/Button");
  TapAndSettle("edit_popup/Panel/Rename");
  Server.TakeRequests();
  // The id of the profile no longer matches the player, so OwnUser gives null while both popups
  // are still open and have to cope with that.
  Get<IUserProfileUpdater>().UpdateOwnUserProfile(UserProfileData(Me() + 1));
  EXPECT_FALSE(Get<IUserProfileManager>().OwnUser());

  TapAndSettle("name_popup/Panel/Ok");
  TapAndSettle("edit_popup/Panel/Confirm");
  EXPECT_FALSE(TryFind("edit_popup"));
  EXPECT_TRUE(Server.TakeRequests("UpdateProfile").empty());
  EXPECT_FALSE(Find("home/Column/Portrait").Transform().Find("Button")->Host().IsActive());
}

TEST_F(ProfileTest, AfterAChangeOfAccountTheFormerUsersProfileIsNeitherShownNorUploaded) {
  Enter();
  MakeUnavailable("UpdateProfile");
  Rename("Anna");
  EXPECT_EQ(TakeProblems().size(), 2u);
  // On a full disk the first save under the present id still waits.
  Services::Get()
      .Resolve<IAttrStorage>(StorageInstaller::PersistentTag)
      ->Save(UserService::FormerUserIdStorageKey, "4");
  constexpr std::uint64_t kOther = 5;
  Social.SetProfile(kOther, "Veteran", R"({"portraitId":"portrait-3","trophies":70})");
  // Switching the account drops the profile at once, and with it the name Anna that was still
  // waiting for its upload.
  Get<IUserServiceInternal>().SetUserId(kOther);
  EXPECT_EQ(Own(), "");
  EXPECT_EQ(Get<IUserServiceInternal>().FormerUserId(), 0u) << "whose game the new account would go on with";

  Get<IRestarter>().RestartGame();
  FinishLoading();
  EXPECT_EQ(Own(), Described("Veteran", "portrait-3", 70));
  EXPECT_EQ(Social.Profile(kOther), Own());
}

TEST_F(ProfileTest, TheMocksInventUsersAndPresences) {
  UseComponents(R"({ "class": "SocialComponentsInstaller",
                     "profile": { "useMockedData": true, "editProfilePopup": "profile/edit_popup" },
                     "presence": { "useMockedData": true } })");
  Enter();
  auto& profiles = Get<MockUserProfileManager>();
  EXPECT_EQ(profiles.OwnUser()->UserId(), 300'000'000u);
  // Mocked ids count up from the player's own, 300,000,000; with true they start 100 higher.
  EXPECT_EQ(profiles.MockUserProfiles(2, false), (std::vector<std::uint64_t>{300'000'000, 300'000'001}));
  EXPECT_EQ(profiles.MockUserProfiles(1, true), std::vector<std::uint64_t>{300'000'100});

  IUserPresenceManager::Presences seen;
  Get<IUserPresenceManager>().PresenceUpdated += [&](const auto& presences) { seen = presences; };
  // The id 7 is registered twice but reported once, hence two presences.
  Get<IUserPresenceManager>().RegisterUserIds({7, 300'000'000, 7});
  Loop->Step(5);
  Frames(2);
  ASSERT_EQ(seen.size(), 2u);
  EXPECT_NE(seen[0]->Data().StringData, "");
  EXPECT_TRUE(Server.TakeRequests("RetrieveProfile").empty());

  TapAndSettle("home/Column/Portrait/Button");
  TapAndSettle("edit_popup/Panel/Confirm");
  EXPECT_TRUE(Find("home/Column/Portrait/Button").IsActive());
}

}  // namespace
}  // namespace Zelkin
