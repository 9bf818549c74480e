#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/motion/animation/animation_clip.h"
#include "engine/motion/motion_clock.h"

namespace Engine {

/// Plays clips on its object, one at a time:  "AnimationPlayer": { "clip": "motion/pop", "autoPlay": true }
class AnimationPlayer : public Component {
 public:
  static void Describe(TypeBuilder<AnimationPlayer>& type);

  /// Resumes from Time, or restarts if at the end. A negative speed plays backwards, from Time to 0.
  void Play();
  /// Plays one of "clips", or the default clip, by name.
  void Play(const std::string& clip);
  /// Leaves the fields as they are; the next Play starts from the beginning.
  void Stop();
  void Rewind() { SetTime(0); }

  bool IsPlaying() const { return _isPlaying; }
  float Time() const { return _playing ? _playing->Time() : 0; }
  void SetTime(float time);
  const std::shared_ptr<AnimationClip>& DefaultClip() const { return _clip; }

  float Speed = 1;
  bool AutoPlay = false;  // each time it is enabled
  DesignerEvent<> Ended;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMotion();
  void Take(const std::shared_ptr<AnimationClip>& clip);
  void Start(const std::shared_ptr<AnimationClip>& clip);

  std::shared_ptr<AnimationClip> _clip;
  std::vector<std::shared_ptr<AnimationClip>> _clips;
  std::shared_ptr<PlayingClip> _playing;
  MotionClock _clock;
  bool _isPlaying = false;
  int _starts = 0;
};

}  // namespace Engine
