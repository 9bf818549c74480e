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

/// A comparable, nullable callback.
///
/// Made of a method and its object it is equal to every other callback of the same method on the same object, and does
/// nothing once that object is gone. Made of a closure (or a function) it is equal only to its own copies.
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
    const Object* identity = Identity(method.Self);
    if (!identity) throw std::invalid_argument("A callback's target must be an Engine::Object");
    _alive = identity->Alive();
    _self = const_cast<std::remove_const_t<Owner>*>(static_cast<Owner*>(method.Self));
    _call = [](void* self, Pass<Args>... args) -> Result {
      return static_cast<Result>(std::invoke(Function, *static_cast<Owner*>(self), std::forward<Args>(args)...));
    };
  }

  template <class Closure>
  requires(!std::is_same_v<std::remove_cvref_t<Closure>, Callback> &&
           std::is_invocable_r_v<Result, std::remove_cvref_t<Closure>&, Args...>) Callback(Closure&& closure) {
    using Function = std::decay_t<Closure>;
    if constexpr (std::is_pointer_v<Function> || requires { closure.operator bool(); }) {
      if (!closure) return;  // an empty std::function, callback or pointer stays empty
    }
    struct Kept {
      Function Body;
      bool Alive = true;
    };
    auto kept = std::make_shared<Kept>(Kept{std::forward<Closure>(closure)});
    _self = &kept->Body;
    _alive = Life(kept, &kept->Alive);
    _call = &CallClosure<Function>;
  }

  template <class Closure>
  requires std::is_invocable_r_v<Result, Closure&, Args...> Callback(TiedClosure<Closure> tied) {
    auto kept = std::make_shared<TiedClosure<Closure>>(std::move(tied));
    _self = &kept->Body;
    _alive = Life(kept, kept->Owner.get());  // owns the closure, reads the owner's flag
    _call = &CallClosure<Closure>;
  }

  Result operator()(Args... args) const {
    if (_alive && *_alive) return _call(_self, std::forward<Args>(args)...);
    if constexpr (!std::is_void_v<Result>) {
      if constexpr (std::is_default_constructible_v<Result>) {
        return Result();
      } else {
        throw std::bad_function_call();
      }
    }
  }

  explicit operator bool() const { return _alive != nullptr; }
  /// False once the object it calls is gone.
  bool IsAlive() const { return _alive && *_alive; }
  /// The life of that object; a closure has one of its own.
  const Life& Alive() const { return _alive; }
  bool operator==(const Callback& other) const {
    return _alive == other._alive && _call == other._call && _self == other._self;
  }
  bool operator==(std::nullptr_t) const { return _alive == nullptr; }

 private:
  template <class T>
  using Pass = std::conditional_t<std::is_scalar_v<T> || std::is_reference_v<T>, T, T&&>;

  template <class Closure>
  static Result CallClosure(void* self, Pass<Args>... args) {
    return static_cast<Result>((*static_cast<Closure*>(self))(std::forward<Args>(args)...));
  }

  void* _self = nullptr;
  Result (*_call)(void*, Pass<Args>...) = nullptr;
  Life _alive;
};

/// The commonest kind: no arguments, no result.
using Action = Callback<void()>;

}  // namespace Engine
