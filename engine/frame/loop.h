#pragma once

#include <array>
#include <atomic>
#include <memory>
#include <vector>

#include "engine/object/event.h"

namespace Engine {

/// What happens in a frame, in this order.
enum class Phase {
  Input,   // pointers and keys arrive
  Start,   // new components start
  Update,  // the framework's scheduler runs in one of these
  Routines,
  LateUpdate,
  Motion,  // tweens, timelines, animators, particles
  Layout,
  Draw,
  EndOfFrame,  // routines that wait for it
  Destroy,     // objects destroyed in this frame are removed
  Save,        // what the frame changed is saved, as it stands now
  Send,        // what was asked to be sent leaves
  Count        // how many there are
};

/// The running game: one at a time. It steps frames and owns the engine's parts (scenes, routines, tweens, sounds),
/// which are created on first use and destroyed, newest first, when it ends.
class Loop {
 public:
  Loop();
  ~Loop();
  Loop(const Loop&) = delete;

  static bool IsPlaying() { return _current != nullptr; }
  static Loop& Current();

  /// One frame that lasts so many seconds. Held clocks move on by them.
  void Step(double seconds);

  /// Called once a frame in that phase.
  Event<>& During(Phase phase) { return _phases[static_cast<std::size_t>(phase)]; }

  /// One of the engine's parts: a class that derives from Object and is made without arguments.
  template <class T>
  T& Part() {
    const std::size_t index = IndexOf<T>();
    if (index >= _parts.size()) _parts.resize(index + 1);
    if (!_parts[index]) {
      auto part = std::make_shared<T>();  // may ask for other parts meanwhile
      _parts[index] = part;
      _order.push_back(index);
    }
    return static_cast<T&>(*_parts[index]);
  }

  /// Runs an action on the main thread, at the start of the next frame. From any thread.
  static void RunOnMainThread(Action action);

  /// System notifications, raised on the main thread.
  Event<bool> Paused;  // true: the game goes to the background; false: it is back
  Event<bool> Focused;
  Event<> Quitting;
  /// The game ends now; all its parts are still there.
  Event<> Ending;

  /// Ends the game after this frame.
  void Quit();
  bool IsQuitting() const { return _quitting; }

 protected:
  /// What a handler throws is logged, and the game goes on.
  static void Tell(const Event<>& event);

 private:
  template <class T>
  static std::size_t IndexOf() {
    static const std::size_t index = _partKinds++;
    return index;
  }

  static std::atomic<Loop*> _current;
  static std::size_t _partKinds;
  std::array<Event<>, static_cast<std::size_t>(Phase::Count)> _phases;
  std::vector<std::shared_ptr<Object>> _parts;
  std::vector<std::size_t> _order;
  bool _quitting = false;
};

/// The clocks of the game, as of the current frame; all in seconds.
class Time {
 public:
  /// How long the last frame took: in the game's time, which Scale slows and stops, and in the player's.
  static float Delta();
  static float UnscaledDelta();
  /// Delta, smoothed over several frames.
  static float SmoothDelta();
  /// Since the start.
  static double Now();
  static double UnscaledNow();
  static float Scale();
  static void SetScale(float scale);
  static int FrameCount();
  /// Frames a second to aim for; 0 means 60.
  static int TargetFrameRate();
  static void SetTargetFrameRate(int rate);
};

}  // namespace Engine
