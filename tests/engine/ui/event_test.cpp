/*
 * Feeds fingers, mouse and keys to the input module and checks which objects are told of it, and
 * in what order. Pointed and Dragged append a word for each call to the shared string events; a
 * test acts, then compares Take() with the whole expected sentence, so a missing, extra or swapped
 * call fails alike. Press, Move, Release and Tap come from the fixture, while tests that need
 * several inputs within one frame talk to Input directly and run Frames() themselves. The later
 * tests take input away in the midst of a press or drag and check that nothing stays held.
 */
#include <functional>

#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/ui/canvas/collider.h"
#include "engine/ui/canvas/graphic_raycaster.h"
#include "engine/ui/events/event_executor.h"
#include "engine/ui/events/event_trigger.h"
#include "engine/ui/events/standalone_input_module.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/button.h"
#include "tests/support/ui_test.h"

namespace Engine {
namespace {

// Shared by both handler types and by the lambdas of the tests. Each word ends with a space, so
// the expected sentences do too.
std::string events;

/// Notes what it is told; takes no drags.
struct Pointed : Component,
                 IPointerEnterHandler,
                 IPointerExitHandler,
                 IPointerDownHandler,
                 IPointerUpHandler,
                 IPointerClickHandler,
                 IDropHandler,
                 IScrollHandler {
  // Naming the operation here lets a template call it, as "@/Log/Pointed.Pressed" does below.
  static void Describe(TypeBuilder<Pointed>& type) { type.Base<Component>().Operation("Pressed", &Pointed::Pressed); }
  void Say(const std::string& what) { events += what + Host().Name + " "; }
  void OnPointerEnter(PointerData&) override { Say("in"); }
  void OnPointerExit(PointerData&) override { Say("out"); }
  void OnPointerDown(PointerData&) override { Say("down"); }
  void OnPointerUp(PointerData&) override { Say("up"); }
  // The count is part of the word, so a click taken for the second of a double click would read
  // click2 and fail.
  void OnPointerClick(PointerData& event) override { Say("click" + std::to_string(event.ClickCount)); }
  void OnDrop(PointerData&) override { Say("drop"); }
  void OnScroll(PointerData&) override { Say("scroll"); }
  void Pressed() { Say("pressed"); }
};

// Notes the course of a drag without the name of its object. The word for a drag carries the
// horizontal way since the last one, so "drag14 drag10 " means two steps of 14 and 10.
struct Dragged : Component, IBeginDragHandler, IDragHandler, IEndDragHandler {
  static void Describe(TypeBuilder<Dragged>& type) { type.Base<Component>(); }
  void OnBeginDrag(PointerData&) override { events += "begin "; }
  void OnDrag(PointerData& event) override { events += Format("drag{0} ", event.Delta.X); }
  void OnEndDrag(PointerData&) override { events += "end "; }
};

struct EventTest : Testing::UiTest {
  EventTest() {
    // The string outlives each test, so words left by the one before must go first.
    events.clear();
    // The results are not needed; the calls make both types known before a template names them.
    Type::Of<Pointed>();
    Type::Of<Dragged>();
  }
  // Reading also empties the string, so each check sees only what happened since the last one.
  std::string Take() { return std::exchange(events, ""); }
};

TEST_F(EventTest, TheTopmostGraphicTakesATapAndItsNearestHandlerIsTold) {
  Show(R"({ "/A": { "rect": "center 400", "Image": {}, "Pointed": {}, "/Part": { "rect": "fill", "Image": {} } },
            "/B": { "rect": "center 200", "Image": {}, "Pointed": {} },
            "/Clear": { "rect": "fill", "Image": { "raycastTarget": false } } })");
  Tap("B");
  EXPECT_EQ(Take(), "inB downB upB click1B outB ");
  // B reaches 100 from the middle and A 200, so 150 to the right is beside B but on A. The graphic
  // hit there is Part, which has no handler, so the call climbs to its parent.
  Tap(Middle("B") + Vec2{150, 0});
  EXPECT_EQ(Take(), "inA downA upA click1A outA ") << "the part does not take it";
  // Only Clear lies in this corner, and it takes no raycasts.
  Tap(Vec2{5, 5});
  EXPECT_EQ(Take(), "");
  // Part has the same middle as B, so this first tap goes to B; only after B is inactive does A
  // get the next two.
  Tap("A/Part");
  Find("B").SetActive(false);
  Tap("A/Part");
  Tap("A/Part");
  EXPECT_EQ(Take(), "inB downB upB click1B outB inA downA upA click1A outA inA downA upA click1A outA ");
}

TEST_F(EventTest, APressEndsWhereItBecomesADrag) {
  Show(
      R"({ "/List": { "rect": "center 600", "Image": {}, "Dragged": {}, "/Item": { "rect": "center 100", "Image": {}, "Pointed": {} } },
            "/Target": { "rect": "top 100 +0,-100", "Image": {}, "Pointed": {} } })");
  const Vec2 from = Middle("List/Item");
  Press(from);
  Move(from + Vec2{6, 0});
  EXPECT_EQ(Take(), "inItem downItem ") << "not far enough for a drag";
  // Now the way is long enough. Item has no drag handler, so its parent List takes the drag, and
  // Item gets its up at once and no click later. The first step counts from the last move: 20 - 6
  // = 14.
  Move(from + Vec2{20, 0});
  Move(from + Vec2{30, 0});
  EXPECT_EQ(Take(), "begin upItem drag14 drag10 ");
  Move(Middle("Target"));
  // Throws away the words of the way to the target, so that only the release is compared.
  Take();
  Release(Middle("Target"));
  // The drop is told before the end of the drag, so the target can still act while the drag is
  // going on.
  EXPECT_EQ(Take(), "dropTarget end outTarget ");
}

TEST_F(EventTest, ADragCountsAlthoughItsReleaseComesInTheSameFrame) {
  Show(
      R"({ "/List": { "rect": "center 600", "Image": {}, "Dragged": {}, "/Item": { "rect": "center 100", "Image": {}, "Pointed": {} } },
            "/Target": { "rect": "top 100 +0,-100", "Image": {}, "Pointed": {} } })");
  Input& input = Input::Get();
  const Vec2 from = Middle("List/Item"), to = Middle("Target");
  // All three inputs are waiting before a frame runs, so the press, the way and the release must
  // be sorted out together.
  input.FingerDown(0, from);
  input.FingerMove(0, to);
  input.FingerUp(0, to);
  Frames(2);
  // The drag is told with a way of 0. The drop goes to Target by where the finger was lifted, yet
  // the hover never left Item, so the last word is outItem.
  EXPECT_EQ(Take(), "inItem downItem begin upItem drag0 dropTarget end outItem ");
  input.FingerDown(0, from);
  // The way of 6 lies between down and up without any move of its own, and it still ends as a
  // click.
  input.FingerUp(0, from + Vec2{6, 0});
  Frames(2);
  EXPECT_EQ(Take(), "inItem downItem upItem click1Item outItem ") << "not far enough for a drag";

  input.MouseMove(from);
  input.MouseDown(0);
  input.MouseMove(to);
  input.MouseUp(0);
  Frames(2);
  // The mouse differs from a finger in two ways: down is told before in, and after the release it
  // goes on hovering, hence inTarget at the end.
  EXPECT_EQ(Take(), "downItem inItem begin upItem drag0 dropTarget end outItem inTarget ");
}

TEST_F(EventTest, EveryFingerHasItsOwnBusiness) {
  Show(
      R"({ "/A": { "rect": "left 200", "Image": {}, "Pointed": {} }, "/B": { "rect": "right 200", "Image": {}, "Pointed": {} } })");
  Press(Middle("A"), 0);
  Press(Middle("B"), 1);
  EXPECT_EQ(Events->Module()->LastPointer(1)->Hit.Object, &Find("B"));
  // B stands at the right edge, away from the origin of the world, so a position that was filled
  // in cannot be zero.
  EXPECT_NE(Events->Module()->LastPointer(1)->Hit.WorldPosition, Vec3());
  Release(Middle("A"), 0);
  // The second finger is lifted in the corner, off B, so B gets up and out but no click.
  Release({1, 1}, 1);
  EXPECT_EQ(Take(), "inA downA inB downB upA click1A outA upB outB ");
  // The data of a finger is gone once it is lifted, so a pointer to it must not be kept beyond the
  // release.
  EXPECT_EQ(Events->Module()->LastPointer(1), nullptr);
}

TEST_F(EventTest, AFingerTakesOverFromTheMouse) {
  Show(R"({ "/A": { "rect": "center 400", "Image": {}, "Pointed": {}, "Dragged": {} }, "/B": { "rect": "top 200" } })");
  Input& input = Input::Get();
  const Vec2 middle = Middle("A");
  input.MouseMove(middle);
  Frames();
  input.MouseDown(0);
  Frames();
  input.MouseMove(middle + Vec2{50, 0});
  Frames(2);
  // A handles both the press and the drag, so unlike Item above it keeps its press while it is
  // dragged: no upA yet. The second frame brings no movement and adds no word.
  EXPECT_EQ(Take(), "inA downA begin drag50 ");
  // B has no graphic and takes nothing itself. The touch alone ends what the mouse was doing, with
  // up and end but without a click.
  Press(Middle("B"));
  EXPECT_EQ(Take(), "upA end outA ");
  Release(Middle("B"));
  input.MouseUp(0);
  input.MouseMove(middle);
  Frames(3);
  EXPECT_EQ(Take(), "inA ") << "nothing is dragged without a button";
}

TEST_F(EventTest, ADragOfTheMouseEndsWhenItsButtonIsLostWhileNoFrameRuns) {
  Show(R"({ "/A": { "rect": "center 400", "Image": {}, "Pointed": {}, "Dragged": {} } })");
  Input& input = Input::Get();
  input.MouseMove(Middle("A"));
  input.MouseDown(0);
  Frames();
  input.MouseMove(Middle("A") + Vec2{50, 0});
  Frames(2);
  EXPECT_EQ(Take(), "downA inA begin drag50 ");
  // Both changes come between two frames and no MouseUp ever arrives, so the module has to
  // remember the loss although the focus is back when it next runs.
  for (const bool isFocused : {false, true}) Loop->Focused.Raise(isFocused);  // the window was minimised
  input.MouseMove(Middle("A"));
  Frames(3);
  // The old press is closed first, then the mouse enters A afresh; no further drag is told.
  EXPECT_EQ(Take(), "upA end outA inA ");
}

TEST_F(EventTest, TheMouseHoversAndTurnsItsWheel) {
  Show(
      R"({ "/A": { "rect": "center 400", "Image": {}, "Pointed": {}, "/B": { "rect": "center 100", "Image": {}, "Pointed": {} } } })");
  Input& input = Input::Get();
  input.MouseMove(Middle("A") + Vec2{100, 0});
  Frames();
  input.MouseMove(Middle("A"));
  Frames(2);
  // The move and the wheel fall into one frame. The hover is brought up to date first, so the
  // scroll goes to A and not to B.
  input.MouseMove(Middle("A") + Vec2{100, 0});
  input.MouseWheel({0, 1});
  Frames();
  EXPECT_TRUE(Events->IsPointerOverObject());
  input.MouseMove({1, 1});
  Frames();
  // B is a child of A, so going into B does not leave A: there is no outA before the end.
  EXPECT_EQ(Take(), "inA inB outB scrollA outA ");
  EXPECT_FALSE(Events->IsPointerOverObject());
}

TEST_F(EventTest, GroupsMasksAndCanvasesDecideWhatCanBeTouched) {
  Show(R"({ "/Under": { "rect": "fill", "Image": {}, "Pointed": {} },
            "/Ghost": { "rect": "fill", "CanvasGroup": { "blocksRaycasts": false }, "/A": { "rect": "center 200", "Image": {}, "Pointed": {} } },
            "/Window": { "rect": "bottom 100", "Mask": {}, "/C": { "rect": "bottom 300", "Image": {}, "Pointed": {} } },
            "/Lifted": { "rect": "center 100", "Image": {}, "Pointed": {} },
            "/Cover": { "rect": "fill", "Image": {}, "Pointed": {} } })");
  // Cover is the last sibling and fills the screen, so it would take every tap below.
  Find("Cover").SetActive(false);
  Tap("Ghost/A");
  EXPECT_EQ(Take(), "inLifted downLifted upLifted click1Lifted outLifted ");
  // Window is 100 high and its middle is at 50, so this tap is at 140. C reaches up to 300 there,
  // but the mask ends at 100 and Under gets the tap.
  Tap(Middle("Window") + Vec2{0, 90});
  EXPECT_EQ(Take(), "inUnder downUnder upUnder click1Under outUnder ") << "outside the mask";
  Tap("Window");
  EXPECT_EQ(Take(), "inC downC upC click1C outC ");

  // An object lifted over the cover by a canvas of its own can be touched once that has a raycaster.
  Find("Cover").SetActive(true);
  auto& canvas = Find("Lifted").AddComponent<Engine::Canvas>();
  canvas.SetOverridesSorting(true);
  canvas.SortingOrder = 100;
  Frames();
  Tap("Lifted");
  EXPECT_EQ(Take(), "inCover downCover upCover click1Cover outCover ");
  Find("Lifted").AddComponent<GraphicRaycaster>();
  Tap("Lifted");
  EXPECT_EQ(Take(), "inLifted downLifted upLifted click1Lifted outLifted ");
}

TEST_F(EventTest, ThingsOfTheWorldAreTouchedBehindTheScreens) {
  auto& camera = SceneObject::New("Camera").AddComponent<Camera>();
  camera.Transform().SetLocalPosition({0, 0, -10});
  camera.Host().AddComponent<PhysicsRaycaster>();
  SceneObject& near = SceneObject::New("Near");
  SceneObject& far = SceneObject::New("Far");
  for (SceneObject* object : {&far, &near}) {
    object->AddComponent<Pointed>();
    // Turned by 45 degrees, a square of 2 x 2 becomes a diamond that reaches 1.41 along each axis.
    object->AddComponent<BoxCollider>().Size = {2, 2, 0};
    object->Transform().SetLocalAngles({0, 0, 45});
  }
  far.Transform().SetLocalPosition({1, 0, 5});
  // At 0.3 both diamonds are hit and the nearer wins. At 2.2 only Far is, 1.2 from its middle at
  // 1. The point (-0.9, 0.9) would lie in an unturned square but misses the diamond, as 0.9 + 0.9
  // is more than 1.41.
  Tap(camera.WorldToScreen({0.3f, 0}).Flat());
  Tap(camera.WorldToScreen({2.2f, 0}).Flat());
  Tap(camera.WorldToScreen({-0.9f, 0.9f}).Flat());
  EXPECT_EQ(Take(), "inNear downNear upNear click1Near outNear inFar downFar upFar click1Far outFar ");
  // This image has no handler, yet it covers the screen and keeps the tap from the things behind
  // it.
  Show(R"({ "Image": {} })");
  Tap(camera.WorldToScreen({0, 0}).Flat());
  EXPECT_EQ(Take(), "");
}

TEST_F(EventTest, AButtonClicksOnlyWhileItReacts) {
  Show(
      R"({ "CanvasGroup": {}, "/Log": { "Pointed": {} }, "/Ok": { "rect": "center 200x100", "Image": {}, "Button": { "click": "@/Log/Pointed.Pressed" } } })");
  auto& button = Find<Button>("Ok");
  Press(Middle("Ok"));
  EXPECT_NE(Find<Image>("Ok").Tint, Color()) << "the press is seen at once";
  Release(Middle("Ok"));
  // The colour needs some time to go back after the release.
  Pass(0.2);
  EXPECT_EQ(Find<Image>("Ok").Tint, Color());
  EXPECT_EQ(Take(), "pressedLog ");
  button.SetInteractable(false);
  Tap("Ok");
  button.SetInteractable(true);
  // The button itself reacts again here; now the group above it is what holds the click back.
  Find<CanvasGroup>("").IsInteractable = false;
  Tap("Ok");
  EXPECT_EQ(Take(), "");
  Find<CanvasGroup>("").IsInteractable = true;
  Press(Middle("Ok"));
  Release({1, 1});
  EXPECT_EQ(Take(), "") << "released elsewhere";
  Press(Middle("Ok"), 0);
  // The second finger goes down and up on a button that is already held, and this neither clicks
  // nor ends the first press.
  Tap(Middle("Ok"), 1);
  EXPECT_EQ(Take(), "") << "the first finger holds it";
  Release(Middle("Ok"), 0);
  EXPECT_EQ(Take(), "pressedLog ");
  // The press has selected the button, which is why the Return key reaches it.
  EXPECT_EQ(Events->Selected(), &button.Host());
  Type("<Return>");
  EXPECT_EQ(Take(), "pressedLog ");
}

TEST_F(EventTest, ATestReadsOnlyWhatAPlayerSeesAndCanPress) {
  Show(R"({ "/Title": { "Text": { "text": "Leave?" } },
            "/Inactive": { "active": false, "Text": { "text": "inactive" } },
            "/Faded": { "CanvasGroup": { "alpha": 0 }, "/Label": { "Text": { "text": "faded" } } },
            "/Clear": { "Text": { "text": "clear", "color": "#00000000" } },
            "/Flat": { "scale": 0, "/Label": { "Text": { "text": "flat" } } },
            "/Off": { "rect": "top 200", "Image": {}, "Button": { "interactable": false, "graphic": "@Label", "disabledColor": "#FFFFFF00" },
              "/Label": { "Text": { "text": "tinted" } } },
            "/Covered": { "rect": "bottom 200", "Image": {}, "Button": {} }, "/Cover": { "rect": "bottom 300", "Image": {} },
            "/Stay": { "rect": "center 200", "Image": {}, "Button": {}, "/Label": { "Text": { "text": "Play on" } } } })");
  // Each missing text is hidden in its own way: inactive, faded by its group, clear in colour,
  // scaled to nothing, or tinted clear by a disabled button. A button that can be pressed shows
  // its name in brackets; Off does not react and Covered lies under Cover, so neither is named.
  EXPECT_EQ(TextOf(""), "Leave? [Stay] Play on");
}

TEST_F(EventTest, ATriggerRunsItsEntriesAndAFailingHandlerStopsNobody) {
  Show(
      R"({ "/Log": { "Pointed": {} }, "/A": { "rect": "center 200", "Image": {}, "EventTrigger": { "entries": [ { "on": "PointerDown", "do": "@/Log/Pointed.Pressed" } ] } } })");
  auto& trigger = Find<EventTrigger>("A");
  trigger.Handlers(EventKind::PointerClick) +=
      [](EventData& event) { events += "click" + std::to_string(dynamic_cast<PointerData&>(event).Id) + " "; };
  // The exception must not leave the tap: it is noted as a problem with the path of the object,
  // and the click before it still counts.
  trigger.Handlers(EventKind::PointerClick) += [](EventData&) { throw std::runtime_error("broken"); };
  Tap("A");
  EXPECT_EQ(Take(), "pressedLog click0 ");
  EXPECT_EQ(TakeProblems(),
            std::vector<std::string>{"runtime_error: broken [EventTrigger at Untitled/Screen/Shown(Clone)/A]"});
  AxisData wrong;
  // True says that a handler was found, not that it succeeded. The data is of the wrong type, so
  // Pointed is never called and a problem is noted instead.
  EXPECT_TRUE(EventExecutor().Execute(&Find("Log"), wrong, kPointerDown));
  EXPECT_EQ(TakeProblems(),
            std::vector<std::string>{"invalid_argument: Invalid type: Engine.AxisData passed to event expecting "
                                     "Engine.PointerData [Pointed at Untitled/Screen/Shown(Clone)/Log]"});
}

TEST_F(EventTest, WhatAPointerDoesEndsWhenInputIsSwitchedOff) {
  Show(R"({ "/A": { "rect": "center 400", "Image": {}, "Pointed": {}, "Dragged": {} } })");
  const Vec2 middle = Middle("A");
  const auto drag = [&] {
    Press(middle);
    Move(middle + Vec2{50, 0});
    EXPECT_EQ(Take(), "inA downA begin drag50 ");
  };
  // Each entry turns input off with false and on again with true, so one loop can ask the same of
  // all four.
  const std::pair<const char*, std::function<void(bool)>> switches[] = {
      {"events", [&](bool on) { Events->SetEnabled(on); }},
      {"module", [&](bool on) { Events->Host().GetComponent<StandaloneInputModule>()->SetEnabled(on); }},
      {"object", [&](bool on) { Events->Host().SetActive(on); }},
      {"focus", [&](bool on) { Loop->Focused.Raise(on); }}};
  for (const auto& [name, turn] : switches) {
    drag();
    turn(false);
    Frames();
    EXPECT_EQ(Take(), "upA end outA ") << name;
    // The finger is lifted while input is off. After turning it on, neither a late release nor a
    // click may follow.
    Release(middle);
    turn(true);
    Frames();
    EXPECT_EQ(Take(), "") << name;
  }
}

TEST_F(EventTest, APressCountsAlthoughTheWindowGetsTheFocusLater) {
  Show(R"({ "/A": { "rect": "center 400", "Image": {}, "Pointed": {} } })");
  Input& input = Input::Get();
  // The frames that pass between the press and the focus; the press has to wait through all of
  // them.
  for (const int framesToFocus : {0, 1, 3}) {
    Loop->Focused.Raise(false);
    input.MouseMove(Middle("A"));
    Frames(2);
    EXPECT_EQ(Take(), "") << "nothing is hovered in a window without focus";
    input.MouseDown(0);
    Frames(framesToFocus);
    Loop->Focused.Raise(true);
    Frames();
    input.MouseUp(0);
    Frames();
    EXPECT_EQ(Take(), "downA inA upA click1A ") << framesToFocus;
    // Each round expects click1A, so the mouse leaves, time passes and the words of leaving are
    // thrown away.
    input.MouseMove({1, 1});
    Pass(0.5);
    Take();
  }
}

TEST_F(EventTest, APressOrDragThatSwitchesInputOffIsTakenBack) {
  for (const EventKind kind : {EventKind::PointerDown, EventKind::Drag}) {
    // The handler of the round before has left the object switched off.
    Events->Host().SetActive(true);
    Show(R"({ "/A": { "rect": "center 400", "Image": {}, "Button": {}, "EventTrigger": {} } })");
    Find<EventTrigger>("A").Handlers(kind) += [&](EventData&) { Events->Host().SetActive(false); };
    Find<Button>("A").Clicked += [&] { events += "click "; };
    Input::Get().FingerDown(0, Middle("A"));
    // 50 to the side is far enough for a drag but still on A, which reaches 200. The handler cuts
    // input off in the middle of the same run of events, and the button must neither click nor
    // stay pressed.
    Input::Get().FingerUp(0, Middle("A") + Vec2{50, 0});
    Frames(2);
    EXPECT_FALSE(Find<Button>("A").IsPressed());
    EXPECT_EQ(Take(), "") << ToText(kind);
  }
}

}  // namespace
}  // namespace Engine
