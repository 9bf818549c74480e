/*
 * Looks up volumes in decibels, preferring the program's override to the designer's value, which
 * stays untouched underneath.
 */
#include "engine/sound/audio_mixer.h"

#include <cmath>

#include "engine/object/console.h"

namespace Engine {

void AudioMixer::Describe(TypeBuilder<AudioMixer>& type) {
  type.Base<Asset>().Field("volumes", &AudioMixer::_volumes);
}

float AudioMixer::Volume(std::string_view name) const {
  if (const float* override = _overrides.Find(name)) return *override;
  const float* volume = _volumes.Find(name);
  return volume ? *volume : 0;
}

void AudioMixer::SetVolume(std::string_view name, float decibels) {
  if (Has(name)) {
    _overrides[name] = decibels;
  } else {
    Console::ErrorOnce(Format("The mixer {0} has no volume \"{1}\"", Name, name));
  }
}

void AudioMixer::ClearVolume(std::string_view name) {
  _overrides.erase(name);
}

float AudioMixer::Gain(std::string_view name) const {
  const float decibels = Volume(name);
  // -6 dB gives 10^(-0.3), about 0.5. An unknown name counts as 0 dB and so gives 1: full volume,
  // not silence.
  return decibels > kSilence ? std::pow(10.0f, decibels / 20) : 0;
}

}  // namespace Engine
