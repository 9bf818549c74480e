#include "framework/util/types/reflection.h"

#include <stdexcept>

#include "engine/object/failure.h"
#include "engine/object/text.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Format, Engine::Type;

Reflection::Fields Reflection::GetSerializeFieldsIn(const Type& type) {
  Fields fields;
  for (const Type* at = &type; at; at = at->Base) {
    for (const Type::Field& field : at->Fields) fields.push_back(&field);
  }
  return fields;
}

Reflection::Fields Reflection::GetSerializeFieldsOfType(const Type& fieldType, const Type& objectType) {
  Fields fields = GetSerializeFieldsIn(objectType);
  std::erase_if(fields, [&](const Type::Field* field) {
    const Type& value = field->Of();
    const Type& declared = value.Reference ? value.Reference->Target() : value;
    return declared.Id == fieldType.Id || !declared.Is(fieldType);
  });
  return fields;
}

void* Reflection::FindField(const Type& type, void* owner, std::string_view name, const std::type_info& wanted) {
  const Type::Found found = type.FindField(owner, name);
  if (!found.Member) {
    LogW(Format("AdminPanel Error. No '{0}` field in class {1}", name, type.Name));
    return nullptr;
  }
  if (found.Member->Of().Id != wanted) throw std::bad_cast();
  return found.Member->Slot(found.Owner);
}

void Reflection::Call(const Type& type, void* owner, std::string_view name, const void* argument,
                      const std::type_info& argumentType) {
  try {
    const Type::Operation* operation = type.FindOperation(name, owner);
    const std::type_index expected = operation && operation->Argument ? operation->Argument().Id : typeid(void);
    if (!operation || expected != argumentType) throw std::invalid_argument("Private method not found");
    operation->Call(owner, argument);
  } catch (...) {
    LogW(Format("AdminPanel Error. Error invoking '{0}` method in class {1}. Cause: {2}", name, type.Name,
                Engine::Failure(std::current_exception()).ToString()));
  }
}

}  // namespace Veltrane
