/*
 * Reads and writes single table cells as JSON, on top of the engine's record reader and writer.
 * DeserializeObject first sorts out empty cells, then creates a value and lets the reader fill it;
 * SerializeObject goes the other way. ReadCell and WriteCell are their hooks for types with a
 * format of their own, such as colours and Attr nodes. A hook that returns false or nullopt leaves
 * the value to the usual record format.
 */
#include "framework/gamedata/tabular/custom_json_serializer.h"

#include <cmath>

#include "engine/math/vector.h"
#include "engine/object/record.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/util/collections/identified_item_reference.h"

namespace Veltrane {

using Engine::Color, Engine::Format, Engine::Json, Engine::Type;

namespace {

// Called only for JSON that is neither null nor text, so whatever passes the first three tests is
// a number.
std::string_view TokenType(const Json& json) {
  if (json.Get<Json::Members>()) return "StartObject";
  if (json.Get<Json::List>()) return "StartArray";
  if (json.Get<bool>()) return "Boolean";
  return json.Get<double>() ? "Float" : "Integer";
}

constexpr std::pair<const char*, float Color::*> kChannels[] = {
    {"r", &Color::R}, {"g", &Color::G}, {"b", &Color::B}, {"a", &Color::A}};

Color ReadColor(const Json& json) {
  // Channels that the cell omits stay 0, alpha included, so {"r":255} gives a fully transparent
  // red.
  Color color{0, 0, 0, 0};
  const auto* members = json.Get<Json::Members>();
  if (!members) throw Engine::RecordError("Unexpected token!", json.Line);
  for (const auto& [name, value] : *members) {
    // Only whole numbers are accepted, even under names that are no channel. A value of 128
    // becomes 128 / 255, about 0.502.
    const auto* number = value.Get<std::int64_t>();
    if (!number) throw Engine::RecordError("Unexpected token!", json.Line);
    for (const auto& [channel, member] : kChannels) {
      if (name == channel) color.*member = static_cast<float>(*number) / 255;
    }
  }
  return color;
}

Json WriteColor(const Color& color) {
  Json::Members members;
  for (const auto& [channel, member] : kChannels) {
    // Rounding is needed to get the number read back: 128 / 255 is inexact as a float, and cutting
    // off the fraction could turn 128 into 127.
    members.emplace_back(channel, static_cast<std::int64_t>(std::nearbyint(color.*member * 255)));
  }
  return Json(std::move(members));
}

bool IsNode(const Type& type) {
  return type.Id == typeid(Attr) || type.Id == typeid(AttrValue) || type.Id == typeid(AttrDic) ||
         type.Id == typeid(AttrList);
}

void ReadNode(const Type& type, void* slot, const Json& json) {
  // The Attr parser takes text, so the parsed JSON is written out and parsed again as a node.
  const Attr node = JsonAttrParser::SimpleParse(json.Write());
  // An Attr takes any node. The narrower types need a node of their kind, except that a JSON null
  // also passes for a dictionary or a list.
  if (type.Id == typeid(Attr)) {
    *static_cast<Attr*>(slot) = node;
  } else if (type.Id == typeid(AttrValue) && node.IsValue()) {
    *static_cast<AttrValue*>(slot) = node.AsValue();
  } else if (type.Id == typeid(AttrDic) && (node.IsDic() || json.IsNull())) {
    *static_cast<AttrDic*>(slot) = node.AsDic();
  } else if (type.Id == typeid(AttrList) && (node.IsList() || json.IsNull())) {
    *static_cast<AttrList*>(slot) = node.AsList();
  } else {
    throw Engine::RecordError(Format("{0} cannot hold {1}", type.Name, json.KindName()), json.Line);
  }
}

bool HoldsText(const Type& type) {
  return type.Id == typeid(std::string) || type.Id == typeid(Attr) || type.Id == typeid(AttrValue) ||
         type.Mark<TextInTables>();
}

/// Spreadsheets leave a cell of any type empty by "".
bool IsEmpty(const Type& type, const Json& json) {
  // The contained type decides: "" is empty for an optional number but a real value for an
  // optional string.
  if (type.Optional) return IsEmpty(type.Optional->Value(), json);
  const auto* text = json.Get<std::string>();
  return json.IsNull() || (text && text->empty() && !HoldsText(type));
}

/// Handles the types whose cell format differs from the usual record format.
bool ReadCell(const Type& type, void* slot, const Json& json) {
  // Types that hold text are left out, as a quoted text is already their value. For a colour or an
  // Attr dictionary or list, the text "{...}" is unquoted and read again as the object inside it.
  const bool mayBeQuoted = (IsNode(type) || type.Id == typeid(Color)) && !HoldsText(type);
  if (const Json held = mayBeQuoted ? Engine::RecordReader::Unquote(json) : Json(); !held.IsNull()) {
    return ReadCell(type, slot, held);
  }
  // Nodes come before the null test because they can take a null themselves.
  if (IsNode(type)) {
    ReadNode(type, slot, json);
  } else if (json.IsNull()) {
    return false;
  } else if (type.Id == typeid(Color)) {
    *static_cast<Color*>(slot) = ReadColor(json);
  } else if (type.Mark<TextInTables>()) {
    if (!json.Get<std::string>()) {
      throw Engine::RecordError(Format("Unexpected TokenType {0}!", TokenType(json)), json.Line);
    }
    // The text is handed over as a record with one member, the type's text field, so that the
    // reader fills the field in its usual way.
    Engine::RecordReader().ReadFields(type, slot, Json::Members{{std::string(type.TextField), json}});
  } else {
    return false;
  }
  return true;
}

std::optional<Json> WriteCell(const Type& type, const void* slot) {
  if (type.Id == typeid(Color)) return WriteColor(*static_cast<const Color*>(slot));
  if (IsNode(type)) return Json::Parse(JsonAttrSerializer().Serialize(*static_cast<const Attr*>(slot)));
  if (!type.Enumerators.empty()) {
    // A number that matches no enumerator has no name to write and goes on to the later cases.
    const Type::Enumerator* known = type.FindValue(*type.Write(slot).Get<std::int64_t>());
    if (known) return Json(std::string(known->Name));
  }
  if (type.Mark<TextInTables>()) {
    // FindField wants a mutable address; the value is only read here.
    const Type::Found text = type.FindField(const_cast<void*>(slot), type.TextField);
    return text.Member->Of().Write(text.Member->Slot(text.Owner));
  }
  return std::nullopt;
}

}  // namespace

std::shared_ptr<void> CustomJsonSerializer::DeserializeObject(std::string_view text, const Type& type) {
  const Json json = Json::Parse(text);
  // This comes before the check of the type, so an empty cell gives null even for a type that
  // cannot be created.
  if (IsEmpty(type, json)) return nullptr;
  // Both are required because callers copy the new value into its field with Assign.
  if (!type.New || !type.Assign) throw std::invalid_argument(type.Name + " is no type of values");
  std::shared_ptr<void> value = type.New();
  Engine::RecordReader reader;
  reader.AllowUnknown = true;
  reader.Convert = &ReadCell;
  reader.Read(type, value.get(), json);
  return value;
}

std::string CustomJsonSerializer::SerializeObject(const Type& type, const void* value) {
  Engine::RecordWriter writer;
  writer.Convert = &WriteCell;
  return writer.Write(type, value).Write();
}

}  // namespace Veltrane
