#include "engine/object/copy.h"

#include <stdexcept>

#include "engine/object/asset.h"
#include "engine/object/text.h"

namespace Engine {

std::shared_ptr<Object> Copier::Copy(const Object& original) {
  const Type& type = Type::Of(original);
  if (!type.Create) throw std::invalid_argument(Format("A {0} cannot be copied: its class is not described", type.Name));
  std::shared_ptr<Object> copy = type.Create();
  Pair(original, copy);
  CopyFields(original, *copy);
  return copy;
}

void Copier::Pair(const Object& original, std::shared_ptr<Object> copy) { _copies[&original] = std::move(copy); }

void Copier::CopyFields(const Object& original, Object& copy) {
  const Type& type = Type::Of(original);
  if (!type.Address) throw std::invalid_argument(Format("A {0} cannot be copied: its class is not described", type.Name));
  CopyFields(type, type.Address(const_cast<Object*>(&original)), type.Address(&copy));
}

void Copier::CopyFields(const Type& type, void* from, void* to) {
  if (type.Base) CopyFields(*type.Base, type.ToBase(from), type.ToBase(to));
  for (const Type::Field& field : type.Fields) CopyValue(field.Of(), field.Slot(from), field.Slot(to));
  if (type.AfterRead) type.AfterRead(to);
}

void Copier::CopyValue(const Type& type, void* from, void* to) {
  if (type.Reference) {
    CopyReference(type, from, to);
  } else if (!type.HoldsReferences()) {
    if (type.Assign) type.Assign(to, from);
  } else if (type.Optional) {
    type.Optional->Reset(to);
    if (void* value = type.Optional->Get(from)) CopyValue(type.Optional->Value(), value, type.Optional->Emplace(to));
  } else if (type.List) {
    type.List->Clear(to);
    for (std::size_t at = 0; at < type.List->Size(from); ++at) {
      CopyValue(type.List->Element(), type.List->At(from, at), type.List->Append(to));
    }
  } else if (type.Map) {
    type.Map->Clear(to);
    type.Map->Each(from, [&](const void* key, void* value) {
      type.Map->Add(to, [&](void* newKey, void* newValue) {
        type.Map->Key().Assign(newKey, key);
        CopyValue(type.Map->Value(), value, newValue);
        return true;
      });
    });
  } else {
    if (type.Assign) type.Assign(to, from);  // what is not described comes along as it is
    CopyFields(type, from, to);
  }
}

void Copier::CopyReference(const Type& type, void* from, void* to) {
  Object* target = type.Reference->Get(from);
  if (target) {
    if (auto copy = _copies.find(target); copy != _copies.end()) {
      target = copy->second.get();
    } else if (type.Reference->Owns && !dynamic_cast<Asset*>(target) && Type::Of(*target).Create && Type::Of(*target).IsDescribed) {
      const std::shared_ptr<Object> copied = Copy(*target);
      type.Reference->Set(to, copied.get());
      return;
    }
  }
  type.Reference->Set(to, target);
}

}  // namespace Engine
