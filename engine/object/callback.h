#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "engine/object/object.h"

namespace Engine {

template <class Signature>
class Callback;

/// A method of an object, on its way into a Callback.
template <auto Function, class Target>
struct BoundMethod {
  Target* Self;
};

template <class Member>
struct MemberTraits {
  using Owner = void;  // a function of its own
};
template <class Class, class Member>
struct MemberTraits<Member Class::*> {
  using Owner = Class;
};
/// The class that declares a member.
template <class Member>
using OwnerOf = typename MemberTraits<std::remove_const_t<Member>>::Owner;

/// `event += Method<&HomeScreen::OnLevelChanged>(this)`; the same expression finds it again for `event -=`.
/// A function that takes the object as its first argument serves as well.
template <auto Function, class Target>
BoundMethod<Function, Target> Method(Target* self) {
  return {self};
}

/// A closure and the life of the object that it uses, on their way into a Callback.
template <class Closure>
struct TiedClosure {
  Life Owner;
  Closure Body;
};

/// `event += Tied(this, [this, index] { Select(index); })`: the closure is skipped once the object is destroyed.
/// Use it for every closure that captures `this` and may be called later.
template <class Closure>
TiedClosure<Closure> Tied(const Object* owner, Closure closure) {
  return {owner->Alive(), std::move(closure)};
}

namespace Detail {

/// What a Callback is whatever its signature, so that this is compiled once.
struct CallbackTarget {
  CallbackTarget() = default;
  CallbackTarget(const CallbackTarget&) noexcept;
  CallbackTarget(CallbackTarget&&) noexcept = default;
  CallbackTarget& operator=(const CallbackTarget&) noexcept;
  CallbackTarget& operator=(CallbackTarget&&) noexcept;
  ~CallbackTarget();

  /// Throws when the object is null.
  void Bind(void* self, const Object* identity);
  /// Keeps a closure, which is called while `owner` lives, or always if that is null. It is moved into the allocation
  /// that counts its references.
  template <class Closure>
  void Keep(Closure& closure, const Life* owner) {
    static_assert(alignof(Closure) <= alignof(std::max_align_t));
    void (*destroy)(void*) = nullptr;
    if constexpr (!std::is_trivially_destructible_v<Closure>) {
      destroy = [](void* kept) { static_cast<Closure*>(kept)->~Closure(); };
    }
    Keep(
        &closure, sizeof(Closure),
        [](void* to, void* from) { ::new (to) Closure(static_cast<Closure&&>(*static_cast<Closure*>(from))); }, destroy,
        owner);
  }
  /// Keeps a function, which has no end and is its own identity.
  void Keep(void (*function)());

  void* Self = nullptr;
  Life Alive;

 private:
  void Keep(void* closure, std::size_t size, void (*move)(void* to, void* from), void (*destroy)(void*),
            const Life* owner);
};

}  // namespace Detail

/// A comparable, nullable callback.
///
/// Made of a method and its object it is equal to every other callback of the same method on the same object, and does
/// nothing once that object is gone. Made of a function it is equal to every other one of that function, and made of a
/// closure only to its own copies.
/// Calling an empty one does nothing either; the result is then an empty value.
template <class Result, class... Args>
class Callback<Result(Args...)> {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <auto Function, class Target>
  requires std::is_invocable_r_v<Result, decltype(Function), Target&, Args...> Callback(
      BoundMethod<Function, Target> method) {
    using Declaring = OwnerOf<decltype(Function)>;  // the class that has the method, whatever Target is
    using Owner = std::conditional_t<std::is_void_v<Declaring>, Target, Declaring>;
    _target.Bind(const_cast<std::remove_const_t<Owner>*>(static_cast<Owner*>(method.Self)), Identity(method.Self));
    _call = &CallMethod<Function, Owner>;  // so whatever Target is, the same method is the same callback
  }

  template <class Closure>
  requires(!std::is_same_v<std::remove_cvref_t<Closure>, Callback> &&
           std::is_invocable_r_v<Result, std::remove_cvref_t<Closure>&, Args...>) Callback(Closure&& closure) {
    using Body = std::decay_t<Closure>;
    if constexpr (std::is_pointer_v<Body>) {
      const Body function = closure;
      if (!function) return;
      _target.Keep(reinterpret_cast<void (*)()>(function));
      _call = &CallFunction<Body>;
    } else {
      if constexpr (requires { closure.operator bool(); }) {
        if (!closure) return;  // an empty std::function or callback stays empty
      }
      Body body(std::forward<Closure>(closure));
      _target.Keep(body, nullptr);
      _call = &CallClosure<Body>;
    }
  }

  template <class Closure>
  requires std::is_invocable_r_v<Result, Closure&, Args...> Callback(TiedClosure<Closure> tied) {
    _target.Keep(tied.Body, &tied.Owner);
    _call = &CallClosure<Closure>;
  }

  Result operator()(Args... args) const {
    const Life kept = _target.Alive;  // a closure may replace the callback that runs it
    return Call(std::forward<Args>(args)...);
  }

  explicit operator bool() const { return _target.Alive != nullptr; }
  /// False once the object it calls is gone.
  bool IsAlive() const { return _target.Alive && *_target.Alive; }
  /// The life of that object; a closure has one of its own.
  const Life& Alive() const { return _target.Alive; }
  bool operator==(const Callback& other) const {
    return _target.Alive == other._target.Alive && _call == other._call && _target.Self == other._target.Self;
  }
  bool operator==(std::nullptr_t) const { return _target.Alive == nullptr; }

 private:
  template <class... Raised>
  friend class Event;
  template <class T>
  using Pass = std::conditional_t<std::is_scalar_v<T> || std::is_reference_v<T>, T, T&&>;

  /// For a caller that keeps a copy of this callback meanwhile.
  Result Call(Pass<Args>... args) const {
    if (IsAlive()) return _call(_target.Self, std::forward<Args>(args)...);
    if constexpr (!std::is_void_v<Result>) {
      if constexpr (std::is_default_constructible_v<Result>) {
        return Result();
      } else {
        throw std::bad_function_call();
      }
    }
  }

  template <auto Function, class Owner>
  static Result CallMethod(void* self, Pass<Args>... args) {
    return static_cast<Result>(std::invoke(Function, *static_cast<Owner*>(self), std::forward<Args>(args)...));
  }
  template <class Closure>
  static Result CallClosure(void* self, Pass<Args>... args) {
    return static_cast<Result>((*static_cast<Closure*>(self))(std::forward<Args>(args)...));
  }
  template <class Function>
  static Result CallFunction(void* self, Pass<Args>... args) {
    return static_cast<Result>(reinterpret_cast<Function>(self)(std::forward<Args>(args)...));
  }

  Detail::CallbackTarget _target;
  Result (*_call)(void*, Pass<Args>...) = nullptr;
};

/// The commonest kind: no arguments, no result.
using Action = Callback<void()>;

}  // namespace Engine
