/*
 * Runs timelines through their director and particles through their system, with time moved on by
 * hand. The timeline fixture builds a popup with a panel and a tile, and collects signals and the
 * director's stop as words in one string, so that their order can be compared. Its tests mute one
 * of two track groups to watch the other alone. The particle tests count what is alive and follow
 * single particles by their remaining life.
 */
#include <set>

#include "engine/files/resources.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "engine/motion/timeline/timeline_director.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

struct TimelineTest : Testing::EngineTest {
  TimelineTest() {
    // The group points to a sound that does not exist, so the problem logged for it is the proof
    // that the sound track tried to play.
    Content("sounds/bank.json", R"({ "class": "SoundBank", "groups": { "tick": "no_clip_for_timelines" } })");
    // An activation clip is a start and a length: 0.5 + 1.5 = 2, which is also the duration of the
    // whole. The tile grows from 1 to 1.5. Tracks in a group with an "object" find theirs from
    // there, so "Tile" means "Panel/Tile".
    Content("timelines/reward.json", R"({ "tracks": [
      { "name": "Markers", "clips": [[0.5, "Middle"]] },
      { "class": "GroupTrack", "name": "In", "object": "Panel", "tracks": [
        { "class": "ActivationTrack", "name": "On", "clips": [[0.5, 1.5]] },
        { "class": "AnimationTrack", "name": "Grow", "object": "Tile",
          "clips": [{ "start": 1, "clip": { "fields": { "scale": [[0, 0], [0.5, 2, "Linear"]] } } }] },
        { "class": "SignalTrack", "name": "Signals", "object": "", "clips": [[0, "Begun"], [1.5, "Grown"]] } ] },
      { "class": "GroupTrack", "name": "Out", "tracks": [
        { "class": "AnimationTrack", "name": "Shrink", "clips": [{ "start": 0, "clip": { "fields": { "scale": [[0, 5]] } } }] },
        { "class": "SoundTrack", "clips": [[0.25, "tick"]] } ] } ] })");
    Content("templates/popup.json", R"({ "/Panel": { "active": false, "SignalReceiver": {}, "/Tile": {} },
                                         "TimelineDirector": { "timeline": "timelines/reward" } })");
    Object = &Instantiate(*Resources::Get().Load<SceneObject>("popup"));
    Panel = &Object->Transform().Find("Panel")->Host();
    Tile = Object->Transform().Find("Panel/Tile");
    Director = Object->GetComponent<TimelineDirector>();
    Director->Stopped += Say("stopped");
    for (const char* signal : {"Begun", "Grown"})
      Panel->GetComponent<SignalReceiver>()->Reaction(signal) += Say(signal);
  }
  Action Say(std::string word) {
    // The word is copied into the action, but the string it adds to belongs to the fixture, which
    // must outlive it.
    return [this, word] { Said += word + " "; };
  }
  std::string Heard() { return std::exchange(Said, ""); }
  void Mute(const char* group, bool muted) {
    // Just the top level is searched; muting a group is enough to silence the tracks within it.
    for (const auto& track : Director->Timeline()->Tracks) {
      if (track->Name == group) track->Muted = muted;
    }
  }

  std::string Said;
  SceneObject *Object, *Panel;
  Transform* Tile;
  TimelineDirector* Director;
};

TEST_F(TimelineTest, TracksShowCallAndEnd) {
  Mute("Out", true);
  EXPECT_EQ(Director->Duration(), 2);
  // The two groups are not counted, the tracks in them are, and being muted makes no difference.
  EXPECT_EQ(Director->Timeline()->OutputTracks().size(), 6u);
  // The director has no autoPlay, so a second without Play must leave no word.
  Pass(1);
  EXPECT_EQ(Heard(), "");
  Director->Play();
  Pass(0.4);
  // The signal at 0 reaches a receiver whose panel is not active yet.
  EXPECT_EQ(Heard(), "Begun ");
  EXPECT_FALSE(Panel->IsActive());
  Pass(0.2);
  EXPECT_TRUE(Panel->IsActive());
  // At 0.6 the tile's clip has not begun, and its first value of 0 must not show early.
  EXPECT_EQ(Tile->LocalScale().X, 1);
  Director->Pause();
  // Paused time does not count: 0.6 + 0.65 makes 1.25 below, halfway through the growth from 0 to
  // 2.
  Pass(5);
  Director->Play();
  Pass(0.65);
  EXPECT_NEAR(Tile->LocalScale().X, 1, 0.1);
  Pass(0.5);
  // The clip ended at 1.5, and its last value stays.
  EXPECT_EQ(Tile->LocalScale().X, 2);
  EXPECT_EQ(Heard(), "Grown ");
  Pass(0.5);
  EXPECT_TRUE(Panel->IsActive()) << "its clip reaches to the end";
  EXPECT_EQ(Heard(), "stopped ");
  EXPECT_FALSE(Director->IsPlaying());
  EXPECT_EQ(Director->Time(), 0);

  Mute("In", true);
  Mute("Out", false);
  Director->Play();
  Pass(0.3);
  // "Shrink" names no object, neither itself nor in its group, and so moves the director's own.
  EXPECT_EQ(Object->Transform().LocalScale().X, 5);
  EXPECT_EQ(Heard(), "");
  const auto problems = TakeProblems();
  EXPECT_EQ(problems, std::vector<std::string>{"There is no sound \"no_clip_for_timelines\""}) << "it was to be played";
}

TEST_F(TimelineTest, ATrackThatCannotBeReadIsLoggedAndLeftOut) {
  // The null and the unknown class cost one problem each. The last entry has no class and is still
  // read as a track, ending at 1 + 2 = 3.
  Content("timelines/broken.json", R"({ "tracks": [null, { "class": "LostTrack" }, { "clips": [[1, 2]] }] })");
  const auto timeline = Resources::Get().Load<Timeline>("timelines/broken");
  ASSERT_TRUE(timeline);
  EXPECT_EQ(timeline->Tracks.size(), 1u);
  EXPECT_EQ(timeline->Duration(), 3);
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(TimelineTest, EvaluatingShowsAMomentInSilence) {
  Mute("Out", true);
  Director->SetTime(1.25);
  Director->Evaluate();
  EXPECT_NEAR(Tile->LocalScale().X, 1, 1e-5);
  Director->SetTime(0);
  // Evaluate shows the moment both forwards and backwards but sends no signals, although there is
  // one at 0.
  Director->Evaluate();
  EXPECT_FALSE(Panel->IsActive());
  EXPECT_EQ(Heard(), "");
  Director->SetTime(Director->Duration());  // how a screen skips its animation
  Director->Play();
  // One frame from the end shows the final state and stops, without "Grown ", whose time was
  // skipped.
  Frames(1);
  EXPECT_EQ(Tile->LocalScale().X, 2);
  EXPECT_EQ(Heard(), "stopped ");

  Director->UpdateMode = DirectorUpdateMode::Manual;
  Director->SetTime(0);
  Director->Play();
  Pass(1);
  EXPECT_EQ(Director->Time(), 0);
}

TEST_F(TimelineTest, ADirectorHasTracksOfItsOwn) {
  SceneObject& other = Instantiate(*Object);
  Mute("In", true);
  // Track 1 is the group "In". It is muted after the copy was made, so the copy's own must be
  // untouched.
  EXPECT_FALSE(other.GetComponent<TimelineDirector>()->Timeline()->Tracks[1]->Muted);
  SceneObject& guest = SceneObject::New("Guest");
  for (const auto& track : Director->Timeline()->OutputTracks()) {
    if (track->Name == "Shrink") track->Bind(&guest);
  }
  Director->Wrap = DirectorWrap::Loop;
  Director->Play();
  Pass(0.1);
  EXPECT_EQ(guest.Transform().LocalScale().X, 5);
  EXPECT_EQ(Object->Transform().LocalScale().X, 1);
  DestroyNow(&guest);
  // This passes the end at 2, so "Shrink" comes round again with its guest gone. It then has to do
  // nothing rather than scale the object that holds the director.
  Pass(2.1);
  EXPECT_EQ(Object->Transform().LocalScale().X, 1) << "a binding that is gone is no binding to the director's object";
  EXPECT_TRUE(Director->IsPlaying());
  // Switching the object off stops even a looping director, and it says so.
  Object->SetActive(false);
  EXPECT_EQ(Heard(), "stopped ");
  // Leaves behind what the unmuted sound track logged about its missing sound.
  TakeProblems();
}

struct ParticleTest : Testing::EngineTest {
  ParticleSystem& New(const std::string& fields) {
    // A scale of 2 and a place at x = 10 make it visible whether the object's transform enters
    // into speed, size and position.
    Content("templates/sparks.json", R"({ "scale": 2, "position": [10, 0], "ParticleSystem": )" + fields + "}");
    return *Instantiate(*Resources::Get().Load<SceneObject>("sparks")).GetComponent<ParticleSystem>();
  }
};

TEST_F(ParticleTest, ParticlesComeMoveAndGo) {
  ParticleSystem& sparks =
      New(R"({ "duration": 1, "rate": 30, "bursts": [{ "time": 0.5, "count": 2.5, "cycles": 4, "interval": 0.1 }],
    "lifetime": 0.5, "speed": 10, "direction": 90, "arc": 0, "size": [3, 4], "gravity": 0, "sizeOverLife": [[0, 1], [1, 0]],
    "colors": [[0, "#FF0000"], [1, "#FF000000"]] })");
  Pass(0.25);
  // 30 a second for 0.25 seconds makes 7.5.
  EXPECT_NEAR(static_cast<double>(sparks.Particles().size()), 7, 1);
  const Particle& oldest = sparks.Particles()[0];
  // A speed of 10 doubled by the scale is 20, times the seconds lived, which are the lifetime of
  // 0.5 less what remains.
  EXPECT_NEAR(oldest.Position.Y, 20 * (0.5 - oldest.Remaining), 0.01) << "its object's scale counts";
  EXPECT_EQ(oldest.Position.X, 10);
  EXPECT_NEAR(sparks.ColorOf(oldest).A, 1 - oldest.Age(), 1e-4);
  // The largest size is 4 * 2 = 8, shrinking to nothing with age.
  EXPECT_LT(sparks.SizeOf(oldest), 8 * (1 - oldest.Age()) + 1e-3);
  Pass(0.6);
  // A lifetime of 0.5 keeps 15 of the steady 30 a second alive. The four bursts from 0.5 to 0.8
  // add 4 * 2.5 = 10, none of which has died by 0.85.
  EXPECT_NEAR(static_cast<double>(sparks.Particles().size()), 15 + 10, 1);
  sparks.Particles()[0].Remaining = -1;
  const std::size_t before = sparks.Particles().size();
  // With no new ones coming, the particle ended by hand above must lower the count.
  sparks.Emits = false;
  Frames(1);
  EXPECT_LT(sparks.Particles().size(), before);
  EXPECT_TRUE(sparks.IsPlaying());
  Pass(0.2);
  // The duration of 1 is over, so it no longer plays, but particles of the last burst live until
  // about 1.3 and keep it alive.
  EXPECT_FALSE(sparks.IsPlaying());
  EXPECT_TRUE(sparks.IsAlive());
  Pass(0.5);
  EXPECT_FALSE(sparks.IsAlive());
}

TEST_F(ParticleTest, ARateMayBeARange) {
  // The long lifetime lets no particle die during a run, so the count is the number emitted.
  ParticleSystem& sparks = New(R"({ "autoPlay": false, "rate": [50, 150], "lifetime": 9 })");
  std::set<std::size_t> counts;
  for (std::uint32_t seed = 0; seed < 5; ++seed) {
    sparks.SetSeed(seed);
    sparks.Play();
    Pass(1.1);
    counts.insert(sparks.Particles().size());
    sparks.Clear();
  }
  EXPECT_GT(counts.size(), 1u);
  EXPECT_GE(*counts.begin(), 50u);
  EXPECT_LE(*counts.rbegin(), 150u);
}

TEST_F(ParticleTest, ASeedRepeatsThem) {
  ParticleSystem& sparks = New(
      R"({ "autoPlay": false, "bursts": [[0, 5]], "speed": [1, 100], "shape": "Circle", "area": 5, "isLocal": true })");
  std::vector<Vec3> places[3];
  for (auto& run : places) {
    // The last run sets the seed it already has, which must start the numbers over. It does so
    // before Stop and Clear, the second run after them, and both must come to the same places.
    if (&run == &places[2]) sparks.SetSeed(sparks.Seed());
    sparks.Stop();
    sparks.Clear();
    if (&run == &places[1]) sparks.SetSeed(sparks.Seed() + 1);
    sparks.Play();
    Pass(0.5);
    for (const Particle& particle : sparks.Particles()) run.push_back(particle.Position);
  }
  EXPECT_EQ(places[0].size(), 5u);
  EXPECT_NE(places[0], places[1]);
  EXPECT_EQ(places[1], places[2]);
}

// Moves the director from within an event that the director itself is just calling.
struct Jumper : Component {
  static void Describe(TypeBuilder<Jumper>& type) { type.Base<Component>().Operation("Jump", &Jumper::Jump); }
  void Jump() {
    auto* director = Host().GetComponent<TimelineDirector>();
    director->SetTime(0.3);
    director->Evaluate();
  }
};

TEST_F(TimelineTest, AnAnimationsLastEventMayTakeTheTimelineElsewhere) {
  Type::Of<Jumper>();
  Content("timelines/jump.json", R"({ "tracks": [{ "class": "AnimationTrack", "clips": [
    { "start": 0, "clip": { "fields": { "scale": [[0, 1], [0.1, 2]] }, "events": [[0.1, "Jump"]] } },
    { "start": 0.1, "clip": { "fields": { "scale": [[0, 3], [0.5, 4]] } } }] }] })");
  Content("templates/jump.json",
          R"({ "Jumper": {}, "TimelineDirector": { "timeline": "timelines/jump", "autoPlay": true } })");
  auto& object = Instantiate(*Resources::Get().Load<SceneObject>("jump"));
  Pass(0.2);
  // The jump at 0.1 leads to 0.3 and time runs on from there. Had the interrupted step written its
  // own time back, this would be about 0.2 and the scale still below 3.3 at best.
  EXPECT_GT(object.GetComponent<TimelineDirector>()->Time(), 0.3);
  EXPECT_GT(object.Transform().LocalScale().X, 3);
}

}  // namespace
}  // namespace Engine
