/*
 * Advances a current time over a private copy of a timeline and runs its tracks on the host
 * object. While playing, each motion update adds the clock's time and calls Show, which hands the
 * tracks the interval from _passed to _time, so that an event in it fires once. Handlers may call
 * back into the director during an update, so state is written before tracks run or Stopped is
 * raised.
 */
#include "engine/motion/timeline/timeline_director.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/object/copy.h"

namespace Engine {

namespace {
// As the After of a step it lies past any time, so no event fires.
constexpr float Never = std::numeric_limits<float>::infinity();
}

void Describe(EnumBuilder<DirectorUpdateMode>& values) {
  using enum DirectorUpdateMode;
  values.Values<GameTime, UnscaledGameTime, Manual>();
}

void Describe(EnumBuilder<DirectorWrap>& values) {
  using enum DirectorWrap;
  values.Values<Stop, Hold, Loop>();
}

void TimelineDirector::Describe(TypeBuilder<TimelineDirector>& type) {
  type.Base<Component>()
      .Field("timeline", &TimelineDirector::_asset)
      .Field("bindings", &TimelineDirector::_bindings)
      .Field("initialTime", &TimelineDirector::_initialTime)
      .Field("updateMode", &TimelineDirector::UpdateMode)
      .Field("wrap", &TimelineDirector::Wrap)
      .Field("autoPlay", &TimelineDirector::AutoPlay)
      .Field("stopped", &TimelineDirector::Stopped)
      .Operation("Play", &TimelineDirector::Play)
      .Operation("Pause", &TimelineDirector::Pause)
      .Operation("Stop", &TimelineDirector::Stop);
}

// Copies and binds on the first successful call only; later changes to _asset or _bindings are not
// picked up.
Timeline* TimelineDirector::Timeline() const {
  if (!_timeline && _asset) {
    _timeline = Copy(*_asset);
    _timeline->Name = _asset->Name;
    for (const auto& track : _timeline->OutputTracks()) {
      if (const Ref<SceneObject>* object = _bindings.Find(track->Name)) track->Bind(object->Get());
    }
  }
  return _timeline.get();
}

double TimelineDirector::Duration() const {
  const Engine::Timeline* timeline = Timeline();
  return timeline ? static_cast<double>(timeline->Duration()) : 0;
}

void TimelineDirector::OnEnable() {
  Loop::Current().During(Phase::Motion) += Method<&TimelineDirector::OnMotion>(this);
  if (_state == State::Stopped && _time == 0) SetTime(InitialTime());
  if (AutoPlay) Play();
}

void TimelineDirector::OnDisable() {
  Loop::Current().During(Phase::Motion) -= Method<&TimelineDirector::OnMotion>(this);
  Stop();
}

void TimelineDirector::SetTime(double seconds) {
  const float before = std::exchange(_time, std::max(static_cast<float>(seconds), 0.0f));
  if (UpdateMode == DirectorUpdateMode::Manual && _time > before) return;  // advancing, not seeking
  // After SetTime(0) this is a tiny negative number, so an event at 0 lies inside the next
  // interval.
  _passed = std::nextafter(_time, -1.0f);                                  // events at exactly this time still fire
}

void TimelineDirector::Play() {
  if (!Timeline()) return;
  _state = State::Playing;
  _clock.Start();
}

void TimelineDirector::PlayFrom(double seconds) {
  SetTime(seconds);
  Evaluate();
  Play();
}

void TimelineDirector::Pause() {
  if (_state == State::Playing) _state = State::Paused;
}

void TimelineDirector::Stop() {
  const bool wasOn = _state != State::Stopped;
  _state = State::Stopped;
  SetTime(InitialTime());
  if (wasOn) Stopped.Raise();
}

void TimelineDirector::Evaluate() {
  Show(UpdateMode == DirectorUpdateMode::Manual && _passed <= _time ? _passed : Never);
}

void TimelineDirector::Show(float after) {
  if (!Timeline()) return;
  const std::shared_ptr<Engine::Timeline> timeline = _timeline;  // a signal may change it
  const TimelineStep step{_time, after, timeline->Duration()};
  // Set before the tracks run, so that a handler's seek is not overwritten and its Evaluate does
  // not repeat these events.
  if (after <= _time) _passed = _time;
  for (const auto& track : timeline->Tracks) track->Run(Host(), step);
}

void TimelineDirector::OnMotion() {
  if (_state != State::Playing || UpdateMode == DirectorUpdateMode::Manual) return;
  const float end = _timeline->Duration();
  _time += _clock.Passed(UpdateMode == DirectorUpdateMode::UnscaledGameTime);
  if (_time < end) return Show(_passed);

  const float beyond = _time - end;
  // Clamped so that events at exactly the end fire. With Hold the director stays Playing and comes
  // here each update, but nothing fires again, as _passed already equals the end.
  _time = end;
  Show(_passed);
  if (_state != State::Playing || _time != end) return;  // a signal stopped or moved it
  if (Wrap == DirectorWrap::Stop) {
    Stop();
  } else if (Wrap == DirectorWrap::Loop && end > 0) {
    // With a 2 s timeline at time 5, beyond is 3 and the new time is 1. Setting _passed to -1 then
    // fires the events from 0 to 1; those of the round skipped in between do not fire.
    SetTime(static_cast<double>(std::fmod(beyond, end)));
    _passed = -1;
    Show(_passed);
  }
}

}  // namespace Engine
