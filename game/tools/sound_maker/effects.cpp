/*
 * Builds the short sounds of the game from struck tones, slides and filtered noise. Effects calls
 * one recipe per sound; a recipe lays its layers into a Wave at given seconds, mostly through Play
 * and Run, and many finish with InRoom for the reverb. Each result goes into a Sound with its name
 * and the loudness it is to be brought to later, so levels within a recipe matter only relative to
 * each other. Noise comes from generators with fixed seeds, which makes every run give the same
 * sounds.
 */
#include <initializer_list>

#include "game/tools/sound_maker/instruments.h"
#include "game/tools/sound_maker/sound.h"

namespace Zelkin {

namespace {

// What comes often is quiet, what rewards may be heard
constexpr double kTouch = -26, kLetter = -22, kNote = -21, kFanfare = -16;

// `At` is in seconds from the start of the wave and `Tone` in half tones from D4. `Level` is
// multiplied by the level given to Play.
struct Note {
  double At;
  int Tone;
  double Level = 1;
};

void Play(Wave& wave, const Instrument& instrument, std::initializer_list<Note> notes, double level = 1) {
  for (const Note& note : notes)
    wave.Add(note.At, Strike(instrument, note.Tone), note.Level * level, (note.Tone - 12) / 60.0);
}

/// Steps of the pentatonic scale one after the other, wandering from left to right as they rise.
void Run(Wave& wave, const Instrument& instrument, double at, int from, int to, double apart, double level = 1) {
  // Both ends are played, and the direction follows from their order. With `from` equal to `to`
  // the loop runs once, for a single stroke.
  const int direction = from < to ? 1 : -1;
  for (int step = from; step != to + direction; step += direction, at += apart) {
    wave.Add(at, Strike(instrument, Pentatonic(step)), level, (step - 7) / 20.0);
  }
}

// Reverb works on what the wave already holds, so this comes after the layers that should sound in
// the room.
Wave InRoom(Wave wave, double seconds = 1.1, double level = 0.07) {
  wave.Reverb(seconds, level);
  return wave;
}

/// Not a tone of the scale: what rings in a tap lies beside its note.
Wave Tap(double note) {
  // `note` is a double so that variants can differ by less than a half tone, as 7, 7.3 and 6.7 do
  // for the three light taps.
  Wave wave;
  wave.Add(0, Strike(kWood, note), 1, (note - 12) / 60);
  wave.Add(0, Slide(note - 10, note - 17, 0.07), 0.6);
  return wave;
}

/// Two dry strokes, an octave apart.
Wave Tick(int note) {
  Wave wave;
  Play(wave, kWood, {{0, note}, {0, note - 12, 0.5}});
  return wave;
}

// A `to` above `from` gives a rising bubble, one below it a falling drop.
Wave Drop(int from, int to, double seconds = 0.12) {
  Wave wave;
  wave.Add(0, Slide(from, to, seconds));
  return wave;
}

// The wood at a quarter of the level gives the soft kalimba tone a clear start. Steps 0 to 7 run
// from tone 0 to tone 16.
Wave Letter(int step) {
  Wave wave;
  Play(wave, kKalimba, {{0, Pentatonic(step)}});
  Play(wave, kWood, {{0, Pentatonic(step), 0.25}});
  return InRoom(std::move(wave), 0.9, 0.05);
}

/// Air that is pushed aside, with a hint of a tone in it.
Wave Whoosh(double fromHertz, double toHertz, double seconds, int fromNote, int toNote) {
  Engine::Random random(1);
  Wave wave;
  // Both sides draw from the same generator one after the other, so they get different noise and
  // the air sounds wide. A generator for each side with the same seed would make them equal.
  for (const double side : {-0.5, 0.5}) wave.Add(0, Breath(fromHertz, toHertz, seconds, 0.5, 0.9, random), 1, side);
  // The tone starts at 30% of the length and lasts 60% of it, so it is gone before the air is.
  wave.Add(seconds * 0.3, Slide(fromNote, toNote, seconds * 0.6), 0.12);
  return wave;
}

/// Something small on its way, and the tones it leaves behind.
Wave Travel(double seconds, int tones) {
  Engine::Random random(2);
  Wave wave;
  wave.Add(0, Breath(350, 1200, seconds, 0.7, 0.8, random), 0.5);
  // Steps 5 to 4 + `tones` are exactly `tones` strokes, so there must be at least one. For 0.6
  // seconds and 5 tones they begin at 0.06 and follow every 0.096 seconds, the last at 0.444,
  // while the air still moves.
  Run(wave, kBell, seconds * 0.1, 5, 4 + tones, seconds * 0.8 / tones, 0.14);
  return InRoom(std::move(wave));
}

Wave Coin(int tone) {
  Wave wave;
  // The second tone lies five half tones above the first and comes 55 ms later; the bell rings
  // only with that one.
  Play(wave, kMarimba, {{0, tone}, {0.055, tone + 5, 0.9}});
  Play(wave, kBell, {{0.055, tone + 5, 0.25}});
  return InRoom(std::move(wave), 0.7, 0.05);
}

Wave Coins(int count) {
  Wave wave;
  for (int coin = 0; coin < count; ++coin) {
    // The product is taken before the remainder, so the steps go 8, 11, 9, 12, 10 and then repeat.
    // As 3 and 5 share no factor, all five are used before one returns.
    const int tone = Pentatonic(8 + coin * 3 % 5);
    Play(wave, kMarimba, {{coin * 0.07, tone}, {coin * 0.07 + 0.03, tone + 5, 0.6}});
  }
  return InRoom(std::move(wave), 0.9, 0.06);
}

/// Tiles that come one after another, or leave.
Wave Cascade(int from, int to) {
  Wave wave;
  Run(wave, kMarimba, 0, from, to, 0.042, 0.6);
  // The wood starts 0.02 seconds late, about half of the 0.042 between strokes, so it falls
  // between the marimba tones.
  Run(wave, kWood, 0.02, from, to, 0.042, 0.4);
  return InRoom(std::move(wave), 0.9, 0.06);
}

/// The tones of a chord one by one, then its highest with a bell: the higher the rank, the more there are.
Wave Rise(std::initializer_list<int> chord, double apart) {
  Wave wave;
  double at = 0;
  for (const int tone : chord) {
    Play(wave, kKalimba, {{at, tone}, {at, tone - 12, 0.35}});
    at += apart;
  }
  // The chord must not be empty, and its tones must go from low to high for the last to be the
  // highest.
  const int top = *(chord.end() - 1);
  // After the loop `at` is one step past the last tone, hence the subtraction. For 12, 16, 19 at
  // 0.075 apart, the bell joins tone 19 at 0.15 and answers an octave higher at 0.225.
  Play(wave, kBell, {{at - apart, top, 0.5}, {at, top + 12, 0.16}});
  return InRoom(std::move(wave), 1.4, 0.09);
}

Wave Combo(int rank) {
  Wave wave;
  // Three tones, and one more for every three ranks: rank 2 plays steps 3 to 5, rank 3 plays steps
  // 4 to 7.
  Run(wave, kKalimba, 0, rank + 1, rank + 3 + rank / 3, 0.065);
  // This is the moment of the last tone of the run. For rank 3 it is 0.13 + 0.065 = 0.195, the
  // fourth stroke.
  Play(wave, kBell, {{0.13 + 0.065 * (rank / 3), Pentatonic(rank + 3 + rank / 3), 0.4}});
  return InRoom(std::move(wave), 1.1, 0.07);
}

/// A chord that opens under a melody.
Wave Fanfare(std::initializer_list<Note> melody, std::initializer_list<int> chord, double chordAt) {
  Wave wave;
  Play(wave, kKalimba, melody);
  Play(wave, kBell, melody, 0.35);
  for (const int tone : chord) {
    // The held tone carries the chord and the piano stroke below marks its start. Tones are spread
    // wider than in Play: -12 lies at -0.6 and 7 at 0.35.
    wave.Add(chordAt, Hold(tone, 0.7, 0.12, 1.3), 0.16, tone / 20.0);
    Play(wave, kPiano, {{chordAt, tone, 0.3}});
  }
  return InRoom(std::move(wave), 1.8, 0.1);
}

/// Muffled, and soon over.
Wave Murmur(std::initializer_list<Note> notes) {
  Wave wave;
  Play(wave, kMarimba, notes);
  Play(wave, kWood, notes, 0.4);
  return InRoom(std::move(wave), 0.5, 0.04);
}

// Same build as Murmur, but with piano in place of wood and a longer room, so the tones ring on.
Wave Farewell(std::initializer_list<Note> melody) {
  Wave wave;
  Play(wave, kMarimba, melody);
  Play(wave, kPiano, melody, 0.3);
  return InRoom(std::move(wave), 1.2, 0.08);
}

Wave Glitter(const Instrument& instrument, std::initializer_list<Note> notes) {
  Wave wave;
  Play(wave, instrument, notes);
  return InRoom(std::move(wave), 1.8, 0.12);
}

Wave Burst(int tone) {
  Engine::Random random(4);
  Wave wave;
  wave.Add(0, Slide(tone, tone - 20, 0.35));
  // The noise peaks at 6% of its length, 0.036 seconds in, which makes it a bang and not a breath.
  // Its band sinks from 700 to 160 Hz along with the tone.
  wave.Add(0, Breath(700, 160, 0.6, 0.06, 0.7, random), 0.9);
  return InRoom(std::move(wave), 1.0, 0.08);
}

/// One sound after another.
Wave Then(Wave first, double at, const Wave& second) {
  // Each part keeps the reverb it was made with; none is added over the two together.
  first.Add(at, second);
  return first;
}

}  // namespace

std::vector<Sound> Effects() {
  // Names become file names, so they must be unique, also among the songs written to the same
  // folder. A `kTouch - 2` or `kNote - 1` sets one sound a little below its group.
  std::vector<Sound> effects = {
      {"tap_1", kTouch, Tap(7)},
      {"tap_2", kTouch, Tap(7.3)},
      {"tap_3", kTouch, Tap(6.7)},
      {"tap_deep_1", kTouch, Tap(0)},
      {"tap_deep_2", kTouch, Tap(-0.3)},
      {"tick", kTouch - 2, Tick(14)},
      {"clock", kNote, Then(Tick(12), 0.11, Tick(7))},
      {"bubble_up", kTouch, Drop(2, 12)},

      {"swipe", kTouch, Whoosh(500, 700, 0.2, 4, 7)},
      {"shuffle", kNote, Then(Whoosh(300, 800, 0.3, 0, 7), 0.03, Cascade(3, 7))},
      {"travel", kNote, Travel(0.6, 5)},
      {"burst_small", kNote, Burst(7)},

      {"coin_1", kNote, Coin(16)},
      {"coin_2", kNote, Coin(14)},
      {"coin_3", kNote, Coin(19)},
      {"coins", kNote, Coins(9)},

      {"place", kNote, Then(Tap(4), 0.01, Glitter(kBell, {{0, 16}}))},
      {"unlock", kNote, Then(Tick(9), 0.09, Glitter(kBell, {{0, 12}, {0.06, 19, 0.7}}))},
      {"tiles_out", kNote, Cascade(10, 1)},

      {"positive", kNote, Rise({12, 16, 19}, 0.075)},
      {"neutral", kNote - 1, Murmur({{0, 4}, {0.09, -3, 0.8}})},
      {"wrong", kNote, Murmur({{0, 4}, {0.15, 2, 0.9}})},
      {"bonus_start", kNote, Rise({7, 12, 14, 19}, 0.06)},
      {"bonus_end", kNote, Glitter(kBell, {{0, 19}, {0.08, 24, 0.8}})},
      {"hint", kNote, Glitter(kBell, {{0, 7}, {0.08, 14, 0.8}, {0.16, 19, 0.7}})},
      {"hint_big", kNote, Glitter(kBell, {{0, 4}, {0.07, 7}, {0.14, 14}, {0.21, 16}, {0.28, 19, 0.8}})},

      {"achievement_2", kFanfare, Rise({5, 9, 12, 17}, 0.08)},
      {"achievement_3", kFanfare, Rise({7, 12, 16, 19}, 0.08)},
      {"achievement_4", kFanfare, Rise({4, 7, 12, 16, 19}, 0.075)},
      {"victory", kFanfare,
       Fanfare({{0, 7}, {0.14, 12}, {0.28, 16}, {0.5, 14, 0.8}, {0.64, 19}, {0.95, 24, 0.5}}, {-12, -5, 0, 4, 7},
               0.64)},
      {"win", kFanfare, Fanfare({{0, 12}, {0.12, 14}, {0.24, 19}, {0.5, 16, 0.7}}, {-12, -5, 4, 7}, 0.24)},
      {"prize", kFanfare, Fanfare({{0, 12}, {0.1, 16}, {0.2, 19}}, {-12, -5, 0, 4}, 0.2)},
      {"prize_big", kFanfare,
       Then(Fanfare({{0, 7}, {0.09, 12}, {0.18, 16}, {0.27, 19}, {0.45, 24, 0.7}}, {-12, -5, 4, 7}, 0.27), 0.5,
            Coins(7))},
      {"region", kFanfare, Then(Tick(9), 0.12, Fanfare({{0, 12}, {0.1, 19}, {0.2, 24, 0.6}}, {-12, 0, 7}, 0))},
      {"lost", kNote, Farewell({{0, 9}, {0.2, 7, 0.9}, {0.4, 2, 0.9}, {0.65, -3, 0.8}})},

      {"chain_1", kTouch, Then(Tick(12), 0.03, Coin(12))},
      {"chain_2", kTouch, Then(Tick(14), 0.03, Coin(14))},
      {"chain_3", kTouch, Then(Tick(16), 0.03, Coin(16))},
      {"chimes_1", kNote, Glitter(kChime, {{0, 7}, {0.17, 14, 0.7}, {0.42, 12, 0.6}, {0.8, 19, 0.4}})},
      {"chimes_3", kNote, Glitter(kChime, {{0, 4}, {0.25, 12, 0.7}, {0.39, 19, 0.4}, {0.9, 7, 0.5}})},
  };
  for (int letter = 1; letter <= 8; ++letter) {
    // Names count from 1 but scale steps from 0, so "letter_1" is D4.
    effects.push_back({"letter_" + std::to_string(letter), kLetter, Letter(letter - 1)});
  }
  for (int rank = 1; rank <= 6; ++rank) {
    // Ranks go in as they are, since Combo works out both its first step and its number of tones
    // from them.
    effects.push_back({"combo_" + std::to_string(rank), kNote - 1, Combo(rank)});
  }
  return effects;
}

}  // namespace Zelkin
