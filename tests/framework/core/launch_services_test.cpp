/*
 * Tests the services that a game has from its launch on, built the way a game builds them: the
 * fixture writes installers, templates, scenes and settings as JSON content, registers the classes
 * named there and then sets up Services. The tests resolve events, debug overlay and scene loader
 * from that instance and drive them by raising events or running frames. Loading and start-up need
 * frames to pass, so results are read after Frames(). Version parsing is tested on its own,
 * without the fixture.
 */
#include "engine/scene/class_list.h"
#include "engine/types.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/debug/login_debug_info.h"
#include "framework/core/events/game_event_asset.h"
#include "framework/core/events/game_event_dispatcher.h"
#include "framework/core/scenes/scene_loader.h"
#include "framework/core/services/services.h"
#include "framework/core/settings/build_time_settings.h"
#include "framework/economy/events/hud_events.h"
#include "framework/extras/core/app_version.h"
#include "framework/extras/menu/portrait_menu_control.h"
#include "framework/extras/types.h"
#include "framework/gamedata/config/base_game_config.h"
#include "framework/types.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::Scenes;

TEST(AppVersionTest, ReadsPrintsAndCompares) {
  for (const char* text : {"1.2.3.4", "1.2", "1..2", "1.2."}) EXPECT_EQ(AppVersion(text).ToString(), text);
  for (const char* text : {"", "5", "1.2.3.4.5", "1.2a", "1.3000000000"}) {
    EXPECT_EQ(AppVersion(text).ToString(), "0.0") << text;
    EXPECT_TRUE(AppVersion("1.2") == "1.2.0.0" && AppVersion("1.2") != text && AppVersion::Zero == text) << text;
  }
  // An empty part between two dots reads as 0.
  EXPECT_TRUE(AppVersion("1..2") == AppVersion(1, 0, 2));
  EXPECT_EQ(AppVersion(1, 2, 0, 5).ToString(), "1.2.5");
  // Parts are compared as numbers, 10 against 9; as text "1.10" would come first.
  EXPECT_TRUE(AppVersion("1.10") > "1.9");
  EXPECT_EQ(AppVersion::Zero.CompareTo(nullptr), 1);
}

struct BellEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<BellEvent>& type) { type.Field("strokes", &BellEvent::Strokes); }
  int Strokes = 0;
};
// A class of its own: listeners for BellEvent are not told of it although it derives from
// BellEvent.
struct AlarmEvent : BellEvent {};

struct Ear : Engine::Component {
  // The operation name is what "@Ear.Hear" in the scene file refers to.
  static void Describe(Engine::TypeBuilder<Ear>& type) { type.Base<Engine::Component>().Operation("Hear", &Ear::Hear); }
  void Hear(GameEventData data) {
    const int strokes = data.GetEvent<BellEvent>()->Strokes;
    // Thrown before Heard changes, so a refused event leaves the count as it was.
    if (!strokes) throw std::invalid_argument("A silent bell");
    Heard += strokes;
  }
  int Heard = 0;
};

struct LaunchServicesTest : Testing::EngineTest {
  LaunchServicesTest() {
    // Installers are listed by class name, and their settings point to other content: "overlay" to
    // the template and "events/bell" to the event asset written below.
    Content("installers/GlobalDependencyConfigurer.json", R"({ "installers": [
      { "class": "BaseInstaller", "isGlobal": true }, { "class": "AppEventsInstaller", "isGlobal": true },
      { "class": "SceneLoaderInstaller", "isGlobal": true },
      { "class": "LoginDebugInfoInstaller", "isGlobal": true, "settings": { "loginDebugInfoUI": "overlay" } },
      { "class": "GameEventInstaller", "isGlobal": true,
        "settings": { "eventsGroups": [{ "eventAssets": ["events/bell"] }] } } ] })");
    Content("templates/overlay.json",
            R"({ "LoginDebugInfoUI": { "debugLabel": "@Lines" }, "/Lines": { "Text": {} } })");
    Content("events/bell.json", R"({ "eventName": "BellEvent" })");
    Content("scenes/tower.json", R"({
      "/Listener": { "Ear": {},
        "GameEventAssetListener": { "signals": [{ "eventsAsset": "events/bell", "target": "@Ear.Hear" }] } },
      "/Bell": { "GameEventRaiser": { "event": { "class": "BellEvent", "strokes": 3 }, "raiseOnStart": true } } })");
    for (const char* name : {"old", "hud", "main", "extra", "curtain"}) {
      Content(Engine::Format("scenes/{0}.json", name), "{}");
    }
    // "MainScene" is its name in older files.
    Content("groups/game.json", R"({ "MainScene": "main", "sceneNames": ["hud", "extra"], "loadAsync": true })");
    Content("groups/covered.json",
            R"({ "loadingScene": "curtain", "scenesToKeep": ["hud"], "scenesToLoad": "groups/game" })");
    Content("settings/UrlSchemeSettings.json", R"({ "urlScheme": "words" })");
    // The types must be registered before SetupInstance, which creates the installers from the
    // class names in the content. ListClasses adds the two that exist only in this test.
    Engine::RegisterTypes();
    RegisterTypes();
    RegisterExtras();
    Engine::ListClasses<BellEvent, Ear>();
    Services::SetupInstance({});
  }
  // The services are static and would otherwise carry over into the next test.
  ~LaunchServicesTest() override { Services::ResetStatics(); }
};

TEST_F(LaunchServicesTest, SettingsAreFoundByTheirClass) {
  // The class name is the file name under settings. There is no file for ConfigurationSettings, so
  // the second load gives null.
  EXPECT_EQ(BuildTimeSettings::Load<UrlSchemeSettings>()->UrlScheme, "words");
  EXPECT_FALSE(BuildTimeSettings::Load<ConfigurationSettings>());
}

TEST_F(LaunchServicesTest, AnEventReachesTheListenersOfItsOwnClassWhateverTheyDo) {
  IGameEventDispatcher& bus = *Services::Get().Resolve<IGameEventDispatcher>();
  std::string story;
  GameEventListenerList leaving(&bus);
  leaving.Register<BellEvent>([&](const BellEvent&) {
    // Leaves while it is being called and then throws. The dispatcher has to go on to the next
    // listener and log the exception.
    leaving.Unregister();
    story += "leaves ";
    throw std::runtime_error("cracked");
  });
  auto staying = Register<BellEvent>(bus, [&](const BellEvent&) { story += "stays "; });
  // A second registration counts separately. The first bell gives "leaves stays stays ",
  // Unregister takes one registration away, the second bell gives the last "stays ", and after the
  // reset to null the third gives nothing.
  Register<BellEvent>(bus, staying.get());
  bus.Raise(AlarmEvent());
  bus.Raise(BellEvent());
  EXPECT_EQ(TakeProblems().size(), 1u);
  Unregister<BellEvent>(bus, staying.get());
  bus.Raise(BellEvent());
  staying = nullptr;
  bus.Raise(BellEvent());
  EXPECT_EQ(story, "leaves stays stays stays ");
}

TEST_F(LaunchServicesTest, AListHearsTheEventDuringWhichItLeavesAndKeepsNoOlderListeners) {
  IGameEventDispatcher& bus = *Services::Get().Resolve<IGameEventDispatcher>();
  const auto heard = std::make_shared<int>();
  GameEventListenerList list(&bus);
  for (int round = 0; round < 3; ++round) {
    // Unregisters the list, twice, from inside one of its own callbacks. The listener registered
    // after it must still hear the current event, and the running callback must not be destroyed
    // under its own feet.
    list.Register<BellEvent>([&](const BellEvent&) {
      list.Unregister();
      list.Unregister();
    });
    list.Register<BellEvent>([heard](const BellEvent&) { ++*heard; });
    bus.Raise(BellEvent());
  }
  // One hearing per round makes 3. Had listeners of earlier rounds stayed registered, it would be
  // 1 + 2 + 3 = 6.
  EXPECT_EQ(*heard, 3);
  EXPECT_EQ(heard.use_count(), 2) << "the last listener and this test";
}

TEST_F(LaunchServicesTest, TemplatesRaiseAndHearEvents) {
  Scenes::Get().Load("tower");
  Frames();
  Ear& ear = *Scenes::Get().FindComponent<Ear>();
  EXPECT_EQ(ear.Heard, 3);
  const auto asset = Engine::Resources::Get().Load<GameEventAsset>("events/bell");
  // An event made without strokes has 0, which Ear refuses. Called directly, the asset lets the
  // exception through.
  EXPECT_THROW(asset->OnEvent(GameEventData(BellEvent())), std::invalid_argument) << "the dispatcher reports it";
  // A listener on an inactive object hears nothing; otherwise the single stroke below would make
  // it 4.
  ear.Host().SetActive(false);
  BellEvent again;
  again.Strokes = 1;
  Services::Get().Resolve<IGameEventDispatcher>()->Raise(again);
  EXPECT_EQ(ear.Heard, 3);

  Engine::Resources::Get().Refresh();  // as when loading begins again: the dispatcher keeps the asset that it has
  Scenes::Get().Load("tower");
  Frames();
  // The new Ear starts from 0, so 3 shows that its listener is attached to the very asset that the
  // dispatcher calls.
  EXPECT_EQ(Scenes::Get().FindComponent<Ear>()->Heard, 3);
}

TEST_F(LaunchServicesTest, TemplatesRaiseTheEventsThatTheFrameworkHas) {
  Content("scenes/menu.json", R"({
    "/Energy": { "GameEventRaiser": { "event": { "class": "NeedEnergyEvent", "shopItemTitle": "MORE" }, "raiseOnStart": true } },
    "/Coins": { "GameEventRaiser": { "event": { "class": "ShowRequiredCurrencyEvent", "currency": [5, "coins"] }, "raiseOnStart": true } },
    "/Pages": { "GameEventRaiser": { "event": { "class": "SwippyMenuEnabledEvent", "enabled": false }, "raiseOnStart": true } } })");
  GameEventListenerList listeners(Services::Get().Resolve<IGameEventDispatcher>());
  std::string story;
  listeners.Register<NeedEnergyEvent>([&](const NeedEnergyEvent& event) { story += event.ShopItemTitle + " "; });
  listeners.Register<ShowRequiredCurrencyEvent>(
      [&](const ShowRequiredCurrencyEvent& event) { story += event.Currency.ToString() + " "; });
  listeners.Register<SwippyMenuEnabledEvent>(
      [&](const SwippyMenuEnabledEvent& event) { story += event.Enabled ? "free" : "held"; });
  // The listeners are in place before the scene loads, because the raisers fire when their objects
  // start. The text proves that the fields of each event were read from the template.
  Scenes::Get().Load("menu");
  Frames();
  EXPECT_EQ(story, "MORE coins=5 held");
}

TEST_F(LaunchServicesTest, TheDebugOverlayShowsALineForEachTopicUntilTheGameIsLoaded) {
  ILoginDebugInfo& info = *Services::Get().Resolve<ILoginDebugInfo>();
  info.AddDebugInfo("A", "a1");
  info.CreateUI();
  // A second call must not create a second overlay; the label count below checks this.
  info.CreateUI();
  info.AddDebugInfo("B", "b");
  info.AddDebugInfo("C", std::nullopt);
  info.AddDebugInfo("A", "a2");
  const auto labels = Scenes::Get().FindComponents<Engine::Label>();
  ASSERT_EQ(labels.size(), 1u);
  // A topic keeps its place when its text changes, so "a2" stands before "b", and a topic without
  // a value gets no line. Loading the game then removes the overlay.
  EXPECT_EQ(labels[0]->Text(), "a2\nb\n");
  Services::Get().Resolve<IAppEventsInternal>()->TriggerGameWasLoaded();
  Frames();
  EXPECT_FALSE(Scenes::Get().FindComponent<Engine::Label>());

  Services::ResetStatics();
  Content("installers/GlobalDependencyConfigurer.json", "{}");
  Services::SetupInstance({});
  Engine::Instantiate(*Engine::Resources::Get().Load<Engine::SceneObject>("overlay"));  // a build without the service
  EXPECT_TRUE(Scenes::Get().FindComponent<Engine::Label>());
}

TEST_F(LaunchServicesTest, AnAssetWithoutAClassIsRefusedWhereOnlyABaseIsKnown) {
  Content("groups/any.json", "{}");
  Content("config/any.json", "{}");
  // A base class cannot tell which class to create, so the file has to name one. Each load gives
  // null and logs one problem.
  EXPECT_FALSE(Engine::Resources::Get().Load<SceneGroupBase>("groups/any"));
  EXPECT_FALSE(Engine::Resources::Get().Load<BaseGameConfig>("config/any"));
  const auto problems = TakeProblems();
  EXPECT_EQ(problems.size(), 2u);
  for (const std::string& problem : problems) EXPECT_NE(problem.find("name a \"class\""), std::string::npos);
}

TEST_F(LaunchServicesTest, SceneGroupsReplaceTheLoadedScenes) {
  using Names = SceneLoader::Names;
  ISceneLoader& loader = *Services::Get().Resolve<ISceneLoader>();
  std::string story;
  loader.ScenesLoaded() += [&] { story += "in "; };
  loader.FinishedLoading() += [&] { story += "done "; };
  // The main scene comes first, then the others in their listed order. Loading is asynchronous,
  // hence the generous number of frames.
  loader.Load(Engine::Resources::Get().Load<SceneGroup>("groups/game"));
  Frames(20);
  EXPECT_EQ(SceneLoader::GetLoadedSceneNames(), (Names{"main", "hud", "extra"}));
  EXPECT_EQ(std::exchange(story, ""), "in done ");

  // Held to prove that "hud" is the same object afterwards and was kept rather than loaded anew.
  const Engine::Ref hud = Scenes::Get().Find("hud");
  loader.Load(Engine::Resources::Get().Load<LoadingSceneGroup>("groups/covered"));
  Frames(20);
  // "hud" stays, the curtain goes up, and the group's other scenes load behind it. FinishedLoading
  // waits until SetAllowFinishLoading permits it; only then is the curtain removed.
  EXPECT_EQ(SceneLoader::GetLoadedSceneNames(), (Names{"hud", "curtain", "extra", "main"}));
  EXPECT_EQ(story, "in ");
  loader.SetAllowFinishLoading(true);
  Frames(5);
  EXPECT_EQ(story, "in done ");
  EXPECT_TRUE(hud && !Scenes::Get().Find("curtain"));
  EXPECT_EQ(Scenes::Get().Active().Name, "main");
}

}  // namespace
}  // namespace Veltrane
