/*
 * Plays clips on a fixed set of mixer channels and smooths changes of volume. Open starts a task
 * on another thread, and HasOpened has to be polled to collect its result; until it has returned
 * true, Start gives kNone. Start reserves a channel through its Taken flag, which Stop and LetGo
 * clear. Volume is atomic because the audio thread reads it in Glide, which moves Heard towards
 * it.
 */
#include "engine/sound/speaker.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <thread>

#include "engine/object/console.h"

namespace Engine {

namespace {
constexpr int kChannels = 32;
constexpr int kBuffer = 512;             // samples: 12 ms
constexpr float kGlide = 1.0f / 200;     // share of a change of volume that each sample makes; at once, it would click
constexpr int kMillisecondsToStop = 60;  // by then nothing is heard
}  // namespace

Speaker::Speaker() : _channels(kChannels) {}

// Moving the vector keeps its elements at their addresses, which the registered effects still
// point to. If the wait below runs out, the thread goes on alone and the Speaker can be destroyed
// without it.
Speaker::~Speaker() {
  if (!_open && !_opening.valid()) return;
  std::promise<void> closing;
  const std::future<void> closed = closing.get_future();
  // The thread owns what the device uses, for as long as that takes.
  std::thread([isOpen = _open, opening = std::move(_opening), channels = std::move(_channels),
               closing = std::move(closing)]() mutable {
    // An opening still under way is waited for first, since only its result tells whether there is
    // a device to close.
    if (opening.valid()) isOpen = opening.get();
    if (isOpen) {
      Mix_HaltChannel(-1);
      for (const Channel& channel : channels) Mix_FreeChunk(channel.Chunk);
      Mix_CloseAudio();
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    SDL_TLSCleanup();  // SDL only cleans up after threads of its own
    // The future becomes ready only once the thread has ended and its thread-local objects are
    // destroyed.
    closing.set_value_at_thread_exit();
  }).detach();
  closed.wait_for(std::chrono::seconds(3));
}

void Speaker::Open() {
  if (_open || _opening.valid()) return;
  // A future from std::async blocks in its destructor until the task is done, so the Speaker's
  // destructor moves it into the closing thread.
  _opening = std::async(std::launch::async, [] {
    bool isOpen = false;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
      isOpen = Mix_OpenAudioDevice(SoundClip::kRate, AUDIO_S16SYS, 2, kBuffer, nullptr, 0) == 0;
      if (!isOpen) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    if (!isOpen) Console::Warning(Format("The game is silent: {0}", SDL_GetError()));
    SDL_TLSCleanup();
    return isOpen;
  });
}

bool Speaker::HasOpened() {
  // Waiting for zero seconds only polls. The get below empties the future, so the next call
  // returns false here, and after a failure Open can be tried again.
  if (!_opening.valid() || _opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
  _open = _opening.get();
  if (_open) Mix_AllocateChannels(kChannels);
  return _open;
}

void Speaker::SetPaused(bool paused) {
  _paused = paused;
  if (_open) paused ? Mix_Pause(-1) : Mix_Resume(-1);
}

// The clip must not be null, as its samples are read at once.
int Speaker::Start(std::shared_ptr<const SoundClip> clip, float volume, bool loop) {
  if (!_open) return kNone;
  for (int index = 0; index < kChannels; ++index) {
    Channel& channel = _channels[static_cast<std::size_t>(index)];
    // A channel that was let go may still be playing its sound, so a cleared Taken is not enough
    // to reuse it.
    if (channel.Taken || Mix_Playing(index)) continue;
    // The chunk of the previous sound is freed only here, before its clip is released.
    Mix_FreeChunk(channel.Chunk);
    channel.Clip = std::move(clip);
    const auto bytes = std::as_bytes(channel.Clip->Samples());
    auto* begin = reinterpret_cast<std::uint8_t*>(const_cast<std::byte*>(bytes.data()));  // it is only read
    // The chunk points into the clip's samples without copying them, so the channel has to hold
    // the clip for as long as the chunk is in use.
    channel.Chunk = Mix_QuickLoad_RAW(begin, static_cast<std::uint32_t>(bytes.size()));
    channel.Taken = true;
    SetVolume(index, volume);
    // Starting at the goal lets the sound begin at its full volume instead of gliding there. It is
    // set before the effect is registered, because Glide then changes it in the audio thread.
    channel.Heard = channel.Volume;
    Mix_RegisterEffect(index, &Speaker::Glide, nullptr, &channel);  // it goes when the channel ends
    Mix_PlayChannel(index, channel.Chunk, loop ? -1 : 0);
    return index;
  }
  return kNone;
}

void Speaker::SetVolume(int channel, float volume) {
  if (channel != kNone) _channels[static_cast<std::size_t>(channel)].Volume = std::clamp(volume, 0.0f, 1.0f);
}

void Speaker::Glide(int, void* samples, int bytes, void* channel) {
  float& heard = static_cast<Channel*>(channel)->Heard;
  const float goal = static_cast<Channel*>(channel)->Volume;
  auto* sample = static_cast<std::int16_t*>(samples);
  // The samples are 16-bit stereo pairs: bytes / 2 counts single values, and each step of 2 moves
  // on by one pair.
  for (const auto* end = sample + bytes / 2; sample < end; sample += 2) {
    // Each pair closes 1/200 of the gap, so about 37% of it is left after 200 pairs and less than
    // 1% after 1000. The gap would never quite close, hence the jump to the goal at the end.
    heard = std::abs(goal - heard) < 1e-5f ? goal : heard + (goal - heard) * kGlide;
    for (const int side : {0, 1}) sample[side] = static_cast<std::int16_t>(std::lrint(sample[side] * heard));
  }
}

// The glide to silence runs while the mixer counts down to the end of the channel. The index must
// not be used afterwards, since Start may give it to another sound once this one has ended.
void Speaker::Stop(int channel) {
  if (channel == kNone) return;
  SetVolume(channel, 0);
  Mix_ExpireChannel(channel, kMillisecondsToStop);
  LetGo(channel);
}

void Speaker::LetGo(int channel) {
  if (channel != kNone) _channels[static_cast<std::size_t>(channel)].Taken = false;
}

}  // namespace Engine
