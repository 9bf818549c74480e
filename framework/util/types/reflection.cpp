/*
 * Finds described fields and operations by name and reads, writes or calls them through
 * type-erased pointers. The templates in the header pack the object into an Instance and the value
 * into a type and an address; Convert then adapts that value to what the member wants. SetField
 * lets a conversion failure reach the caller, while Call logs every exception.
 */
#include "framework/util/types/reflection.h"

#include <stdexcept>

#include "engine/object/failure.h"
#include "engine/object/text.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Format, Engine::Type;

namespace {
/// The value itself, or a simple one or a reference in another type. Null if that cannot hold it.
std::shared_ptr<const void> Convert(const Type& wanted, const Type& given, const void* value) {
  // An owning-nothing pointer to the caller's value: no copy is made, so it is valid only as long
  // as that value.
  if (wanted.Id == given.Id) return {std::shared_ptr<const void>(), value};
  const bool areReferences = wanted.Reference && given.Reference;
  // Simple values pass through an intermediate form, which the given type must be able to write
  // and the wanted type to read.
  if (!areReferences && (!wanted.Read || !given.Write)) return nullptr;
  const std::shared_ptr<void> converted = wanted.New();
  const bool isHeld = areReferences ? wanted.Reference->Set(converted.get(), given.Reference->Get(value))
                                    : wanted.Read(converted.get(), given.Write(value));
  return isHeld ? converted : nullptr;
}
}  // namespace

Reflection::Fields Reflection::GetSerializeFieldsIn(const Type& type) {
  Fields fields;
  for (const Type* at = &type; at; at = at->Base) {
    for (const Type::Field& field : at->Fields) fields.push_back(&field);
  }
  return fields;
}

Reflection::Fields Reflection::GetSerializeFieldsOfType(const Type& fieldType, const Type& objectType) {
  Fields fields = GetSerializeFieldsIn(objectType);
  // A reference field is judged by the type it refers to, other fields by their own type.
  std::erase_if(fields, [&](const Type::Field* field) {
    const Type& value = field->Of();
    const Type& declared = value.Reference ? value.Reference->Target() : value;
    return declared.Id == fieldType.Id || !declared.Is(fieldType);
  });
  return fields;
}

Type::Found Reflection::FindField(const Instance& instance, std::string_view name) {
  const Type::Found found = instance.Type.FindField(instance.Owner, name);
  if (!found.Member) LogW(Format("AdminPanel Error. No '{0}` field in class {1}", name, instance.ClassName));
  return found;
}

void Reflection::SetField(const Instance& instance, std::string_view name, const Type& given, const void* value) {
  const Type::Found field = FindField(instance, name);
  // FindField has already logged the wrong name.
  if (!field.Member) return;
  const Type& wanted = field.Member->Of();
  const auto converted = Convert(wanted, given, value);
  // Checked before anything is assigned, so a value that does not fit leaves the field unchanged.
  if (!converted || !wanted.Assign)
    throw std::invalid_argument(Format("The field {0} cannot hold this {1}", name, given.Name));
  wanted.Assign(field.Member->Slot(field.Owner), converted.get());
}

void Reflection::Call(const Instance& instance, std::string_view name, const Type* given, const void* argument) {
  try {
    void* owner = instance.Owner;
    const Type::Operation* operation = instance.Type.FindOperation(name, owner);
    std::shared_ptr<const void> converted;
    if (operation && operation->Argument && given) converted = Convert(operation->Argument(), *given, argument);
    // Argument and parameter must be both present or both absent. A surplus or missing argument
    // leaves `converted` null, just like a failed conversion.
    if (!operation || ((operation->Argument || given) && !converted)) {
      // Caught below, so an unknown method is logged in the same way as one that throws.
      throw std::invalid_argument("Private method not found");
    }
    operation->Call(owner, converted.get());
  } catch (...) {
    LogW(Format("AdminPanel Error. Error invoking '{0}` method in class {1}. Cause: {2}", name, instance.ClassName,
                Engine::Failure(std::current_exception()).ToString()));
  }
}

}  // namespace Veltrane
