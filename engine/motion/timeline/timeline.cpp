/*
 * Plays the tracks of a timeline: for each step, a track finds its object and applies what its
 * clips demand at that time. Run handles muting and the search for the object, then calls Show,
 * which each kind of track overrides; a group passes the step on to its children through their own
 * Run. Activation and animation follow the current time, while sounds, particles and signals react
 * only to moments the step passes. Animation events and signals can call back into the timeline,
 * so the code around them must tolerate changes.
 */
#include "engine/motion/timeline/timeline.h"

#include <algorithm>

#include "engine/motion/particles/particle_system.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/sound/sounds.h"

namespace Engine {

namespace {

std::optional<Json> ExpandClip(const Json& json) {
  const auto* list = json.Get<Json::List>();
  if (!list) return std::nullopt;
  Json::Members clip;
  for (const Json& item : *list)
    clip.emplace_back(item.Get<std::string>() ? "name" : clip.empty() ? "start" : "duration", item);
  return Json(std::move(clip));
}

// Flattens nested groups depth first, keeping the order. Groups themselves and null tracks are
// left out.
void Collect(const std::vector<std::shared_ptr<TimelineTrack>>& tracks,
             std::vector<std::shared_ptr<TimelineTrack>>& outputs) {
  for (const auto& track : tracks) {
    if (const auto* group = dynamic_cast<const GroupTrack*>(track.get())) {
      Collect(group->Tracks, outputs);
    } else if (track) {
      outputs.push_back(track);
    }
  }
}

float EndOf(const std::vector<std::shared_ptr<TimelineTrack>>& tracks) {
  float end = 0;
  for (const auto& track : tracks) end = std::max(end, track->End());
  return end;
}

}  // namespace

void Describe(TypeBuilder<TimelineClip>& type) {
  type.Field("start", &TimelineClip::Start)
      .Field("duration", &TimelineClip::Duration)
      .Field("name", &TimelineClip::Name)
      .Field("clip", &TimelineClip::Clip)
      .Short(&ExpandClip);
}

void TimelineTrack::Describe(TypeBuilder<TimelineTrack>& type) {
  type.Field("name", &TimelineTrack::Name)
      .Field("muted", &TimelineTrack::Muted)
      .Field("object", &TimelineTrack::ObjectPath)
      .Field("clips", &TimelineTrack::Clips)
      .AfterRead(&TimelineTrack::SortClips);
}

void TimelineTrack::SortClips() {
  for (TimelineClip& clip : Clips) {
    // An animation without a duration of its own takes that of its clip. End and AnimationTrack
    // rely on this value.
    if (clip.Clip && clip.Duration <= 0) clip.Duration = clip.Clip->Duration;
  }
  std::stable_sort(Clips.begin(), Clips.end(), [](const auto& a, const auto& b) { return a.Start < b.Start; });
}

void TimelineTrack::Bind(SceneObject* object) {
  _bound = object;
  // Kept apart from the pointer: if the bound object is gone, Run shows nothing instead of falling
  // back to the path. Binding null restores the path.
  _isBound = object != nullptr;
}

float TimelineTrack::End() const {
  float end = 0;
  for (const TimelineClip& clip : Clips) end = std::max(end, clip.Start + clip.Duration);
  return end;
}

// Returns the clip that started last, even if it is already over, so an animation holds its end
// until the next clip. Null before the first start. Relies on the order made by SortClips.
const TimelineClip* TimelineTrack::ClipAt(float time) const {
  const TimelineClip* last = nullptr;
  for (const TimelineClip& clip : Clips) {
    if (clip.Start <= time) last = &clip;
  }
  return last;
}

void TimelineTrack::Run(SceneObject& director, const TimelineStep& step) {
  if (Muted) return;
  SceneObject* object = _isBound ? _bound.Get() : &director;
  if (!_isBound && !ObjectPath.empty()) {
    Transform* found = director.Transform().Find(ObjectPath);
    if (!found)
      Console::ErrorOnce(
          Format("Timeline track \"{0}\": {1} has no child at \"{2}\"", Name, director.Name, ObjectPath));
    object = found ? &found->Host() : nullptr;
  }
  if (object) Show(*object, step);
}

void TimelineTrack::Show(SceneObject&, const TimelineStep&) {}

void GroupTrack::Describe(TypeBuilder<GroupTrack>& type) {
  type.Base<TimelineTrack>().Field("tracks", &GroupTrack::Tracks);
}

void GroupTrack::Show(SceneObject& object, const TimelineStep& step) {
  // The group's object takes the director's place, so the paths of the children are relative to
  // it.
  for (const auto& track : Tracks) track->Run(object, step);
}

float GroupTrack::End() const {
  return EndOf(Tracks);
}

void ActivationTrack::Show(SceneObject& object, const TimelineStep& step) {
  object.SetActive(std::any_of(Clips.begin(), Clips.end(), [&](const TimelineClip& clip) {
    const float end = clip.Duration > 0 ? clip.Start + clip.Duration : step.End;
    // A clip without a duration lasts to the end. One that reaches the end stays active there:
    // with an end of 5, a clip from 3 to 5 is still on at 5, while one from 1 to 2 is off at 2.
    return step.Time >= clip.Start && (step.Time < end || end >= step.End);
  }));
}

void AnimationTrack::Show(SceneObject& object, const TimelineStep& step) {
  const TimelineClip* clip = ClipAt(step.Time);
  if (!clip || !clip->Clip) return;
  const bool isMoving = step.After <= step.Time;
  if (clip != _clip || _object != &object) {
    const std::shared_ptr<PlayingClip> former = _playing;
    // A step can jump over the last part of the former clip. If 0.9 of 1 second was shown, the
    // remaining 0.1 is played first, so that its events are not lost.
    if (isMoving && _object == &object && _shown < _clip->Duration) {
      // _shown is updated before Advance, because an event may run this track again and must not
      // find the old time.
      former->Advance(_clip->Duration - std::exchange(_shown, _clip->Duration));
      if (former != _playing) return;  // an event moved the timeline
    }
    _playing = std::make_shared<PlayingClip>(clip->Clip, object);
    _clip = clip;
    _object = &object;
    _shown = 0;
  }
  const std::shared_ptr<PlayingClip> playing = _playing;  // its events may mute, stop or change anything
  const float time = std::min(step.Time - clip->Start, clip->Duration), before = std::exchange(_shown, time);
  if (isMoving && time >= before) {
    // At the clip's start no time has passed, yet it must be advanced by 0 to play its first
    // moment. A clip held at its end is not advanced again.
    if (time > before || step.Passes(clip->Start)) playing->Advance(time - before);
  } else {
    // Going backwards cannot be done by advancing, so the time is set directly and the pose shown.
    playing->SetTime(time);
    playing->Show();
  }
}

void SoundTrack::Show(SceneObject&, const TimelineStep& step) {
  for (const TimelineClip& clip : Clips) {
    if (step.Passes(clip.Start)) Sounds::Get().Play(clip.Name);
  }
}

void ParticleTrack::Show(SceneObject& object, const TimelineStep& step) {
  for (const TimelineClip& clip : Clips) {
    const bool begins = step.Passes(clip.Start), ends = clip.Duration > 0 && step.Passes(clip.Start + clip.Duration);
    if (!begins && !ends) continue;
    for (ParticleSystem* system : object.GetComponentsInChildren<ParticleSystem>()) {
      // A short clip can begin and end in the same step. Play must come first, or the system would
      // be left running.
      if (begins) system->Play();
      if (ends) system->Stop();
    }
  }
}

void SignalTrack::Show(SceneObject& object, const TimelineStep& step) {
  // Uses an index and reads the size anew each time, because a reaction may change the clips and
  // would invalidate an iterator.
  for (std::size_t at = 0; at < Clips.size(); ++at) {
    if (!step.Passes(Clips[at].Start)) continue;
    if (auto* receiver = object.GetComponent<SignalReceiver>()) {
      receiver->Receive(Clips[at].Name);
    } else {
      Console::ErrorOnce(Format("{0} has no SignalReceiver for \"{1}\"", object.Name, Clips[at].Name));
    }
  }
}

void Timeline::Describe(TypeBuilder<Timeline>& type) {
  type.Base<Asset>().Field("tracks", &Timeline::Tracks).Field("duration", &Timeline::_duration);
}

std::vector<std::shared_ptr<TimelineTrack>> Timeline::OutputTracks() const {
  std::vector<std::shared_ptr<TimelineTrack>> outputs;
  Collect(Tracks, outputs);
  return outputs;
}

float Timeline::Duration() const {
  // The stored duration can lengthen the timeline but not cut it: 2 with a clip ending at 3 gives
  // 3.
  return std::max(_duration, EndOf(Tracks));
}

}  // namespace Engine
