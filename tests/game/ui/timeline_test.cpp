/*
 * Tests the helpers that play, mute, bind and jump within a timeline. The fixture writes a
 * five-second timeline and a screen whose object carries both its director and a signal receiver.
 * The tests call a helper and then read mute flags, time, signals or logged problems to see what
 * it did.
 */
#include "engine/files/resources.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "game/ui/timeline/timeline_extensions.h"
#include "game/ui/timeline/timeline_helper.h"
#include "tests/support/engine_test.h"

namespace Zelkin {
namespace {

using Extensions = TimelineExtensions;

// The timeline is built to be ambiguous: two groups each hold a track named M, and the mark C
// stands at 1, 2 and 3 seconds. The time that a helper ends at thus tells which mark it chose.
struct TimelineExtensionsTest : Testing::EngineTest {
  TimelineExtensionsTest() {
    Content("timelines/groups.json", R"({ "duration": 5, "tracks": [
      { "name": "Markers", "muted": true, "clips": [[1, "C"]] },
      { "class": "GroupTrack", "name": "A", "tracks": [{ "name": "M", "clips": [[2, "C"]] }] },
      { "class": "GroupTrack", "name": "B", "tracks": [{ "name": "M", "clips": [[3, "C"], [4, "D"]] }] },
      { "class": "GroupTrack", "name": "MarkerTrack" },
      { "class": "SignalTrack", "name": "S", "clips": [[0.5, "Half"]] } ] })");
    Content("templates/screen.json",
            R"({ "SignalReceiver": {}, "TimelineDirector": { "timeline": "timelines/groups" } })");
    Object = &Instantiate(*Engine::Resources::Get().Load<Engine::SceneObject>("screen"));
    Director = Object->GetComponent<Engine::TimelineDirector>();
  }
  /// The muted ones of the tracks at the top.
  std::string Muted() const {
    std::string names;
    for (const auto& track : Director->Timeline()->Tracks) {
      if (track->Muted) names += track->Name + " ";
    }
    return names;
  }
  Engine::SceneObject* Object;
  Engine::TimelineDirector* Director;
};

TEST_F(TimelineExtensionsTest, GroupsArePlayedAloneAndMuted) {
  Extensions::PlayGroup(*Director, "B");
  EXPECT_EQ(Muted(), "Markers A MarkerTrack S ");
  EXPECT_TRUE(Director->IsPlaying());
  Director->Stop();
  // With false as the last argument only A ends up muted, and not even Markers, which the file
  // mutes. With true the other tracks at the top are muted along with it, except the group called
  // MarkerTrack.
  Extensions::MuteGroup(*Director, "A", true, false);
  EXPECT_EQ(Muted(), "A ");
  Extensions::MuteGroup(*Director, "A", true, true);
  EXPECT_EQ(Muted(), "Markers A B S ");
  Extensions::PlayGroup(*Director, "S");
  EXPECT_FALSE(Director->IsPlaying()) << "a track is no group";
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"TimelineDirector has no timeline asset or group does not exist"});

  Extensions::MuteGroup(Engine::SceneObject::New("Bare").AddComponent<Engine::TimelineDirector>(), "A", true, true);
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"TimelineDirector has no timeline asset ???",
                                                      "Mute group fail rootTrack is null"}));
}

TEST_F(TimelineExtensionsTest, TracksAreMutedAndBoundByNameOrIndex) {
  Extensions::MuteTrack(*Director, "Markers", false);
  // Indexes count the tracks inside groups but not the groups themselves: Markers is 0, the two M
  // tracks are 1 and 2, and S is 3. Index 4 is therefore already past the end.
  Extensions::MuteTrack(*Director, 3, true);
  EXPECT_EQ(Muted(), "S ");
  Extensions::MuteTrack(*Director, Extensions::GetOutputTrack(*Director, "S"), false);
  Extensions::MuteTrack(*Director, 4, true);
  Extensions::Bind(*Director, "X", Object);
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"Can't get track index 4", "Track X not found.."}));

  Engine::SceneObject& other = Engine::SceneObject::New("Other");
  int halves = 0;
  other.AddComponent<Engine::SignalReceiver>().Reaction("Half") += [&] { ++halves; };
  // Binding S to the other object sends Half, at 0.5 seconds, to that object's receiver, so one
  // second of play counts it once.
  Extensions::Bind(*Director, 3, &other);
  Director->Play();
  Pass(1);
  EXPECT_EQ(halves, 1);
  Extensions::Reset2(*Director, 2);
  EXPECT_FALSE(Director->IsPlaying());
  EXPECT_EQ(Director->Time(), 0);
}

TEST_F(TimelineExtensionsTest, AWindowEndsInAPauseAndAnotherReplacesIt) {
  Extensions::Play(*Director, 0, 1);
  Pass(0.5);
  // The second window starts again from 0 and cancels the first. After 1.5 more seconds the
  // director still plays, although the first window ended at 1; a further second takes it past 2,
  // where it pauses.
  Extensions::Play(*Director, 0, 2);
  Pass(1.5);
  EXPECT_TRUE(Director->IsPlaying());
  Pass(1);
  EXPECT_FALSE(Director->IsPlaying());
  EXPECT_NEAR(Director->Time(), 2, 0.02);
  // The action waiting for the window's end must be gone, or it could stop the plain Play below.
  EXPECT_TRUE(Object->GetComponent<TimelineHelper>()->RegisteredActions().empty());
  Director->Play();
  Pass(1);
  EXPECT_TRUE(Director->IsPlaying()) << "the window is over";
}

TEST_F(TimelineExtensionsTest, MarksAreFoundByTrackAndName) {
  Extensions::Play(*Director, "M", "C");
  EXPECT_EQ(Director->Time(), 3) << "the last one counts";
  // Unlike Play, which took the last C on a track named M, at 3, JumpTo takes the first, at 2.
  Extensions::JumpTo(*Director, "M", "C");
  EXPECT_EQ(Director->Time(), 2);
  Extensions::JumpTo(*Director, "Markers", "C");
  EXPECT_EQ(Director->Time(), 0) << "muted";
  Extensions::JumpTo(*Director, "M");
  EXPECT_EQ(Director->Time(), 2);
  EXPECT_TRUE(TakeProblems().empty());
  // Without a mark's name a muted track is reported, while the call with a name above went to 0
  // silently.
  Extensions::JumpTo(*Director, "Markers");
  Extensions::Play(*Director, "X", "C");
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"track Markers is mute now", "No track name X found !"}));
  EXPECT_EQ(Extensions::GetOutputTrack<Engine::SignalTrack>(*Director, 3), Extensions::GetOutputTrack(*Director, "S"));
  EXPECT_EQ(Extensions::GetOutputTrack<Engine::SignalTrack>(*Director, 4), nullptr);
}

TEST_F(TimelineExtensionsTest, ATimelineRunsAtAnySpeed) {
  int halves = 0;
  Object->GetComponent<Engine::SignalReceiver>()->Reaction("Half") += [&] { ++halves; };
  // Starts at 1 with double speed, so the signal at 0.5 is skipped. The next call starts at 0, and
  // one second of play reaches 2 and passes the signal once.
  Extensions::PlayTimeScale(*Director, 2, 1);
  EXPECT_EQ(halves, 0) << "a jump calls nothing";
  Extensions::PlayTimeScale(*Director, 2, 0);
  Pass(1);
  EXPECT_NEAR(Director->Time(), 2, 0.05);
  EXPECT_EQ(halves, 1) << "what lies on the way is called";
  Extensions::End(*Director);
  EXPECT_EQ(Director->Time(), 0);
}

}  // namespace
}  // namespace Zelkin
