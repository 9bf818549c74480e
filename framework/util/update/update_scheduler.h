#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <variant>

#include "engine/object/object.h"
#include "framework/util/update/slot_map.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

/// The framework's frame loop, without a clock of its own: its owner calls Update once a frame.
class UpdateScheduler : public IUpdateScheduler {
 public:
  UpdateScheduler() = default;
  UpdateScheduler(const UpdateScheduler&) = delete;

  using IUpdateScheduler::Add;
  void Add(IUpdateable* elm, UpdateableTimeMode mode, float interval = 0) override;
  void Remove(IUpdateable* elm) override;
  bool Contains(IUpdateable* elm) const override;
  void Add(IDeltaUpdateable<>* elm, UpdateableTimeMode mode, float interval = 0) override;
  void Remove(IDeltaUpdateable<>* elm) override;
  bool Contains(IDeltaUpdateable<>* elm) const override;
  void Add(IDeltaUpdateable<int>* elm, UpdateableTimeIntMode mode, int interval = 0) override;
  void Remove(IDeltaUpdateable<int>* elm) override;
  bool Contains(IDeltaUpdateable<int>* elm) const override;

  /// One pass: calls every element that is due, in slot order. Exceptions do not stop the pass; they are reported
  /// together at the end, through CompoundException.
  void Update(float scaledDt, float unscaledDt);

 private:
  /// How one element is called.
  template <class Elm, class T>
  struct Handler {
    Elm* Updateable;
    const T* Delta;  // elapsed time in its time mode
    T Interval;      // 0 or less: every pass
    std::conditional_t<std::is_integral_v<T>, std::int64_t, T> Current = 0;

    void Update();
  };
  using AnyHandler = std::variant<Handler<IUpdateable, float>, Handler<IDeltaUpdateable<>, float>,
                                  Handler<IDeltaUpdateable<int>, int>>;
  /// Keyed by lifetime token, which is the same for all of an object's interfaces and is never reused.
  using Key = Engine::Life;

  /// Real time between passes, counted from the first pass after its mode is first used.
  template <class T>
  struct RealTimeSource {
    bool IsUsed = false;
    std::optional<T> Timestamp;

    T Update(T now);
  };

  template <class Elm>
  static Key KeyOf(Elm* elm);
  template <class Elm, class T>
  void DoAdd(Elm* elm, const T& source, T interval);
  template <class Elm>
  void DoRemove(Elm* elm);
  void DoRemove(const Key& key, std::shared_ptr<const Engine::Object> kept = nullptr);
  template <class Elm>
  bool DoContains(Elm* elm) const;

  const float& GetSource(UpdateableTimeMode mode);
  const int& GetSource(UpdateableTimeIntMode mode);
  void UpdateSources(float scaledDt, float unscaledDt);
  void Synchronize();

  SlotMap<Key, AnyHandler> _elements;  // never changes during a pass
  SlotMap<Key, AnyHandler> _elementsToAdd;
  SlotMap<Key, std::shared_ptr<const Engine::Object>> _elementsToRemove;  // kept alive until the pass ends
  bool _dirty = false;
  bool _inPass = false;

  std::array<float, 3> _floatSources{};  // by time mode
  std::array<int, 4> _intSources{};
  RealTimeSource<double> _seconds;
  RealTimeSource<std::int64_t> _millis, _ticks;
};

}  // namespace Veltrane
