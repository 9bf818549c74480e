/*
 * Drives the board's small UI components as a player or the game would and checks what can be seen
 * of them. A test typically builds its scene from JSON with Show, sends taps or direct calls, lets
 * time run with Pass, and then reads labels, positions or a story string that callbacks append to.
 * Steps work on the state that earlier steps left, so neither their order nor the seconds passed
 * can change freely. Paths such as "Ok/Label" follow the nesting in the JSON, and an empty path is
 * the root.
 */
#include "engine/motion/tween.h"
#include "engine/scene/class_list.h"
#include "engine/ui/events/event_trigger.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/input_field.h"
#include "game/board/keyboard/key_button.h"
#include "game/board/keyboard/text_keyboard.h"
#include "game/board/preview/text_word_preview.h"
#include "game/board/timer/counter_component.h"
#include "game/board/travel/traveling_rewards.h"
#include "game/board/wheel/pulse_button_effect.h"
#include "game/extras/board/button_press_listener.h"
#include "game/extras/board/daily_puzzle_goal_controller.h"
#include "game/extras/board/inputfield_position_manager.h"
#include "game/extras/board/obtained_stars_widget.h"
#include "game/extras/board/words_definitions_scroll.h"
#include "game/model/time/date_utils.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"
#include "tests/support/ui_test.h"

namespace Zelkin {
namespace {

using Engine::Vec3;

class BoardWidgetsTest : public Testing::UiTest {
 protected:
  BoardWidgetsTest() {
    // The scenes name their components as text in JSON, so the types are listed here before the
    // first Show. TutorialHighlightTile is not in the list because its test adds it from code.
    Engine::ListClasses<TravelElementUI, TravelingBonusWord, TravelingDailyPuzzleGoal, TextWordPreview,
                        ButtonPressDispatcher, ButtonPressedMovement, CounterComponent, DailyPuzzleGoalController,
                        ObtainedStarsWidget, WordDefinitionCellView, WordsDefinitionsScroll, Keyboard::TextKeyboard,
                        Keyboard::KeyButton, Keyboard::InputfieldPositionManager, PulseButtonEffect>();
  }
};

TEST_F(BoardWidgetsTest, AFlightTellsItsPhasesAndPointsInOrderAtItsSpeed) {
  Show(R"({ "/Goal": { "rect": "center 10", "TravelingDailyPuzzleGoal": {},
    "TravelElementUI": { "appearTime": 0.1, "arrivalTime": 0.1, "useTravelValue": "Speed", "travelSpeed": 800 } } })");
  const Engine::Ref goal = &Find<TravelingDailyPuzzleGoal>("Goal");
  TravelElementUI& flight = goal->Flight();
  const Vec3 origin = goal->Transform().Position();
  std::string story;
  flight.OnAppearEnd += [&] { story += "appeared "; };
  flight.OnWaypointChange += [&](int index) { story += Engine::ToText(index) + " "; };
  flight.OnTravelEnd +=
      [&] { story += Engine::Format("at {0} ", std::lround((goal->Transform().Position() - origin).X)); };
  goal->OnComplete += [&] { story += "done"; };
  goal->TravelTo(origin + Vec3{400, 0}, {origin + Vec3{100, 50}, origin + Vec3{200, 50}}, true);
  // The time comes from the straight distance, 400 / 800 = 0.5 s, though the way over the two
  // waypoints is longer. It is read before Pass, since the goal is gone once its flight is
  // complete.
  EXPECT_FLOAT_EQ(flight.TravelTime(), 0.5f);
  // 0.1 s to appear, 0.5 s of travel and 0.1 s of arrival make 0.7 s, so 0.9 s covers the whole
  // flight. Indices 0 to 3 are the start, the two waypoints and the target.
  Pass(0.9);
  EXPECT_EQ(story, "appeared 0 1 2 3 at 400 done");
  EXPECT_FALSE(goal);

  using Point = TravelElementUI::PathControlPoint;
  // Both pairs hold equal numbers, which leaves the draw a single outcome: 0.5 of the 100 units
  // along the line and 0.2 of them aside. Left of a line towards +X is -Y here, hence (50, -20).
  const Point left{{0.5f, 0.5f}, {0.2f, 0.2f}, Point::DisplacementDirection::Left};
  EXPECT_LT(Distance(left.Draw({0, 0}, {100, 0}), Vec3{50, -20}), 0.01f);
}

TEST_F(BoardWidgetsTest, ThePreviewFinishesItsReactionBeforeItShowsTheNextWord) {
  Show(R"({ "/Preview": { "use": "board/preview" }, "/Bonus": { "rect": "top 100" } })");
  auto& preview = Find<TextWordPreview>("Preview");
  preview.SetBonusWordsButton(&Find("Bonus").Transform());
  for (const char* letter : {"É", "T", "É"}) preview.AddLetter(letter);
  preview.RemoveLastLetter();
  preview.OnWordInBonus();
  // Clear and the new letter come while the reaction to "ÉT" still runs, so they have to wait: the
  // old text still stands after 0.7 s, and "A" shows by 1.2 s.
  preview.Clear();
  preview.AddLetter("A");
  Pass(0.7);
  EXPECT_EQ(preview.TextField().Text(), "ÉT");
  EXPECT_NE(Find("Bonus").Transform().LocalScale().X, 1) << "the word has arrived";
  Pass(0.5);
  EXPECT_EQ(preview.TextField().Text(), "A");

  preview.OnWordInBonusAlreadyFound();
  Pass(0.1);
  EXPECT_GT(Find("Bonus").Transform().LocalScale().X, 1.2f);
  Pass(1);
  EXPECT_FLOAT_EQ(Find("Bonus").Transform().LocalScale().X, 1);
}

TEST_F(BoardWidgetsTest, APulseIsHiddenButForItsMomentAndComesWithThePointer) {
  Show(R"({ "/Play": { "rect": "center 100", "Image": {}, "Button": {} },
    "/Pulse": { "Image": { "raycastTarget": false }, "PulseButtonEffect": { "buttonImage": "@../Play" } },
    "/Asleep": { "active": false, "Image": { "raycastTarget": false }, "PulseButtonEffect": { "buttonImage": "@../Play" } } })");
  const Engine::SceneObject &pulse = Find("Pulse"), &asleep = Find("Asleep");
  EXPECT_FALSE(pulse.IsActive());
  Press(Middle("Play"));
  EXPECT_TRUE(pulse.IsActive());
  // Asleep starts inactive, so DoPulse has to work on an object that is switched off and activate
  // it itself. The second round shows that this pulse also ends within 0.5 s and that another can
  // follow.
  for (int round = 0; round < 2; ++round) {
    Pass(0.5);
    EXPECT_FALSE(pulse.IsActive() || asleep.IsActive());
    asleep.GetComponent<PulseButtonEffect>()->DoPulse();
    EXPECT_TRUE(asleep.IsActive());
  }
}

TEST_F(BoardWidgetsTest, TheKeyboardSwitchesItsKeysAndServesATextField) {
  Show(R"({
    "/Keys": { "rect": "bottom 900x400 pivot bottom", "/Row": { "rect": "top 900x175", "HorizontalLayout": {} },
      "TextKeyboard": { "rows": ["@Row"], "keyTemplate": "board/key", "keyboardConfiguration": [
        { "layouts": [{ "keys": ["a", { "id": "shift1" }, { "id": "space" }, { "id": "done" }] }] },
        { "layouts": [{ "keys": ["A", { "id": "shift2" }, { "id": "shift3" }] }] } ] } },
    "/Panel": { "rect": "bottom 600x900 pivot bottom",
      "/Field": { "rect": "top 400x100", "Image": {}, "InputField": { "label": "@Text" }, "/Text": { "Text": {} },
        "InputfieldPositionManager": { "keyboard": "@/Keys", "panel": "@/Panel", "inputField": "@/Panel/Field" } } } })");
  const Engine::RectTransform& panel = Find<Engine::RectTransform>("Panel");
  Tap("Panel/Field");
  EXPECT_GT(panel.AnchoredPosition().Y, 0);
  Tap("Keys/Row/shift3");  // to a set that it lacks
  // shift2 and shift3 stand only in the second layout, space and done only in the first. The space
  // typed next thus shows that the shift to a missing layout did not spoil the switch after it.
  Tap("Keys/Row/shift2");
  Tap("Keys/Row/space");
  EXPECT_EQ(Find<Engine::InputField>("Panel/Field").Text(), " ");
  Tap("Keys/Row/done");
  EXPECT_EQ(panel.AnchoredPosition().Y, 0);
}

TEST(BoardActionManagerTest, AnActionInTwoQueuesWaitsForBoth) {
  int runs = 0;
  const auto action = std::make_shared<PooledActionCall>([&] { ++runs; });
  ActionManager first, second;
  first.Add(action);
  second.Add(action->GetAdditionalStarter());
  first.Update();
  EXPECT_EQ(runs, 0);
  // The first queue alone left the count at 0. Once the second has had its turn, the first is
  // updated again, and a count of exactly 1 rules out one run for each queue.
  second.Update();
  first.Update();
  EXPECT_EQ(runs, 1);
}

TEST_F(BoardWidgetsTest, ALabelSinksWhileItsButtonIsHeldAndAlwaysComesBackUp) {
  Show(R"({ "/Ok": { "rect": "center 200", "Image": {}, "Button": {}, "/Label": { "ButtonPressedMovement": {} } } })");
  const auto height = [&] { return Find("Ok/Label").Transform().LocalPosition().Y; };
  const Engine::Vec2 middle = Middle("Ok");
  Press(middle);
  EXPECT_EQ(height(), -5.5f);
  Move(middle + Engine::Vec2{400, 0});
  EXPECT_EQ(height(), 0);
  Move(middle);
  EXPECT_EQ(height(), -5.5f);
  // The button is disabled while held, so the one check below covers two cases: the release still
  // has to bring the label up, and a new press must not sink it.
  Find<Engine::Button>("Ok").SetInteractable(false);
  Release(middle);
  Press(middle);
  EXPECT_EQ(height(), 0);
}

TEST_F(BoardWidgetsTest, AButtonThatLetsEventsThroughTellsItsParentsOnce) {
  Show(R"({ "EventTrigger": {}, "/Ok": { "rect": "center 200", "Image": {}, "Button": {},
    "ButtonPressDispatcher": { "swallowEvents": false } } })");
  std::string story;
  using enum Engine::EventKind;
  for (const Engine::EventKind kind : {PointerEnter, PointerDown, PointerUp, PointerExit}) {
    // kind is captured by value because the loop variable is gone when the handler runs. An event
    // passed on twice would repeat its word in the story.
    Find<Engine::EventTrigger>("").Handlers(kind) += [&, kind](auto&) { story += Engine::ToText(kind) + " "; };
  }
  Tap("Ok");
  EXPECT_EQ(story, "PointerEnter PointerDown PointerUp PointerExit ");
}

TEST_F(BoardWidgetsTest, APausedCountdownThatIsStartedGoesOnTowardsItsEnd) {
  Show(R"({ "Text": {}, "CounterComponent": { "timeLeftText": "@" } })");
  auto& counter = Find<CounterComponent>("");
  counter.SetUp(static_cast<double>(DateUtils::NowServerTimestamp() + 60), true, CounterComponent::DisplayType::FULL);
  counter.Pause();
  Pass(10);
  // The end is a fixed point in time, so the 10 s of pause are lost and about 60 - 10 = 50 s are
  // left. Texts of the form mm:ss compare as strings in the order of their times.
  counter.TryStartTimer();
  EXPECT_TRUE(counter.IsRunning());
  EXPECT_LT(Find<Engine::Label>("").Text(), "00:55") << "the pause counts";
}

TEST_F(BoardWidgetsTest, ACountdownThatIsSetUpUnderAHiddenScreenWaitsForItsResume) {
  Show(R"({ "Text": {}, "CounterComponent": { "timeLeftText": "@" } })");
  auto& counter = Find<CounterComponent>("");
  counter.DontResumeOnEnable = true;
  Canvas->Host().SetActive(false);
  // The set-up happens while the canvas is inactive. With DontResumeOnEnable, neither it nor the
  // return of the canvas may start the countdown.
  counter.BoardTimerSetUp(60);
  Canvas->Host().SetActive(true);
  EXPECT_FALSE(counter.IsRunning());
  counter.Resume();
  EXPECT_TRUE(counter.IsRunning());
}

TEST_F(BoardWidgetsTest, ALiftedButtonTakesTapsThroughAnOverlayUntilItIsPutBack) {
  Show(R"({ "/Ok": { "rect": "center 200", "Image": {}, "Button": {} }, "/Overlay": { "Image": {} } })");
  int taps = 0;
  Find<Engine::Button>("Ok").Clicked += [&] { ++taps; };
  auto& lift = Find("Ok").AddComponent<TutorialHighlightTile>();
  lift.Init(0);
  // Init runs twice to show that a repeated call leaves nothing behind after DestroyMe: the second
  // tap must land on the overlay, which comes after Ok and covers it, and no Canvas may remain.
  lift.Init(1);
  Frames();
  Tap("Ok");
  lift.DestroyMe();
  Frames();
  Tap("Ok");
  EXPECT_EQ(taps, 1);
  EXPECT_FALSE(Find("Ok").GetComponent<Engine::Canvas>());
}

TEST_F(BoardWidgetsTest, DefinitionsTurnPageByPageAndShowTheirEscapes) {
  Show(R"({ "/Pages": { "rect": "center 600", "Image": {}, "/Content": {},
    "WordsDefinitionsScroll": { "content": "@Content", "vertical": false, "item": "@Page", "defaultItemSize": 0, "snaps": true },
    "/Page": { "WordDefinitionCellView": { "wordLabel": "@Word", "definitionLabel": "@Meaning" },
               "/Word": { "Text": {} }, "/Meaning": { "Text": {} } } } })");
  auto& pages = Find<WordsDefinitionsScroll>("Pages");
  pages.WordsDefinitions = {{"ONE", "1"}, {"TWO", R"(a\nb\u00e9\.\u00\)"}};
  pages.Reset(2);
  std::string story;
  pages.OnPageChanged += [&](int page) { story += Engine::ToText(page); };
  // Turning back on page 0 and forward on page 1, the last of two, changes nothing, so the loop
  // reports just "1". The drag to the right then returns to page 0, which makes "10".
  for (const auto turn :
       {&WordsDefinitionsScroll::PreviousPage, &WordsDefinitionsScroll::NextPage, &WordsDefinitionsScroll::NextPage}) {
    (pages.*turn)();
    Pass(0.3);
  }
  EXPECT_EQ(pages.VisibleItem(1)->Root().GetComponentsInChildren<Engine::Label>()[1]->Text(), "a\nbé.u00\\");
  Drag(Middle("Pages") - Engine::Vec2{250, 0}, Middle("Pages") + Engine::Vec2{250, 0});
  Pass(1);
  EXPECT_EQ(story, "10");
}

TEST_F(BoardWidgetsTest, TheGoalKeepsLaterEffectsHiddenAndTheStarBannerCountsAndLeaves) {
  Show(R"({
    "/Goal": { "CanvasGroup": {}, "DailyPuzzleGoalController": {
      "visualsCanvasGroup": "@/Goal", "fxContainer": "@/Goal", "idleFxPrefab": "effects/sparkle" } },
    "/Stars": { "ObtainedStarsWidget": { "city": "Lake", "starIcon": "@Full", "emptyStarIcon": "@Empty",
      "mainContainer": "@Banner", "positionGuide": "@/Stars", "textLabel": "@Banner" },
      "/Full": {}, "/Empty": {}, "/Banner": { "rect": "center 100", "Text": {} } } })");
  auto& goal = Find<DailyPuzzleGoalController>("Goal");
  goal.Hide();
  goal.DoAppearAnimation({});
  EXPECT_FALSE(goal.Transform().Child(0).Host().IsActive());
  goal.Show();
  EXPECT_TRUE(goal.Transform().Child(0).Host().IsActive());

  auto& stars = Find<ObtainedStarsWidget>("Stars");
  const Engine::Label& banner = Find<Engine::Label>("Stars/Banner");
  stars.Init();
  stars.AppearAnimation();
  stars.StarObtained();
  stars.StarObtained();
  Pass(1.4);
  EXPECT_EQ(banner.Text(), "Lake: <color=#F83281FF>2</color>");
  EXPECT_EQ(banner.Transform().LocalPosition().Y, -50);
  Pass(0.4);
  EXPECT_EQ(banner.Transform().LocalPosition().Y, 200);

  int arrivals = 0;
  goal.OnComplete += [&] { ++arrivals; };
  goal.DoHighlightAnimation();
  // The scene sets no template to travel, yet OnComplete still has to fire once, or whoever waits
  // for the arrival would wait for ever. The highlight begun just before must not keep the alpha
  // above 0.
  goal.DoDisappearAnimation([&] { goal.StartTravel({}); });
  Pass(2);
  EXPECT_EQ(Find<Engine::CanvasGroup>("Goal").Alpha, 0);
  EXPECT_EQ(arrivals, 1) << "also without a template that travels";
}

}  // namespace
}  // namespace Zelkin
