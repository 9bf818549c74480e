/*
 * Runs the game headless and checks how its rewarded videos, interstitials, banners and offer
 * walls behave from the button to the paid reward. Ad events come from two places: a card that the
 * tests open, wait out and close as a player would, or reports that a test raises on the phone's
 * listener interface in the ad kit's place. The first fixture changes the served configuration
 * before the game loads, while the second keeps the plain game and rewrites the installer file in
 * its content copy. Time is passed by hand, so the waits are in game seconds and decide whether a
 * video counts as watched.
 */
#include <algorithm>

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/scene/class_list.h"
#include "engine/ui/widgets/button.h"
#include "framework/backend/connectivity/connectivity_ping.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/extras/marketing/empty_iron_source_manager.h"
#include "framework/marketing/ads/contracts.h"
#include "framework/marketing/ads/ironsource/iron_source_installer.h"
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"
#include "framework/marketing/ads/manager/empty_ad_type_providers.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/phone/phone_side.h"
#include "game/extras/game_video_ads_manager_empty.h"
#include "game/features/ads/banners/banner_ads_manager.h"
#include "game/features/ads/interstitials/interstitial_ads_manager.h"
#include "game/features/ads/popups/pay_or_video_popup_controller.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/ads/video/video_ads_placements.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/economy/game_economy_config.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "game/ui/hud/game_hud_controller.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/stack_player_test.h"

namespace {

using namespace Veltrane;
using namespace Zelkin;
using Veltrane::Phone;

constexpr const char* kWatch = "StacksScreen/Column/PullAds/Watch";
// Doubles as the sign that an ad card is open: OpenCard waits for this button, whichever kind of
// ad was asked for.
constexpr const char* kCloseCard = "card/Column/Close";

/// The real game against a backend whose configuration switches all ads on.
class AdsTest : public Testing::OnlineGameTest<Testing::StackPlayerTest> {
 protected:
  AdsTest() {
    // The changes go in through config, yet it is document that gets serialized, so this relies on
    // an Attr sharing its dictionary with the values taken from it.
    const Attr document = JsonAttrParser::SimpleParse(Engine::ReadFile(Engine::Paths::Made() / "game.json").value());
    const Attr config = document["config"];
    // The tests below count on these numbers: two paid board videos a day, two for the daily
    // puzzle, and two interstitial tiers that meet between levels 25 and 26. The cooldowns are
    // zero so that only the frequencies decide when an interstitial is due.
    const Attr rules = JsonAttrParser::SimpleParse(R"({
      "rewarded_videos_enabled": true, "rewarded_videos_board_and_store_max_per_day": 2,
      "daily_puzzle_rewarded_ads_amount": 2,
      "interstitial_videos_enabled": true, "interstitial_videos_min_level": 1,
      "interstitial_videos_level_map_frequency_conditions": [
        {"levels": [1, 25], "cooldown": 0, "frequency": {"first": 1, "later": 2}},
        {"levels": [26, 1000], "cooldown": 0, "frequency": {"every": 3}}]})");
    // Set key by key, so that other entries of the default ads block stay as the made file has
    // them.
    for (const auto& [key, value] : rules.AsDic()) config["ads"]["default"].AsDic().Set(key, value);
    config["globals"]["boosters"].AsDic().Set("watch_ads_button_enable", true);
    for (const char* key : {"banner_enabled", "banner_enabled_daily_puzzle"})
      config["globals"]["banners"].AsDic().Set(key, true);
    Server.SetConfiguration(JsonAttrSerializer().Serialize(document));
  }

  template <class T>
  static T& Get() {
    return *Services::Get().Resolve<T>();
  }
  static std::int64_t Coins() { return Model().Currency["gold"]; }

  /// What the two networks were told of the player's consent: "(true)(true)".
  static std::string TakeConsents() {
    // Keeps just the argument part of each call with Consent in its name, in the order of the
    // calls. Callers compare what was told since they last asked, so an extra call in between
    // would swallow part of the answer.
    std::string told;
    for (const std::string& call : Phone::Get().TakeCalls()) {
      if (call.find("Consent") != std::string::npos) told += call.substr(call.find('('));
    }
    return told;
  }

  void Wait(double seconds) {
    // The condition never holds, so the full time passes and the result says nothing worth
    // checking.
    std::ignore = PassUntil([] { return false; }, seconds);
  }
  bool Shows(const std::string& path) {
    // An object that does not exist and one that is switched off both count as not shown, so this
    // can be polled before the screen has been built.
    const Engine::SceneObject* object = TryFind(path);
    return object && object->IsActive();
  }
  static bool IsStacked(const char* name) { return Stack().find(name) != std::string::npos; }

  // Taps only once the button is visible and the screen has settled, then waits for the card's
  // close button. On return the card is open and its video is running; the caller decides with
  // Wait how much of it is seen.
  void OpenCard(const std::string& button) {
    Await(button, [&] { return Shows(button); });
    Settle();
    Tap(button);
    Await("the card", [&] { return Shows(kCloseCard); });
    Settle();
  }
  // Waits for the loading blocker as well as the card, because the blocker would otherwise still
  // lie over whatever the test wants to tap next.
  void CloseCard() {
    Tap(kCloseCard);
    Await("the game", [] { return !IsStacked("card") && !IsStacked("LoadingBlocker"); });
    Settle();
  }
};

// Three videos are opened and two of them paid. The one left early must pay nothing and must not
// use up the cap of two either, or the second paid video could not be opened.
TEST_F(AdsTest, OnlyAFinishedVideoPaysAndOnlyUpToTheDailyCap) {
  OpenHeap(20);
  const std::int64_t coins = Coins();
  Wait(1);
  KeepAtAllSizes("ads_button");
  OpenCard(kWatch);
  Wait(1.5);
  // After a second and a half the card still promises the reward in 4 seconds, so the Escape below
  // leaves the video unfinished.
  EXPECT_EQ(TextOf("card/Column/Status"), Localized("ad_card_reward_in", {4}));
  KeepAtAllSizes("ads_card");
  Type("<Escape>");
  Await("the heap", [&] { return Shows(kWatch) && !IsStacked("card"); });
  EXPECT_EQ(Coins(), coins);

  // The numbers are running totals: a finished video pays 25, so the second brings the player to
  // 50 above the start.
  for (const int paid : {25, 50}) {  // the first starts while the closed one still waits for its reward
    OpenCard(kWatch);
    // The game's time stands still under the card, yet the reward is earned during the wait below,
    // so the card's countdown cannot hang on the scaled time.
    EXPECT_EQ(Engine::Time::Scale(), 0);
    Wait(5.5);
    CloseCard();
    EXPECT_TRUE(IsStacked("RewardFeedbackPopup")) << Stack();
    EXPECT_EQ(Coins(), coins + paid);
    Await("the end of the popup", [] { return !IsStacked("RewardFeedbackPopup"); });
  }
  // Two rewards have been paid and the configured maximum is two, so the button goes away without
  // a restart.
  EXPECT_FALSE(Shows(kWatch));

  Quit();
  const auto events = Server.TakeEvents();
  const auto count = [&](const char* name) {
    return std::ranges::count(events, name, &Testing::BackendServer::TrackedEvent::Name);
  };
  // Impressions count the abandoned video too, while the rewarded events further down count only
  // the two that were paid.
  EXPECT_EQ(count("ads_rewardedvideo.impress"), 3);
  for (const auto& event : events) {
    if (event.Name.starts_with("ads_")) {
      EXPECT_EQ(event.Data["gameplay"], "STACKS") << event.Name;
    }
    if (event.Name == "ads_rewardedvideo.impress") {
      EXPECT_EQ(event.Data["game"]["basic"]["level"], 20);
    }
  }
  EXPECT_EQ(count("ads_rewardedvideo.rewarded"), 2);
  EXPECT_EQ(count("ads.realtime_revenue"), 2 * 3);  // a forced event goes with and without the session

  // The cap must outlive the start: a new game on the same day still hides the button. Moving the
  // clock one day on then brings it back while the heap stays open.
  OpenHeap();
  Wait(1);
  EXPECT_FALSE(Shows(kWatch));
  Engine::Clock::SetUtc(Engine::Clock::Utc() + std::chrono::days(1));
  Await("the next day's button", [&] { return Shows(kWatch); });
}

TEST_F(AdsTest, ARewardThatComesAfterThePlayerHasLeftTheHeapIsPaid) {
  OpenHeap(20);
  const std::int64_t coins = Coins();
  Await("the button", [&] { return Shows(kWatch); });
  Settle();
  // With no handler behind the show call no card opens, and the test plays the kit's part by
  // raising the reports itself. That is what lets it put the reward after the close.
  Phone::Get().Provide(IronSourceAgent::ClassName).Method("showRewardedVideo", nullptr);
  Tap(kWatch);
  // The short wait gives the game frames in which to act on a report before the next one follows.
  const auto report = [&](const char* name) {
    Phone::Get().Raise(IronSourceAgent::ListenerInterface, name, R"({"placementName": "push_level_end"})");
    Wait(0.1);
  };
  report("onRewardedVideoOpened");
  report("onRewardedVideoClosed");
  Settle();
  // The heap is left between the close and the reward, so the payment cannot depend on the screen
  // that asked for the video still being there.
  LeaveHeap();
  report("onRewardedVideoRewarded");
  EXPECT_EQ(Coins(), coins + 25);
  EXPECT_TRUE(IsStacked("RewardFeedbackPopup")) << Stack();
  Await("the end of the popup", [] { return !IsStacked("RewardFeedbackPopup"); });
  // The game is killed rather than quit, so the coins must already have been stored, and the new
  // start must not pay them a second time.
  KillAndLoad();
  EXPECT_EQ(Coins(), coins + 25);
}

TEST_F(AdsTest, AMissingRewardPaysNothingAndARestartUnderTheCardLetsTimeRunAgain) {
  OpenHeap(20);
  const std::int64_t coins = Coins();
  // With the list of global rewards emptied, the finished video has nothing to look up. The coins
  // must stay as they are and exactly one problem be reported.
  Get<GameDataProxy>().Config()->Economy->GlobalRewards.clear();
  OpenCard(kWatch);
  Wait(5.5);
  CloseCard();
  EXPECT_EQ(Coins(), coins);
  EXPECT_EQ(TakeProblems().size(), 1u);

  OpenCard(kWatch);
  // The open card has set the time scale to 0. A restart takes the card away without its close
  // button, so the scale and the ad state must be put back by other means, or the new game would
  // stand still.
  Get<IRestarter>().RestartGame();
  FinishLoading();
  EXPECT_EQ(Engine::Time::Scale(), 1);
  EXPECT_EQ(Get<IGameVideoAdsManager>().RewardedAdsState(), AdTypeState::Idle);
}

// Here the card is never closed by the player. First the lost session restarts the game under it,
// then the game quits under it, and both times the video that ran to its end must pay 25 once.
TEST_F(AdsTest, AVideoWatchedToItsEndPaysOnceHoweverItsCardGoes) {
  OpenHeap(20);
  const std::int64_t coins = Coins();
  OpenCard(kWatch);
  Wait(5.5);
  // Dropping the sessions does nothing by itself; it takes a packet for the backend to refuse, so
  // the queue is sent at once instead of at its own time.
  Server.DropSessions();
  Get<ICommandQueue>().Send();
  const std::string restart = "alert/Dialog/Panel/Buttons/Button0";
  Await("the lost session", [&] { return TryFind(restart); });
  Wait(0.5);
  Tap(restart);
  FinishLoading();
  EXPECT_EQ(TakeProblems().size(), 1u);  // the refused packet
  EXPECT_EQ(Coins(), coins + 25);

  OpenHeap();
  OpenCard(kWatch);
  Wait(5.5);
  // The id is read while the game still runs, since it is needed to fetch the backend's copy of
  // the player after Quit.
  const std::uint64_t userId = Get<IUserService>().UserId();
  Quit();
  const std::string sent = Server.Model(userId);
  Load();
  EXPECT_EQ(Coins(), coins + 50);
  // Loading what the backend held before the new start shows that the reward had reached it, and
  // that the payment was not merely made up for by the later Load.
  Model().LoadFromJson(sent);
  EXPECT_EQ(Coins(), coins + 50);
}

TEST_F(AdsTest, EachVideoGetsOneAnswerWhateverTheKitReports) {
  Load();
  Settle();
  Phone::Get().Provide(IronSourceAgent::ClassName).Method("showRewardedVideo", nullptr);
  auto& rewarded = Get<RewardedAdsManager>();
  // Answers are appended, not counted, so a video that is answered twice gives "approvedapproved"
  // and fails the comparison.
  std::string answers;
  rewarded.OnRewardApproved += [&] { answers += "approved"; };
  rewarded.OnError += [&] { answers += "error"; };

  // A reward approves the video whether it comes before or after the close, and repeated rewards
  // add nothing. A close with no reward at all ends in an error, as does a failed show. Trips to
  // the background, a quit that the game survives and the load error of another placement must not
  // change these outcomes.
  const std::pair<const char*, const char*> cases[] = {{"Opened Rewarded Closed", "approved"},
                                                       {"Opened Closed Rewarded", "approved"},
                                                       {"Opened Closed", "error"},
                                                       {"Opened Rewarded Rewarded Closed Rewarded", "approved"},
                                                       {"ShowFailed", "error"},
                                                       {"Opened Background Rewarded Closed", "approved"},
                                                       {"Opened Rewarded Quit Closed", "approved"},
                                                       {"Opened Quit Closed", "error"},
                                                       {"Opened LoadError Closed LoadError Rewarded", "approved"}};
  for (const auto& [reports, expected] : cases) {
    rewarded.LoadRewardedVideo(AdsSource::Achievement);
    // Stops the test on failure, because the reports below would mean nothing without a video in
    // play.
    ASSERT_TRUE(rewarded.PlayRewardedVideo(AdsSource::Achievement)) << reports;
    for (const std::string_view report : Engine::Split(reports, ' ')) {
      if (report == "Background") {
        Get<IAppEventsInternal>().TriggerWillGoBackground();
        Get<IAppEventsInternal>().TriggerWasOnBackground();
      }
      if (report == "Quit") Get<IAppEventsInternal>().TriggerApplicationQuit();  // which a phone's game may survive
      if (report == "LoadError") {
        // The error is raised for the board button's placement while the achievement's video
        // plays, so a handler that did not compare placements would answer the wrong one.
        AdPlacement& other = *Get<VideoAdsPlacements>().GetRewardedVideoPlacement(AdsSource::BoardButton);
        Get<IGameVideoAdsManager>().OnRewardedVideoLoadError.Raise(other, "no fill");
      }
      Phone::Get().Raise(IronSourceAgent::ListenerInterface, "onRewardedVideo" + std::string(report),
                         R"({"placementName": "push_level_end"})");
      Wait(0.01);
    }
    Settle();
    // Checked before the long wait: the screen must be free again soon after the reports, even in
    // the cases where the answer itself is still to come.
    EXPECT_FALSE(IsStacked("LoadingBlocker")) << reports;
    // Long enough for a video that was closed without a reward to be given up, so that "Opened
    // Closed" has its error by the time the answers are read.
    Wait(5.5);
    // Empties the answers for the next case while comparing them.
    EXPECT_EQ(std::exchange(answers, ""), expected) << reports;
  }
  EXPECT_EQ(TakeProblems().size(), 1u);  // the failed show
}

// The first video is closed early and the popup must stay without a decision, so that the player
// can try again. The second is watched to its end and gives one decision, closes the popup and
// leaves the price of 50 unpaid.
TEST_F(AdsTest, ThePopupTakesAVideoInPlaceOfItsPrice) {
  using Popup = PayOrVideoPopupController;
  Load();
  Settle();
  std::vector<Popup::Decision> decisions;
  Popup::SpawnPopup([&](UIScreen& screen) {
    screen.Host().GetComponent<Popup>()->Init(
        {.TitleTid = "replay_popup_heading",
         .DescriptionTid = "rating_popup_message",
         .DecisionCallback = [&](Popup::Decision decision) { decisions.push_back(decision); },
         .ResourceCost = CurrencyValue("gold", 50)});
  });
  const std::int64_t coins = Coins();
  Wait(1);
  KeepAtAllSizes("ads_popup");
  OpenCard("PayOrVideoPopup/Panel/Video");
  CloseCard();
  Wait(5.5);  // until the missing reward counts as a failure
  EXPECT_TRUE(decisions.empty());

  OpenCard("PayOrVideoPopup/Panel/Video");
  Wait(5.5);
  CloseCard();
  EXPECT_EQ(decisions, std::vector{Popup::Decision::WatchVideo});
  EXPECT_EQ(Coins(), coins);
  EXPECT_FALSE(IsStacked("PayOrVideoPopup"));
}

TEST_F(AdsTest, ThePopupsOtherButtonsPayOnceThereIsEnoughAndClose) {
  using Popup = PayOrVideoPopupController;
  Load();
  Settle();
  // Set 50 above the player's coins, so that the Pay button starts out disabled in both rounds.
  const std::int64_t price = Coins() + 50;
  std::vector<Popup::Decision> decisions;
  for (const char* button : {"PayOrVideoPopup/Panel/Pay", "PayOrVideoPopup/Panel/Close"}) {
    Popup::SpawnPopup([&](UIScreen& screen) {
      screen.Host().GetComponent<Popup>()->Init(
          {.TitleTid = "replay_popup_heading",
           .DescriptionTid = "rating_popup_message",
           .DecisionCallback = [&](Popup::Decision decision) { decisions.push_back(decision); },
           .ResourceCost = CurrencyValue("gold", price)});
    });
    Settle();
    EXPECT_FALSE(Find<Engine::Button>("PayOrVideoPopup/Panel/Pay").IsInteractable());
    // True in the first round only. The coins arrive while the shop covers the popup, so Pay has
    // to be brought up to date when the shop is hidden, or the tap below would do nothing.
    if (decisions.empty()) {
      GameHudController::OpenShop();
      Settle();
      Model().Currency.Add(CurrencyValue("gold", 60));
      UIScreenManagerHandler::ResolveUIScreenManager()->HideTop(true, true);
      Settle();
    }
    Tap(button);
    Settle();
  }
  EXPECT_EQ(decisions, (std::vector{Popup::Decision::PayResource, Popup::Decision::Close}));
  // With C coins at the start the price is C + 50. Adding 60 gives C + 60, paying leaves 10, and
  // the second round ends with Close, which costs nothing.
  EXPECT_EQ(Coins(), 10);
}

TEST_F(AdsTest, WithoutAConnectionThePopupOffersNoVideoAndAnInterstitialLoadsLater) {
  using Popup = PayOrVideoPopupController;
  Load();
  Settle();
  // The checker is stopped first, so that its own findings do not overrule the states raised by
  // hand below.
  Get<IConnectivityChecker>().Stop();
  auto& connection = Get<IConnectivityChecker>().ConnectivityChange();
  connection.Raise(ConnectivityStatus::Disconnected);
  Popup::SpawnPopup([](UIScreen& screen) {
    screen.Host().GetComponent<Popup>()->Init({.TitleTid = "replay_popup_heading",
                                               .DescriptionTid = "rating_popup_message",
                                               .ResourceCost = CurrencyValue("gold", 50)});
  });
  // Asked for while offline, the interstitial stays NotReady. It is not asked for again: the
  // return of the connection alone must get it loaded.
  Get<IGameVideoAdsManager>().LoadInterstitialVideo(AdsSource::PushLevelEnd);
  Wait(1);
  EXPECT_FALSE(Find("PayOrVideoPopup/Panel/Video").IsActive());
  const AdPlacement& interstitial = *Get<VideoAdsPlacements>().GetInterstitialPlacement(AdsSource::PushLevelEnd);
  EXPECT_EQ(interstitial.State(), PlacementState::NotReady);

  connection.Raise(ConnectivityStatus::Connected);
  Await("the interstitial", [&] { return interstitial.State() == PlacementState::Ready; });
}

TEST_F(AdsTest, TheDailyPuzzlesVideosAreCountedAcrossAStart) {
  // The second round is a new start of the game on the same day, so it finds one of the two videos
  // already used.
  for (const int left : {2, 1}) {
    Load();
    Settle();
    auto& rewarded = Get<RewardedAdsManager>();
    EXPECT_EQ(rewarded.GetRemainingAds(AdsSource::DailyPuzzle), left);
    rewarded.LoadRewardedVideo(AdsSource::DailyPuzzle);
    // The condition itself tries to start the video and is repeated until one is ready. It ends
    // with the first success, so just one video is played in each round.
    Await("a video", [&] { return rewarded.PlayRewardedVideo(AdsSource::DailyPuzzle); });
    Wait(5.5);
    CloseCard();
    // With one video left before this one, none is left after it; in the first round, which began
    // with two, the cap is not yet reached.
    EXPECT_EQ(rewarded.IsRewardedVideoCapped(AdsSource::DailyPuzzle), left == 1);
  }
}

TEST_F(AdsTest, ConsentIsWithheldUntilALoginHasBroughtIt) {
  for (const bool consents : {false, true}) {
    Server.OnLogin([consents](auto& response) {
      response.mutable_generic_data()->mutable_terms_of_service()->mutable_data()->set_video_ads_gdpr_consent(consents);
    });
    Load();
    // Two networks are told twice in a start, first that there is no consent and then what the
    // login brought. The second start begins with false again although the first two calls come
    // after an earlier login.
    EXPECT_EQ(TakeConsents(), consents ? "(false)(false)(true)(true)" : "(false)(false)(false)(false)");
  }
}

TEST_F(AdsTest, AChildsAgeEndsPersonalAdsAtOnce) {
  // The agreement service and its popup are switched on through the backend settings, which have
  // to be in place before Load.
  Options.Backend =
      Server.WriteSettings(Folder, R"({"userAgreementService": {"enable": true, "popupPrefab": "consent/age_popup"}})");
  Server.OnLogin([](auto& response) {
    response.mutable_generic_data()->mutable_user()->set_is_ngu(false);
    auto& terms = *response.mutable_generic_data()->mutable_terms_of_service();
    terms.mutable_config()->set_display(true);
    // The popup starts from this age, so accepting it unchanged declares the player to be 12.
    terms.mutable_config()->set_default_age(12);
    terms.mutable_data()->set_video_ads_gdpr_consent(true);
  });
  Load();
  Settle();
  Wait(0.5);
  // Only the end is compared, since the calls made before the login come first. Reading them here
  // also clears the way for the calls that follow the tap.
  EXPECT_TRUE(TakeConsents().ends_with("(true)(true)"));
  Tap("age_popup/Dialog/Panel/Accept");
  std::string told;
  Await("the networks", [&] { return !(told = TakeConsents()).empty(); });
  EXPECT_EQ(told, "(false)(false)");
}

TEST_F(AdsTest, ABoardMeetsAnInterstitialAtTheStartOfTheNextLevel) {
  Options.Mode = "CROSSED";
  OpenLevel(21);
  WinLevel();
  // The condition taps its way through the level's end, pressing whichever of the three buttons is
  // showing, until the ad card turns up. Limiting the taps to the level_end screen keeps it from
  // pressing a button of the same name elsewhere.
  Await("the card", [&] {
    for (const char* button : {"Claim", "Ok", "Play"}) {
      if (IsStacked("level_end") && Shows(button)) Tap(button);
    }
    return Shows(kCloseCard);
  });
  Settle();
  CloseCard();
  AwaitBoard();
  WinLevel();
  PlayOn();
  // The end of level 21 brings the first ad at the start of 22. Later ads need two ended levels,
  // so winning 22 leads to 23 without another one and the count stays at 1.
  EXPECT_EQ(Mode().CurrentLevel(), 23);
  EXPECT_EQ(Model().PlayerStatistics.VideoAdsPlayed, 1);
}

TEST_F(AdsTest, AnInterstitialThatFailsToShowDoesNotHoldTheNextLevelBack) {
  Options.Mode = "CROSSED";
  OpenLevel(21);
  bool wasAsked = false;
  // The failure is reported from inside the show call, before that call has returned, which is the
  // earliest moment the game can meet it.
  Phone::Get().Provide(IronSourceAgent::ClassName).Method("showInterstitial", [&](const Veltrane::PhoneCall&) {
    wasAsked = true;
    Phone::Get().Raise(IronSourceAgent::ListenerInterface, "onInterstitialShowFailed", std::string("no fill"));
  });
  WinLevel();
  PlayOn();
  // Without this the test would also pass if no interstitial had been due at all.
  EXPECT_TRUE(wasAsked);
  EXPECT_EQ(TakeProblems().size(), 1u);
  WinLevel();
}

TEST_F(AdsTest, AnInterstitialThatFailsToLoadIsReportedAndCanBeLoadedAgain) {
  Load();
  Settle();
  // The load request gets no answer from the kit, so the test decides when it fails and when it is
  // ready.
  Phone::Get().Provide(IronSourceAgent::ClassName).Method("loadInterstitial", nullptr);
  const AdPlacement& interstitial = *Get<VideoAdsPlacements>().GetInterstitialPlacement(AdsSource::PushLevelEnd);
  Get<IGameVideoAdsManager>().LoadInterstitialVideo(AdsSource::PushLevelEnd);
  Phone::Get().Raise(IronSourceAgent::ListenerInterface, "onInterstitialLoadFailed", std::string("no fill"));
  Wait(0.1);
  EXPECT_EQ(interstitial.State(), PlacementState::NotReady);
  EXPECT_EQ(TakeProblems().size(), 1u);

  // A failed placement has to be free to load again; if it still counted as loading, this second
  // request would be lost.
  Get<IGameVideoAdsManager>().LoadInterstitialVideo(AdsSource::PushLevelEnd);
  Phone::Get().Raise(IronSourceAgent::ListenerInterface, "onInterstitialReady");
  Wait(0.1);
  EXPECT_EQ(interstitial.State(), PlacementState::Ready);
}

TEST_F(AdsTest, InterstitialsFollowTheTiersAndSpareAProtectedPlayer) {
  Options.Mode = "CROSSED";
  Load();
  Settle();
  auto& interstitials = Get<InterstitialAdsManager>();
  // Walks through levels 21 to 30 without playing them and lists the levels that would start with
  // an ad. The mode's own level is moved along with the arguments, before the load and again
  // before the end of the level is counted.
  const auto levelsWithAds = [&] {
    std::string levels;
    for (int level = 21; level < 31; ++level) {
      Mode().CheatJumpLevel(level);
      interstitials.LoadVideo(AdsSource::PushLevelEnd, GameType::MAIN, level, true);
      Wait(0.05);
      Mode().CheatJumpLevel(level + 1);
      interstitials.OnLevelEnded(AdsSource::PushLevelEnd);
      if (!interstitials.PlayVideo(AdsSource::PushLevelEnd, GameType::MAIN, level + 1)) continue;
      levels += Engine::Format("{0} ", level + 1);
      Settle();
      CloseCard();
    }
    return levels;
  };
  // One ended level brings the first ad at 22 and two more bring 24. Level 26 already belongs to
  // the tier that wants three, and only 24 and 25 have ended by then, so the next ad waits for 27
  // and the one after it for 30.
  EXPECT_EQ(levelsWithAds(), "22 24 27 30 ");
  Model().Currency.Set("no_ads", 1);
  EXPECT_EQ(levelsWithAds(), "");
}

TEST_F(AdsTest, ABannerLiftsTheDailyPuzzleAndOneThatLoadsTooLateStaysHidden) {
  OpenHeap(20);
  auto& banners = Get<BannerAdsManager>();
  EXPECT_FALSE(banners.IsBannerActive());
  const float resting = Middle("StacksScreen/Column/Boosts").Y;

  StackScreen()->CurrentGameType = GameType::DAILY_PUZZLE;
  // The banner is asked for and hidden in the same frame, before it can have loaded. Its late
  // arrival must not show it.
  banners.UpdateBannerVisibility();
  banners.HideBanner();
  Wait(0.2);
  EXPECT_FALSE(Shows("banner/Strip"));

  banners.UpdateBannerVisibility();
  Wait(1);
  EXPECT_TRUE(Shows("banner/Strip"));
  // A larger Y is higher up: the boosts make room for the banner at the bottom, and fall back to
  // the resting place as soon as no_ads is owned.
  EXPECT_GT(Middle("StacksScreen/Column/Boosts").Y, resting);
  KeepAtAllSizes("ads_banner");

  Model().Currency.Set("no_ads", 1);
  Wait(0.1);
  EXPECT_NEAR(Middle("StacksScreen/Column/Boosts").Y, resting, 1);
}

// The game without the changed backend configuration. Tests that alter the installer file must do
// so before the game loads, because it is read at the start.
class AdsOffTest : public Testing::StackPlayerTest {};

TEST_F(AdsOffTest, TheDefaultBuildOffersNoVideo) {
  OpenHeap(20);
  // Find is used here, so the button has to exist and merely be switched off for the whole second.
  EXPECT_FALSE(PassUntil([&] { return Find(kWatch).IsActive(); }, 1));
}

TEST_F(AdsOffTest, WithoutAnEnvironmentTheNetworkIsNotStarted) {
  // All three ad types are enabled but no environments are listed, so there is no app key to start
  // the network with. One problem is reported and the ads stay Uninitialized.
  Engine::WriteFile(CopyContent() / "installers/iron_source.json", R"({"class": "IronSourceInstaller", "isGlobal": true,
    "settings": {"enableRewardedVideos": true, "enableInterstitials": true, "enableBannerAds": true}})");
  Load();
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(Services::Get().Resolve<IGameVideoAdsManager>()->RewardedAdsState(), AdTypeState::Uninitialized);
}

TEST_F(AdsOffTest, TheGamePlaysOnWithoutOneKindOfAd) {
  const Engine::Path file = CopyContent() / "installers/iron_source.json";
  const std::string text = Engine::ReadFile(file).value();
  for (const std::string kind : {"enableRewardedVideos", "enableInterstitials", "enableBannerAds"}) {
    SCOPED_TRACE(kind);
    std::string changed = text;
    // The offset skips the rest of the key, which is a quote, a colon and a space, and replaces
    // the four letters of "true". It depends on that spacing in the file. Each round starts from
    // the unchanged text, so only one kind of ad is off at a time.
    Engine::WriteFile(file, changed.replace(text.find(kind) + kind.size() + 3, 4, "false"));
    OpenHeap();
    WinHeap();
  }
}

/// The empty ad types, but for a survey wall whose rewards the test gives.
struct SurveysOnlyInstaller final : Installer {
  struct Wall final : EmptyAdTypeProvider, ISurveyWallAdTypeProvider {
    static void Describe(Engine::TypeBuilder<Wall>& type) { type.Base<BaseAdTypeProvider>(); }
    Wall() : EmptyAdTypeProvider(AdType::Survey) {}
    bool IsWallAvailable(const AdPlacement&) override { return true; }
    void GetRewards(const std::string& hours) override {
      // The text serves both as the names of the placement and, read as a number, as the amount of
      // time earned.
      RewardedReceived(CreateAdPlacement(hours, hours), "time", std::stof(hours));
    }
  };
  static void Describe(Engine::TypeBuilder<SurveysOnlyInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override {
    Bind<IAdProvider>(container).ToSingle<EmptyIronSourceManager>();
    Bind<EmptyRewardedVideosAdTypeProvider>(container).ToSingle<EmptyRewardedVideosAdTypeProvider>();
    // Points the interface at the binding above, so that asking for either type leads to the same
    // provider.
    Bind<IRewardedVideosAdTypeProvider>(container).ToLookup<EmptyRewardedVideosAdTypeProvider>();
    Bind<IInterstitialsAdTypeProvider>(container).ToSingle<EmptyInterstitialsAdTypeProvider>();
    Bind<IBannersAdTypeProvider>(container).ToSingle<EmptyBannersAdTypeProvider>();
    Bind<ISurveyWallAdTypeProvider>(container).ToSingle<Wall>();
  }
};

TEST_F(AdsOffTest, EmptyAdTypesOfferNothingAndASurveyPaysWholeHours) {
  // The installer file names the class as text, so the class has to be listed before Load can find
  // it.
  Engine::ListClasses<SurveysOnlyInstaller>();
  Engine::WriteFile(CopyContent() / "installers/iron_source.json",
                    R"({"class": "SurveysOnlyInstaller", "isGlobal": true})");
  Load();
  auto& ads = *Services::Get().Resolve<IGameVideoAdsManager>();
  EXPECT_EQ(ads.RewardedAdsState(), AdTypeState::Initializing);
  auto& rewarded = *Services::Get().Resolve<RewardedAdsManager>();
  rewarded.LoadRewardedVideo(AdsSource::Achievement);
  EXPECT_FALSE(rewarded.IsVideoLoaded(AdsSource::Achievement));

  auto& wall = *Services::Get().Resolve<ISurveyWallAdTypeProvider>();
  wall.GetRewards("1");
  // A reward that arrives while SurveyRewarded has no handler is reported as a problem instead of
  // vanishing silently.
  EXPECT_EQ(TakeProblems().size(), 1u) << "nobody listens";
  int seconds = 0;
  ads.SurveyRewarded += [&](int reward) { seconds += reward; };
  wall.GetRewards("2.9");
  // The 2.9 hours are cut to 2 whole hours, which makes 2 * 3600 = 7200 seconds. The reward given
  // before the handler was added is not made up for.
  EXPECT_EQ(seconds, 7200);
}

TEST_F(AdsOffTest, TheOfferWallPaysOnlyCreditsThatWereAskedForAndCanBeRead) {
  // Writes down amounts and errors in one text, so that a case can tell silence, a payment and an
  // error apart.
  struct Listener final : Engine::Object, IAdRewardListener {
    void OnRewardReceived(AdPlacement&, const std::string&, float amount) override { Heard += Engine::ToText(amount); }
    void OnRewardError(AdPlacement&, const std::string&) override { Heard += "error"; }
    std::string Heard;
  } listener;
  Engine::WriteFile(CopyContent() / "installers/iron_source.json", R"({"class": "IronSourceInstaller", "isGlobal": true,
    "settings": {"enableRewardedVideos": true, "enableInterstitials": true, "enableBannerAds": true, "enableOfferWalls": true},
    "environments": [{"androidSettings": {"appKey": "key"}}]})");
  Load();
  IOfferWallAdTypeProvider& wall = *Services::Get().Resolve<IAdsManager>()->OfferWall();
  wall.AddListener(&listener);
  AdPlacement& placement = wall.CreateAdPlacement("shop", "wall");

  // The placement shown is named "wall", so credits asked for under "other" are passed over
  // without a word. For the right name, a number is paid out, while text in place of a number and
  // a report with no credits both give an error.
  const std::tuple<const char*, const char*, const char*> cases[] = {{"other", R"({"credits": 12})", ""},
                                                                     {"wall", R"({"credits": 12})", "12"},
                                                                     {"wall", R"({"credits": "abc"})", "error"},
                                                                     {"wall", "{}", "error"}};
  for (const auto& [askedFor, report, expected] : cases) {
    wall.ShowPlacement(placement);
    wall.GetRewards(askedFor);
    Phone::Get().Raise(IronSourceAgent::ListenerInterface, "onOfferwallCredited", report);
    Frames(2);
    EXPECT_EQ(std::exchange(listener.Heard, ""), expected) << report;
  }
}

TEST_F(AdsOffTest, TheSimulatedManagerPlaysAVideoToItsReward) {
  Load();
  Settle();
  // The manager is made by hand and not by the container, so its dependencies have to be injected
  // before it can be played.
  const auto simulated = std::make_shared<GameVideoAdsManagerEmpty>();
  Engine::Type::Of<GameVideoAdsManagerEmpty>();
  Services::Get().Container().Inject(simulated.get());
  std::string story;
  simulated->OnRewardedAdsStateUpdate += [&](AdTypeState, AdTypeState state) { story += Engine::ToText(state) + " "; };
  simulated->OnRewardedVideoRewardCompleted += [&] { story += "reward"; };
  simulated->PlayRewardedVideo(AdsSource::Unknown);
  // The whole story is compared, which fixes the order: the state is back to Idle before the
  // reward is announced.
  Await("the reward", [&] { return story == "Showing Idle reward"; });

  story.clear();
  simulated->OnBannerStateUpdate += [&](AdTypeState, AdTypeState state) { story += Engine::ToText(state) + " "; };
  simulated->ShowBanner(AdsSource::Unknown);
  Await("the banner", [&] { return story.ends_with("Showing "); });
  simulated->HideBanner(AdsSource::Unknown);
  // Read straight after the call with no frame passed, so hiding the banner must change the state
  // at once.
  EXPECT_TRUE(story.ends_with("Showing Idle ")) << story;
}

}  // namespace
