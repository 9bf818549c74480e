/*
 * Runs one sound by the unscaled clock and steers its channel of the speaker. The owner calls
 * Advance once a frame until it returns false. Stop and FadeIn only change state that the next
 * Advance acts on.
 */
#include "engine/sound/playing_sound.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/frame/loop.h"

namespace Engine {

PlayingSound::PlayingSound(std::string name, std::shared_ptr<const SoundClip> clip, float delay)
    : Name(std::move(name)), _clip(std::move(clip)) {
  Begin(Time::UnscaledNow() + static_cast<double>(delay));
}

void PlayingSound::Begin(double at) {
  _beginsAt = at;
  _begun = false;
}

void PlayingSound::Stop(float fadeSeconds) {
  // The fade leads down from the current level: at 0.5, Stop(2) takes 1 second. A sound still
  // waiting to begin has nothing to fade.
  if (fadeSeconds > 0 && _begun) {
    _fadeSpeed = -1 / fadeSeconds;
  } else {
    MarkDestroyed();
  }
}

void PlayingSound::FadeIn(float seconds) {
  if (seconds <= 0) return;
  _fade = 0;
  _fadeSpeed = 1 / seconds;
}

double PlayingSound::Remaining() const {
  return _beginsAt + Seconds() - Time::UnscaledNow();
}

bool PlayingSound::Advance(Speaker& speaker, bool muted) {
  if (_begun) _fade = std::clamp(_fade + _fadeSpeed * Time::UnscaledDelta(), 0.0f, 1.0f);
  // The sign of the speed tells a finished fade-out from a fade-in that is still at 0.
  if (IsDestroyed() || (_fade == 0 && _fadeSpeed < 0)) {
    speaker.Stop(_channel);
    MarkDestroyed();
    return false;
  }
  if (!Loop && Remaining() <= 0) {
    speaker.LetGo(_channel);
    MarkDestroyed();
    return false;
  }
  if (Time::UnscaledNow() < _beginsAt) return true;
  // Halfway, both songs have a gain of sin(45°), about 0.71, and their squares add up to 1.
  float gain = muted ? 0 : Volume * std::sin(_fade * std::numbers::pi_v<float> / 2);  // equal-power cross-fade
  if (_bank->Mixer) gain *= _bank->Mixer->Gain(_bank->Output);
  if (_begun) {
    speaker.SetVolume(_channel, gain);
  } else if (!speaker.IsPaused()) {  // the device would play it on while the window is away
    _begun = true;
    _channel = speaker.Start(_clip, gain, Loop);
  }
  return true;
}

}  // namespace Engine
