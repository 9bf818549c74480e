#pragma once

#include <vector>

namespace Veltrane {

/// Recurring work, registered with the IUpdateScheduler. Implementations must derive from Engine::Object.
class IUpdateable {
 public:
  virtual ~IUpdateable() = default;
  virtual void Update() = 0;
};

/// The same, with the elapsed time: seconds, or milliseconds or ticks as an integer.
template <class T = float>
class IDeltaUpdateable {
 public:
  virtual ~IDeltaUpdateable() = default;
  virtual void Update(T elapsed) = 0;
};

/// The clock to use. Game time advances only with frames; unscaled game time is capped at half a second a frame.
enum class UpdateableTimeMode {
  GameTimeScaled = 0,  // slowed and stopped with the game
  GameTimeUnscaled = 1,
  RealTime = 2  // includes device sleep
};

/// The same in whole milliseconds; Ticks are real time in steps of 100 ns.
enum class UpdateableTimeIntMode { Ticks = 0, GameTimeScaled = 1, GameTimeUnscaled = 2, RealTime = 3 };

/// Calls registered objects every frame or at an interval:
///
///   _scheduler->Add(this);       // every frame
///   _scheduler->Add(this, 10);   // every 10 seconds of unscaled game time
///   _scheduler->Remove(this);
///
/// An object is registered once: adding it again replaces its mode and restarts its interval. With an interval it is
/// called at most once a frame and passed exactly the interval; the remainder carries over. A destroyed object needs no
/// removal. Null is ignored everywhere.
///
/// Changes made during a pass apply after it, so a removed object may still be called in that frame.
class IUpdateScheduler {
 public:
  virtual ~IUpdateScheduler() = default;
  virtual void Add(IUpdateable* elm, UpdateableTimeMode mode, float interval = 0) = 0;
  virtual void Remove(IUpdateable* elm) = 0;
  virtual bool Contains(IUpdateable* elm) const = 0;
  virtual void Add(IDeltaUpdateable<>* elm, UpdateableTimeMode mode, float interval = 0) = 0;
  virtual void Remove(IDeltaUpdateable<>* elm) = 0;
  virtual bool Contains(IDeltaUpdateable<>* elm) const = 0;
  virtual void Add(IDeltaUpdateable<int>* elm, UpdateableTimeIntMode mode, int interval = 0) = 0;
  virtual void Remove(IDeltaUpdateable<int>* elm) = 0;
  virtual bool Contains(IDeltaUpdateable<int>* elm) const = 0;

  // In unscaled game time
  void Add(IUpdateable* elm, float interval = 0) { Add(elm, UpdateableTimeMode::GameTimeUnscaled, interval); }
  void Add(IDeltaUpdateable<>* elm, float interval = 0) { Add(elm, UpdateableTimeMode::GameTimeUnscaled, interval); }
  void Add(IDeltaUpdateable<int>* elm, int interval = 0) {
    Add(elm, UpdateableTimeIntMode::GameTimeUnscaled, interval);
  }
  void Add(const std::vector<IUpdateable*>& elements) {
    for (IUpdateable* elm : elements) Add(elm);
  }
};

}  // namespace Veltrane
