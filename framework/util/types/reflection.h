#pragma once

#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/object/type.h"

namespace Veltrane {

/// Queries on type descriptions. A class's described fields are the ones that are serialized.
class Reflection {
 public:
  using Fields = std::vector<const Engine::Type::Field*>;

  /// A class's own fields as declared, then its base's, and so on.
  static Fields GetSerializeFieldsIn(const Engine::Type& type);
  /// The fields that hold or refer to a subclass of `fieldType`, excluding `fieldType` itself.
  static Fields GetSerializeFieldsOfType(const Engine::Type& fieldType, const Engine::Type& objectType);
  template <class T>
  static Fields GetSerializeFieldsOfType(const Engine::Type& objectType) {
    return GetSerializeFieldsOfType(Engine::Type::Of<T>(), objectType);
  }

  // Access to described fields and operations by name, private ones included: for developer tools. A wrong name is
  // logged.

  /// `GetPrivateField<int>(shop, "discount")`; null when there is no such field. Throws when it is not an int.
  template <class Value, class T>
  static Value* GetPrivateField(T& instance, std::string_view fieldName) {
    return static_cast<Value*>(FindField(Engine::Type::Of<T>(), &instance, fieldName, typeid(Value)));
  }
  template <class T, class Value>
  static void SetPrivateField(T& instance, std::string_view fieldName, Value value) {
    if (Value* field = GetPrivateField<Value>(instance, fieldName)) *field = std::move(value);
  }
  /// Calls a described method. Exceptions are logged.
  template <class T>
  static void CallPrivateVoidMethod(T& instance, std::string_view methodName) {
    Call(Engine::Type::Of<T>(), &instance, methodName, nullptr, typeid(void));
  }
  template <class T, class Argument>
  static void CallPrivateVoidMethod(T& instance, std::string_view methodName, const Argument& argument) {
    Call(Engine::Type::Of<T>(), &instance, methodName, &argument, typeid(Argument));
  }

 private:
  static void* FindField(const Engine::Type& type, void* owner, std::string_view name, const std::type_info& wanted);
  static void Call(const Engine::Type& type, void* owner, std::string_view name, const void* argument,
                   const std::type_info& argumentType);
};

}  // namespace Veltrane
