/*
 * Plays two looping pieces of music from short scores. A Song holds one chord per bar, a pattern
 * for breaking the chords and a melody; Perform turns it into a Wave with bass, held chords,
 * broken piano chords and the melody, and adds the reverb last. Timing, loudness and left-out
 * notes vary by chance, but from the seed of the song, so a song comes out the same each time. Any
 * added or moved draw from that generator changes all that follows it.
 */
#include <array>

#include "game/tools/sound_maker/instruments.h"
#include "game/tools/sound_maker/sound.h"

namespace Zelkin {

namespace {

// At 72 beats a minute a beat lasts 0.833 seconds and a bar of four 3.333.
constexpr double kBeat = 60.0 / 72, kBar = 4 * kBeat;
constexpr double kMusic = -23;  // well below everything that answers the player

struct Chord {
  int Bass;
  std::array<int, 4> Tones;  // from low to high
};
constexpr Chord kD{-24, {-5, 0, 4, 7}}, kDOverF{-20, {-5, 0, 2, 7}}, kBm{-15, {-3, 0, 4, 7}}, kG{-19, {-7, -3, 0, 4}},
    kAsus{-17, {-5, 0, 2, 5}}, kA{-17, {-5, -1, 2, 7}}, kEm{-22, {-7, -3, 0, 2}}, kFm{-20, {-5, -1, 2, 4}};

struct Tone {
  int Bar;
  double Beat;
  int Note;
};

// Eight half beats fill exactly one bar, so the pattern starts anew with each chord. `Voice` is a
// reference: the instrument must outlive the song, as the global ones do.
struct Song {
  std::vector<Chord> Bars;
  std::array<int, 8> Pattern;  // which tone of the chord each half beat strikes; -1 rests
  std::vector<Tone> Melody;
  const Instrument& Voice;
  std::uint32_t Seed;
};

/// Everything is laid round the loop, so the last notes ring on under the first.
Wave Perform(const Song& song) {
  Engine::Random random(song.Seed);
  // The length is a whole number of bars, so the loop closes on the beat; 24 bars make 80 seconds.
  Wave wave(static_cast<double>(song.Bars.size()) * kBar);
  // Up to 12 ms late and never early, so no note can begin before time 0.
  const auto hand = [&] { return 0.012 * random.Share(); };  // nobody plays like a clock
  for (std::size_t bar = 0; bar < song.Bars.size(); ++bar) {
    const Chord& chord = song.Bars[bar];
    const double begin = static_cast<double>(bar) * kBar;
    wave.Add(begin + hand(), Strike(kPiano, chord.Bass), 0.17);
    wave.Add(begin + hand(), Strike(kPiano, chord.Bass + 12), 0.13);
    for (std::size_t tone = 0; tone < chord.Tones.size(); ++tone) {
      const double side = tone % 2 ? 0.6 : -0.6;
      // The chord is held through its bar and fades for 1.9 seconds into the next, while that one
      // swells up in 1.3. This hides the seam between them.
      wave.Add(begin, Hold(chord.Tones[tone], kBar, 1.3, 1.9), 0.05, side);
    }
    for (std::size_t half = 0; half < song.Pattern.size(); ++half) {
      const int which = song.Pattern[half];
      // The first stroke of a bar is never dropped by chance, which keeps the chord change clear.
      // Rests skip the draw altogether.
      if (which < 0 || (half && random.Share() < 0.18)) continue;  // it breathes
      // Half beats 0 and 4, the first and third beat, are stronger; each level then varies by up
      // to a fifth.
      const double level = (half % 4 ? 0.13 : 0.18) * (0.8 + 0.4 * random.Share());
      const int note = chord.Tones[static_cast<std::size_t>(which)];
      wave.Add(begin + static_cast<double>(half) * kBeat / 2 + hand(), Strike(kPiano, note), level, note / 25.0);
    }
  }
  for (const Tone& tone : song.Melody) {
    // The time is drawn in a statement of its own, before the level, which fixes the order of the
    // two draws.
    const double at = tone.Bar * kBar + tone.Beat * kBeat + hand();
    wave.Add(at, Strike(song.Voice, tone.Note), 0.26 * (0.85 + 0.3 * random.Share()), 0.15);
  }
  wave.Reverb(2.4, 0.11);
  return wave;
}

// The melody rests in bars 15 and 23, which leaves room before the last part and before the loop
// starts again.
Wave Meadow() {
  return Perform(
      {{kD, kBm,     kG,  kAsus, kD,  kFm,   kG,  kA,  //
        kG, kDOverF, kEm, kAsus, kG,  kBm,   kEm, kA,  //
        kD, kBm,     kG,  kAsus, kEm, kAsus, kD,  kG},
       {0, 2, 1, 3, 2, 1, 3, 1},
       {{0, 1, 7},    {0, 2, 12},  {0, 3, 14},  {1, 0, 16},    {2, 1, 14},    {2, 2, 12},   {2, 3, 9},   {3, 0, 14},
        {4, 1, 7},    {4, 2, 12},  {4, 3, 14},  {5, 0, 16},    {6, 1, 14},    {6, 2.5, 12}, {7, 0, 14},  {8, 0.5, 9},
        {8, 1.5, 12}, {8, 3, 14},  {9, 0, 16},  {9, 2, 12},    {10, 1, 14},   {10, 2, 12},  {10, 3, 9},  {11, 0, 7},
        {12, 2, 19},  {13, 0, 16}, {14, 1, 14}, {14, 2.5, 12}, {16, 1, 7},    {16, 2, 12},  {16, 3, 14}, {17, 0, 16},
        {18, 1, 12},  {18, 2, 14}, {18, 3, 16}, {19, 0, 14},   {20, 0.5, 12}, {20, 2, 9},   {21, 0, 7},  {22, 0, 12}},
       kKalimba,
       21});
}

// The two rests in the pattern make it sparser than Meadow, and bars 0, 7, 11, 16 and 23 have no
// melody.
Wave Brook() {
  return Perform(
      {{kG,  kDOverF, kEm, kD,    kG,  kDOverF, kAsus, kA,     //
        kBm, kG,      kD,  kAsus, kBm, kG,      kEm,   kAsus,  //
        kG,  kDOverF, kEm, kD,    kG,  kAsus,   kD,    kD},
       {1, -1, 3, 2, -1, 1, 2, 3},
       {{1, 0, 19},  {1, 1.5, 16}, {1, 2.5, 14}, {2, 0, 12},  {3, 2, 7},   {3, 3, 9},   {4, 0, 12},    {5, 0, 14},
        {5, 2, 16},  {6, 0, 14},   {8, 1, 16},   {8, 2, 14},  {9, 0, 12},  {9, 2, 9},   {10, 0, 7},    {12, 1, 16},
        {12, 2, 19}, {13, 0, 21},  {13, 2, 19},  {14, 0, 14}, {15, 1, 12}, {17, 0, 19}, {17, 1.5, 16}, {17, 2.5, 14},
        {18, 0, 12}, {19, 2, 9},   {20, 0, 12},  {21, 0, 14}, {22, 0, 12}},
       kBell,
       22});
}

}  // namespace

std::vector<Sound> Songs() {
  return {{"meadow", kMusic, Meadow()}, {"brook", kMusic, Brook()}};
}

}  // namespace Zelkin
