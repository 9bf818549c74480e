/*
 * Copies objects field by field along their Type descriptions, base class first. _copies maps
 * originals to their copies, and CopyReference asks it where a reference should lead in the copy.
 * A reference met before its target was copied keeps leading to the original until Finish walks
 * the copies and redirects it, so Finish has to come last.
 */
#include "engine/object/copy.h"

#include <stdexcept>

#include "engine/object/asset.h"
#include "engine/object/text.h"

namespace Engine {

std::shared_ptr<Object> Copier::Copy(const Object& original) {
  const Type& type = Type::Of(original);
  if (!type.Create)
    throw std::invalid_argument(Format("A {0} cannot be copied: its class is not described", type.Name));
  std::shared_ptr<Object> copy = type.Create();
  // Paired before its fields are copied: if A owns B and B refers back to A, B's copy already
  // finds A's copy. Without this, an ownership cycle would recurse without end.
  Pair(original, copy);
  CopyFields(original, *copy);
  return copy;
}

void Copier::Pair(const Object& original, std::shared_ptr<Object> copy) {
  _copies[&original] = std::move(copy);
}

void Copier::CopyFields(const Object& original, Object& copy) {
  const Type& type = Type::Of(original);
  if (!type.Address)
    throw std::invalid_argument(Format("A {0} cannot be copied: its class is not described", type.Name));
  // Both addresses come from the original's type, so the copy must be of the same class.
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
        // Keys are assigned as they are; only the values are copied deeply.
        type.Map->Key().Assign(newKey, key);
        CopyValue(type.Map->Value(), value, newValue);
        return true;
      });
    });
  } else {
    if (type.Assign) type.Assign(to, from);  // what is not described comes along as it is
    // Has to follow Assign, which would otherwise overwrite the new references with those of the
    // original.
    CopyFields(type, from, to);
  }
}

void Copier::CopyReference(const Type& type, void* from, void* to) {
  Object* target = type.Reference->Get(from);
  if (target) {
    type.Reference->Target();  // known from now on
    if (auto copy = _copies.find(target); copy != _copies.end()) {
      target = copy->second.get();
    } else if (type.Reference->Owns && !dynamic_cast<Asset*>(target) && Type::Of(*target).Create &&
               Type::Of(*target).IsDescribed) {
      // An earlier reference may have been left leading to this very target. Say a field of A
      // refers to B and a later one owns it: the first sets _leadsOut, the second copies B, and
      // only Finish can lead the first to the new B.
      _mustFinish = _mustFinish || _leadsOut;
      const std::shared_ptr<Object> copied = Copy(*target);
      type.Reference->Set(to, copied.get());
      return;
    } else if (!type.Reference->Owns) {
      _leadsOut = true;
    }
  }
  type.Reference->Set(to, target);
}

void Copier::Finish() {
  if (!_mustFinish) return;
  for (const auto& [original, copy] : _copies) {
    const Type& type = Type::Of(*copy);
    LeadInside(type, type.Address(copy.get()));
  }
}

void Copier::LeadInside(const Type& type, void* slot) {
  if (!type.HoldsReferences()) return;
  if (type.Reference) {
    // Owning references are left alone, as CopyReference has settled them. A null reference is not
    // found in the map and stays null.
    const auto copy = type.Reference->Owns ? _copies.end() : _copies.find(type.Reference->Get(slot));
    if (copy != _copies.end()) type.Reference->Set(slot, copy->second.get());
  } else if (type.Optional) {
    if (void* value = type.Optional->Get(slot)) LeadInside(type.Optional->Value(), value);
  } else if (type.List) {
    for (std::size_t at = 0; at < type.List->Size(slot); ++at)
      LeadInside(type.List->Element(), type.List->At(slot, at));
  } else if (type.Map) {
    type.Map->Each(slot, [&](const void*, void* value) { LeadInside(type.Map->Value(), value); });
  } else {
    type.EachField(slot, [&](const Type::Field& field, void* owner) { LeadInside(field.Of(), field.Slot(owner)); });
  }
}

}  // namespace Engine
