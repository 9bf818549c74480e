#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace Engine {

/// A flag that is true while an object is alive, and outlives it. One per object, so it also identifies the object.
using Life = std::shared_ptr<const bool>;

/// Root of everything that is reached by reference: services, assets, scene objects, components.
///
/// An object is alive from its constructor until it is destroyed for the game or freed, whichever comes first.
/// It lives in a shared_ptr (see Share); owners release it only between frames, never inside one of its own calls.
class Object : public std::enable_shared_from_this<Object> {
 public:
  Object();
  Object(const Object&);  // a copy has a life of its own
  Object& operator=(const Object&) { return *this; }
  virtual ~Object();

  Life Alive() const { return _alive; }
  bool IsDestroyed() const { return !*_alive; }

  /// From now on every reference reads as null, though the memory stays until its last owner releases it.
  void MarkDestroyed() { *_alive = false; }

  /// What the log appends to a line about this object, so that the reader can find it. Empty by default.
  virtual std::string LogContext() const;

 private:
  std::shared_ptr<bool> _alive;
};

/// The Object behind a pointer, also an interface pointer: one identity per instance. Null if it is not an Object.
template <class T>
const Object* Identity(const T* pointer) {
  if constexpr (std::is_base_of_v<Object, T>) {
    return pointer;
  } else if constexpr (std::is_polymorphic_v<T>) {
    return dynamic_cast<const Object*>(pointer);
  } else {
    return nullptr;
  }
}

/// Shared ownership of an object from a raw pointer, also an interface pointer.
template <class T>
std::shared_ptr<T> Share(T* pointer) {
  if (!pointer) return nullptr;
  const Object* object = Identity(pointer);
  if (!object) throw std::bad_weak_ptr();
  return std::shared_ptr<T>(const_cast<Object*>(object)->shared_from_this(), pointer);
}

namespace Detail {
[[noreturn]] void ThrowNullRef(const std::type_info& pointerType);
[[noreturn]] void ThrowNoObject(const std::type_info& type);

// In place of make_shared for templates that every unit instantiates many times: that compiles a control block class
// for each type, these share one.
std::shared_ptr<Object> OwnObject(Object* object);
std::shared_ptr<void> OwnValue(void* value, void (*destroy)(void*));
template <class T>
void Delete(void* value) {
  delete static_cast<T*>(value);
}
template <class T>
std::shared_ptr<Object> NewObject() {
  return OwnObject(new T());
}
template <class T>
std::shared_ptr<void> NewValue() {
  return OwnValue(new T(), &Delete<T>);
}
}  // namespace Detail

/// A weak reference: reads as null once its object is destroyed. Dereferencing a null one throws std::logic_error.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  /// Throws std::invalid_argument for what is no Object: nothing would tell when it is gone.
  Ref(T* object) : _pointer(object) {
    if (!object) return;
    const Object* identity = Identity(object);
    if (!identity) Detail::ThrowNoObject(typeid(*object));
    _alive = identity->Alive();
  }
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const std::shared_ptr<U>& object) : Ref(static_cast<T*>(object.get())) {}
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
      : Ref(static_cast<T*>(other.Get())) {}

  T* Get() const { return _alive && *_alive ? _pointer : nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* object = Get();
    if (!object) Detail::ThrowNullRef(typeid(T*));
    return *object;
  }
  explicit operator bool() const { return Get() != nullptr; }

  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }
  bool operator==(std::nullptr_t) const { return Get() == nullptr; }

 private:
  T* _pointer = nullptr;
  Life _alive;
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace Engine
