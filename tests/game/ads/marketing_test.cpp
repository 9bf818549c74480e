/*
 * Checks the ways players are brought to the game and asked about it: deep links, install
 * attribution, the rating prompt and the marketing log. The link converters are tested on their
 * own as pure text functions. The other tests run the game, with the attribution kit replaced by
 * reports raised on its listener interface and short links served by a local web server. The
 * rating tests start the game again on later days and depend on the record that is kept between
 * those starts.
 */
#include <thread>

#include "engine/device/device.h"
#include "engine/files/file.h"
#include "engine/frame/clock.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/marketing/attribution/kit/veltrane_apps_flyer.h"
#include "framework/marketing/attribution/links/apps_flyer_install_link_generator.h"
#include "framework/marketing/deeplink/deep_link_converters.h"
#include "framework/marketing/deeplink/deep_link_service.h"
#include "framework/marketing/rating/app_rater.h"
#include "framework/marketing/rating/default_app_rater_gui.h"
#include "framework/marketing/tracking/marketing_attribution_manager.h"
#include "framework/marketing/tracking/marketing_tracker.h"
#include "framework/util/phone/phone_side.h"
#include "framework/util/text/string_utils.h"
#include "game/features/ads/placeholder/placeholder_ad_card.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode.h"
#include "tests/support/framework/android_phone.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/player_test.h"
#include "tests/support/http_server.h"

namespace {

using namespace Veltrane;
using Veltrane::Phone;

template <class T>
T& Service(Tag tag = {}) {
  return *Services::Get().Resolve<T>(tag);
}

TEST(DeepLinkConverterTest, EachFormIsWrittenAndReadBack) {
  // One set of data goes through three forms that differ only in their prefix. The blank in the
  // value becomes %20, and the referrer's id travels as an ordinary referrer_id parameter that is
  // taken out again on reading.
  const DeepLinkData data{
      .Action = "level/12", .Parameters = {{"x", "a b"}}, .Referrer = DeepLinkReferrerData{.Id = "7"}};
  const HostDeepLinkConverter host("app");
  const PathDeepLinkConverter path("https", "a.example");
  const QueryDeepLinkConverter query;
  const std::pair<const IDeepLinkConverter*, std::string> forms[] = {
      {&host, "app://"}, {&path, "https://a.example/"}, {&query, ""}};
  for (const auto& [converter, prefix] : forms) {
    const std::string link = converter->Serialize(data);
    EXPECT_EQ(link, prefix + "level/12?x=a%20b&referrer_id=7");
    EXPECT_EQ(converter->Parse(link).value().ToString(), data.ToString());
  }
  // An empty action is still a link and keeps its parameters, whereas the foreign ones below give
  // no value at all.
  EXPECT_EQ(host.Parse("app://?x=1").value().ToString(), "[DeepLinkData Action= x=1]");
  EXPECT_EQ(host.Parse(host.Serialize({.Action = "a b/c"})).value().Action, "a b/c");
  EXPECT_EQ(query.Parse("?").value().ToString(), "[DeepLinkData Action=]");
  // Turned down for another scheme, for the slashes left out, for a bare blank and for another
  // host, by both converters alike.
  for (const char* foreign : {"other://level", "app:level", "app://a b", "https://b.example/x"}) {
    EXPECT_FALSE(host.Parse(foreign) || path.Parse(foreign)) << foreign;
  }

  const AndroidChromeDeepLinkConverter chrome("app", "open");
  EXPECT_EQ(chrome.Serialize({.Action = "shop", .WebFallback = "w"}),
            "intent://open/shop#Intent;scheme=app;S.browser_fallback_url=w;end");
  // Written as an intent but read in the plain form in which the app receives it. The host "open"
  // is dropped and the slash stays, so the action comes back as "/shop" and not as the "shop" that
  // was serialized.
  EXPECT_EQ(chrome.Parse("app://open/shop?S.browser_fallback_url=w").value().ToString(),
            "[DeepLinkData Action=/shop WebFallback=w]");
}

struct LinkRecorder final : Engine::Object, IDeepLinkHandler {
  void HandleDeepLink(const DeepLinkData& data) override { Links.push_back(data); }

  std::vector<DeepLinkData> Links;
};

/// The game on a phone with attribution on, and a handler of links. Loopback counts as a host of short links.
class AttributionTest : public Testing::PlayerTest {
 protected:
  // The settings and the phone have to be ready before Start, while the handler can only be bound
  // once Start has made the container. Loading is left unfinished, so a test can open links before
  // the game is able to take them.
  AttributionTest() {
    Engine::WriteFile(
        CopyContent() / "settings/AppsFlyerSettings.json",
        R"({"activeOnAndroid": true, "shortLinkHostSuffix": ".0.0.1", "installLinkBaseUrl": "https://i.example"})");
    BeforeStart = [] {
      Testing::ProvideAndroid();
      Phone::Get().Provide(VeltraneAppsFlyer::ClassName);
    };
    Start();
    Bind<IDeepLinkHandler>(Services::Get().Container()).ToInstance(Handler);
    // The result is dropped; the tests never add the handler by hand, and resolving it here is
    // what brings the binding to life.
    Service<IDeepLinkHandler>();
  }

  static void Open(AppSource source) { Service<IAppEventsInternal>().TriggerAppSource(std::move(source)); }
  void AwaitLinks(std::size_t count) {
    Await("the links", [&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the server takes real time
      return Handler->Links.size() >= count;
    });
  }
  // Plays the attribution kit's part: raises one report and lets a few frames pass, so that its
  // effect can be checked right after the call.
  void KitReports(const char* method, const std::string& text) {
    Phone::Get().Raise(VeltraneAppsFlyer::ListenerInterface, method, text);
    std::ignore = PassUntil([] { return false; }, 0.05);
  }

  std::shared_ptr<LinkRecorder> Handler = std::make_shared<LinkRecorder>();
  Testing::HttpServer Web;
};

TEST_F(AttributionTest, LinksWaitForTheGameAndArriveInOrderPastOneThatFails) {
  // The link stands behind half a million characters of filler, so a reader that looked only at
  // the start of the page would miss it.
  Web.Answer("/s", {{200, std::string(500000, 'x') +
                              "\r\nvar app_link = \"zelkin://?deep_link_value=gift&campaign=spring\";\r\n"}});
  Open(AppSource(Web.Url("/s")));
  Open(AppSource(Web.Url("/missing")));
  Open(AppSource("zelkin://level/12/?x=1&referrer_id=77"));
  // The host says nothing about the target in this form, be it empty or an encoded blank: the
  // action comes from deep_link_value both times.
  for (const char* host : {"", "a%20b"}) {
    Open(AppSource(Engine::Format("zelkin://{0}?af_dp=zelkin%3A%2F%2F&deep_link_value=gift", host)));
  }
  Open(AppSource("https://foreign.example/level"));
  Open(AppSource(AppSourceOrigin::PushNotification, AppSource::Parameters{{"qv_deeplink", "shop?item=3"}}));
  // Seven sources have been opened, but nothing may reach the handler before loading is finished.
  // Five links arrive afterwards, as the page that does not exist and the foreign host give none.
  EXPECT_TRUE(Handler->Links.empty());

  FinishLoading();
  AwaitLinks(5);
  std::string links;
  for (const DeepLinkData& link : Handler->Links) links += link.ToString();
  // The short link comes first although it alone has to be fetched, so the links behind it must
  // wait their turn.
  EXPECT_EQ(links,
            "[DeepLinkData Action=gift Type=appsflyer Campaign=spring]"
            "[DeepLinkData Action=level/12 x=1 Type=raw Referer=[DeepLinkReferrerData Id=77]]"
            "[DeepLinkData Action=gift Type=appsflyer]"
            "[DeepLinkData Action=gift Type=appsflyer]"
            "[DeepLinkData Action=shop item=3 Type=param]");
  EXPECT_EQ(TakeProblems().size(), 1u);
  // The handler is already registered, and adding the same one twice is refused.
  EXPECT_THROW(Service<DeepLinkService>().AddHandler(Handler.get()), std::logic_error);
}

TEST_F(AttributionTest, AnInviteLinkIsMadeAndReadBack) {
  FinishLoading();
  StringUtils::Query asked;
  Phone::Get()
      .Provide(VeltraneAppsFlyer::ClassName)
      .Method("generateUserInviteLink", [&](const Veltrane::PhoneCall& call) {
        // Keeps the parameters the game hands to the kit, so that the link below can be built from
        // them as the network would do it.
        asked = JsonAttrParser::SimpleParse(call.Get<std::string>(0)).AsDic().ToDictionary<std::string>();
      });
  DeepLinkData invite{.Action = "shop", .Parameters = {{"item", "3"}}, .Campaign = "spring"};
  const auto link = Service<IDeepLinkGenerator>().GenerateDeepLink(invite);
  EXPECT_THROW(Service<IDeepLinkGenerator>().GenerateDeepLink(invite).Result(), std::runtime_error);  // one at a time
  KitReports("onInviteLinkGenerated", "https://go.example/?" + StringUtils::DictionaryToQuery(asked));

  Open(AppSource(link.Result()));
  // The type is not part of the link; the reader sets it, so the expected data needs it too. The
  // referrer was not set here either: GenerateDeepLink has written it into the invite that was
  // passed in.
  invite.Type = "appsflyer";
  EXPECT_TRUE(invite.Referrer);
  EXPECT_EQ(Handler->Links.at(0).ToString(), invite.ToString());
  EXPECT_TRUE(Service<AppsFlyerInstallLinkGenerator>().GenerateInstallLink("m", "c").Query().starts_with("pid=m&c=c"));

  // The earlier request has been answered, so a new one is accepted. A failure report must end it
  // with an exception instead of leaving it open for good.
  const auto refused = Service<IDeepLinkGenerator>().GenerateDeepLink(invite);
  KitReports("onInviteLinkGeneratedFailure", "offline");
  EXPECT_THROW(refused.Result(), std::runtime_error);
  EXPECT_TRUE(refused.IsDone());
}

TEST_F(AttributionTest, TheKitStartsWithTheGameAndBrokenConversionDataLeavesTheLastRecord) {
  FinishLoading();
  EXPECT_EQ(std::ranges::count(Phone::Get().TakeCalls(), "com.appsflyer.AppsFlyer.startSDK()"), 1);

  // A campaign of "None" is read as no campaign, and the number 5 is kept as the text "5".
  KitReports("onConversionDataSuccess", R"({"af_status": "Non-organic", "campaign": "None", "other": 5})");
  KitReports("onConversionDataSuccess", "{broken");
  EXPECT_EQ(TakeProblems().size(), 1u);
  // A reference, so the last check of NonOrganic sees the record as it is after the failures that
  // follow, not a copy from before them.
  const AppsFlyerConversionData& conversion = Service<IAppsFlyer>().ConversionData;
  EXPECT_TRUE(conversion.NonOrganic());
  EXPECT_FALSE(conversion.Campaign);
  EXPECT_EQ(conversion["other"], "5");

  KitReports("onConversionDataFail", "offline");
  KitReports("onAppOpenAttributionFailure", "offline");
  KitReports("onAppOpenAttribution", R"({"other": 6})");
  EXPECT_TRUE(conversion.NonOrganic());
  EXPECT_EQ(Service<IAppsFlyer>().AttributionData["other"], "6");
}

class AppRaterTest : public Testing::PlayerTest {
 protected:
  AppRaterTest() {
    // A prompt takes two uses, thirty days and level 20, and one day must pass after a "Later".
    // The days chosen in the tests are measured against these numbers.
    Engine::WriteFile(CopyContent() / "installers/rating.json",
                      R"({"class": "RatingInstaller", "isGlobal": true, "settings": {"usesUntilPrompt": 2,
                          "daysUntilPrompt": 30, "daysBeforeReminding": 1, "userLevelUntilPrompt": 20}})");
  }

  /// A start with rating on, so many days after the first.
  void StartOnDay(int day) {
    Load();
    Settle();
    // Only the first start sets the first day; later starts count from it, whatever the clock was
    // moved to in between. The extra minutes put day 30 safely past thirty full days.
    if (!_firstDay) _firstDay = Engine::Clock::Utc();
    Engine::Clock::SetUtc(*_firstDay + std::chrono::days(day) + std::chrono::minutes(day));
    Engine::Device::Get().Browser = [](const std::string&) {};
    Service<Zelkin::GameDataProxy>().Config()->Globals.Set("AppRaterActive", true);
    Mode().CheatJumpLevel(20);
  }
  // Sends the game to the background and back, which is the moment the rater decides. It tells
  // whether the popup is on the stack, so a popup still open from before counts as well.
  bool AsksAfterBackground() {
    Service<IAppEventsInternal>().TriggerWillGoBackground();
    Service<IAppEventsInternal>().TriggerWasOnBackground();
    Settle();
    return Stack().find("AppRaterGamePopup") != std::string::npos;
  }
  void Answer(const std::string& button) {
    Tap("AppRaterGamePopup/Panel/" + button);
    Settle();
  }

 private:
  std::optional<std::chrono::system_clock::time_point> _firstDay;
};

TEST_F(AppRaterTest, ALongTimePlayerIsAskedAndTheAnswerIsRemembered) {
  StartOnDay(0);
  EXPECT_FALSE(AsksAfterBackground());
  EXPECT_FALSE(AsksAfterBackground());

  StartOnDay(30);
  // A card is laid over the popup, and coming back from the background again must neither close
  // the popup nor lose the answer still owed.
  Zelkin::PlaceholderAdCard::Open({});
  Settle();
  ASSERT_TRUE(AsksAfterBackground());
  Tap("card/Column/Close");  // it lies over the popup
  Settle();
  ASSERT_TRUE(AsksAfterBackground());  // still the same popup
  Answer("Later");
  EXPECT_FALSE(AsksAfterBackground());

  // Day 32 is more than a day after the "Later", so the question returns. A final answer still
  // holds 40 days on, at day 72. The record is then broken and begun afresh, and the next round at
  // day 103 lies 31 days later, enough for the 30 required.
  int day = 32;
  for (const char* finalAnswer : {"Cancel", "Ok"}) {
    StartOnDay(day);
    ASSERT_TRUE(AsksAfterBackground()) << finalAnswer;
    Answer(finalAnswer);
    StartOnDay(day += 40);
    EXPECT_FALSE(AsksAfterBackground()) << finalAnswer;

    Service<IAttrStorage>(StorageInstaller::VolatileTag).Save(AppRater::StorageKey, "broken");
    EXPECT_FALSE(AsksAfterBackground());  // a fresh record
    day += 31;
  }
}

TEST_F(AppRaterTest, OnlyTheFirstTapAnswers) {
  StartOnDay(0);
  StartOnDay(30);
  // The result is left unchecked, since this trip only adds to the uses; the next one must find
  // the popup open.
  AsksAfterBackground();
  ASSERT_TRUE(AsksAfterBackground());
  int answers = 0;
  Service<IAppRater>().OnRequestResultAction() += [&] { ++answers; };
  const Engine::Vec2 ok = Middle("AppRaterGamePopup/Panel/Ok"), cancel = Middle("AppRaterGamePopup/Panel/Cancel");
  // Two fingers are down on different buttons before either is lifted, so both releases could
  // count as taps. Ok is released first and has to be the only answer, which the stored record
  // confirms.
  Press(ok, 0);
  Press(cancel, 1);
  Release(ok, 0);
  Release(cancel, 1);
  Settle();
  EXPECT_EQ(answers, 1);
  const Attr stored = Service<IAttrStorage>(StorageInstaller::VolatileTag).Load(AppRater::StorageKey);
  EXPECT_FALSE(stored["declineToRate"].ToBool());
}

TEST_F(AppRaterTest, TheDefaultViewAsksOnceWithAnAlertAndPassesTheAnswerOn) {
  StartOnDay(0);
  const auto view = std::make_shared<DefaultAppRaterGUI>(false);
  Engine::Type::Of<DefaultAppRaterGUI>();
  Services::Get().Container().Inject(view.get());
  AppRater& rater = Service<AppRater>();
  view->SetAppRater(&rater);
  // The second button of the alert stands for declining and the first for having rated. Resetting
  // the statistics between the rounds keeps the first answer from silencing the second question.
  for (const auto& [button, record] : {std::pair{"Button1", "declineToRate"}, {"Button0", "ratedCurrentVersion"}}) {
    rater.ResetStatistics();
    EXPECT_TRUE(view->Show(true));
    // The alert is still open, so a second Show is refused and does not stack another one.
    EXPECT_FALSE(view->Show(true));
    Pass(0.5);
    Tap(std::string("alert/Dialog/Panel/Buttons/") + button);
    Pass(0.1);
    const Attr stored = Service<IAttrStorage>(StorageInstaller::VolatileTag).Load(AppRater::StorageKey);
    EXPECT_TRUE(stored[record].ToBool()) << stored.ToString();
  }
}

using MarketingLogTest = Testing::OnlineGameTest<>;

TEST_F(MarketingLogTest, WhatATrackerFindsReachesTheBackend) {
  // Declared before the game starts and thus still alive when Quit takes the game down, as the
  // manager is handed the tracker itself.
  EmptyMarketingTracker tracker("posters");
  Load();
  Service<MarketingAttributionManager>().AddTracker(tracker);
  tracker.ConversionDataReceived.Raise("station");
  Quit();
  std::string found;
  for (const auto& event : Server.TakeEvents()) {
    if (event.Name == "log.marketing") found += event.Data["source"].ToString() + " " + event.Data["detail"].ToString();
  }
  // The tracker's name arrives as the source and the raised text as the detail. The texts are
  // joined, so a record sent twice would show up here.
  EXPECT_EQ(found, "posters station");
}

}  // namespace
