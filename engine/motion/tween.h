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

/// How a tween goes on after each of its rounds.
enum class LoopType {
  Restart = 0,     // from the beginning
  Yoyo = 1,        // back and forth; on the way back a sequence moves things, but its callbacks stay silent
  Incremental = 2  // on from where it is; a sequence restarts
};
void Describe(EnumBuilder<LoopType>& values);

/// What a tween changes: from where it was (share 0) to where it shall be (1). Easing may lead a little beyond both.
class TweenChange {
 public:
  virtual ~TweenChange() = default;
  /// Looks where it is now; once, when the tween first begins. Relative: the goal is counted from there. Reversed: it
  /// runs from the goal to where it is now.
  virtual void Begin(bool relative, bool reversed) = 0;
  virtual void Apply(float share) = 0;
  /// How long the way is, for tweens with a speed; only after Begin or Follow.
  virtual float Length() const { return 0; }
  /// In a sequence: begins where an earlier one ends. False when that changes something else.
  virtual bool Follow(const TweenChange&) { return false; }
  /// The life of what it changes.
  virtual const Life& Target() const = 0;
};

/// Something that changes over time, by itself, once made. A handle: copies are the same tween, and it can be none.
///
///   Tween::To<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>(group, 0, 0.2f).SetEase(Ease::InQuint).SetDelay(0.1f);
///   Tween::Value(0.0f, 1.0f, 0.5f, Method<&Bar::SetFill>(bar)).OnComplete(Method<&Bar::OnFull>(this));
///   ScaleTo(Transform(), 1.2f, 0.3f).SetId("Pulse").SetLoops(-1, LoopType::Yoyo);      // see transform_tweens.h
///   co_yield MoveTo(Transform(), place, 0.5f);                                         // a routine waits for its end
///
/// It begins with the frame in which it was made and looks then, or after its delay, where it starts from. At its end
/// it is dropped, unless it is kept for another time: SetAutoKill(false). One whose object is gone does nothing and
/// ends; one whose object is merely inactive runs on. On a dropped or empty one every operation does nothing.
class Tween {
 public:
  Tween() = default;
  Tween(std::nullptr_t) {}
  Tween(std::unique_ptr<TweenChange> change, float duration);

  /// Leads a property, read and written by two methods of its object, to a value.
  template <auto Get, auto Set, class Owner, class T>
  static Tween To(Owner& owner, T to, float duration);
  template <class T>
  static Tween To(Callback<T()> get, Callback<void(T)> set, std::type_identity_t<T> to, float duration);
  /// Hands every value between two others to a function.
  template <class T>
  static Tween Value(T from, std::type_identity_t<T> to, float duration, std::type_identity_t<Callback<void(T)>> set);

  // How it runs; to be said before it begins. Each gives back the same tween.
  Tween SetEase(Ease ease) const;           // OutQuad unless said otherwise, Linear for sequences
  Tween SetEase(const Curve& curve) const;  // over times from 0 to 1
  Tween SetDelay(float seconds) const;
  Tween SetLoops(int rounds, LoopType type = LoopType::Restart) const;  // -1: without end
  Tween SetSpeedBased() const;  // its duration counts as a speed: units a second
  Tween SetRelative() const;    // its goal is counted from where it starts
  Tween SetUnscaled() const;    // runs in the player's time, also while the game's stands still
  Tween SetAutoKill(bool kill) const;
  /// Runs from the given value to where it is now. Takes effect at once.
  Tween From() const;

  // Whom TweensOf finds it by. It ends with its target, which is the object it changes unless said otherwise.
  Tween SetId(std::string_view id) const;
  Tween SetId(const Object& id) const;
  Tween SetTarget(const Object& target) const;

  // What to call when; several handlers each
  Tween OnStart(Action action) const;     // each time it begins, after its delay
  Tween OnUpdate(Action action) const;    // after each of its steps
  Tween OnStep(Action action) const;      // at the end of each round
  Tween OnComplete(Action action) const;  // at its end
  Tween OnRewind(Action action) const;    // when it was taken back to its start
  Tween OnKill(Action action) const;      // once, when it is dropped, for whatever reason

  void Play() const;
  void Pause() const;
  void Restart(bool withDelay = true) const;
  void Rewind(bool withDelay = true) const;  // and pauses
  /// Goes to its end at once; everything that is called on the way is called now. An endless one ends its round.
  void Complete() const;
  void Kill(bool complete = false) const;
  /// To a time counted from the end of its delay; at 0 the delay begins anew. What lies between is not called.
  void GoTo(float seconds, bool play) const;

  bool IsActive() const;    // not dropped yet
  bool IsPlaying() const;   // waiting for its delay counts
  bool IsComplete() const;  // at its end
  float Duration() const;   // of one round, without the delay
  float Delay() const;
  int Loops() const;
  float Elapsed() const;  // since the delay ended, all rounds together

  explicit operator bool() const { return _body != nullptr; }
  bool operator==(const Tween&) const = default;
  bool operator==(std::nullptr_t) const { return _body == nullptr; }
  /// Done when it is complete or dropped.
  operator std::shared_ptr<AsyncOperation>() const;

 private:
  friend class Sequence;
  friend class TweensOf;
  friend class Tweens;
  struct Body;
  explicit Tween(std::shared_ptr<Body> body) : _body(std::move(body)) {}
  static std::shared_ptr<Body> MakeBody();
  Tween On(Event<> Body::*event, Action action) const;
  /// One in a sequence moves only with it.
  bool CanMove() const;

  std::shared_ptr<Body> _body;
};

/// Tweens that run as one, one after another or together. Fill it first, then say how it runs:
///
///   Sequence()
///       .Append(ScaleTo(box, 1, 0.5f).SetEase(Ease::OutBack))
///       .Wait(0.3f)
///       .Append(FadeTo(ground, 0, 0.2f))
///       .Join(FadeTo(label, 0, 0.2f))                       // together with the one before
///       .Call(Method<&Message::Remove>(this))
///       .SetId("Message");
///
/// What is in it no longer runs on its own, and TweensOf does not find it. An endless one counts as one round.
/// Making one starts it: keep it in a Tween, which can be none.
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

  // Each tells how many there were.
  int Play() const;
  int Pause() const;
  int Restart(bool withDelay = true) const;
  int Rewind(bool withDelay = true) const;
  int Complete() const;
  int Kill(bool complete = false) const;
  int Count() const;
  bool ArePlaying() const;

 private:
  template <class Work>
  int Each(Work work) const;

  std::string_view _id;
  Life _target;
};

/// A value that is read, written and mixed.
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
