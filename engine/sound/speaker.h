#pragma once

#include <array>
#include <memory>

#include "engine/sound/sound_clip.h"

struct Mix_Chunk;

namespace Engine {

/// The device that sounds come out of. A closed one takes every call and does nothing.
class Speaker {
 public:
  static constexpr int kNone = -1;

  Speaker() = default;
  Speaker(const Speaker&) = delete;
  ~Speaker();

  /// True when this call opened it. Without a device a line in the log says so.
  bool Open();
  void SetPaused(bool paused);

  /// The channel that the clip plays on until it is let go or stopped; none when all are busy.
  int Start(std::shared_ptr<const SoundClip> clip, float volume, bool loop);
  void SetVolume(int channel, float volume);
  void Stop(int channel);   // within a few milliseconds, without a click
  void LetGo(int channel);  // whatever still sounds there plays to its end

 private:
  struct Channel {
    std::shared_ptr<const SoundClip> Clip;
    Mix_Chunk* Chunk = nullptr;
    bool Taken = false;
  };
  std::array<Channel, 32> _channels;
  bool _open = false;
};

}  // namespace Engine
