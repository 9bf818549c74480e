#pragma once

#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/object/object.h"

namespace Engine {

template <class T>
std::string NameOf();  // engine/object/type.h

/// A plain value, or anything else that is no Object, where an object is wanted.
template <class T>
class Box final : public Object {
 public:
  explicit Box(T value) : Value(std::move(value)) {}
  T Value;
};

/// Objects and interfaces are reached as they are; everything else lies in a Box.
template <class T>
concept Boxed = !std::is_polymorphic_v<T>;

/// The T behind an object: itself, one of its interfaces or the value in its box. Null if it is not a T.
template <class T>
T* CastTo(Object* object) {
  if constexpr (Boxed<T>) {
    auto* box = dynamic_cast<Box<T>*>(object);
    return box ? &box->Value : nullptr;
  } else {
    return dynamic_cast<T*>(object);
  }
}

/// Stands for a type at run time, interfaces included: each type has one, at an address of its own.
struct TypeKey {
  const std::type_info& (*Info)();
  std::string (*Name)();
  void* (*Cast)(Object* object);  // CastTo, for callers that do not know the type
};

template <class T>
inline constexpr TypeKey KeyOf = {
    []() -> const std::type_info& { return typeid(T); },
    [] { return NameOf<T>(); },
    [](Object* object) -> void* { return CastTo<T>(object); },
};

}  // namespace Engine
