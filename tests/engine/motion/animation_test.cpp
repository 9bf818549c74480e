/*
 * Plays JSON-written clips, state controllers and tweens on objects built from templates, and
 * reads the outcome from transforms and from a test component that logs its calls. A test writes a
 * template, instantiates it, lets time pass with Pass or Frames, then compares fields and takes
 * the log. Taking the log or the problem list empties it, so an expectation speaks of what came
 * since the one before, and the order of the steps matters.
 */
#include "engine/files/resources.h"
#include "engine/motion/animation/animation_player.h"
#include "engine/motion/animation/animator.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/scene/scene.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

// The target of the clips and tweens. Its described names ("color", "label", "level", "Say",
// "SayIt") are what the JSON refers to, so renaming one here breaks the templates below. Say and
// SayIt append to one string, which shows both how often and in which order they were called.
struct Lamp : Component {
  static void Describe(TypeBuilder<Lamp>& type) {
    type.Base<Component>()
        .Field("color", &Lamp::Light)
        .Field("label", &Lamp::Label)
        .Field("level", &Lamp::Level)
        .AfterRead(&Lamp::Refresh)
        .Operation("Say", &Lamp::Say)
        .Operation("SayIt", &Lamp::SayIt);
  }
  void Refresh() { ++Refreshed; }
  void Say() { Said += "! "; }
  void SayIt(const std::string& what) { Said += what + " "; }

  Color Light;
  std::string Label, Said;
  int Level = 0, Refreshed = 0;
};

struct AnimationTest : Testing::EngineTest {
  // Asks for the type before a template mentions "Lamp" by name.
  AnimationTest() { Type::Of<Lamp>(); }
  /// A living copy of a template written here.
  SceneObject& New(const std::string& text) {
    // Each call writes to the same path, so a second call in a test relies on the new text being
    // loaded in place of the former one.
    Content("templates/made.json", text);
    return Instantiate(*Resources::Get().Load<SceneObject>("made"));
  }
  static std::string Heard(Lamp* lamp) { return std::exchange(lamp->Said, ""); }
};

TEST_F(AnimationTest, AClipSetsDescribedFieldsAndCallsOperations) {
  // A key is a time, a value and optionally an ease. The label and the active flag have no ease
  // and hold their value until the next key; the colour and the turn are blended over the second.
  Content("motion/show.json", R"({
    "fields": {
      "position.x": [[0, 0, "Linear"], [1, 10, "Linear"]],
      "rotation": [[0, 0], [1, 720, "Linear"]],
      "Lamp.color": [[0, "#000000"], [1, "#FFFFFF00", "Linear"]],
      "Lamp.label": [[0, "off"], [0.5, "on"]],
      "Child/active": [[0, true], [0.25, false]] },
    "events": [[0.5, "SayIt", "half"], [1, "Say"]] })");
  SceneObject& object = New(R"({ "position": [3, 4], "Lamp": {}, "/Child": {},
                                 "AnimationPlayer": { "clip": "motion/show", "ended": "@Lamp.Say" } })");
  auto* lamp = object.GetComponent<Lamp>();
  auto* player = object.GetComponent<AnimationPlayer>();
  Pass(1);
  EXPECT_EQ(object.Transform().LocalPosition(), Vec3(3, 4)) << "nothing plays by itself";
  player->Play();
  Pass(0.125);
  EXPECT_NEAR(object.Transform().LocalPosition().X, 1.25, 0.2);
  // The clip names only position.x, so y keeps the template's 4.
  EXPECT_EQ(object.Transform().LocalPosition().Y, 4);
  EXPECT_EQ(lamp->Label, "off");
  Pass(0.5);
  // 0.125 + 0.5 seconds have been played: 0.625 * 720 = 450 degrees, which reads back as 90 after
  // a full turn is taken off.
  EXPECT_NEAR(object.Transform().LocalAngles().Z, 0.625f * 720 - 360, 10);
  EXPECT_NEAR(lamp->Light.G, 0.625, 0.02);
  // Alpha runs from 1 down to 0, so 0.625 of the way leaves 0.375.
  EXPECT_NEAR(lamp->Light.A, 0.375, 0.02);
  EXPECT_EQ(lamp->Label, "on");
  EXPECT_FALSE(object.Transform().Find("Child")->Host().IsActive());
  EXPECT_EQ(Heard(lamp), "half ");
  Pass(0.5);
  // Time has run past the end at 1, and the value is exactly the last key's, not one beyond it.
  EXPECT_EQ(object.Transform().LocalPosition().X, 10);
  EXPECT_FALSE(player->IsPlaying());
  EXPECT_EQ(Heard(lamp), "! ! ") << "its event at the end, then the player's";

  // Play is called from inside a frame's update, and the flag keeps later frames from starting it
  // over.
  Loop->During(Phase::Update) += [player, hasBegun = false]() mutable {
    if (std::exchange(hasBegun, true)) return;
    player->Speed = -1;  // back from the end
    player->SetTime(1);
    player->Play();
  };
  Pass(0.5);
  EXPECT_NEAR(object.Transform().LocalPosition().X, 5, 0.2);
  Pass(0.6);
  EXPECT_EQ(object.Transform().LocalPosition().X, 0);
  // The way back crosses 0.5, yet no "half " is heard.
  EXPECT_EQ(Heard(lamp), "! ");

  SceneObject& once = New(R"({ "Lamp": {}, "AnimationPlayer": { "autoPlay": true, "clip": {
    "loops": true, "fields": { "scale": [[0, 1], [1, 2]] }, "events": [[0, "Say"], [0.5, "Stop"]] } } })");
  // Without the stop at 0.5 the looping clip would reach its beginning again and could say a
  // second "! ".
  Pass(1);
  EXPECT_EQ(Heard(once.GetComponent<Lamp>()), "! ") << "an event may stop its own clip";
}

TEST_F(AnimationTest, ALoopingClipCallsEachEventOnceARound) {
  // The clip has no fields, so its last event sets its length. That event and the first one of the
  // next round meet at the same moment, and neither may be lost or doubled there.
  for (const std::string duration : {"0.75", "0.8", "1", "1.5", "2", "3"}) {
    SceneObject& object = New(R"({ "Lamp": {}, "AnimationPlayer": { "autoPlay": true, "clip": { "loops": true,
      "events": [[0, "SayIt", "begin"], [0.5, "SayIt", "half"], [)" +
                              duration + R"(, "SayIt", "end"]] } } })");
    std::string rounds;
    for (int round = 0; round < 20; ++round) rounds += "begin half end ";
    // The extra 0.1 leads into round twenty-one, which explains the one further "begin": for 0.75
    // that is 15.1 seconds.
    Pass(20 * std::stod(duration) + 0.1);
    EXPECT_EQ(Heard(object.GetComponent<Lamp>()), rounds + "begin ") << duration;
  }
}

TEST_F(AnimationTest, WhatAClipDoesNotFindIsToldOnceAndLeftOut) {
  SceneObject& object = New(R"({ "AnimationPlayer": { "autoPlay": true, "clip": {
    "loops": true,
    "fields": { "scale": [[0, 1], [0.1, 2]], "Lamp.color": [[0, 1]], "Child/scale": [[0, 1]] }, "events": [[0, "Jump"]] } } })");
  // The clip is 0.1 long, so this reaches into its second round, where a problem told again would
  // raise the count above three. The scale, which is found, must still move.
  Pass(0.15);
  EXPECT_NE(object.Transform().LocalScale().X, 1);
  const auto problems = TakeProblems();
  ASSERT_EQ(problems.size(), 3u);
  EXPECT_TRUE(problems[0].find("Lamp.color") != std::string::npos) << problems[0];
}

TEST_F(AnimationTest, AnAnimatorFollowsTriggersAndEnds) {
  // "next" names the state that follows when a clip ends. The outer "on" answers a trigger in
  // whichever state is current, the one inside "Locked" just there. `clipEnded` hands over the
  // name of the state whose clip has ended.
  SceneObject& object = New(R"({ "Lamp": {}, "Animator": { "clipEnded": "@Lamp.SayIt", "controller": {
    "states": { "Idle": { "clip": { "fields": { "Lamp.level": [[0, 0]] } } },
                "Bounce": { "clip": { "fields": { "Lamp.level": [[0, 1], [0.5, 5]] } }, "next": "Idle" },
                "Locked": { "clip": { "fields": { "Lamp.level": [[0, 9]] } }, "on": { "Open": "Idle" } } },
    "on": { "Correct": "Bounce", "Lock": "Locked" } } } })");
  auto* lamp = object.GetComponent<Lamp>();
  auto* animator = object.GetComponent<Animator>();
  EXPECT_EQ(animator->State(), "Idle");
  // Idle's clip has a single key at 0 and so ends at once; its word is thrown away to leave the
  // log empty.
  Frames(2);
  Heard(lamp);
  animator->SetTrigger("Correct");
  Frames(1);
  EXPECT_EQ(animator->State(), "Bounce");
  EXPECT_EQ(lamp->Level, 1);
  Pass(0.4);
  animator->SetTrigger("Correct");
  // 0.4 + 0.4 exceeds the clip's 0.5, so still being in Bounce proves that the second trigger
  // restarted it. The 0.2 below then brings it to 0.6 and over its end.
  Pass(0.4);
  EXPECT_EQ(animator->State(), "Bounce") << "begun anew";
  Pass(0.2);
  EXPECT_EQ(animator->State(), "Idle");
  EXPECT_EQ(Heard(lamp), "Bounce Idle ");
  EXPECT_EQ(lamp->Level, 0);

  animator->SetTrigger("Open");
  Frames(1);
  EXPECT_EQ(animator->State(), "Idle") << "stays set until a state knows it";
  animator->SetTrigger("Lock");
  Frames(1);
  EXPECT_EQ(lamp->Level, 9);
  // The "Open" left over from Idle is used now that Locked knows it. It takes a further frame,
  // which is why Level could be seen as 9 in between.
  Frames(1);
  EXPECT_EQ(animator->State(), "Idle");
  animator->Play("Locked");
  EXPECT_EQ(lamp->Level, 9) << "at once: no frame shows what was before";
  // Switching the object off and on returns the animator to its first state, unless KeepsState is
  // set as below.
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(animator->State(), "Idle");
  animator->KeepsState = true;
  animator->Play("Bounce");
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(animator->State(), "Bounce");
  animator->Play("Nowhere");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(AnimationTest, AnAnimatorGoesOnWhateverIsDoneAtAClipsEnd) {
  SceneObject& object = New(R"({ "Animator": { "controller": { "states": {
    "In": { "clip": { "fields": { "scale": [[0, 0], [0.1, 1]] } }, "next": "Rest" }, "Rest": {} } } } })");
  auto* animator = object.GetComponent<Animator>();
  // Kept in a variable because the same callback has to be handed to -= later.
  const Callback<void(const std::string&)> hide = [&](const std::string&) { object.SetActive(false); };
  animator->ClipEnded += hide;
  Pass(0.2);
  // The handler switched the object off in the midst of the change to "Rest". That change must not
  // be finished afterwards, or the state would be "Rest" here.
  object.SetActive(true);
  EXPECT_EQ(animator->State(), "In") << "it begins anew";
  animator->ClipEnded -= hide;
  animator->ClipEnded += [](const std::string&) { throw std::runtime_error("failed"); };
  Pass(0.2);
  // A handler that throws costs one logged problem and does not hold up the next state.
  EXPECT_EQ(animator->State(), "Rest");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(AnimationTest, ATemplatesTweensArePlayedTogetherOrById) {
  // "in" has no "to" and so ends at the scale the object has, 2; "out" has no "from" and starts at
  // the current level.
  SceneObject& object = New(R"({ "Lamp": {}, "scale": 2,
    "TweenAnimation": { "completed": "@Lamp.Say", "tweens": [
      { "id": "in", "field": "scale", "from": 0, "duration": 0.5, "delay": 0.5, "ease": "Linear", "completed": { "call": "@Lamp.SayIt", "with": "in" } },
      { "id": "out", "field": "Lamp.level", "to": 10, "duration": 0.25, "curve": [[0, 0], [1, 1]] } ] } })");
  auto* lamp = object.GetComponent<Lamp>();
  auto* tweens = object.GetComponent<TweenAnimation>();
  tweens->Play("in");
  EXPECT_EQ(object.Transform().LocalScale().X, 0) << "at its start, also while it waits";
  Pass(0.75);
  // Of the 0.75 seconds 0.5 are delay, leaving half of the way from 0 to 2.
  EXPECT_NEAR(object.Transform().LocalScale().X, 1, 1e-3);
  EXPECT_EQ(lamp->Level, 0);
  tweens->Pause();
  Pass(1);
  // Play goes on from the pause: the remaining 0.25 reach the end, which a fresh start with its
  // delay would not.
  tweens->Play("in");
  Pass(0.25);
  EXPECT_EQ(object.Transform().LocalScale().X, 2);
  // "out" has not been played, and it does not hold back the component's own `completed`.
  EXPECT_EQ(Heard(lamp), "in ! ");
  tweens->Play("in");
  Pass(0.5);
  EXPECT_NEAR(object.Transform().LocalScale().X, 0, 1e-3) << "anew, after its end";

  SceneObject& copy = Instantiate(object);
  copy.GetComponent<TweenAnimation>()->Play("out");
  Pass(0.25);
  EXPECT_EQ(copy.GetComponent<Lamp>()->Level, 10);
  EXPECT_EQ(lamp->Level, 0) << "a copy has tweens of its own";
  // Without an id both tweens are moved. 1 lies past the 0.5 and the 0.25 they last, so both end
  // and the component is told once.
  tweens->GoTo(1, true);
  EXPECT_EQ(lamp->Level, 10);
  EXPECT_EQ(Heard(lamp), "in ! ");

  SceneObject& spinner = New(
      R"({ "TweenAnimation": { "field": "rotation", "to": 360, "duration": 1, "loops": -1, "ease": "Linear", "autoPlay": true } })");
  Pass(2.25);
  // Two full turns and a quarter: 0.25 * 360 = 90.
  EXPECT_NEAR(spinner.Transform().LocalAngles().Z, 90, 1);
  spinner.GetComponent<TweenAnimation>()->Tweens()[0].Delay = 0.5f;
  spinner.GetComponent<TweenAnimation>()->Restart();
  // The delay takes 0.5, again leaving a quarter of a turn.
  Pass(0.75);
  EXPECT_NEAR(spinner.Transform().LocalAngles().Z, 90, 1) << "after its new delay";
}

TEST_F(AnimationTest, TheEndOfAllTweensIsToldOnce) {
  SceneObject& object = New(R"({ "TweenAnimation": { "tweens": [
    { "id": "a", "field": "scale", "to": 2 }, { "id": "b", "field": "rotation", "to": 90 }, { "id": "c", "field": "position", "to": [1, 1, 0] }] } })");
  auto* tweens = object.GetComponent<TweenAnimation>();
  int ends = 0;
  tweens->Completed += [&] { ++ends; };
  // Rewinding "c" while Complete is still going through the tweens must neither swallow the common
  // end nor bring it twice.
  tweens->Tweens()[0].Completed += [&] { tweens->Rewind("c"); };
  tweens->Complete();
  EXPECT_EQ(ends, 1);
  tweens->Tweens()[1].Completed += [] { throw std::runtime_error("broken"); };
  tweens->Restart("b");
  Pass(2);
  EXPECT_EQ(ends, 2) << "also when a handler of one of them fails";
  EXPECT_EQ(TakeProblems().size(), 1u);
}

}  // namespace
}  // namespace Engine
