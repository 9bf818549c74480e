#include "engine/sound/speaker.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <cmath>

#include "engine/object/console.h"

namespace Engine {

namespace {
constexpr int kBuffer = 1024;  // samples: 23 ms
constexpr int kStopFade = 60;  // milliseconds; a few buffers, since the fade steps once per buffer
}  // namespace

Speaker::~Speaker() {
  if (!_open) return;
  Mix_HaltChannel(-1);
  for (const Channel& channel : _channels) Mix_FreeChunk(channel.Chunk);
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Speaker::Open() {
  if (_open) return false;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    _open = Mix_OpenAudioDevice(SoundClip::kRate, AUDIO_S16SYS, 2, kBuffer, nullptr, 0) == 0;
    if (!_open) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  if (_open) {
    Mix_AllocateChannels(static_cast<int>(_channels.size()));
  } else {
    Console::Warning(Format("The game is silent: {0}", SDL_GetError()));
  }
  return _open;
}

void Speaker::SetPaused(bool paused) {
  if (_open) paused ? Mix_Pause(-1) : Mix_Resume(-1);
}

int Speaker::Start(std::shared_ptr<const SoundClip> clip, float volume, bool loop) {
  if (!_open) return kNone;
  for (int index = 0; index < static_cast<int>(_channels.size()); ++index) {
    Channel& channel = _channels[static_cast<std::size_t>(index)];
    if (channel.Taken || Mix_Playing(index)) continue;
    Mix_FreeChunk(channel.Chunk);
    channel.Clip = std::move(clip);
    const auto bytes = std::as_bytes(channel.Clip->Samples());
    auto* begin = reinterpret_cast<std::uint8_t*>(const_cast<std::byte*>(bytes.data()));  // it is only read
    channel.Chunk = Mix_QuickLoad_RAW(begin, static_cast<std::uint32_t>(bytes.size()));
    channel.Taken = true;
    SetVolume(index, volume);
    Mix_PlayChannel(index, channel.Chunk, loop ? -1 : 0);
    return index;
  }
  return kNone;
}

void Speaker::SetVolume(int channel, float volume) {
  if (channel != kNone)
    Mix_Volume(channel, static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME)));
}

void Speaker::Stop(int channel) {
  if (channel == kNone) return;
  Mix_FadeOutChannel(channel, kStopFade);
  LetGo(channel);
}

void Speaker::LetGo(int channel) {
  if (channel != kNone) _channels[static_cast<std::size_t>(channel)].Taken = false;
}

}  // namespace Engine
