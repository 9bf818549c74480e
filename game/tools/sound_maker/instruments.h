#pragma once

#include <vector>

#include "engine/math/random.h"
#include "game/tools/sound_maker/wave.h"

namespace Zelkin {

/// One of the pure tones that make up the sound of a struck thing.
struct Partial {
  double Ratio;  // to the note
  double Level;
  double Seconds;  // until it has died away, at the note A4; lower notes ring longer
};
struct Instrument {
  std::vector<Partial> Partials;
  double Attack;  // seconds
};

extern const Instrument kWood;     // a tap on a small block
extern const Instrument kKalimba;  // a plucked tongue, round and warm
extern const Instrument kMarimba;
extern const Instrument kBell;   // soft, like a celesta
extern const Instrument kChime;  // rings long
extern const Instrument kPiano;  // with felt on its strings

/// Notes are counted in half tones from D4; everything sounds in D major, music included.
double Frequency(double note);
/// The five tones of D major that sound well together in any order; step 0 is D4, 5 is D5.
int Pentatonic(int step);

Samples Strike(const Instrument& instrument, double note);
/// A held tone that swells and ebbs.
Samples Hold(double note, double seconds, double attack, double release);
/// A drop or a bubble: a pure tone that slides from one note to another as it dies away.
Samples Slide(double fromNote, double toNote, double seconds);
/// Air: noise around a frequency that slides, swelling up to its highest point at `top` of its length and ebbing after.
Samples Breath(double fromHertz, double toHertz, double seconds, double top, double sharpness, Engine::Random& random);

}  // namespace Zelkin
