#pragma once

#include <memory>
#include <string>

#include "engine/sound/sound_bank.h"
#include "engine/sound/speaker.h"

namespace Engine {

/// A sound being played. Refs to it become null when it ends.
class PlayingSound : public Object {
 public:
  PlayingSound(std::string name, std::shared_ptr<const SoundClip> clip, float delay);

  const std::string Name;
  float Volume = 1;
  bool Loop = false;

  /// Ends it, at once or fading away.
  void Stop(float fadeSeconds = 0);
  void FadeIn(float seconds);
  double Seconds() const { return _clip->Seconds(); }
  /// Seconds until its end, if it does not loop.
  double Remaining() const;

 private:
  friend class Sounds;
  void Begin(double at);
  /// Updates the speaker; false once the sound has ended.
  bool Advance(Speaker& speaker, bool muted);

  std::shared_ptr<const SoundClip> _clip;
  double _beginsAt = 0;
  bool _begun = false;
  int _channel = Speaker::kNone;
  const SoundBank* _bank = nullptr;
  float _fade = 1, _fadeSpeed = 0;  // speed: per second
};

}  // namespace Engine
