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
  Manual  // moves only by SetTime and Evaluate, which then calls what it passes
};
void Describe(EnumBuilder<DirectorUpdateMode>& values);

/// What a timeline does at its end.
enum class DirectorWrap { Stop, Hold, Loop };
void Describe(EnumBuilder<DirectorWrap>& values);

/// Plays a timeline on its object and those below it.
///
///   "TimelineDirector": { "timeline": "timelines/reward", "stopped": "@/RewardPopup.Close" }
///
/// Its tracks are its own: muting one here changes no other director.
class TimelineDirector : public Component {
 public:
  static void Describe(TypeBuilder<TimelineDirector>& type);

  /// None when it was given none.
  Engine::Timeline* Timeline() const;
  void SetTimeline(std::shared_ptr<Engine::Timeline> timeline);

  /// Goes on from Time.
  void Play();
  void Pause();
  /// Leaves everything as it is; the next Play begins at the initial time.
  void Stop();
  /// Shows everything as it is at its time; signals and sounds stay silent, but see Manual.
  void Evaluate();

  bool IsPlaying() const { return _state == State::Playing; }
  double Time() const { return static_cast<double>(_time); }
  void SetTime(double seconds);
  double InitialTime() const { return static_cast<double>(_initialTime); }
  double Duration() const;

  DirectorUpdateMode UpdateMode = DirectorUpdateMode::GameTime;
  DirectorWrap Wrap = DirectorWrap::Stop;
  bool AutoPlay = false;  // whenever it is switched on
  /// It was playing or paused and is no more: stopped, at its end, or switched off.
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
  float _passed = -1;  // up to this time everything was called
  MotionClock _clock;
};

}  // namespace Engine
