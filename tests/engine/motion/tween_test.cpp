/*
 * Follows tweens and sequences through frames moved on by hand, comparing values at chosen moments
 * and the order in which handlers are told. Most tests use linear eases, so that a position can be
 * worked out from the time. The fixture's log gathers the handlers' words, and reading it empties
 * it. Tweens run without being started; a finished one is dropped unless it is told to stay, while
 * its handle can still be asked. The later tests put tweens into sequences and let handlers change
 * what is just being played.
 */
#include "engine/motion/tween.h"

#include "engine/math/random.h"
#include "engine/motion/transform_tweens.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

struct TweenTest : Testing::EngineTest {
  Transform& New(const char* name = "A") { return SceneObject::New(name).Transform(); }
  Action Say(std::string word) {
    return [this, word] { Said += word + " "; };
  }
  std::string Heard() { return std::exchange(Said, ""); }
  /// A tween of a second that tells everything about itself.
  Tween Talking(std::string name, float duration = 1) {
    // The marks stand for start (+), completion (!), rewinding (<) and the end of the tween itself
    // (x). Handlers add up, so a test may attach more without losing these words.
    return Tween::Value(0.0f, 1.0f, duration, [this](float value) { Now = value; })
        .SetEase(Ease::Linear)
        .OnStart(Say(name + "+"))
        .OnComplete(Say(name + "!"))
        .OnRewind(Say(name + "<"))
        .OnKill(Say(name + "x"));
  }
  std::string Said;
  float Now = -1;
};

TEST_F(TweenTest, ATweenRunsFromWhereItsObjectIsWhenItBegins) {
  Transform& a = New();
  const Tween move = MoveTo(a, {4, 0}, 0.5f).SetEase(Ease::Linear).SetDelay(0.5f).OnComplete(Say("there"));
  // Moved after the tween was made but before its delay is over, to show that the start is read
  // when the movement begins.
  a.SetPosition({1, 2});
  Pass(0.5);
  EXPECT_NEAR(Distance(a.Position(), Vec3(1, 2)), 0, 1e-6);
  Pass(0.25);
  // Halfway from (1, 2) to (4, 0). Elapsed leaves out the delay, hence 0.25 and not 0.75.
  EXPECT_NEAR(Distance(a.Position(), Vec3(2.5f, 1)), 0, 1e-4);
  EXPECT_NEAR(move.Elapsed(), 0.25, 1e-4);
  EXPECT_EQ(Heard(), "");
  Pass(0.25);
  EXPECT_EQ(a.Position(), Vec3(4, 0));
  EXPECT_EQ(Heard(), "there ");
  EXPECT_FALSE(move.IsActive());
  EXPECT_TRUE(move.IsComplete());
  move.Restart();  // it is gone
  Pass(2);
  EXPECT_EQ(Heard(), "");
}

TEST_F(TweenTest, WhatBeginsInAFrameTakesItsTimeFromThere) {
  // The flag makes one tween, in the first frame, whose own time must not be counted: the value is
  // still 0 after it. The six frames that follow make up the 0.1 seconds.
  Loop->During(Phase::Update) += [this, made = false]() mutable {
    if (!std::exchange(made, true)) Talking("a", 0.1f);
  };
  Frames(1);
  EXPECT_EQ(Now, 0);
  Frames(5);
  EXPECT_EQ(Heard(), "a+ ");
  Frames(1);
  EXPECT_EQ(Heard(), "a! ax ");
}

TEST_F(TweenTest, LoopsGoOnInThreeWays) {
  const struct {
    LoopType Type;
    float After1, After2;
  } cases[] = {
      {LoopType::Restart, 0.25f, 0.25f}, {LoopType::Yoyo, 0.75f, 0.25f}, {LoopType::Incremental, 1.25f, 2.25f}};
  // At 1.25 the second round is a quarter done: it starts over at 0.25, comes back to 1 - 0.25, or
  // builds on the first to 1.25. Going from one round to the next is not a completion, so just "a+
  // " is heard.
  for (const auto& one : cases) {
    const Tween tween = Talking("a").SetLoops(-1, one.Type);
    Pass(1.25);
    EXPECT_NEAR(Now, one.After1, 1e-4);
    Pass(1);
    EXPECT_NEAR(Now, one.After2, 1e-4);
    EXPECT_EQ(Heard(), "a+ ");
    tween.Complete();
    EXPECT_EQ(Heard(), "a! ax ") << "an endless one ends its round";
  }
}

TEST_F(TweenTest, AKeptTweenServesAgainAndAgain) {
  const Tween tween = Talking("a").SetDelay(0.5f).SetAutoKill(false);
  tween.Pause();
  Pass(1);
  EXPECT_EQ(Heard(), "");
  tween.Play();
  Pass(1.5);
  EXPECT_EQ(Heard(), "a+ a! ");
  EXPECT_TRUE(tween.IsActive() && tween.IsComplete() && !tween.IsPlaying());
  // False leaves out the delay, so half a second brings 0.5. The plain Restart below spends that
  // same time waiting.
  tween.Restart(false);
  EXPECT_EQ(Now, 0);
  Pass(0.5);
  EXPECT_NEAR(Now, 0.5, 1e-4);
  tween.Restart();
  Pass(0.5);
  EXPECT_EQ(Heard(), "a< a+ a< a+ ");
  // False stops it there, so the second that passes changes nothing.
  tween.GoTo(0.25f, false);
  Pass(1);
  EXPECT_NEAR(Now, 0.25, 1e-4);
  tween.GoTo(1, true);
  EXPECT_EQ(Heard(), "a! ") << "at once";
  tween.GoTo(1, true);
  // Going to the end from the end counts as a new run, with a start of its own.
  EXPECT_EQ(Heard(), "a+ a! ") << "also from its end";
  tween.Rewind();
  EXPECT_EQ(Now, 0);
  // True completes the tween before it goes, hence the start and the completion between "a< " and
  // "ax ".
  tween.Kill(true);
  EXPECT_EQ(Heard(), "a< a+ a! ax ");
}

TEST_F(TweenTest, AHandlerMayTakeItsTweenElsewhere) {
  int rounds = 0;
  Tween tween = Talking("a", 0.1f);
  tween.OnComplete([&] {
    // A restart from the completion handler must keep the tween from being dropped after it. "ax "
    // comes once, when the third round ends and nobody restarts it.
    if (++rounds < 3) tween.Restart();
  });
  Pass(1);
  EXPECT_EQ(Heard(), "a+ a! a< a+ a! a< a+ a! ax ");
  // Killed from its own update, "b" must not be told of a completion.
  Talking("b").OnUpdate([] { TweensOf("b").Kill(); }).SetId("b");
  // The throwing handler is logged, and the tween still runs both its rounds.
  Talking("c").OnStart([] { throw std::runtime_error("broken"); }).SetLoops(2);
  Pass(2);
  EXPECT_EQ(Heard(), "b+ bx c+ c! cx ");
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"runtime_error: broken"});
}

TEST_F(TweenTest, TimeMayBeSlowedForSomeAndSpeedMayStandForDuration) {
  Transform& a = New();
  Transform& b = New("B");
  Time::SetScale(0.5f);
  MoveTo(a, {8, 0}, 4).SetSpeedBased().SetEase(Ease::Linear);
  MoveTo(b, {8, 0}, 4).SetSpeedBased().SetEase(Ease::Linear).SetUnscaled();
  Pass(1);
  // 8 units at 4 a second take two seconds. At half speed one real second moves it 2 units; the
  // unscaled one goes 4.
  EXPECT_NEAR(a.Position().X, 2, 1e-4);
  EXPECT_NEAR(b.Position().X, 4, 1e-4);
  Pass(1);
  EXPECT_EQ(b.Position().X, 8);

  // Each part of a sequence begins where the one before ends, also for its speed.
  const Sequence sequence =
      Sequence().Append(MoveTo(b, {8, 6}, 2).SetSpeedBased()).Append(MoveTo(b, {0, 0}, 2).SetSpeedBased());
  // From (8, 0) to (8, 6) are 6 units, then 10 back to the origin, at 2 a second: 3 + 5. The
  // length is settled here, so moving the object below does not change it.
  EXPECT_FLOAT_EQ(sequence.Duration(), 3 + 5);
  b.SetPosition({-8, 0});  // a longer way, in the same time
  // Eight seconds at half speed.
  Pass(16);
  EXPECT_EQ(b.Position(), Vec3(0, 0));
}

TEST_F(TweenTest, ASpeedHoldsAlsoTowardsTheCurrentPlace) {
  Transform& a = New();
  for (const bool isInSequence : {false, true}) {
    for (const bool isFromFirst : {false, true}) {
      SCOPED_TRACE(std::string(isInSequence ? "in a sequence" : "alone") + (isFromFirst ? ", From first" : ""));
      a.SetPosition({0, 0});
      Tween move = MoveTo(a, {8, 0}, 4).SetEase(Ease::Linear);
      // From swaps the ends, so the object jumps to 8 and returns to where it was. Length and
      // start must come out the same whichever of the two calls comes first, because the distance
      // is 8 both ways.
      isFromFirst ? move.From().SetSpeedBased() : move.SetSpeedBased().From();
      if (isInSequence) move = Sequence().Append(move);
      EXPECT_EQ(a.Position().X, 8);
      EXPECT_FLOAT_EQ(move.Duration(), 2);
      Pass(1);
      EXPECT_NEAR(a.Position().X, 4, 1e-4);
      Pass(1);
      EXPECT_EQ(a.Position().X, 0);
      EXPECT_TRUE(move.IsComplete());
    }
  }
}

TEST_F(TweenTest, ASpeedBasedTweenMayEndBeforeItBegins) {
  Transform& a = New();
  const auto move = [&](float speed) {
    a.SetPosition({0, 0});
    // The delay keeps the tween from having read its start, and so from knowing its length, when
    // it is ended below.
    return MoveTo(a, {1000, 0}, speed).SetSpeedBased().SetDelay(1).OnComplete(Say("there"));
  };
  move(10).Complete();
  EXPECT_EQ(a.Position().X, 1000);
  move(10).Kill(true);
  EXPECT_EQ(a.Position().X, 1000);
  // 1000 units at 500 a second take 2 seconds, so 3 lies past the end once the length has been
  // worked out.
  move(500).GoTo(3, true);
  EXPECT_EQ(a.Position().X, 1000);
  EXPECT_EQ(Heard(), "there there there ");
}

TEST_F(TweenTest, TheGoalMayBeTheStartOrBeCountedFromIt) {
  Transform& a = New();
  a.SetPosition({1, 0});
  // Counted from 1, the goal is -4, and From makes that the start. The jump does not wait for the
  // delay; half a second after it, the way back to 1 has reached -1.5.
  MoveTo(a, {-5, 0}, 1).SetRelative().SetDelay(1).SetEase(Ease::Linear).From();
  EXPECT_EQ(a.Position().X, -4) << "at once, so that nobody sees it in its place";
  Pass(1.5);
  EXPECT_NEAR(a.Position().X, -1.5, 1e-4);
  Pass(0.5);
  EXPECT_EQ(a.Position().X, 1);
}

TEST_F(TweenTest, TweensAreFoundByIdAndTarget) {
  Transform& a = New();
  Transform& b = New("B");
  // An object can serve as an id as well. The scaling of `a` is therefore found under `b`, next to
  // the tween that moves `b`, which makes two.
  const Tween move = MoveTo(a, {1, 0}, 1).SetId("move"), scale = ScaleTo(a, 2, 1).SetId(b);
  MoveTo(b, {1, 0}, 1).SetId("move");
  EXPECT_EQ(TweensOf("").Count(), 0);
  EXPECT_EQ(TweensOf("move").Pause(), 2);
  EXPECT_FALSE(move.IsPlaying());
  EXPECT_EQ(TweensOf(&b).Count(), 2);
  EXPECT_EQ(TweensOf(&a).Complete(), 2);
  EXPECT_EQ(a.Position().X, 1);
  EXPECT_EQ(a.LocalScale().X, 2);
  // The other "move" was completed above and is gone, so one is left.
  EXPECT_EQ(TweensOf("move").Kill(), 1);
  Pass(1);
  EXPECT_EQ(b.Position().X, 0);
}

TEST_F(TweenTest, ATweenEndsWithItsObjectButNotWithItsActivity) {
  Transform& a = New();
  Transform& b = New("B");
  b.Host().SetActive(false);
  const Tween gone = MoveTo(a, {1, 0}, 1).OnComplete(Say("a!")).OnKill(Say("ax")), idle = MoveTo(b, {1, 0}, 1);
  Sequence().Append(MoveTo(a, {1, 0}, 0.5f).OnComplete(Say("part!"))).Call(Say("after"));
  Frames(2);
  // Its own tween is killed, not completed: "ax " without "a! ". The sequence loses the part that
  // moved the object, but still reaches its call.
  DestroyNow(&a.Host());
  Pass(1);
  EXPECT_EQ(Heard(), "ax after ");
  // `b` is switched off throughout, and its tween runs all the same.
  EXPECT_EQ(b.Position().X, 1);
}

TEST_F(TweenTest, ASequenceRunsItsPartsInOrder) {
  const auto make = [&] {
    return Sequence()
        .Append(Talking("a"))
        .Join(Talking("b", 0.5f))
        .Wait(0.5f)
        .Call(Say("call"))
        .CallAt(0.25f, Say("early"))
        .Append(Talking("c", 0.5f).SetDelay(0.5f))
        .OnComplete(Say("end"));
  };
  const Tween sequence = make();
  // "a" takes 1, with "b" beside it, the wait 0.5, and "c" 0.5 after a delay of 0.5. The part
  // inserted at 0.25 adds nothing.
  EXPECT_FLOAT_EQ(sequence.Duration(), 2.5f);
  Pass(2.5);
  const std::string stepped = Heard();
  // The parts are kept until the sequence is over and go together after its end.
  EXPECT_EQ(stepped, "a+ b+ early b! a! call c+ c! end ax bx cx ");
  make().Complete();
  EXPECT_EQ(Heard(), stepped) << "at once, each just once, in the same order";
  const Tween skipped = make();
  Pass(1.2);
  // "a" and "b" are done by 1.2. Completing adds the remaining words and does not repeat the first
  // ones; a second call finds nothing to do.
  skipped.Complete();
  skipped.Complete();
  Pass(1);
  EXPECT_EQ(Heard(), stepped);
}

TEST_F(TweenTest, ARepeatedSequenceBeginsWhereItBegan) {
  Transform& a = New();
  const auto run = [&](LoopType type) {
    a.SetPosition({0, 0});
    // A round takes 2 seconds: x to 2, x back to 1, then y to 1. A part has to start again from
    // where it first began, not from where the last round left the object.
    return Sequence()
        .Append(MoveXTo(a, 2, 1).SetEase(Ease::Linear))
        .Append(Sequence()
                    .Append(MoveXTo(a, 1, 0.5f).SetEase(Ease::Linear))
                    .Append(MoveYTo(a, 1, 0.5f).SetEase(Ease::Linear)))
        .SetLoops(-1, type);
  };
  Tween tween = run(LoopType::Restart);
  Pass(2.5);
  // 0.5 into the second round, x is halfway to 2.
  EXPECT_NEAR(Distance(a.Position(), Vec3(1, 0)), 0, 1e-4);
  Pass(1.25);
  EXPECT_NEAR(Distance(a.Position(), Vec3(1, 0.5f)), 0, 1e-4);
  tween.Kill();
  tween = run(LoopType::Yoyo);
  Pass(2.25);
  // 0.25 back from the end, y is half undone. Later, 0.75 back, y is 0 again and x is on its way
  // up to 2.
  EXPECT_NEAR(Distance(a.Position(), Vec3(1, 0.5f)), 0, 1e-4);
  Pass(0.5);
  EXPECT_NEAR(Distance(a.Position(), Vec3(1.5f, 0)), 0, 1e-4);
  Pass(0.75);
  EXPECT_NEAR(Distance(a.Position(), Vec3(1, 0)), 0, 1e-4);
  Pass(2.25);
  // 5.75 seconds in all: the third round runs forwards and stands at 1.75.
  EXPECT_NEAR(Distance(a.Position(), Vec3(1, 0.5f)), 0, 1e-4);
}

TEST_F(TweenTest, EverySequenceTellsTheSameHoweverLongFramesAre) {
  Random random;
  int names = 0;
  // Builds a random tree of tweens, up to three levels of sequences deep. The random calls are the
  // plan of the tree, so the same seed has to meet them in the same order to build it again.
  // Durations are multiples of 0.05 and may be 0, which brings empty parts and events at one
  // moment.
  const std::function<Tween(int)> make = [&](int depth) {
    const std::string name = std::to_string(names++);
    const float duration = 0.05f * static_cast<float>(random.Range(0, 8));
    Tween tween;
    if (depth == 0 || random.Range(0, 3) == 0) {
      tween = Tween::Value(0.0f, 1.0f, duration, [](float) {});
    } else {
      const Sequence sequence;
      for (int part = random.Range(0, 5); part > 0; --part) {
        const int kind = random.Range(0, 4);
        if (kind == 0) sequence.Wait(duration);
        if (kind == 1) sequence.Append(make(depth - 1));
        if (kind == 2) sequence.Join(make(depth - 1));
        if (kind == 3) sequence.Insert(duration, make(depth - 1));
      }
      tween = sequence;
    }
    const int rounds = random.Range(1, 4);
    tween.SetLoops(rounds, random.Range(0, 2) == 0 ? LoopType::Restart : LoopType::Yoyo);
    return tween.SetDelay(random.Range(0, 3) == 0 ? duration : 0).OnStart(Say(name + "+")).OnComplete(Say(name + "!"));
  };
  for (std::uint32_t seed = 0; seed < 300; ++seed) {
    std::vector<std::string> told[3];
    for (const double frame : {0.0, 1.0 / 60, 0.37}) {
      random.Seed(seed);
      // Names are handed out in the order of building; starting over lets the words of the three
      // runs match.
      names = 0;
      const Tween tween = make(3);
      if (frame == 0) tween.Complete();
      // The limit turns a tween that does not end into a failed expectation instead of a test that
      // hangs.
      for (int frames = 0; tween.IsActive() && frames < 20000; ++frames) Loop->Step(frame);
      EXPECT_FALSE(tween.IsActive());
      auto& words = told[frame == 0 ? 0 : frame < 0.1 ? 1 : 2];
      const std::string said = Heard();
      for (const std::string_view word : Split(said, ' ')) words.emplace_back(word);
      std::sort(words.begin(), words.end());  // what happens at one moment may come in any order
    }
    ASSERT_EQ(told[0], told[1]) << "with seed " << seed;
    ASSERT_EQ(told[0], told[2]) << "with seed " << seed;
  }
}

TEST_F(TweenTest, ATurnTakesTheShorterWay) {
  Transform& a = New();
  a.SetLocalAngles({0, 0, 350});
  RotateTo(a, Rotation::FromAngles({0, 0, 10}), 1).SetEase(Ease::Linear);
  // From 350 to 10 the short way is 20 degrees through 0, so halfway there is no turn at all.
  Pass(0.5);
  EXPECT_NEAR(Distance(a.LocalRotation(), Rotation()), 0, 0.1);
  Pass(0.5);
  EXPECT_NEAR(a.LocalAngles().Z, 10, 1e-2);
}

TEST_F(TweenTest, PunchesAndShakesEndWhereTheyBegan) {
  Transform& a = New();
  a.SetLocalPosition({3, 0});
  float highest = 0, lowest = 0;
  const auto watch = [&] {
    highest = std::max(highest, a.LocalPosition().Y);
    lowest = std::min(lowest, a.LocalPosition().Y);
  };
  const struct {
    Tween Move;
    float Highest, Lowest;
  } cases[] = {
      {PunchPosition(a, {0, 40}, 1, {.Vibrato = 0, .Elasticity = 0}), 40, 0},
      {PunchPosition(a, {0, 40}, 1, {.Vibrato = 4, .Elasticity = 1}), 40, -30},
      {PunchPosition(a, {0, 40}, 1, {.Vibrato = 4, .Elasticity = 0}), 40, 0},
  };
  // Paused at once, since all three would otherwise move the same object together.
  for (const auto& one : cases) one.Move.Pause();
  for (const auto& one : cases) {
    highest = lowest = 0;
    one.Move.OnUpdate(watch).Play();
    Pass(1);
    EXPECT_NEAR(highest, one.Highest, 1);
    EXPECT_NEAR(lowest, one.Lowest, 1);
    EXPECT_EQ(a.LocalPosition(), Vec3(3, 0));
  }
  highest = lowest = 0;
  ShakePosition(a, {0, 50}, 0.5f, {.Vibrato = 20}).OnUpdate(watch);
  Pass(0.5);
  // A spread above 50 with neither side beyond 50 means that it shook in both directions.
  EXPECT_GT(highest - lowest, 50);
  EXPECT_LE(std::max(highest, -lowest), 50);
  EXPECT_EQ(a.LocalPosition(), Vec3(3, 0));
}

TEST_F(TweenTest, APathIsWalkedAtAnEvenPace) {
  Transform& a = New();
  std::string reached;
  const auto onPoint = [&](int point) { reached += std::to_string(point); };
  MoveAlong(a, {{0, 0}, {3, 0}, {3, 1}}, 1,
            {.Type = PathType::Linear, .LookAhead = 0.0f, .IsFlat = true, .OnPoint = onPoint})
      .SetEase(Ease::Linear);
  Pass(0.5);
  // The path is 3 + 1 long, so half the time means 2 units along, not the middle point.
  EXPECT_NEAR(Distance(a.Position(), Vec3(2, 0)), 0, 1e-3);
  EXPECT_EQ(reached, "0");
  Pass(0.5);
  EXPECT_EQ(a.Position(), Vec3(3, 1));
  // The last stretch leads straight up, and the object faces along it.
  EXPECT_NEAR(a.Angles().Z, 90, 0.1);
  EXPECT_EQ(reached, "012");

  Vec3 last = a.Position();
  float slowest = 100, fastest = 0;
  const Tween bent = MoveAlong(a, {{6, 4}, {9, 1}}, 1).SetEase(Ease::Linear).OnUpdate([&] {
    const float pace = Distance(last, a.Position());
    last = a.Position();
    // A frame without movement has no pace to compare and would make the slowest 0.
    if (pace > 0) slowest = std::min(slowest, pace), fastest = std::max(fastest, pace);
  });
  Pass(0.5);
  EXPECT_NEAR(Distance(a.Position(), Vec3(6, 4)), 0, 0.2) << "through its points";
  Pass(0.5);
  EXPECT_EQ(a.Position(), Vec3(9, 1));
  EXPECT_LT(fastest, slowest * 1.2f);
}

TEST_F(TweenTest, ARoutineWaitsForATween) {
  struct Actor : Component {
    static void Describe(TypeBuilder<Actor>& type) { type.Base<Component>(); }
    Routine Play() {
      // The routine goes on when the tween is over, after 0.5 seconds.
      co_yield MoveTo(Transform(), {1, 0}, 0.5f);
      Arrived = true;
    }
    bool Arrived = false;
  };
  Actor& actor = New().Host().AddComponent<Actor>();
  actor.StartCoroutine(actor.Play());
  Pass(0.4);
  EXPECT_FALSE(actor.Arrived);
  Pass(0.15);
  EXPECT_TRUE(actor.Arrived);
}

TEST_F(TweenTest, WhoIsToldOfAStepMayCompleteAll) {
  for (const float duration : {0.0f, 0.5f}) {
    float value = 0;
    std::string ends;
    Sequence sequence;
    sequence.OnComplete([&] { ends += "all "; });
    sequence.Append(Tween::Value(0.0f, 1.0f, duration, [&](float now) {
                      value = now;
                    }).OnUpdate([&] {
                        // Completing the whole from a part's update brings the part to its end
                        // while it is still being stepped. Both ends must be told once, the part's
                        // first.
                        sequence.Complete();
                      }).OnComplete([&] { ends += "part "; }));
    Tween tween = Tween::Value(0.0f, 1.0f, duration, [&](float now) {
      // Completing sets the value 1 again; the comparison with the former value keeps that from
      // calling Complete a second time.
      if (std::exchange(value, now) != now && now == 1) tween.Complete();
    });
    tween.OnComplete([&] { ends += "tween "; });
    Pass(1);
    EXPECT_EQ(value, 1);
    EXPECT_EQ(ends, "part all tween ");
  }
}

}  // namespace
}  // namespace Engine
