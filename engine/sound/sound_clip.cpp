/*
 * Turns WAV files into 16-bit stereo samples at the speaker's rate. Read first tries to map the
 * file, which needs no copy, and otherwise lets SDL decode and convert it. Either way _samples is
 * a shared pointer into memory that it also keeps alive, and _count counts single samples, two per
 * frame. Pitched makes a resampled copy and leaves the original as it is.
 */
#include "engine/sound/sound_clip.h"

#include <SDL2/SDL_audio.h>
#include <SDL2/SDL_error.h>
#include <SDL2/SDL_hints.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

#include "engine/files/mapped_file.h"
#include "engine/files/resources.h"
#include "engine/object/console.h"

namespace Engine {

using namespace std::string_view_literals;

namespace {
// At 44100 * 4 = 176400 bytes per second this is about 760 seconds.
constexpr std::uint32_t kMostBytes = 1 << 27;  // a quarter of an hour of music
}

void SoundClip::Describe(TypeBuilder<SoundClip>& type) {
  type.Base<Asset>();
}

void SoundClip::AddReader() {
  Resources::Get().AddReader(Type::Of<SoundClip>(), "sounds/", {".wav"},
                             [](const Type&, const ContentFile& file, const std::string& path) {
                               auto clip = std::make_shared<SoundClip>();
                               clip->Name = path;
                               try {
                                 clip->Read(file);
                               } catch (const std::exception& error) {
                                 // A bad file is logged and yields null, which Sounds::Play treats
                                 // as a missing sound.
                                 Console::Error(file.Where.string() + ": " + error.what());
                                 clip = nullptr;
                               }
                               return clip;
                             });
}

bool SoundClip::MapFile(const Path& file) {
  constexpr std::size_t kHeader = 44;
  // A 16-byte format chunk: PCM, stereo, 44100 Hz, 16 bits. The samples follow.
  constexpr auto kSpeakersForm = "WAVEfmt \x10\0\0\0\1\0\2\0\x44\xAC\0\0\x10\xB1\2\0\4\0\x10\0data"sv;
  const auto mapped = std::make_shared<MappedFile>(file);
  const std::string_view bytes = mapped->Bytes();
  // The extra 4 bytes demand at least one stereo frame, so a mapped clip is never empty.
  if (std::endian::native != std::endian::little || bytes.size() < kHeader + 4) return false;
  if (!bytes.starts_with("RIFF") || !bytes.substr(8).starts_with(kSpeakersForm)) return false;
  std::uint32_t size = 0;
  std::memcpy(&size, &bytes[kHeader - 4], 4);
  // The samples must fill the rest of the file exactly. A truncated file, or one with further
  // chunks after the samples, is left to SDL.
  if (size != bytes.size() - kHeader || size > kMostBytes) return false;
  // Dividing first drops an incomplete frame: 10 bytes give 2 frames, so 4 samples.
  _count = size / 4 * 2;
  // Shares ownership of the mapping while pointing past its header, so the file stays mapped as
  // long as the samples are in use.
  _samples = {mapped, reinterpret_cast<const std::int16_t*>(&bytes[kHeader])};
  return true;
}

void SoundClip::Read(const ContentFile& file) {
  if (!file.Unpacked && MapFile(file.Where)) return;
  SDL_SetHint(SDL_HINT_WAVE_TRUNCATION, "strict");  // reject truncated files
  SDL_AudioSpec form{};
  std::uint8_t* read = nullptr;
  std::uint32_t size = 0;
  const std::optional<std::string> bytes = file.Read();
  if (!bytes) throw std::runtime_error("it cannot be read");
  // The 1 makes SDL close the stream itself, even on failure.
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size())), 1, &form, &read, &size)) {
    throw std::runtime_error(SDL_GetError());
  }
  std::shared_ptr<std::uint8_t> data(read, &SDL_FreeWAV);

  SDL_AudioCVT change{};
  // 0 means that the format already fits, and a negative result is an error, thrown below before
  // any conversion.
  const int needed = SDL_BuildAudioCVT(&change, form.format, form.channels, form.freq, AUDIO_S16SYS, 2, kRate);
  // A few bytes with a low sample rate can become gigabytes.
  if (size * std::max(change.len_ratio, 1.0) > kMostBytes) throw std::runtime_error("the sound is too long");
  if (needed) {
    // SDL converts in place and needs room for the largest intermediate step, len_mult times the
    // input. The minimum of 1 keeps the copy below within bounds if len_mult was not set.
    const std::shared_ptr<std::uint8_t[]> changed(new std::uint8_t[std::size_t(size) * std::max(change.len_mult, 1)]);
    std::memcpy(changed.get(), data.get(), size);
    change.buf = changed.get();
    change.len = static_cast<int>(size);
    if (needed < 0 || SDL_ConvertAudio(&change) != 0) throw std::runtime_error(SDL_GetError());
    size = static_cast<std::uint32_t>(change.len_cvt);
    // Releases the buffer that SDL loaded; the converted one is now freed with the last pointer to
    // it.
    data = std::shared_ptr<std::uint8_t>(changed, changed.get());
  }
  _count = size / 4 * 2;
  _samples = std::shared_ptr<const std::int16_t>(data, reinterpret_cast<const std::int16_t*>(data.get()));
  // Pitched relies on this: with no frames, its index of the last one would wrap around.
  if (_count == 0) throw std::runtime_error("the sound is empty");
}

std::shared_ptr<SoundClip> SoundClip::Pitched(float factor) const {
  const std::span<const std::int16_t> from = Samples();
  const std::size_t last = from.size() / 2 - 1;
  // Five frames at factor 2 become 4 / 2 + 1 = 3, read at places 0, 2 and 4.
  const auto to =
      std::make_shared<std::vector<std::int16_t>>(static_cast<std::size_t>(static_cast<double>(last) / factor + 1) * 2);
  for (std::size_t at = 0; at < to->size(); at += 2) {
    const double place = static_cast<double>(at / 2) * factor;
    // Both are held at the last frame, which has no successor to blend with.
    const std::size_t before = std::min(static_cast<std::size_t>(place), last), after = std::min(before + 1, last);
    const double share = place - static_cast<double>(before);
    for (const std::size_t side : {0, 1}) {
      // Place 1.5 takes half of frame 1 and half of frame 2, separately for left and right.
      const double level = from[before * 2 + side] * (1 - share) + from[after * 2 + side] * share;
      (*to)[at + side] = static_cast<std::int16_t>(std::lround(level));
    }
  }
  auto clip = std::make_shared<SoundClip>();
  clip->Name = Name;
  clip->_count = to->size();
  clip->_samples = std::shared_ptr<const std::int16_t>(to, to->data());
  return clip;
}

}  // namespace Engine
