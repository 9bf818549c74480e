#include "engine/sound/sound_clip.h"

#include <SDL2/SDL_audio.h>
#include <SDL2/SDL_error.h>
#include <SDL2/SDL_hints.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/files/resources.h"
#include "engine/object/console.h"

namespace Engine {

namespace {

std::vector<std::int16_t> ReadWave(const Path& file) {
  SDL_SetHint(SDL_HINT_WAVE_TRUNCATION, "strict");  // half a file is no sound
  SDL_AudioSpec form{};
  std::uint8_t* read = nullptr;
  std::uint32_t size = 0;
  if (!SDL_LoadWAV(file.c_str(), &form, &read, &size)) throw std::runtime_error(SDL_GetError());
  const std::unique_ptr<std::uint8_t, decltype(&SDL_FreeWAV)> data(read, &SDL_FreeWAV);
  if (size == 0) throw std::runtime_error("the sound is empty");

  SDL_AudioCVT change{};
  const int needed =
      SDL_BuildAudioCVT(&change, form.format, form.channels, form.freq, AUDIO_S16SYS, 2, SoundClip::kRate);
  std::vector<std::int16_t> samples(
      (static_cast<std::size_t>(size) * static_cast<std::size_t>(std::max(change.len_mult, 1)) + 1) / 2);
  std::memcpy(samples.data(), data.get(), size);
  if (needed) {
    change.buf = reinterpret_cast<std::uint8_t*>(samples.data());
    change.len = static_cast<int>(size);
    if (needed < 0 || SDL_ConvertAudio(&change) != 0) throw std::runtime_error(SDL_GetError());
    size = static_cast<std::uint32_t>(change.len_cvt);
  }
  samples.resize(size / 4 * 2);
  return samples;
}

}  // namespace

void SoundClip::Describe(TypeBuilder<SoundClip>& type) {
  type.Base<Asset>();
}

void SoundClip::AddReader() {
  Resources::Get().AddReader(Type::Of<SoundClip>(), "sounds/", {".wav"},
                             [](const Type&, const Path& file, const std::string& path) {
                               auto clip = std::make_shared<SoundClip>();
                               clip->Name = path;
                               try {
                                 clip->Samples = ReadWave(file);
                               } catch (const std::exception& error) {
                                 Console::Error(file.string() + ": " + error.what());
                                 clip = nullptr;
                               }
                               return clip;
                             });
}

std::shared_ptr<SoundClip> SoundClip::Pitched(float factor) const {
  auto clip = std::make_shared<SoundClip>();
  const std::size_t last = Samples.size() / 2 - 1;
  clip->Name = Name;
  clip->Samples.resize(static_cast<std::size_t>(static_cast<double>(last) / factor + 1) * 2);
  for (std::size_t at = 0; at < clip->Samples.size(); at += 2) {
    const double place = static_cast<double>(at / 2) * factor;
    const std::size_t before = std::min(static_cast<std::size_t>(place), last), after = std::min(before + 1, last);
    const double share = place - static_cast<double>(before);
    for (std::size_t side : {0, 1}) {
      const double level = Samples[before * 2 + side] * (1 - share) + Samples[after * 2 + side] * share;
      clip->Samples[at + side] = static_cast<std::int16_t>(std::lround(level));
    }
  }
  return clip;
}

}  // namespace Engine
