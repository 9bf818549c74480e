#pragma once

#include <any>
#include <tuple>
#include <type_traits>

#include "framework/extras/lifecycle/event_handlers.h"

namespace Veltrane {

/// Identifies a registration: the object behind an interface, or a callback by its own equality. Null equals nothing,
/// nor does an object that is gone.
class EventHandlerKey {
 public:
  template <class Interface>
  EventHandlerKey(Interface* object)
      : _value(Engine::Ref<const Engine::Object>(Engine::Identity(object))),
        _equals(&Equal<Engine::Ref<const Engine::Object>>) {}
  template <class Signature>
  EventHandlerKey(const Engine::Callback<Signature>& callback)
      : _value(callback), _equals(&Equal<Engine::Callback<Signature>>) {}

  bool operator==(const EventHandlerKey& other) const {
    return _value.type() == other._value.type() && _equals(_value, other._value);
  }

 private:
  template <class Value>
  static bool Equal(const std::any& a, const std::any& b) {
    const Value& value = std::any_cast<const Value&>(a);
    return value != nullptr && value == std::any_cast<const Value&>(b);
  }

  std::any _value;
  bool (*_equals)(const std::any&, const std::any&);
};

/// The machinery that lets one registration function accept every kind of handler or validator.
namespace EventKinds {

/// What a kind is called with besides the event.
enum Takes : unsigned { EventOnly = 0, State = 1, Success = 2, Result = 4 };

/// One kind: a pointer to an interface, or a Callback.
template <class FormType, unsigned TakenArguments>
struct Kind {
  using Form = FormType;
  static constexpr bool Has(Takes argument) { return TakenArguments & argument; }
};

/// The first of the kinds that a value of type Given converts to.
template <class Given, class... Kinds>
struct FirstFitting {
  static_assert(sizeof...(Kinds) > 0, "This function takes no handler or validator of that signature");
};
template <class Given, class First, class... Rest>
struct FirstFitting<Given, First, Rest...>
    : std::conditional_t<std::is_convertible_v<Given, typename First::Form>, First, FirstFitting<Given, Rest...>> {};

template <class Member>
struct SignatureOfMember;
template <class Class, class Signature>
struct SignatureOfMember<Signature Class::*> {
  using Type = Signature;
};

template <class Signature>
Engine::Callback<Signature> AsCallback(const Engine::Callback<Signature>& callback) {
  return callback;
}
/// An interface as a callback, which does nothing once its object is gone.
template <class Interface>
auto AsCallback(Interface* object) {
  if constexpr (requires { &Interface::Handle; }) {
    using Signature = typename SignatureOfMember<decltype(&Interface::Handle)>::Type;
    return Engine::Callback<Signature>(Engine::Method<&Interface::Handle>(object));
  } else {
    using Signature = typename SignatureOfMember<decltype(&Interface::Validate)>::Type;
    return Engine::Callback<Signature>(Engine::Method<&Interface::Validate>(object));
  }
}

/// A tuple with the argument, or an empty one.
template <bool IsTaken, class Argument>
auto If(Argument& argument) {
  if constexpr (IsTaken) {
    return std::tie(argument);
  } else {
    return std::tuple();
  }
}

}  // namespace EventKinds

}  // namespace Veltrane
