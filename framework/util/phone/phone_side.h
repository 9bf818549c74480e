#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "framework/util/phone/phone.h"

namespace Veltrane {

/// A call as it reaches the phone's side.
struct PhoneCall {
  std::string Method;
  PhoneObject Self;  // the object, or the class of a static call
  std::vector<PhoneValue> Arguments;

  /// An argument by index; null past the end.
  template <class T>
  T Get(std::size_t index) const {
    return (index < Arguments.size() ? Arguments[index] : PhoneValue()).As<T>();
  }
};

using PhoneMethod = std::function<PhoneValue(const PhoneCall&)>;

/// An object or class on the phone's side. A class holds the methods and its objects' initial fields.
struct PhoneInstance {
  std::string ClassName;
  std::shared_ptr<PhoneInstance> Class;  // null for a class
  std::map<std::string, PhoneValue, std::less<>> Fields;
  std::map<std::string, PhoneMethod, std::less<>> Methods;

  /// Guards the members of all instances; never held while a method runs.
  static std::mutex Lock;
  PhoneMethod FindMethod(std::string_view name) const;
};

/// Defines the members of a phone class. Defining a name again replaces it.
class PhoneClassBuilder {
 public:
  explicit PhoneClassBuilder(PhoneObject type) : _type(std::move(type)) {}

  /// A static field; objects of the class have it too, until they set their own.
  PhoneClassBuilder& Field(std::string_view name, PhoneValue value) {
    _type.Set(name, std::move(value));
    return *this;
  }
  /// A method that returns a constant.
  PhoneClassBuilder& Method(std::string name, PhoneValue result) {
    return Add(std::move(name), [result](const PhoneCall&) { return result; });
  }
  /// A method, static or not. It may throw PhoneError. The constructor is called "new".
  template <std::invocable<const PhoneCall&> Function>
  PhoneClassBuilder& Method(std::string name, Function body) {
    if constexpr (std::is_void_v<std::invoke_result_t<Function, const PhoneCall&>>) {
      return Add(std::move(name), [body](const PhoneCall& call) {
        body(call);
        return PhoneValue();
      });
    } else {
      return Add(std::move(name), std::move(body));
    }
  }

 private:
  PhoneClassBuilder& Add(std::string name, PhoneMethod body);

  PhoneObject _type;
};

/// An in-process simulation of the phone's side: our code and tests provide its classes, every call is recorded, and
/// tests raise listener events.
///
///   Phone& phone = Phone::Get();
///   phone.Provide("com.example.ShareUtils").Method("shareByWhatsapp", true);
///   ...
///   EXPECT_EQ(phone.TakeCalls(), std::vector<std::string>{"com.example.ShareUtils.shareByWhatsapp('Hello')"});
///   phone.Raise("android.content.ComponentCallbacks2", "onTrimMemory", 80);
///
/// A provided class accepts any call whose result is unused; methods that return a value must be defined. The
/// application, its activity and its threads are built in.
class Phone : public Engine::Object {
 public:
  Phone();
  ~Phone() override;
  static Phone& Get();

  /// Registers a class, or returns the existing one to modify.
  PhoneClassBuilder Provide(std::string_view name);

  /// Returns and clears the recorded calls, as "class.method(arguments)" and "new class(arguments)".
  std::vector<std::string> TakeCalls();

  /// The listener of this interface most recently passed in a call, or null.
  std::shared_ptr<PhoneListener> Listener(std::string_view interface) const;
  /// Calls the newest listener of an interface on the phone's own thread, and waits for it.
  template <class... Arguments>
  void Raise(std::string_view interface, const std::string& method, const Arguments&... arguments) {
    Tell(interface, method, {PhoneValue(arguments)...});
  }

  /// Runs an action on the phone's UI thread.
  void RunOnUiThread(Engine::Action action);
  /// Waits until the UI thread is idle.
  void Settle();

 private:
  friend class PhoneObject;
  friend class PhoneClass;
  std::shared_ptr<PhoneInstance> FindClass(std::string_view name) const;
  void Record(std::string line, const std::vector<PhoneValue>& arguments);
  void Tell(std::string_view interface, const std::string& method, const std::vector<PhoneValue>& arguments);
  void ProvideApplication();
  void Work();

  mutable std::mutex _lock;
  std::map<std::string, std::shared_ptr<PhoneInstance>, std::less<>> _classes;
  std::vector<std::string> _calls;
  std::map<std::string, std::shared_ptr<PhoneListener>, std::less<>> _listeners;

  std::condition_variable _changed;
  std::deque<Engine::Action> _work;  // the front one is running
  bool _ending = false;
  std::thread _thread;
};

}  // namespace Veltrane
