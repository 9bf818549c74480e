/*
 * Drives one PlayingClip at a time in the motion phase of the loop, by the clock's time multiplied
 * by Speed. Play goes through Start, which keeps the current binding if the clip is the same, so
 * playback resumes where it was. _starts lets OnMotion notice a Play made by an event during
 * Advance.
 */
#include "engine/motion/animation/animation_player.h"

#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

void AnimationPlayer::Describe(TypeBuilder<AnimationPlayer>& type) {
  type.Base<Component>()
      .Field("clip", &AnimationPlayer::_clip)
      .Field("clips", &AnimationPlayer::_clips)
      .Field("speed", &AnimationPlayer::Speed)
      .Field("autoPlay", &AnimationPlayer::AutoPlay)
      .Field("ended", &AnimationPlayer::Ended)
      .Operation("Play", static_cast<void (AnimationPlayer::*)()>(&AnimationPlayer::Play))
      .Operation("PlayClip", static_cast<void (AnimationPlayer::*)(const std::string&)>(&AnimationPlayer::Play))
      .Operation("Stop", &AnimationPlayer::Stop)
      .Operation("Rewind", &AnimationPlayer::Rewind);
}

void AnimationPlayer::OnEnable() {
  Loop::Current().During(Phase::Motion) += Method<&AnimationPlayer::OnMotion>(this);
  if (AutoPlay) Play();
}

void AnimationPlayer::OnDisable() {
  Loop::Current().During(Phase::Motion) -= Method<&AnimationPlayer::OnMotion>(this);
  if (AutoPlay) Stop();
}

void AnimationPlayer::Take(const std::shared_ptr<AnimationClip>& clip) {
  if (clip && (!_playing || &_playing->Clip() != clip.get())) _playing = std::make_shared<PlayingClip>(clip, Host());
}

void AnimationPlayer::Start(const std::shared_ptr<AnimationClip>& clip) {
  Take(clip);
  _isPlaying = true;
  _clock.Start();
  ++_starts;
}

// Binds the default clip only if nothing is bound yet. The fields change with the next Advance,
// not here.
void AnimationPlayer::SetTime(float time) {
  Take(_playing ? nullptr : _clip);
  if (_playing) _playing->SetTime(time);
}

void AnimationPlayer::Play() {
  if (!_clip) return;
  Start(_clip);
}

void AnimationPlayer::Play(const std::string& name) {
  for (const auto& clip : _clips) {
    if (!clip || clip->Name != name) continue;
    return Start(clip);
  }
  if (_clip && _clip->Name == name) return Play();
  Console::Error(Format("{0} has no animation \"{1}\"", Host().Name, name), this);
}

void AnimationPlayer::Stop() {
  _isPlaying = false;
  Rewind();
}

void AnimationPlayer::OnMotion() {
  if (!_isPlaying) return;
  // _isPlaying is set only after a clip was taken, so this is not null. The copy keeps the
  // PlayingClip alive while one of its events replaces _playing.
  const std::shared_ptr<PlayingClip> playing = _playing;
  const int starts = _starts;
  if (playing->Advance(_clock.Passed() * Speed) || starts != _starts) return;  // an event may have played something
  // Stopping first lets a handler of Ended call Play without being stopped right after.
  Stop();
  Ended.Raise();
}

}  // namespace Engine
