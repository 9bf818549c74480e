#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/motion/timeline/timeline_director.h"

namespace Zelkin {

/// What screens do with their timelines. Each alternative animation of a screen is a group of one timeline: playing it
/// mutes all others.
///
///   TimelineExtensions::PlayGroup(*_director, "Lose_It");
///
/// What is not there is told to the engine's log, and nothing else happens.
class TimelineExtensions {
 public:
  using Director = Engine::TimelineDirector;
  using Track = Engine::TimelineTrack;
  using Tracks = std::vector<std::shared_ptr<Track>>;

  /// Mutes every track at the top but those of that name; tracks named "Markers" stay as they are.
  static void PlayGroup(Director& director, std::string_view groupName);
  /// One flag for the group, one for all others at the top. A group named "MarkerTrack" is never muted.
  static void MuteGroup(Director& director, std::string_view groupName, bool muteOrUnmute, bool muteOrUnmuteLeftTrack);

  // Tracks at the top; outputs are all tracks that are no groups, those in groups included.
  static std::optional<Tracks> GetRootTracks(const Director& director);
  static Track* GetGroupTrack(const Director& director, std::string_view groupName);
  static Track* GetOutputTrack(const Director& director, std::string_view trackName);
  template <class T>
  static T* GetOutputTrack(const Director& director, std::string_view trackName) {
    return dynamic_cast<T*>(GetOutputTrack(director, trackName));
  }
  template <class T>
  static T* GetOutputTrack(const Director& director, int trackIndex) {
    const Tracks outputs = GetOutputs(director);
    return trackIndex < 0 || trackIndex >= std::ssize(outputs) ? nullptr : dynamic_cast<T*>(outputs[trackIndex].get());
  }

  static bool IsNullOrMute(const Track* track) { return !track || track->Muted; }
  static void MuteTrack(Director& director, Track* track, bool muteOrUnmute);
  static void MuteTrack(Director& director, std::string_view trackName, bool muteOrUnmute);
  static void MuteTrack(Director& director, int trackIndex, bool muteOrUnmute);

  /// Lets a track work on another object than its own.
  static void Bind(Director& director, int trackIndex, Engine::SceneObject* objectToBind);
  static void Bind(Director& director, std::string_view trackName, Engine::SceneObject* objectToBind);
  static void Bind(Director& director, const std::vector<int>& trackIndices,
                   const std::vector<Engine::SceneObject*>& objectsToBind);

  /// With force it shows that time at once.
  static void Play(Director& director, double startTime, std::same_as<bool> auto force) {
    PlayFrom(director, startTime, force);
  }
  static void Play(Director& director, double startTime) { PlayFrom(director, startTime, false); }
  /// Pauses in the first frame that is at or past the end time.
  static void Play(Director& director, double startTime, double endTime, bool force = false);
  /// From a clip of a track of marks.
  static void Play(Director& director, std::string_view markerTrackName, std::string_view markerClipName);

  // Shows the time of a clip, or of a track's first one, without playing.
  static void JumpTo(Director& director, std::string_view markerTrackName, std::string_view markerClipName);
  static void JumpTo(Director& director, std::string_view markerTrackName);

  /// Runs on at another speed, from a time on if one is given. Nothing stops it at the end time.
  static void PlayTimeScale(Director& director, float timeScale, double startTime = -1, double endTime = -1);

  /// Shows a time, then stops.
  static void Reset(Director& director, double time = 0);
  /// Sets a time, stops, and only then evaluates: it shows wherever stopping left the director.
  static void Reset2(Director& director, double time = 0);
  /// Shows the end, then stops.
  static void End(Director& director);

 private:
  static Tracks GetOutputs(const Director& director);
  static void PlayFrom(Director& director, double startTime, bool force);
  static void Show(Director& director, double time, bool force = true);
};

}  // namespace Zelkin
