/*
 * Walks a record by its type description, once to fill it and once to print it, so that two
 * records can be compared as text. Both walks branch on the same kinds in the same order: a type
 * with a Write function is a single value, and the others are taken apart until such values are
 * reached. A counter passed by reference through the filling advances at each value, which keeps
 * numbers and texts distinct across nested records.
 */
#include "tests/support/record_values.h"

#include <map>
#include <stdexcept>

#include "engine/object/json.h"
#include "engine/object/text.h"

namespace Testing {

using Engine::Json;
using Engine::Type;

namespace {

void FillValue(const Type& type, void* slot, std::int64_t number) {
  // The JSON of the present value; a candidate that writes the same would not show whether the
  // field was kept.
  const std::string before = type.Write(slot).Write();
  std::vector<Json> values;
  for (const Type::Enumerator& known : type.Enumerators) values.emplace_back(known.Value);
  if (values.empty()) {  // one for each type; a long one shows whether its upper half gets lost
    // Tried from top to bottom until the type accepts one. For number 7 they are "text 7", 7.5,
    // 10000000007, 7, 8 and the opposite of the present truth value; the fifth stays between 1 and
    // 100 for types with a narrow range.
    values = {Engine::Format("text {0}", number),
              Json::Number(static_cast<double>(number) + 0.5),
              10'000'000'000 + number,
              number,
              number % 100 + 1,
              before != "true"};
  }
  for (const Json& value : values) {
    if (type.Read(slot, value) && type.Write(slot).Write() != before) return;
  }
  throw std::logic_error("No other value is known for a " + type.Name);
}

void Fill(const Type& type, void* slot, std::int64_t& number) {
  if (type.Write) {
    FillValue(type, slot, ++number);
  } else if (type.Optional) {
    // Emplace gives the optional a value first, so that there is a slot to fill.
    Fill(type.Optional->Value(), type.Optional->Emplace(slot), number);
  } else if (type.List) {
    type.List->Clear(slot);
    // Two items, each with numbers of its own, so that a list that comes back short or in another
    // order can show.
    for (int item = 0; item < 2; ++item) Fill(type.List->Element(), type.List->Append(slot), number);
  } else if (type.Map) {
    type.Map->Clear(slot);
    type.Map->Add(slot, [&](void* key, void* value) {
      Fill(type.Map->Key(), key, number);
      Fill(type.Map->Value(), value, number);
      return true;
    });
  } else if (type.Reference && type.Reference->Owns && type.Reference->Target().Create) {
    // Only owned targets that can be created get here. A reference that does not own its target
    // has nothing to be filled with, and ends in the exception below unless its type is described.
    const Type& target = type.Reference->Target();
    const auto object = target.Create();
    Fill(target, target.Address(object.get()), number);
    type.Reference->Set(slot, object.get());
  } else if (type.IsDescribed) {
    type.EachField(slot, [&](const Type::Field& field, void* owner) { Fill(field.Of(), field.Slot(owner), number); });
  } else {
    throw std::logic_error("A field cannot be filled: it is a " + type.Name);
  }
}

void Add(const Type& type, void* slot, const std::string& name, std::string& text) {
  if (type.Write) {
    text += name + " " + type.Write(slot).Write() + "\n";
  } else if (type.Optional) {
    // An empty optional adds no line, and neither does a null reference, so a value that got lost
    // shows as a missing line.
    if (void* value = type.Optional->Get(slot)) Add(type.Optional->Value(), value, name, text);
  } else if (type.List) {
    for (std::size_t at = 0; at < type.List->Size(slot); ++at)
      Add(type.List->Element(), type.List->At(slot, at), Engine::Format("{0}[{1}]", name, at), text);
  } else if (type.Map) {
    type.Map->Each(slot, [&](const void* key, void* value) {
      // The key becomes part of the name through its Write function, so keys have to be single
      // values, not records.
      Add(type.Map->Value(), value, Engine::Format("{0}[{1}]", name, type.Map->Key().Write(key).Write()), text);
    });
  } else if (type.Reference) {
    Engine::Object* object = type.Reference->Get(slot);
    // The type is asked of the object itself, so the fields printed are those of its own
    // description rather than of the declared target.
    if (object) Add(Type::Described(*object), Type::Described(*object).Address(object), name, text);
  } else {
    text += name + "\n";  // a record without fields may be there or not
    // Sorted by address, which is the order of declaration within an object, whatever order
    // EachField takes.
    std::map<void*, const Type::Field*> members;
    type.EachField(slot, [&](const Type::Field& field, void* owner) { members[field.Slot(owner)] = &field; });
    for (const auto& [member, field] : members) Add(field->Of(), member, name + "." + field->Name, text);
  }
}

}  // namespace

void FillRecord(const Type& type, void* record) {
  std::int64_t number = 0;
  Fill(type, record, number);
}

std::string ValuesOf(const Type& type, const void* record) {
  std::string text;
  Add(type, const_cast<void*>(record), "", text);  // the access functions serve reading and writing
  return text;
}

}  // namespace Testing
