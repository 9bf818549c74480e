#pragma once

#include <string>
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
  // logged. Simple values are converted: an int will do for a float, a literal for a std::string.

  /// `GetPrivateField<int>(shop, "discount")`; null when there is no such field. Throws when it is not an int.
  template <class Value, class T>
  static Value* GetPrivateField(T& instance, std::string_view fieldName) {
    const Engine::Type::Found field = FindField(instance, fieldName);
    if (!field.Member) return nullptr;
    if (field.Member->Of().Id != typeid(Value)) throw std::bad_cast();
    return static_cast<Value*>(field.Member->Slot(field.Owner));
  }
  /// Throws std::invalid_argument when the field cannot hold the value.
  template <class T, class Value>
  static void SetPrivateField(T& instance, std::string_view fieldName, const Value& value) {
    SetField(instance, fieldName, Engine::Type::Of<Value>(), &value);
  }
  template <class T>
  static void SetPrivateField(T& instance, std::string_view fieldName, const char* value) {
    SetPrivateField(instance, fieldName, std::string(value));
  }
  /// Calls a described method. Exceptions are logged.
  template <class T>
  static void CallPrivateVoidMethod(T& instance, std::string_view methodName) {
    Call(instance, methodName, nullptr, nullptr);
  }
  template <class T, class Argument>
  static void CallPrivateVoidMethod(T& instance, std::string_view methodName, const Argument& argument) {
    Call(instance, methodName, &Engine::Type::Of<Argument>(), &argument);
  }
  template <class T>
  static void CallPrivateVoidMethod(T& instance, std::string_view methodName, const char* argument) {
    CallPrivateVoidMethod(instance, methodName, std::string(argument));
  }

 private:
  struct Instance {
    template <class T>
    Instance(T& instance) : Type(Engine::Type::Of<T>()), Owner(&instance) {
      if (const Engine::Object* object = Engine::Identity(&instance)) ClassName = Engine::Type::Of(*object).Name;
    }
    const Engine::Type& Type;  // where members are looked up
    void* Owner;
    std::string_view ClassName = Type.Name;  // the one at run time, for messages
  };
  static Engine::Type::Found FindField(const Instance& instance, std::string_view name);
  static void SetField(const Instance& instance, std::string_view name, const Engine::Type& given, const void* value);
  static void Call(const Instance& instance, std::string_view name, const Engine::Type* given, const void* argument);
};

}  // namespace Veltrane
