#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/object/callback.h"

namespace Veltrane {

/// A failure on the phone's side, as distinct from the program's own.
class PhoneError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

struct PhoneInstance;
class PhoneListener;
class PhoneObject;

/// A value passed to or from the phone: null, a bool, a number, a string, a string list, an object or a listener.
class PhoneValue {
  using Kept = std::variant<std::monostate, bool, std::int64_t, double, std::string, std::vector<std::string>,
                            std::shared_ptr<PhoneInstance>, std::shared_ptr<PhoneListener>>;

 public:
  PhoneValue() = default;
  PhoneValue(std::nullptr_t) {}
  template <std::integral Number>
  PhoneValue(Number number)
      : _value(static_cast<std::conditional_t<std::is_same_v<Number, bool>, bool, std::int64_t>>(number)) {}
  template <std::floating_point Number>
  PhoneValue(Number number) : _value(static_cast<double>(number)) {}
  PhoneValue(const char* text) : _value(std::string(text)) {}
  PhoneValue(std::string text) : _value(std::move(text)) {}
  PhoneValue(const std::optional<std::string>& text) : _value(text ? Kept(*text) : Kept()) {}
  PhoneValue(std::vector<std::string> texts) : _value(std::move(texts)) {}
  PhoneValue(const PhoneObject& object);
  template <std::derived_from<PhoneListener> Listener>
  PhoneValue(std::shared_ptr<Listener> listener)
      : _value(listener ? Kept(std::shared_ptr<PhoneListener>(std::move(listener))) : Kept()) {}

  /// Null unless the value has exactly this type.
  template <class T>
  const T* Find() const {
    return std::get_if<T>(&_value);
  }
  bool IsNone() const { return std::holds_alternative<std::monostate>(_value); }
  /// Converts to a bool, number, string, string list, PhoneObject or listener. Null converts to an empty string, list,
  /// object or listener; use an optional string to detect it. Throws PhoneError on a type mismatch.
  template <class T>
  T As() const;
  /// Formatted like a literal: none, 5, 'text', ['a', 'b'], <android.os.StatFs>.
  std::string ToString() const;

 private:
  [[noreturn]] void Mismatch(std::string_view expected) const;

  Kept _value;
};

/// A shared handle to an object on the phone's side, which is released with the last handle.
///
///   PhoneObject activity = PhoneClass("engine.Player").Get<PhoneObject>("currentActivity");
///   const auto name = activity.Call<std::string>("getPackageName");
///
/// Failures on the phone's side are thrown as PhoneError. Callable from any thread.
class PhoneObject {
 public:
  PhoneObject() = default;
  explicit PhoneObject(std::shared_ptr<PhoneInstance> instance) : _instance(std::move(instance)) {}

  /// Calls a method of the object or of its class.
  template <class Result = void, class... Arguments>
  Result Call(std::string_view method, const Arguments&... arguments) const {
    const PhoneValue result = Invoke(method, {PhoneValue(arguments)...}, !std::is_void_v<Result>);
    if constexpr (!std::is_void_v<Result>) return result.template As<Result>();
  }
  template <class T>
  T Get(std::string_view field) const {
    return Read(field).As<T>();
  }
  void Set(std::string_view field, PhoneValue value) const;

  void Release() { _instance = nullptr; }
  explicit operator bool() const { return _instance != nullptr; }
  bool operator==(const PhoneObject&) const = default;

  /// Throws std::logic_error if the handle is null.
  const std::shared_ptr<PhoneInstance>& Instance() const;

 private:
  friend class PhoneValue;
  PhoneValue Invoke(std::string_view method, std::vector<PhoneValue> arguments, bool wantsResult) const;
  PhoneValue Read(std::string_view field) const;

  std::shared_ptr<PhoneInstance> _instance;
};

/// A class on the phone's side: its static fields, static methods and constructor. Throws PhoneError if the phone has
/// no such class.
class PhoneClass : public PhoneObject {
 public:
  explicit PhoneClass(std::string_view name);

  template <class... Arguments>
  PhoneObject New(const Arguments&... arguments) const {
    return Make({PhoneValue(arguments)...});
  }

 private:
  PhoneObject Make(std::vector<PhoneValue> arguments) const;
};

/// Implements one of the phone's interfaces, so that the phone can call us.
///
///   class MemoryListener final : public PhoneListener {
///    public:
///     MemoryListener() : PhoneListener("android.content.ComponentCallbacks2") {
///       Answer("onTrimMemory", &MemoryListener::OnTrimMemory);
///     }
///     void OnTrimMemory(int level);   // on a thread of the phone
class PhoneListener : public Engine::Object {
 public:
  explicit PhoneListener(std::string interface) : _interface(std::move(interface)) {}

  const std::string& Interface() const { return _interface; }
  /// Called by the phone's side. A method without a handler does nothing.
  void Receive(std::string_view method, const std::vector<PhoneValue>& arguments);

 protected:
  /// Registers a method's handler; call from the constructor. Missing arguments arrive as null.
  template <class Self, class... Arguments>
  void Answer(std::string method, void (Self::*answer)(Arguments...)) {
    AnswerWith(std::move(method), std::function<void(std::remove_cvref_t<Arguments>...)>(
                                      std::bind_front(answer, static_cast<Self*>(this))));
  }
  template <class... Arguments>
  void AnswerWith(std::string method, std::function<void(Arguments...)> answer) {
    _answers[std::move(method)] = [answer](std::vector<PhoneValue> values) {
      values.resize(sizeof...(Arguments));
      CallWith(answer, values, std::index_sequence_for<Arguments...>());
    };
  }

 private:
  template <class... Arguments, std::size_t... Index>
  static void CallWith(const std::function<void(Arguments...)>& answer,
                       [[maybe_unused]] const std::vector<PhoneValue>& values, std::index_sequence<Index...>) {
    answer(values[Index].template As<Arguments>()...);
  }

  std::string _interface;
  std::map<std::string, std::function<void(std::vector<PhoneValue>)>, std::less<>> _answers;
};

/// Wraps an action as a "java.lang.Runnable".
std::shared_ptr<PhoneListener> MakeRunnable(Engine::Action action);

inline PhoneValue::PhoneValue(const PhoneObject& object) : _value(object ? Kept(object._instance) : Kept()) {}

template <class T>
T PhoneValue::As() const {
  if constexpr (std::is_same_v<T, PhoneValue>) {
    return *this;
  } else if constexpr (std::is_same_v<T, std::optional<std::string>>) {
    return IsNone() ? std::nullopt : T(As<std::string>());
  } else if constexpr (std::is_same_v<T, bool>) {
    if (const bool* value = Find<bool>()) return *value;
    Mismatch("a truth value");
  } else if constexpr (std::is_integral_v<T>) {
    const auto* number = Find<std::int64_t>();
    if (number && std::in_range<T>(*number)) return static_cast<T>(*number);
    Mismatch("a whole number of that size");
  } else if constexpr (std::is_floating_point_v<T>) {
    if (const auto* number = Find<double>()) return static_cast<T>(*number);
    return static_cast<T>(As<std::int64_t>());
  } else if constexpr (std::is_same_v<T, PhoneObject>) {
    if (const auto* instance = Find<std::shared_ptr<PhoneInstance>>()) return PhoneObject(*instance);
    if (IsNone()) return {};
    Mismatch("an object");
  } else {
    if (const T* value = Find<T>()) return *value;
    if (IsNone()) return {};
    Mismatch(std::is_same_v<T, std::string>                ? "a text"
             : std::is_same_v<T, std::vector<std::string>> ? "texts"
                                                           : "a listener");
  }
}

}  // namespace Veltrane
