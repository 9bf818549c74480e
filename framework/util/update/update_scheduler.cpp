/*
 * Calls registered objects once a frame or at intervals, each on the clock it asked for. Add and
 * Remove only queue their changes, and Synchronize applies them before and after the pass, so the
 * element map stays fixed while Update walks it. UpdateSources refreshes the clock values first;
 * each handler then reads its own through a pointer into the source arrays and decides whether its
 * object is due.
 */
#include "framework/util/update/update_scheduler.h"

#include <stdexcept>

#include "engine/frame/clock.h"
#include "framework/util/update/compound_exception.h"

namespace Veltrane {

template <class Elm, class T>
void UpdateScheduler::Handler<Elm, T>::Update() {
  T elapsed = *Delta;
  // With an interval of 10 and 9.5 gathered, an elapsed 1 makes 10.5: the object is called with
  // 10, and 0.5 stays for the next period. After a jump of 25 it is called in this pass and again
  // in the next, since only one interval is taken off at a time.
  if (Interval > 0) {
    Current += elapsed;
    if (Current < Interval) return;
    Current -= Interval;
    elapsed = Interval;
  }
  if constexpr (std::is_same_v<Elm, IUpdateable>) {
    Updateable->Update();
  } else {
    Updateable->Update(elapsed);
  }
}

template <class T>
T UpdateScheduler::RealTimeSource<T>::Update(T now) {
  // Until its mode is asked for, a source keeps no timestamp. The first pass after that then
  // measures from now to now and gives 0, not the whole time since the clock began.
  if (!IsUsed) return 0;
  const T passed = now - Timestamp.value_or(now);
  Timestamp = now;
  return passed;
}

template <class Elm>
UpdateScheduler::Key UpdateScheduler::KeyOf(Elm* elm) {
  if (!elm) return nullptr;
  const Engine::Object* identity = Engine::Identity(elm);
  if (!identity) throw std::invalid_argument("An updateable must be an Engine::Object");
  return identity->Alive();
}

template <class Elm, class T>
void UpdateScheduler::DoAdd(Elm* elm, const T& source, T interval) {
  const Key key = KeyOf(elm);
  // The last request wins: Remove followed by Add in one pass leaves the object registered, with
  // the new handler replacing the old one in Synchronize.
  _elementsToRemove.Remove(key);
  _elementsToAdd.Set(key, Handler<Elm, T>{elm, &source, interval});
  _dirty = true;
}

template <class Elm>
void UpdateScheduler::DoRemove(Elm* elm) {
  // Handlers hold raw pointers and a removed element may still be called in this pass, so a shared
  // reference keeps the object from being freed before then. Outside a pass nothing will call it,
  // and no reference is taken.
  if (elm) DoRemove(KeyOf(elm), _inPass ? Engine::Identity(elm)->weak_from_this().lock() : nullptr);
}

void UpdateScheduler::DoRemove(const Key& key, std::shared_ptr<const Engine::Object> kept) {
  _elementsToRemove.Set(key, std::move(kept));
  _elementsToAdd.Remove(key);
  _dirty = true;
}

template <class Elm>
bool UpdateScheduler::DoContains(Elm* elm) const {
  const Key key = KeyOf(elm);
  // Queued changes count at once: an object is reported as registered right after Add and as gone
  // right after Remove, before Synchronize has run.
  return key && !_elementsToRemove.Contains(key) && (_elementsToAdd.Contains(key) || _elements.Contains(key));
}

void UpdateScheduler::Remove(IUpdateable* elm) {
  DoRemove(elm);
}
bool UpdateScheduler::Contains(IUpdateable* elm) const {
  return DoContains(elm);
}
void UpdateScheduler::Remove(IDeltaUpdateable<>* elm) {
  DoRemove(elm);
}
bool UpdateScheduler::Contains(IDeltaUpdateable<>* elm) const {
  return DoContains(elm);
}
void UpdateScheduler::Remove(IDeltaUpdateable<int>* elm) {
  DoRemove(elm);
}
bool UpdateScheduler::Contains(IDeltaUpdateable<int>* elm) const {
  return DoContains(elm);
}

void UpdateScheduler::Add(IUpdateable* elm, UpdateableTimeMode mode, float interval) {
  if (elm) DoAdd(elm, GetSource(mode), interval);
}
void UpdateScheduler::Add(IDeltaUpdateable<>* elm, UpdateableTimeMode mode, float interval) {
  if (elm) DoAdd(elm, GetSource(mode), interval);
}
void UpdateScheduler::Add(IDeltaUpdateable<int>* elm, UpdateableTimeIntMode mode, int interval) {
  if (elm) DoAdd(elm, GetSource(mode), interval);
}

const float& UpdateScheduler::GetSource(UpdateableTimeMode mode) {
  if (mode == UpdateableTimeMode::RealTime) _seconds.IsUsed = true;
  // The handler keeps the address of this array element, so UpdateSources must overwrite the
  // arrays in place, in the order of the enum's numbers.
  if (static_cast<std::size_t>(mode) < _floatSources.size()) return _floatSources[static_cast<std::size_t>(mode)];
  throw std::logic_error("Unsupported time mode.");
}

const int& UpdateScheduler::GetSource(UpdateableTimeIntMode mode) {
  if (mode == UpdateableTimeIntMode::Ticks) _ticks.IsUsed = true;
  if (mode == UpdateableTimeIntMode::RealTime) _millis.IsUsed = true;
  if (static_cast<std::size_t>(mode) < _intSources.size()) return _intSources[static_cast<std::size_t>(mode)];
  throw std::logic_error("Unsupported time mode.");
}

void UpdateScheduler::UpdateSources(float scaledDt, float unscaledDt) {
  const double now = Engine::Clock::Seconds();
  // Adding half a millisecond before the cut rounds to the nearest whole one: 0.0167 s becomes
  // 17.2 and then 17, where plain truncation would give 16.
  const auto millis = [](float seconds) { return static_cast<int>((seconds + 0.0005f) * 1000); };
  // in the order of the time modes
  _floatSources = {scaledDt, unscaledDt, static_cast<float>(_seconds.Update(now))};
  _intSources = {static_cast<int>(_ticks.Update(static_cast<std::int64_t>(now * 1e7))), millis(scaledDt),
                 millis(unscaledDt), static_cast<int>(_millis.Update(static_cast<std::int64_t>(now * 1e3)))};
}

void UpdateScheduler::Synchronize() {
  if (!_dirty) return;
  const auto removed = std::exchange(_elementsToRemove, {});  // freed last: destructors may call Remove again
  for (const auto& [key, kept] : removed) _elements.Remove(key);
  for (auto& [key, handler] : _elementsToAdd) {
    if (key) _elements.Set(key, std::move(handler));
  }
  _elementsToAdd.Clear();
  _dirty = false;
}

void UpdateScheduler::Update(float scaledDt, float unscaledDt) {
  Synchronize();
  UpdateSources(scaledDt, unscaledDt);
  std::vector<std::exception_ptr> exceptions;
  _inPass = true;
  for (auto& [key, handler] : _elements) {
    if (!key) continue;
    // The object was destroyed without a Remove, so its pointer must not be used. The removal is
    // only queued, which leaves this loop's iterators valid.
    if (!*key) {
      DoRemove(key);
      continue;
    }
    try {
      std::visit([](auto& known) { known.Update(); }, handler);
    } catch (...) {
      exceptions.push_back(std::current_exception());
    }
  }
  _inPass = false;
  // If this throws, the queued changes stay marked as dirty and are applied at the start of the
  // next Update.
  CompoundException::Trigger(exceptions);
  Synchronize();
}

}  // namespace Veltrane
