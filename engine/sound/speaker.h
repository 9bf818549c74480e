#pragma once

#include <atomic>
#include <future>
#include <memory>
#include <vector>

#include "engine/sound/sound_clip.h"

struct Mix_Chunk;

namespace Engine {

/// The audio output device. While it is closed, calls do nothing.
class Speaker {
 public:
  static constexpr int kNone = -1;

  Speaker();
  Speaker(const Speaker&) = delete;
  /// Closes the device. A sound server that hangs holds this up for some seconds at most.
  ~Speaker();

  /// Opens the device on another thread: a sound server takes a moment, or hangs. A missing device is logged.
  void Open();
  /// True once, when the device has opened.
  bool HasOpened();
  void SetPaused(bool paused);
  bool IsPaused() const { return _paused; }

  /// Returns a channel, reserved until LetGo or Stop; kNone if all are busy.
  int Start(std::shared_ptr<const SoundClip> clip, float volume, bool loop);
  void SetVolume(int channel, float volume);
  void Stop(int channel);   // within a few milliseconds, without a click
  void LetGo(int channel);  // releases the channel; its sound plays to the end

 private:
  struct Channel {
    std::shared_ptr<const SoundClip> Clip;
    Mix_Chunk* Chunk = nullptr;
    bool Taken = false;
    std::atomic<float> Volume = 1;
    float Heard = 1;  // glides towards Volume, in the audio thread
  };
  static void Glide(int index, void* samples, int bytes, void* channel);

  std::vector<Channel> _channels;
  std::future<bool> _opening;
  bool _open = false;
  bool _paused = false;
};

}  // namespace Engine
