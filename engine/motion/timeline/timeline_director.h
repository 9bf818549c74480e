#pragma once

#include <memory>
#include <string>

#include "engine/motion/motion_clock.h"
#include "engine/motion/timeline/timeline.h"
#include "engine/object/ordered_map.h"
#include "engine/scene/designer_event.h"

namespace Engine {

enum class DirectorUpdateMode {
  GameTime,
  UnscaledGameTime,
  Manual  // advances only by SetTime and Evaluate, which then fires the events passed
};
void Describe(EnumBuilder<DirectorUpdateMode>& values);

/// What a timeline does at its end.
enum class DirectorWrap { Stop, Hold, Loop };
void Describe(EnumBuilder<DirectorWrap>& values);

/// Plays a timeline on its object and its descendants.
///
///   "TimelineDirector": { "timeline": "timelines/reward", "stopped": "@/RewardPopup.Close" }
///
/// It has its own copy of the tracks: muting one affects no other director.
class TimelineDirector : public Component {
 public:
  static void Describe(TypeBuilder<TimelineDirector>& type);

  /// Null if none is set.
  Engine::Timeline* Timeline() const;

  /// Resumes from Time.
  void Play();
  void PlayFrom(double seconds);
  void Pause();
  /// Leaves everything as it is; the next Play begins at the initial time.
  void Stop();
  /// Applies the state at the current time. Signals and sounds do not fire, except in Manual mode.
  void Evaluate();

  bool IsPlaying() const { return _state == State::Playing; }
  double Time() const { return static_cast<double>(_time); }
  void SetTime(double seconds);
  double InitialTime() const { return static_cast<double>(_initialTime); }
  double Duration() const;

  DirectorUpdateMode UpdateMode = DirectorUpdateMode::GameTime;
  DirectorWrap Wrap = DirectorWrap::Stop;
  bool AutoPlay = false;  // each time it is enabled
  /// Raised when a playing or paused timeline is stopped, ends or is disabled.
  DesignerEvent<> Stopped;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  enum class State { Stopped, Playing, Paused };
  void OnMotion();
  void Show(float after);

  std::shared_ptr<Engine::Timeline> _asset;
  mutable std::shared_ptr<Engine::Timeline> _timeline;  // its own copy
  OrderedMap<std::string, Ref<SceneObject>> _bindings;  // by track
  float _initialTime = 0;
  State _state = State::Stopped;
  float _time = 0;
  float _passed = -1;  // events have fired up to this time
  MotionClock _clock;
};

}  // namespace Engine
