/*
 * Finds the tracks of a director's timeline by name or index, to mute them, bind them to objects
 * or start from their clips. Group lookups search the top level through GetRootTracks, the others
 * search GetOutputs. Jumps in time go through Show, except in Reset2. Playing to an end time and
 * playing at another speed both need a TimelineHelper on the director's object, which is added on
 * demand: it pauses the director in the first case and moves it on in the second.
 */
#include "game/ui/timeline/timeline_extensions.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/object/console.h"
#include "engine/object/text.h"
#include "game/ui/timeline/timeline_helper.h"

namespace Zelkin {

using Engine::Console;
using Engine::Format;

namespace {

using Track = TimelineExtensions::Track;

Track* FindByName(const TimelineExtensions::Tracks& tracks, std::string_view name) {
  const auto found = std::find_if(tracks.begin(), tracks.end(), [&](const auto& track) { return track->Name == name; });
  return found == tracks.end() ? nullptr : found->get();
}

// The result points into the track's own clips, so it must not be kept while they change.
const Engine::TimelineClip* FindClip(const Track& track, std::string_view name) {
  const auto found =
      std::find_if(track.Clips.begin(), track.Clips.end(), [&](const auto& clip) { return clip.Name == name; });
  return found == track.Clips.end() ? nullptr : &*found;
}

}  // namespace

// An empty optional means that there is no timeline; an empty list means a timeline without
// tracks. MuteGroup reports only the first as an error.
std::optional<TimelineExtensions::Tracks> TimelineExtensions::GetRootTracks(const Director& director) {
  if (const Engine::Timeline* timeline = director.Timeline()) return timeline->Tracks;
  Console::Warning("TimelineDirector has no timeline asset ???", &director);
  return std::nullopt;
}

TimelineExtensions::Tracks TimelineExtensions::GetOutputs(const Director& director) {
  if (const Engine::Timeline* timeline = director.Timeline()) return timeline->OutputTracks();
  Console::Warning("TimelineDirector has no timeline asset ???", &director);
  return {};
}

Track* TimelineExtensions::GetGroupTrack(const Director& director, std::string_view groupName) {
  // value_or gives a list of its own that lives as long as the loop, so the loop does not depend
  // on the temporary optional.
  for (const auto& track : GetRootTracks(director).value_or(Tracks())) {
    if (track->IsGroup() && track->Name == groupName) return track.get();
  }
  return nullptr;
}

// The list searched is a temporary copy of shared pointers, so the track returned stays valid only
// as long as the timeline itself holds it.
Track* TimelineExtensions::GetOutputTrack(const Director& director, std::string_view trackName) {
  return FindByName(GetOutputs(director), trackName);
}

void TimelineExtensions::PlayGroup(Director& director, std::string_view groupName) {
  // Checked before any flag changes: an unknown name would otherwise mute everything but the
  // markers.
  if (!director.Timeline() || !GetGroupTrack(director, groupName)) {
    return Console::Warning("TimelineDirector has no timeline asset or group does not exist", &director);
  }
  for (const auto& track : director.Timeline()->Tracks) {
    // With "Win", "Lose" and "Markers" at the top, playing "Lose" mutes "Win", unmutes "Lose" and
    // leaves "Markers" alone.
    if (track->Name != "Markers") track->Muted = track->Name != groupName;
  }
  director.Play();
}

void TimelineExtensions::MuteGroup(Director& director, std::string_view groupName, bool muteOrUnmute,
                                   bool muteOrUnmuteLeftTrack) {
  const auto tracks = GetRootTracks(director);
  if (!tracks) return Console::Error("Mute group fail rootTrack is null", &director);
  for (const auto& track : *tracks) {
    if (track->IsGroup() && track->Name == "MarkerTrack") {
      track->Muted = false;
    } else {
      // For group "A" with the flags true and false, "A" is muted and the others are unmuted. A
      // track named "A" that is no group gets the second flag, and so does everything here if no
      // group has that name.
      track->Muted = track->IsGroup() && track->Name == groupName ? muteOrUnmute : muteOrUnmuteLeftTrack;
    }
  }
}

void TimelineExtensions::MuteTrack(Director& director, Track* track, bool muteOrUnmute) {
  if (!track) return Console::Error("Can't find track", &director);
  track->Muted = muteOrUnmute;
}

void TimelineExtensions::MuteTrack(Director& director, std::string_view trackName, bool muteOrUnmute) {
  Track* track = GetOutputTrack(director, trackName);
  if (!track) return Console::Error(Format("Can't find track {0}", trackName), &director);
  track->Muted = muteOrUnmute;
}

void TimelineExtensions::MuteTrack(Director& director, int trackIndex, bool muteOrUnmute) {
  // With Track as the type the cast filters nothing out, so null speaks of the index and not of
  // the kind of track.
  Track* track = GetOutputTrack<Track>(director, trackIndex);
  if (!track) return Console::Error(Format("Can't get track index {0}", trackIndex), &director);
  track->Muted = muteOrUnmute;
}

void TimelineExtensions::Bind(Director& director, int trackIndex, Engine::SceneObject* objectToBind) {
  if (!director.Timeline()) return Console::Error(Format("Can't load timeline {0}", director.Host().Name), &director);
  // The explicit vector picks the overload for lists; a plain index would call this one again
  // without end.
  Bind(director, std::vector{trackIndex}, {objectToBind});
}

void TimelineExtensions::Bind(Director& director, std::string_view trackName, Engine::SceneObject* objectToBind) {
  Track* track = GetOutputTrack(director, trackName);
  if (!track) return Console::Error(Format("Track {0} not found..", trackName), &director);
  track->Bind(objectToBind);
}

void TimelineExtensions::Bind(Director& director, const std::vector<int>& trackIndices,
                              const std::vector<Engine::SceneObject*>& objectsToBind) {
  // Checked before the loop, so lists of different lengths bind nothing at all.
  if (trackIndices.size() != objectsToBind.size()) return Console::Error("Input data error, can't bind..", &director);
  const Tracks outputs = GetOutputs(director);
  for (std::size_t at = 0; at < trackIndices.size(); ++at) {
    const int index = trackIndices[at];
    // A bad index is passed over and the rest are still bound: with three outputs and the indices
    // 0 and 3, the first is bound and the second only logged.
    if (index < 0 || index >= std::ssize(outputs)) {
      Console::Info(Format("Can't get output track at {0} since there are only {1} tracks", index, outputs.size()),
                    &director);
    } else {
      outputs[static_cast<std::size_t>(index)]->Bind(objectsToBind[at]);
    }
  }
}

void TimelineExtensions::Show(Director& director, double time, bool force) {
  // In manual mode a jump forward would count as playing, and send all signals on the way
  const auto mode = std::exchange(director.UpdateMode, Engine::DirectorUpdateMode::GameTime);
  director.SetTime(time);
  if (force) director.Evaluate();
  // Put back only after Evaluate, so that the evaluation too runs outside manual mode.
  // PlayTimeScale relies on getting its manual mode back here.
  director.UpdateMode = mode;
}

void TimelineExtensions::PlayFrom(Director& director, double startTime, bool force) {
  Show(director, startTime, force);
  director.Play();
}

void TimelineExtensions::Play(Director& director, double startTime, double endTime, bool force) {
  // The pause is set up before playing starts, so the helper already watches for the end time in
  // the first frame.
  director.Host().GetOrAddComponent<TimelineHelper>().PauseAt(endTime);
  if (!director.Host().IsActive()) {
    Console::Warning(Format("Playable director {0} is not active", director.Host().Name), &director);
  }
  PlayFrom(director, startTime, force);
}

void TimelineExtensions::Play(Director& director, std::string_view markerTrackName, std::string_view markerClipName) {
  bool found = false;
  double start = 0;
  for (const auto& track : GetOutputs(director)) {
    // A muted track counts as not found. The loop does not stop at a match, so among several clips
    // of that name the last one decides the start.
    if (track->Muted || track->Name != markerTrackName) continue;
    found = true;
    for (const Engine::TimelineClip& clip : track->Clips) {
      if (clip.Name == markerClipName) start = static_cast<double>(clip.Start);
    }
  }
  // A track without the clip starts from 0. Without the track the time is left alone, and the
  // director plays on from where it is.
  if (found) {
    Show(director, start);
  } else {
    Console::Error(Format("No track name {0} found !", markerTrackName), &director);
  }
  director.Play();
}

void TimelineExtensions::JumpTo(Director& director, std::string_view markerTrackName, std::string_view markerClipName) {
  const Track* track = GetOutputTrack(director, markerTrackName);
  // A missing or muted track and a missing clip all lead to time 0, with no message of their own.
  // Of several tracks with that name only the first is looked at.
  const Engine::TimelineClip* clip = IsNullOrMute(track) ? nullptr : FindClip(*track, markerClipName);
  Show(director, clip ? static_cast<double>(clip->Start) : 0);
}

void TimelineExtensions::JumpTo(Director& director, std::string_view markerTrackName) {
  const Track* track = GetOutputTrack(director, markerTrackName);
  double start = 0;
  if (!track) {
    Console::Error(Format("Can not find track {0}", markerTrackName), &director);
  } else if (track->Muted) {
    Console::Error(Format("track {0} is mute now", markerTrackName), &director);
  } else if (track->Clips.empty()) {
    Console::Error(Format("Clip in {0} is null", markerTrackName), &director);
  } else {
    start = static_cast<double>(track->Clips.front().Start);
  }
  // Each failure above has its own message, yet all of them still show time 0.
  Show(director, start);
}

void TimelineExtensions::PlayTimeScale(Director& director, float timeScale, double startTime, double endTime) {
  // The default of -1 stands for a time not given, compared with a tolerance: -1 gives 0 and is
  // not given, while 0 gives 1 and is.
  const auto isGiven = [](double time) { return std::abs(time + 1) > 0.001; };
  // Set here even for a speed of 1, for which SetTimeScale would leave the mode as it is. No Play
  // is needed, since the helper moves a manual director itself.
  director.UpdateMode = Engine::DirectorUpdateMode::Manual;
  auto& helper = director.Host().GetOrAddComponent<TimelineHelper>();
  if (isGiven(startTime)) {
    Show(director, startTime);
    helper.StartTime = startTime;
  }
  if (isGiven(endTime)) helper.EndTime = endTime;
  helper.SetTimeScale(timeScale);
}

void TimelineExtensions::Reset(Director& director, double time) {
  Show(director, time);
  director.Stop();
}

void TimelineExtensions::Reset2(Director& director, double time) {
  director.SetTime(time);
  director.Stop();
  director.Evaluate();
}

void TimelineExtensions::End(Director& director) {
  Reset(director, director.Duration());
}

}  // namespace Zelkin
