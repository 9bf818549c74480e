/*
 * Prepares clips after loading and plays them on one object. Complete sorts keys and events by
 * time, an order on which the searches in PlayingClip depend. Its constructor turns paths and
 * operation names into bound tracks and calls; going forward, Advance then moves the time, shows
 * the fields and fires events, with _nextEvent marking the first one not yet fired. SetTime counts
 * _jumps so that a running CallEvents notices when a handler moves the time.
 */
#include "engine/motion/animation/animation_clip.h"

#include <algorithm>
#include <cmath>

#include "engine/object/console.h"
#include "engine/object/record.h"
#include "engine/object/text.h"

namespace Engine {

void AnimationClip::Describe(TypeBuilder<AnimationClip>& type) {
  type.Base<Asset>()
      .Field("fields", &AnimationClip::Fields)
      .Field("events", &AnimationClip::Events)
      .Field("loops", &AnimationClip::Loops)
      .Field("duration", &AnimationClip::Duration)
      .AfterRead(&AnimationClip::Complete);
}

void Describe(TypeBuilder<AnimationClip::Key>& type) {
  type.Field("time", &AnimationClip::Key::Time)
      .Field("value", &AnimationClip::Key::Value)
      .Field("ease", &AnimationClip::Key::Ease);
}

void Describe(TypeBuilder<AnimationClip::Call>& type) {
  type.Field("time", &AnimationClip::Call::Time)
      .Field("operation", &AnimationClip::Call::Operation)
      .Field("with", &AnimationClip::Call::With);
}

// Duration only grows here: 2 with a last key at 0.5 stays 2, while 0 becomes 0.5. The stable sort
// keeps keys of equal time in their given order, so two keys at 1 make a jump there.
void AnimationClip::Complete() {
  const auto byTime = [](const auto& a, const auto& b) { return a.Time < b.Time; };
  for (auto& [path, keys] : Fields) {
    if (keys.empty()) throw RecordError(Format("{0} has no keys", path), 0);
    std::stable_sort(keys.begin(), keys.end(), byTime);
    Duration = std::max(Duration, keys.back().Time);
  }
  std::stable_sort(Events.begin(), Events.end(), byTime);
  if (!Events.empty()) Duration = std::max(Duration, Events.back().Time);
}

PlayingClip::PlayingClip(std::shared_ptr<const AnimationClip> clip, SceneObject& host) : _clip(std::move(clip)) {
  const auto attempt = [&](auto work) {
    try {
      work();
    } catch (const RecordError& error) {
      Console::Error(Format("Animation \"{0}\": {1}", _clip->Name, error.what()), &host);
    }
  };
  for (const auto& [path, keys] : _clip->Fields) {
    // A track is added only once all its keys are read, so a bad path or value costs that track
    // alone.
    attempt([&, &path = path, &keys = keys] {
      Track track{AnimatedField(host, path), {}};
      for (const AnimationClip::Key& key : keys) {
        track.Keys.push_back({key.Time, track.Field.Read(key.Value), FunctionOf(key.Ease)});
      }
      _tracks.push_back(std::move(track));
    });
  }
  for (const AnimationClip::Call& call : _clip->Events) {
    attempt([&] {
      for (const auto& component : host.Components()) {
        const Type& type = Type::Of(*component);
        void* owner = type.Address ? type.Address(component.get()) : nullptr;
        if (!type.FindOperation(call.Operation, owner)) continue;
        _events.push_back({call.Time, BoundCall(*component, call.Operation, call.With)});
        return;
      }
      throw RecordError(Format("{0} has no operation \"{1}\"", host.Name, call.Operation), 0);
    });
  }
}

void PlayingClip::SetTime(float time) {
  _time = time;
  ++_jumps;
  const auto next = std::find_if(_events.begin(), _events.end(), [&](const Call& call) { return call.Time >= time; });
  _nextEvent = static_cast<std::size_t>(next - _events.begin());
}

void PlayingClip::Show() const {
  for (const Track& track : _tracks) {
    const auto& keys = track.Keys;
    // As next is the first key later than _time, the interval is never zero, even with keys at
    // equal times. With keys at 0 and 0.3, time 0.15 gives the later key's ease a progress of 0.5.
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.Time > _time; });
    if (next == keys.begin() || next == keys.end()) {
      const auto& value = (next == keys.begin() ? keys.front() : keys.back()).Value;
      track.Field.Set(value, value, 1);
    } else {
      const Key& from = *(next - 1);
      track.Field.Set(from.Value, next->Value, next->Ease((_time - from.Time) / (next->Time - from.Time), 0, 1, 1));
    }
  }
}

bool PlayingClip::CallEvents(float upTo) {
  const int jumps = _jumps;
  while (_nextEvent < _events.size() && _events[_nextEvent].Time <= upTo) {
    // The index moves on before the call, so an event that throws is not repeated and a handler's
    // SetTime is not overwritten.
    const BoundCall& call = _events[_nextEvent++].Bound;
    try {
      call.Run(nullptr, nullptr);
    } catch (...) {
      Console::Exception(std::current_exception());
    }
    if (jumps != _jumps) return false;
  }
  return true;
}

bool PlayingClip::Advance(float seconds) {
  constexpr float rounding = 1e-5f;  // tolerance, so that 60 steps of 1/60 make a second
  const float end = _clip->Duration;
  float time = _time + seconds;
  const bool isBack = std::signbit(seconds);  // also for the -0 of the frame in which it begins
  const bool isOver = isBack ? time <= 0 : time >= end - rounding;
  const bool loops = _clip->Loops && end > 0;
  if (isOver && !loops) time = isBack ? 0 : end;
  // With an end of 1, time 2.3 wraps to 0.3 and -0.1 to 0.9. Time 0.999995 counts as a full round
  // and would wrap to just below 0, hence the max with 0 below. The divisor stays positive for a
  // clip of zero length.
  const float round = std::floor((time + rounding) / std::max(end, rounding)) * end;
  const float shown = loops ? std::max(time - round, 0.0f) : time;
  // Going back moves the event index along through SetTime, without firing anything.
  if (isBack) {
    SetTime(shown);
    Show();
    return !isOver || loops;
  }
  _time = shown;
  Show();
  // The rest of the old round fires before the new one begins at index 0. Rounds skipped whole in
  // one long step fire nothing.
  if (loops && isOver) {
    if (!CallEvents(end)) return true;
    _nextEvent = 0;
  }
  return !CallEvents(shown) || !isOver || loops;
}

}  // namespace Engine
