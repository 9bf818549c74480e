#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/animation/animated_field.h"
#include "engine/motion/ease.h"
#include "engine/object/asset.h"
#include "engine/object/ordered_map.h"
#include "engine/scene/designer_event.h"

namespace Engine {

/// Keyframes for an object's fields, and timed events. In a file, with times in seconds:
///
///   { "fields": { "scale": [[0, 0], [0.3, 1, "OutBack"]],                  // time, value, how it comes there
///                 "Glow/CanvasGroup.alpha": [[0, 0], [0.2, 1], [0.5, 0]] },
///     "events": [[0.5, "OnShown"]] }    // an operation of a component of the object; a third item is its argument
class AnimationClip : public Asset {
 public:
  static void Describe(TypeBuilder<AnimationClip>& type);

  struct Key {
    float Time = 0;
    Json Value;
    Engine::Ease Ease = Engine::Ease::InOutSine;
  };
  struct Call {
    float Time = 0;
    std::string Operation;
    Json With;
  };

  OrderedMap<std::string, std::vector<Key>> Fields;  // by their paths, see AnimatedField
  std::vector<Call> Events;
  bool Loops = false;
  float Duration = 0;  // at least up to the last key and event

 private:
  void Complete();
};

void Describe(TypeBuilder<AnimationClip::Key>& type);
void Describe(TypeBuilder<AnimationClip::Call>& type);

/// A clip bound to an object, with its playback time. Names that the object lacks are logged and skipped.
class PlayingClip {
 public:
  PlayingClip(std::shared_ptr<const AnimationClip> clip, SceneObject& host);

  const AnimationClip& Clip() const { return *_clip; }
  float Time() const { return _time; }
  /// Events at exactly that time will still fire.
  void SetTime(float time);

  /// Applies the field values at the current time.
  void Show() const;
  /// Moves forward or back, applies the values, and fires the events passed going forward. False once the end is
  /// reached, which a looping clip never does.
  bool Advance(float seconds);

 private:
  struct Key {
    float Time;
    AnimatedField::Value Value;
    EaseFunction Ease;
  };
  struct Track {
    AnimatedField Field;
    std::vector<Key> Keys;
  };
  struct Call {
    float Time;
    BoundCall Bound;
  };
  /// False if an event changed the playback time.
  bool CallEvents(float upTo);

  std::shared_ptr<const AnimationClip> _clip;
  std::vector<Track> _tracks;
  std::vector<Call> _events;  // by time
  std::size_t _nextEvent = 0;
  float _time = 0;
  int _jumps = 0;
};

}  // namespace Engine
