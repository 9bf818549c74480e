#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/frame/routine.h"
#include "engine/math/vector.h"
#include "engine/motion/curve.h"
#include "engine/motion/ease.h"
#include "engine/object/event.h"

namespace Engine {

/// How a tween continues after each loop.
enum class LoopType {
  Restart = 0,     // from the beginning
  Yoyo = 1,        // back and forth; a sequence fires no callbacks on the way back
  Incremental = 2  // continues from the end value; a sequence restarts
};
void Describe(EnumBuilder<LoopType>& values);

/// What a tween changes, from its start value (0) to its goal (1). Easing may overshoot both.
class TweenChange {
 public:
  virtual ~TweenChange() = default;
  /// Captures the start value; called once, when the tween first begins. Relative: the goal is an offset from it.
  /// Reversed: runs from the goal to the current value.
  virtual void Begin(bool relative, bool reversed) = 0;
  virtual void Apply(float share) = 0;
  /// The distance covered, for speed-based tweens; valid after Begin or Follow.
  virtual float Length() const { return 0; }
  /// In a sequence: starts from an earlier change's end value. False if that one changes something else.
  virtual bool Follow(const TweenChange&) { return false; }
  /// The life of what it changes.
  virtual const Life& Target() const = 0;
};

/// A nullable handle to a value animation that runs by itself once created. Copies refer to the same tween.
///
///   Tween::To<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>(group, 0, 0.2f).SetEase(Ease::InQuint).SetDelay(0.1f);
///   Tween::Value(0.0f, 1.0f, 0.5f, Method<&Bar::SetFill>(bar)).OnComplete(Method<&Bar::OnFull>(this));
///   ScaleTo(Transform(), 1.2f, 0.3f).SetId("Pulse").SetLoops(-1, LoopType::Yoyo);      // see transform_tweens.h
///   co_yield MoveTo(Transform(), place, 0.5f);                                         // a routine waits for its end
///
/// It starts in the frame of its creation and reads its start value then, or after its delay. It is killed at its end
/// unless SetAutoKill(false). If its object is destroyed it does nothing and ends; if that is only inactive it keeps
/// running. Operations on a killed or null tween do nothing.
class Tween {
 public:
  Tween() = default;
  Tween(std::nullptr_t) {}
  Tween(std::unique_ptr<TweenChange> change, float duration);

  /// Animates a property, given by its getter and setter, to a value.
  template <auto Get, auto Set, class Owner, class T>
  static Tween To(Owner& owner, T to, float duration);
  template <class T>
  static Tween To(Callback<T()> get, Callback<void(T)> set, std::type_identity_t<T> to, float duration);
  /// Passes the interpolated value to `set` at each step.
  template <class T>
  static Tween Value(T from, std::type_identity_t<T> to, float duration, std::type_identity_t<Callback<void(T)>> set);

  // Settings; set them before it starts. Each returns the same tween.
  Tween SetEase(Ease ease) const;           // default: OutQuad, or Linear for sequences
  Tween SetEase(const Curve& curve) const;  // over times from 0 to 1
  Tween SetDelay(float seconds) const;
  Tween SetLoops(int rounds, LoopType type = LoopType::Restart) const;  // -1: endless
  Tween SetSpeedBased() const;                                          // the duration is a speed, in units per second
  Tween SetRelative() const;                                            // the goal is an offset from the start value
  Tween SetUnscaled() const;  // uses unscaled time, so it runs while the game is paused
  Tween SetAutoKill(bool kill) const;
  /// Runs from the goal to the current value. Takes effect at once.
  Tween From() const;

  // Keys for TweensOf. A tween ends with its target, which defaults to the object it changes.
  Tween SetId(std::string_view id) const;
  Tween SetId(const Object& id) const;
  Tween SetTarget(const Object& target) const;

  // Callbacks; each may have several handlers
  Tween OnStart(Action action) const;     // each time it begins, after its delay
  Tween OnUpdate(Action action) const;    // after each of its steps
  Tween OnComplete(Action action) const;  // at its end
  Tween OnRewind(Action action) const;    // when it is rewound
  Tween OnKill(Action action) const;      // once, when it is killed for any reason

  void Play() const;
  void Pause() const;
  void Restart(bool withDelay = true) const;
  void Rewind(bool withDelay = true) const;  // and pauses
  /// Jumps to the end, firing all callbacks on the way. An endless tween finishes its current loop.
  void Complete() const;
  void Kill(bool complete = false) const;
  /// Seeks to a time after the delay, without firing the callbacks in between; 0 restarts the delay.
  void GoTo(float seconds, bool play) const;

  bool IsActive() const;    // not killed yet
  bool IsPlaying() const;   // also during its delay
  bool IsComplete() const;  // at its end
  float Duration() const;   // of one loop, without the delay
  float Delay() const;
  float Elapsed() const;  // since the delay ended, over all loops

  explicit operator bool() const { return _body != nullptr; }
  bool operator==(const Tween&) const = default;
  bool operator==(std::nullptr_t) const { return _body == nullptr; }
  /// Done when it is complete or killed.
  operator std::shared_ptr<AsyncOperation>() const;

 private:
  friend class Sequence;
  friend class TweensOf;
  friend class Tweens;
  struct Body;
  explicit Tween(std::shared_ptr<Body> body) : _body(std::move(body)) {}
  static std::shared_ptr<Body> MakeBody();
  Tween On(Event<> Body::*event, Action action) const;
  /// False inside a sequence, which drives its tweens itself.
  bool CanMove() const;

  std::shared_ptr<Body> _body;
};

/// Tweens that run as one, in series or in parallel. Fill it first, then apply settings:
///
///   Sequence()
///       .Append(ScaleTo(box, 1, 0.5f).SetEase(Ease::OutBack))
///       .Wait(0.3f)
///       .Append(FadeTo(ground, 0, 0.2f))
///       .Join(FadeTo(label, 0, 0.2f))                       // together with the one before
///       .Call(Method<&Message::Remove>(this))
///       .SetId("Message");
///
/// An added tween no longer runs on its own, and TweensOf does not find it. An endless one plays a single loop.
/// Constructing a Sequence starts it: store it in a Tween, which can be null.
class Sequence : public Tween {
 public:
  Sequence();
  Sequence Append(const Tween& tween) const;
  Sequence Join(const Tween& tween) const;  // begins with the last one appended
  Sequence Insert(float seconds, const Tween& tween) const;
  Sequence Wait(float seconds) const;
  Sequence Call(Action action) const;
  Sequence CallAt(float seconds, Action action) const;
};

/// All tweens with an id, or of a target:  TweensOf("TileAppear").Kill();  TweensOf(&image).Complete();
class TweensOf {
 public:
  TweensOf(std::string_view id) : _id(id) {}
  TweensOf(const char* id) : _id(id) {}
  TweensOf(const std::string& id) : _id(id) {}
  TweensOf(const Object* target);

  // Each returns the number of tweens.
  int Pause() const;
  int Restart(bool withDelay = true) const;
  int Complete() const;
  int Kill(bool complete = false) const;
  int Count() const;

 private:
  template <class Work>
  int Each(Work work) const;

  std::string_view _id;
  Life _target;
};

/// Interpolates a value through a getter and a setter.
template <class T>
class ValueChange : public TweenChange {
 public:
  ValueChange(Callback<T()> get, Callback<void(T)> set, T from, T goal)
      : _get(std::move(get)), _set(std::move(set)), _from(std::move(from)), _to(goal), _goal(std::move(goal)) {}

  void Begin(bool relative, bool reversed) override {
    if (_get) _from = _get();
    _to = _goal;
    if constexpr (requires { _from + _goal; }) {
      if (relative) _to = _from + _goal;
    }
    if (reversed) std::swap(_from, _to);
  }
  void Apply(float share) override { _set(Lerp(_from, _to, share)); }
  float Length() const override {
    if constexpr (std::is_arithmetic_v<T>) {
      return std::abs(static_cast<float>(_to - _from));
    } else if constexpr (requires { Distance(_from, _to); }) {
      return Distance(_from, _to);
    } else {
      return 1;
    }
  }
  bool Follow(const TweenChange& earlier) override {
    const auto* same = dynamic_cast<const ValueChange*>(&earlier);
    if (!same || same->_set != _set) return false;
    _from = same->_to;
    return true;
  }
  const Life& Target() const override { return _set.Alive(); }

 private:
  Callback<T()> _get;
  Callback<void(T)> _set;
  T _from, _to, _goal;
};

template <class T>
Tween Tween::To(Callback<T()> get, Callback<void(T)> set, std::type_identity_t<T> to, float duration) {
  return Tween(std::make_unique<ValueChange<T>>(std::move(get), std::move(set), to, to), duration);
}

template <auto Get, auto Set, class Owner, class T>
Tween Tween::To(Owner& owner, T to, float duration) {
  using Value = std::remove_cvref_t<std::invoke_result_t<decltype(Get), Owner&>>;
  return To<Value>(Method<Get>(&owner), Method<Set>(&owner), static_cast<Value>(to), duration);
}

template <class T>
Tween Tween::Value(T from, std::type_identity_t<T> to, float duration, std::type_identity_t<Callback<void(T)>> set) {
  return Tween(std::make_unique<ValueChange<T>>(nullptr, std::move(set), std::move(from), std::move(to)), duration);
}

}  // namespace Engine
