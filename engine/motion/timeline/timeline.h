#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/animation/animation_clip.h"
#include "engine/object/asset.h"
#include "engine/scene/scene_object.h"

namespace Engine {

/// A stretch of a track, in seconds. In a file also a list: [start], [start, duration], [start, "name"] or all three.
struct TimelineClip {
  float Start = 0;
  float Duration = 0;  // 0: as long as its animation, else to the end of the timeline
  std::string Name;    // the sound to play or the signal to send
  std::shared_ptr<AnimationClip> Clip;
};
void Describe(TypeBuilder<TimelineClip>& type);

/// One update of a timeline: the current time and the interval just passed.
struct TimelineStep {
  float Time;
  float After;  // events in (After, Time] fire; none do if After is past Time
  float End;    // of the whole timeline
  bool Passes(float moment) const { return moment > After && moment <= Time; }
};

/// A track of a timeline. This base class does nothing: its clips are markers to jump to.
class TimelineTrack : public Object {
 public:
  static void Describe(TypeBuilder<TimelineTrack>& type);

  std::string Name;
  bool Muted = false;      // disables it and its child tracks
  std::string ObjectPath;  // relative to the director's object; empty: that object
  std::vector<TimelineClip> Clips;

  virtual bool IsGroup() const { return false; }
  virtual void Show(SceneObject& object, const TimelineStep& step);
  virtual float End() const;

  /// Overrides ObjectPath; null clears the override.
  void Bind(SceneObject* object);
  /// Applies the track to its object, unless muted.
  void Run(SceneObject& director, const TimelineStep& step);

 protected:
  /// The last clip that has begun, or null.
  const TimelineClip* ClipAt(float time) const;

 private:
  void SortClips();
  Ref<SceneObject> _bound;
  bool _isBound = false;
};

/// Tracks that are muted and played together.
class GroupTrack : public TimelineTrack {
 public:
  static void Describe(TypeBuilder<GroupTrack>& type);
  std::vector<std::shared_ptr<TimelineTrack>> Tracks;

  bool IsGroup() const override { return true; }
  void Show(SceneObject& object, const TimelineStep& step) override;
  float End() const override;
};

/// Its object is active during its clips, and only then.
class ActivationTrack : public TimelineTrack {
 public:
  static void Describe(TypeBuilder<ActivationTrack>& type) { type.Base<TimelineTrack>(); }
  void Show(SceneObject& object, const TimelineStep& step) override;
};

/// Plays animations on its object; each holds its last frame afterwards.
class AnimationTrack : public TimelineTrack {
 public:
  static void Describe(TypeBuilder<AnimationTrack>& type) { type.Base<TimelineTrack>(); }
  void Show(SceneObject& object, const TimelineStep& step) override;

 private:
  std::shared_ptr<PlayingClip> _playing;
  const TimelineClip* _clip = nullptr;  // the current clip
  Ref<SceneObject> _object;             // the object it is bound to
  float _shown = 0;                     // the time last applied
};

/// Plays sounds by name.
class SoundTrack : public TimelineTrack {
 public:
  static void Describe(TypeBuilder<SoundTrack>& type) { type.Base<TimelineTrack>(); }
  void Show(SceneObject& object, const TimelineStep& step) override;
};

/// Plays the particle systems of its object and its descendants during its clips.
class ParticleTrack : public TimelineTrack {
 public:
  static void Describe(TypeBuilder<ParticleTrack>& type) { type.Base<TimelineTrack>(); }
  void Show(SceneObject& object, const TimelineStep& step) override;
};

/// Sends signals to its object's SignalReceiver.
class SignalTrack : public TimelineTrack {
 public:
  static void Describe(TypeBuilder<SignalTrack>& type) { type.Base<TimelineTrack>(); }
  void Show(SceneObject& object, const TimelineStep& step) override;
};

/// What happens on a screen over time, on several tracks at once. Each alternative is a group of its own:
///
///   { "tracks": [
///       { "class": "GroupTrack", "name": "Lose_It", "tracks": [
///           { "class": "ActivationTrack", "object": "Panel", "clips": [[0, 2]] },
///           { "class": "AnimationTrack", "object": "Panel/Tile", "clips": [{ "start": 0.2, "clip": "motion/pop" }] },
///           { "class": "SoundTrack", "clips": [[0.5, "sfx_coin_collected_01"]] },
///           { "class": "SignalTrack", "clips": [[2, "Closed"]] } ] } ] }
class Timeline : public Asset {
 public:
  static void Describe(TypeBuilder<Timeline>& type);

  std::vector<std::shared_ptr<TimelineTrack>> Tracks;
  /// All tracks except groups, flattened in order.
  std::vector<std::shared_ptr<TimelineTrack>> OutputTracks() const;
  float Duration() const;

 private:
  float _duration = 0;  // at least up to the end of its last clip
};

}  // namespace Engine
