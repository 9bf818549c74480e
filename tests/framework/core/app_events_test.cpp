/*
 * Tests how AppEvents carries application moments to its listeners, and how AppSource is read from
 * JSON and written as text. Handlers leave letters in a shared string, so one comparison checks
 * both who was called and in what order. The first test goes the whole way: a container wires a
 * subscriber to the events, the subscriber binds a witness, and the triggers reach it until
 * Dispose. The second adds handlers directly to look at priorities and failures, and the last
 * needs no events at all.
 */
#include "framework/core/appevents/app_event_listeners.h"
#include "framework/core/services/standalone_container.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

// Shared by the handlers of this file, so the fixture empties it before each test; otherwise
// letters of an earlier test would spoil the comparison.
std::string story;

/// Hears of everything, and tells it by one letter.
struct Witness final : Engine::Object,
                       IWillGoBackgroundListener,
                       IWasOnBackgroundListener,
                       IGameWasLoadedListener,
                       IAfterGameWasLoadedListener,
                       IMainTutorialFinishedListener,
                       IGameWillRestartListener,
                       IReceivedMemoryWarningListener,
                       IReceivedAppSourceListener,
                       IApplicationQuitListener {
  int WillGoBackgroundPriority() const override { return 5; }
  int WasOnBackgroundPriority() const override { return 5; }
  int GameWasLoadedPriority() const override { return 5; }
  int AfterGameWasLoadedPriority() const override { return 5; }
  int MainTutorialFinishedPriority() const override { return 5; }
  int GameWillRestartPriority() const override { return 5; }
  int ReceivedMemoryWarningPriority() const override { return 5; }
  int ReceviedAppSourcePriority() const override { return 5; }
  int ApplicationQuitPriority() const override { return 5; }
  void OnWillGoBackground() override { story += "b"; }
  void OnWasOnBackground() override { story += "f"; }
  void OnGameWasLoaded() override { story += "l"; }
  // The yield splits the work in two: "1" is told in the step taken by the runner, "2" only once
  // somebody calls MoveNext again.
  Engine::Routine AfterGameWasLoaded() override {
    story += "1";
    co_yield Engine::Routine::NextFrame{};
    story += "2";
  }
  void OnMainTutorialFinished() override { story += "t"; }
  void OnGameWillRestart() override { story += "r"; }
  void OnReceivedMemoryWarning() override { story += "m"; }
  // Tells the value of parameter "s" rather than a fixed letter, which proves that the source
  // itself arrives; "?" would show that the parameter was lost.
  void OnReceivedAppSource(AppSource source) override { story += source.GetParameter("s").value_or("?"); }
  void OnApplicationQuit() override { story += "q"; }
};

/// Takes the first step at once, as the game's runner does.
struct Runner final : Engine::Object, ICoroutineRunner {
  Engine::Routine StartCoroutine(Engine::Routine routine) override {
    routine.MoveNext();
    // Kept after its first step, so that a test can play the next frame by hand.
    return Running = routine;
  }
  void StopCoroutine(const Engine::Routine&) override {}
  Engine::Routine Running;
};

struct AppEventsTest : Testing::EngineTest {
  AppEventsTest() { story.clear(); }
  std::shared_ptr<AppEvents> Events = std::make_shared<AppEvents>();
  static void TriggerAll(IAppEventsInternal& events) {
    // Parameter "s" has the value "s", which is the letter the witness then adds to the story.
    events.TriggerAppSource(AppSource(AppSourceOrigin::Url, AppSource::Parameters{{"s", "s"}}));
    events.TriggerGameWasLoaded();
    events.TriggerMainTutorialFinished();
    events.TriggerWillGoBackground();
    events.TriggerWasOnBackground();
    events.TriggerMemoryWarning();
    events.TriggerGameWillRestart();
    events.TriggerApplicationQuit();
  }
};

TEST_F(AppEventsTest, ListenersHearOfTheMomentsTheyAreBoundFor) {
  const auto runner = std::make_shared<Runner>();
  const auto witness = std::make_shared<Witness>();
  AppEventSubscriber* subscriber = nullptr;
  StandaloneContainer container;
  // The lookup makes IAppEvents lead to the same AppEvents object that the test triggers, so a
  // listener bound through the interface is heard from here.
  container.AddInstance<ICoroutineRunner>(runner).AddInstance<AppEvents>(Events).AddLookup<IAppEvents, AppEvents>();
  container.AddInstance<AppEventSubscriber>(std::make_shared<AppEventSubscriber>()).Resolve(subscriber);
  // The fold calls Subscribe once for each argument, from left to right.
  const auto subscribe = [&](auto&... as) { (subscriber->Subscribe(as), ...); };
  // Witness implements nine listener interfaces, so each cast picks the one that a call to
  // Subscribe is about.
  subscribe(static_cast<IWillGoBackgroundListener&>(*witness), static_cast<IWasOnBackgroundListener&>(*witness),
            static_cast<IGameWasLoadedListener&>(*witness), static_cast<IAfterGameWasLoadedListener&>(*witness),
            static_cast<IMainTutorialFinishedListener&>(*witness), static_cast<IGameWillRestartListener&>(*witness),
            static_cast<IReceivedMemoryWarningListener&>(*witness), static_cast<IReceivedAppSourceListener&>(*witness),
            static_cast<IApplicationQuitListener&>(*witness));
  TriggerAll(*Events);
  // The letters follow TriggerAll: source "s", loaded "l" and the first half of the routine "1",
  // tutorial "t", background "b" and back "f", memory "m", restart "r", quit "q".
  EXPECT_EQ(story, "sl1tbfmrq");
  runner->Running.MoveNext();
  EXPECT_EQ(story, "sl1tbfmrq2");
  // After Dispose the same triggers must add nothing, so the story stays as it was.
  Events->Dispose();
  TriggerAll(*Events);
  EXPECT_EQ(story, "sl1tbfmrq2");
}

TEST_F(AppEventsTest, HandlersRunByPriorityAndAFailureStopsNobody) {
  const auto say = [](const char* word) { return Engine::Action([word] { story += word; }); };
  const Engine::Action twice = say("2");
  Events->WillGoBackground().Add(-100, say("c"));
  Events->WillGoBackground().Add(10, say("a"));
  // Shares priority 10 with "a" and "2" and stands between them, so "2" is heard only if the
  // failure doesn't end the run.
  Events->WillGoBackground().Add(10, [] { throw std::runtime_error("no"); });
  Events->WillGoBackground().Add(say("b"));
  // The same action is added under two priorities, which lets the removal below show that one
  // Remove takes out both.
  for (int priority : {10, -100}) Events->WillGoBackground().Add(priority, twice);
  Events->TriggerWillGoBackground();
  // Higher priorities go first and equal ones in the order of adding: "a", the failure and "2" at
  // 10, then "b" at the default, then "c" and "2" at -100.
  EXPECT_EQ(story, "a2bc2");
  EXPECT_EQ(TakeProblems().size(), 1u);
  Events->WillGoBackground().Remove(twice);
  Events->TriggerWillGoBackground();
  // The second run adds "abc" without either "2", and the handler that throws is reported once
  // more.
  EXPECT_EQ(story, "a2bc2abc");
  EXPECT_EQ(TakeProblems().size(), 1u);

  // These events were given no coroutine runner, so the trigger leaves one problem behind instead
  // of throwing.
  Events->TriggerGameWasLoaded();
  EXPECT_EQ(TakeProblems().size(), 1u) << "nobody runs the routines";
}

TEST_F(AppEventsTest, SourcesAreReadLeniently) {
  const AppSource link(AppSourceOrigin::Shortcut, AppSource::Parameters{{"a", "1"}}, "https://a.b");
  // A space follows each parameter, hence the one before the closing bracket; the cases below
  // without parameters have none there.
  EXPECT_EQ(link.ToString(), "[Shortcut OpenedApp=False Url=https://a.b a='1' ]");

  // Numbers become text, so 1 is told as '1', and the string "true" counts as true. Values of the
  // wrong shape are dropped without failing the whole reading: params given as an array or a url
  // given as an array simply don't appear. The query of a url stays in the url and isn't split
  // into parameters.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"origin":"push_notification","opened":true,"params":{"a":1,"b":"x y"}})",
       "[PushNotification OpenedApp=True a='1' b='x y' ]"},
      {R"({"origin":"url","url":"zelkin://play?level=3"})", "[Url OpenedApp=False Url=zelkin://play?level=3]"},
      {R"({"origin":"Url","url":"not one","params":["a"],"opened":"true"})", "[Unknown OpenedApp=True]"},
      {R"({"origin":{"a":1},"url":["http://x.y"]})", "[Unknown OpenedApp=False]"},
  };
  // One object is reused for the cases, so a reading must replace what the last one left: the
  // second case may no longer show a and b from the first.
  AppSource source;
  for (const auto& [text, told] : cases) {
    EXPECT_TRUE(AppSource::TryJson(text, source));
    EXPECT_EQ(source.ToString(), told);
  }
  EXPECT_TRUE(AppSource::TryJson(cases[0].first, source));
  EXPECT_EQ(source.ParametersQuery(), "a=1&b=x%20y");
  // Text that can't be parsed returns false and also resets the source, which held a push
  // notification just before.
  for (const char* text : {"", "{\"origin\":"}) {
    EXPECT_FALSE(AppSource::TryJson(text, source));
    EXPECT_EQ(source.Origin(), AppSourceOrigin::Unknown);
  }
  std::vector<AppSource> sources;
  // The bare 1 is no object, yet it keeps its place as an Unknown source, so the list has three
  // entries.
  EXPECT_TRUE(AppSource::TryJsonList(R"([{"origin":"url"},{"origin":"shortcut"},1])", sources));
  // A failed reading leaves the list alone: the three entries checked next are still those of the
  // line above.
  EXPECT_FALSE(AppSource::TryJsonList("[", sources));
  ASSERT_EQ(sources.size(), 3u);
  EXPECT_EQ(sources[1].Origin(), AppSourceOrigin::Shortcut);
  EXPECT_EQ(sources[2].Origin(), AppSourceOrigin::Unknown);
}

}  // namespace
}  // namespace Veltrane
