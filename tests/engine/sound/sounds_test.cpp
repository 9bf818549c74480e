/*
 * Tests playing sounds, playlists and mixer volumes with wave files made on the spot. The first
 * fixture writes the clips, a mixer and a sound bank as content, and its tests let game time pass
 * and ask which sounds still play. The second fixture derives from it and opens a speaker whose
 * output SDL writes to a file, so that its tests can read the samples that would be heard. SDL
 * reads its driver settings from the environment, so they are set before the speaker is opened.
 * The last test replaces that file by a pipe which nobody empties.
 */
#include "engine/sound/sounds.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/ioctl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "engine/files/file.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_object.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

/// A wave file with one channel: a tone that changes sides after so many samples, or a constant level.
std::string Wave(double seconds, int rate = 8000, int turn = 10) {
  // Samples are signed 16-bit numbers, low byte first. A turn of 0 is tested before the division
  // and gives a constant 8000; the usual 10 at 8000 samples a second gives a square wave of 400
  // Hz.
  std::string samples;
  for (int at = 0; at < static_cast<int>(seconds * rate); ++at) {
    const int level = turn > 0 && at / turn % 2 == 0 ? -8000 : 8000;
    samples += {static_cast<char>(level & 255), static_cast<char>(level >> 8 & 255)};
  }
  // Four bytes, lowest first. The top one is fixed at 0, so a value must stay below 2^24.
  const auto number = [](auto value) {
    return std::string{static_cast<char>(value), static_cast<char>(value >> 8), static_cast<char>(value >> 16), 0};
  };
  using namespace std::string_literals;
  // The 36 counts what stands between the size field and the samples: 4 bytes "WAVE", 24 of the
  // format chunk and 8 of the data header. The suffix s keeps the zero bytes, at the first of
  // which a plain literal would end. The fields say PCM, one channel, 2 bytes a sample and, in
  // octal, 16 bits.
  return "RIFF" + number(samples.size() + 36) + "WAVEfmt " + number(16) + "\1\0\1\0"s + number(rate) +
         number(rate * 2) + "\2\0\20\0"s + "data" + number(samples.size()) + samples;
}

// The bank names "torn", "slow" and "nowhere" without a file for them here. The test of broken
// sounds writes the first two itself, and "nowhere" stays missing.
class SoundsTest : public Testing::EngineTest {
 protected:
  SoundsTest() {
    Content("sounds/half.wav", Wave(0.5));
    Content("sounds/other.wav", Wave(0.5));
    Content("sounds/song.wav", Wave(4));
    Content("sounds/level.wav", Wave(0.5, SoundClip::kRate, 0));
    Content("templates/stage.json", R"({ "Soundtrack": { "playlist": "All" } })");
    Content("sounds/mixer.json", R"({ "class": "AudioMixer", "volumes": { "Music": -20, "Sfx": 0 } })");
    Content("sounds/bank.json", R"({ "class": "SoundBank", "mixer": "sounds/mixer", "output": "Music", "groups": {
      "tap": "half", "many": { "clips": ["half", "other"], "limit": 2 }, "rain": { "clips": ["half"], "loop": true },
      "level": { "clips": ["level"], "loop": true },
      "one": "song", "two": "song", "torn": "torn", "slow": "slow", "lost": "nowhere" },
      "playlists": { "All": { "songs": ["one", "two"], "crossFade": 1 }, "Single": { "songs": ["two"] }, "Broken": { "songs": ["lost"] } } })");
  }
};

TEST_F(SoundsTest, ASoundLastsAsLongAsItsClipWhateverPlaysIt) {
  // At 60 frames a second the clip of 0.5 seconds takes 30 frames. Pitch 2 halves that and 0.5
  // doubles it, while a delay of 0.5 adds 30 frames, during which the sound already counts as
  // playing.
  const struct {
    float Pitch, Delay;
    int Frames;
  } cases[] = {{1, 0, 30}, {2, 0, 15}, {0.5f, 0, 60}, {1, 0.5f, 60}};
  for (const auto& one : cases) {
    Ref<PlayingSound> sound = Sounds::Get().Play("tap", 1, one.Pitch, one.Delay);
    int frames = 0;
    for (; Sounds::Get().IsPlaying("tap"); ++frames) Frames();
    EXPECT_NEAR(frames, one.Frames, 1) << one.Pitch << " " << one.Delay;
    EXPECT_FALSE(sound);
  }
  // Taking the list also empties it, as the second call shows.
  EXPECT_EQ(Sounds::Get().TakePlayed(), std::vector<std::string>(4, "tap"));
  EXPECT_TRUE(Sounds::Get().TakePlayed().empty());
}

TEST_F(SoundsTest, EachOfAGroupCanBeStopped) {
  Sounds& sounds = Sounds::Get();
  const auto first = sounds.Play("rain"), second = sounds.Play("rain");
  // Six rounds of the half-second clip.
  Pass(3);
  ASSERT_TRUE(first && second) << "they go round";
  first->Stop();
  EXPECT_FALSE(first);
  EXPECT_TRUE(sounds.IsPlaying("rain"));
  // With a fade the sound goes on until the fade is over: it still plays after 0.4 seconds and is
  // gone after 0.6.
  second->Stop(0.5f);
  Pass(0.4);
  EXPECT_TRUE(sounds.IsPlaying("rain"));
  Pass(0.2);
  EXPECT_FALSE(sounds.IsPlaying("rain"));

  const auto oldest = sounds.Play("many"), middle = sounds.Play("many"), newest = sounds.Play("many");
  EXPECT_TRUE(!oldest && middle && newest) << "one more than the limit ends the oldest";
}

TEST_F(SoundsTest, APlaylistFadesFromSongToSong) {
  Music& music = Sounds::Get().Music();
  Instantiate(*Resources::Get().Load<SceneObject>("stage"));
  EXPECT_EQ(music.CurrentPlaylist(), "All");
  // Asking for the list that already plays does not start it again, which is why "one" appears
  // only once among the played names below.
  music.Play("All");
  const auto first = music.Song();
  // A song of 4 seconds with a cross-fade of 1 hands over at second 3. The checks fall at 2.9,
  // just before it, at 3.2, while both play, and at 4.2, when the first has ended.
  Pass(2.9);
  EXPECT_EQ(music.Song(), first);
  Pass(0.3);
  EXPECT_EQ(music.Song()->Name, "two");
  EXPECT_TRUE(first) << "both are heard while they cross";
  Pass(1);
  EXPECT_FALSE(first);
  music.Play("Single");
  const auto single = music.Song();
  // Five rounds of the song, and the handle still names the same sound. The played names therefore
  // hold "two" twice: once from "All" and once from "Single".
  Pass(20);
  EXPECT_EQ(music.Song(), single) << "a single song goes round";
  EXPECT_EQ(Sounds::Get().TakePlayed(), (std::vector<std::string>{"one", "two", "two"}));
  music.Stop();
  Pass(4);
  EXPECT_FALSE(single);
  EXPECT_EQ(music.CurrentPlaylist(), "");
}

TEST_F(SoundsTest, WhatIsMissingOrBrokenIsLoggedOnceAndSilent) {
  Content("sounds/torn.wav", Wave(1).substr(0, 4000));
  Content("sounds/slow.wav", Wave(4000, 1));  // 8 kB that last for more than an hour
  Sounds& sounds = Sounds::Get();
  // Three rounds with the same names, yet the count below stays at seven, because a problem is
  // logged the first time only. The indexes used below depend on the order of the names in this
  // list.
  for (int i = 0; i < 3; ++i) {
    for (const char* name : {"sfx_unknown", "torn", "slow", "lost", ""}) EXPECT_FALSE(sounds.Play(name)) << name;
    sounds.Music().Play("Broken");
    sounds.Music().Play("No such list");
    Frames();
  }
  const auto problems = TakeProblems();
  EXPECT_EQ(problems.size(), 7u) << "the two files, and each name";
  EXPECT_TRUE(problems[1].find("torn.wav") != std::string::npos) << problems[1];
  EXPECT_TRUE(problems[3].find("too long") != std::string::npos) << problems[3];
}

TEST_F(SoundsTest, AMixerVolumeCanBeCoveredAndUncovered) {
  const auto mixer = Resources::Get().Load<AudioMixer>("sounds/mixer");
  // A gain is 10^(dB / 20), so -20 dB gives 0.1.
  EXPECT_NEAR(mixer->Gain("Music"), 0.1, 1e-6);
  // Silence must give a gain of exactly 0, not merely a very small one. The set volume only covers
  // the -20 of the file, which comes back once it is cleared.
  mixer->SetVolume("Music", AudioMixer::kSilence);
  EXPECT_EQ(mixer->Gain("Music"), 0);
  mixer->ClearVolume("Music");
  EXPECT_EQ(mixer->Volume("Music"), -20);
  // The mixer file has no "Voices", so this logs one problem.
  mixer->SetVolume("Voices", 0);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

class SpeakerTest : public SoundsTest {
 protected:
  SpeakerTest() {
    ::setenv("SDL_AUDIODRIVER", "disk", 1);
    ::setenv("SDL_DISKAUDIOFILE", _heard.c_str(), 1);
    ::setenv("SDL_DISKAUDIODELAY", "1", 1);
    Sounds::Get().OpenSpeaker();
    // Accepts any level, so it returns as soon as the first whole sample is in the recording; the
    // tests can then rely on a running speaker.
    AwaitHeard([](int) { return true; });
  }
  ~SpeakerTest() override {
    // Ending the loop also closes the speaker, here while the driver setting and the folder of the
    // recording still exist.
    Loop = nullptr;
    ::unsetenv("SDL_AUDIODRIVER");
  }

  /// The left side of all that was played.
  std::vector<int> Heard() const { return LeftSide(ReadFile(_heard).value_or("")); }
  /// Reads the newest sample alone: the recording may grow faster than a slow machine can read all of it.
  void AwaitHeard(const std::function<bool(int)>& level) {
    // At least ten seconds of patience. Each try runs a frame, so the game goes on while the test
    // waits.
    for (int tries = 0; tries < 2000; ++tries) {
      Frames();
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      std::ifstream recording(_heard, std::ios::binary | std::ios::ate);
      std::string newest(4, '\0');
      // Rounds down to whole samples of 4 bytes, as the file may end in the middle of one: of 4099
      // bytes it reads those from 4092 on. With an empty file the seek fails, then so does the
      // read, and the next try follows.
      recording.seekg(recording.tellg() / 4 * 4 - 4);
      if (recording.read(newest.data(), 4) && level(LeftSide(newest)[0])) return;
    }
    ADD_FAILURE() << "it was never heard";
  }

 private:
  static std::vector<int> LeftSide(const std::string& bytes) {
    std::vector<int> levels;
    for (std::size_t at = 0; at + 3 < bytes.size(); at += 4) {
      // Each 4 bytes hold a left and a right value of 16 bits. The low byte must be unsigned, or
      // its sign would spread over the high byte; 0x40 and 0x1F give 64 + 31 * 256 = 8000.
      levels.push_back(static_cast<std::int16_t>(static_cast<unsigned char>(bytes[at]) | bytes[at + 1] << 8));
    }
    return levels;
  }

  const Path _heard = Folder / "heard.raw";  // SDL writes there what a device would play
};

TEST_F(SpeakerTest, WhatPlaysIsHeardAsLoudAsTheMixerSays) {
  Sounds::Get().Play("rain", 1, 1.5f);
  AwaitHeard([](int level) { return level != 0; });
  // The clip swings between -8000 and 8000, and a gain of 0.1 leaves 800. The accepted range is
  // 700 to 1100.
  EXPECT_NEAR(std::ranges::max(Heard()), 900, 200) << "20 dB below the clip";
}

TEST_F(SpeakerTest, WhatBeginsWhileTheGameIsAwayIsHeardOnReturn) {
  Loop->Paused.Raise(true);  // the frame in which the window goes still runs
  Sounds::Get().Play("rain");
  Frames();
  // Gives the speaker real time to write something, if it still did; all of it must be silence.
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  const std::vector<int> heard = Heard();
  EXPECT_TRUE(std::ranges::all_of(heard, [](int level) { return level == 0; }));
  Loop->Paused.Raise(false);
  AwaitHeard([](int level) { return level != 0; });
}

TEST_F(SpeakerTest, AChangeOfVolumeAndAStopGlideWithoutAClick) {
  const auto sound = Sounds::Get().Play("level");
  // The clip is a constant 8000, heard as 800 at the mixer's gain and as 400 at half volume. With
  // no wave in it, each difference between neighboring samples comes from a change of volume.
  AwaitHeard([](int level) { return level > 700; });
  sound->Volume = 0.5f;
  AwaitHeard([](int level) { return level > 300 && level < 450; });
  sound->Stop();
  AwaitHeard([](int level) { return level == 0; });
  const std::vector<int> heard = Heard();
  int step = 0;
  // Starts after the first sample that is not 0, so the step out of the silence is not measured. A
  // sudden stop from 400 would show as a step of 400, far above the limit.
  for (auto at = std::ranges::find_if(heard, std::identity()) + 1; at != heard.end(); ++at) {
    step = std::max(step, std::abs(*at - at[-1]));
  }
  EXPECT_LT(step, 20);
}

TEST_F(SoundsTest, ASoundServerThatHangsDoesNotKeepTheGameFromEnding) {
  const Path server = Folder / "server";  // takes as much as fits into a pipe
  ASSERT_EQ(::mkfifo(server.c_str(), 0600), 0);
  // The reading end is opened first and without blocking: it does not wait for a writer, and SDL
  // can then open the other end at once.
  const int pipe = ::open(server.c_str(), O_RDONLY | O_NONBLOCK);
  // Once the reading end is closed, a write to the pipe must fail with an error; the signal would
  // end the whole test program.
  std::signal(SIGPIPE, SIG_IGN);
  ::setenv("SDL_AUDIODRIVER", "disk", 1);
  ::setenv("SDL_DISKAUDIOFILE", server.c_str(), 1);
  Sounds::Get().OpenSpeaker();
  // Waits until the pipe is full, so that the next write of the speaker hangs.
  for (int taken = 0; taken < ::fcntl(pipe, F_GETPIPE_SZ); std::this_thread::yield()) ::ioctl(pipe, FIONREAD, &taken);
  // Must return although the speaker is stuck in a write. The pipe is closed only afterwards,
  // which releases that write, and the loop below waits until SDL's audio has really shut down, so
  // that nothing of it reaches into a later test.
  Loop = nullptr;
  ::close(pipe);  // the server is gone
  while (SDL_WasInit(SDL_INIT_AUDIO)) std::this_thread::yield();
  ::unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
}  // namespace Engine
