#include "framework/gamedata/config/serialized_config.h"

#include <algorithm>
#include <stdexcept>

#include "engine/object/copy.h"
#include "engine/object/record.h"
#include "engine/scene/scene_object.h"
#include "framework/util/log/log.h"
#include "framework/util/time/date_time.h"

namespace Veltrane {

using Engine::Format, Engine::Json, Engine::Type;

namespace {

constexpr const char* kSerializedTag = "SerializedConfig";

/// Detects asset references, which are meaningless outside the process that wrote them.
bool IsReference(const Json& value) {
  const auto* members = value.Get<Json::Members>();
  if (!members || members->empty() || members->size() > 2) return false;
  const auto isNumber = [&](const char* name) { return value.Find(name) && value.Find(name)->IsNumber(); };
  return members->size() == 1 ? isNumber("instanceID") : isNumber("m_FileID") && isNumber("m_PathID");
}

/// Removes members that are references, or lists of only references. Among other things in a list they become null, so
/// that nothing changes its place.
void RemoveEnjinReferences(Json& json) {
  if (auto* members = json.Get<Json::Members>()) {
    std::erase_if(*members, [](const auto& member) {
      const auto* items = member.second.template Get<Json::List>();
      return IsReference(member.second) ||
             (items && !items->empty() && std::all_of(items->begin(), items->end(), &IsReference));
    });
    for (auto& [name, value] : *members) RemoveEnjinReferences(value);
  } else if (auto* items = json.Get<Json::List>()) {
    for (Json& item : *items) {
      if (IsReference(item)) item = Json();
      RemoveEnjinReferences(item);
    }
  }
}

/// Whether an item of a list has the element's name: its first text.
bool HasNameOf(const Json& item, const Type& type, void* element) {
  bool isFound = false, isSame = false;
  type.EachField(element, [&](const Type::Field& field, void* owner) {
    if (isFound || field.Of().Id != typeid(std::string)) return;
    isFound = true;
    const Json* name = item.Find(field.Name);
    isSame = name && name->Write() == field.Of().Write(field.Slot(owner)).Write();
  });
  return isSame;
}

/// A template is owned by its field, but no part of the record.
bool IsTemplate(const Type& type) {
  return type.Reference && type.Reference->Target().Is(Type::Of<Engine::SceneObject>());
}

/// Pictures and the like, also in a list or map: a record cannot name them, so they stay.
bool IsOutside(const Type& type) {
  if (type.List) return IsOutside(type.List->Element());
  if (type.Map) return IsOutside(type.Map->Value());
  return IsTemplate(type) ||
         (type.Reference && (!type.Reference->Owns || type.Reference->Target().Is(Type::Of<Engine::Asset>())));
}

using Elements = std::vector<std::pair<const Type*, void*>>;

/// Adds the elements of all lists in a value, at any depth.
void CollectElements(const Type& type, void* slot, Elements& elements) {
  for (std::size_t at = 0; type.List && at < type.List->Size(slot); ++at) {
    elements.emplace_back(&type.List->Element(), type.List->At(slot, at));
    CollectElements(*elements.back().first, elements.back().second, elements);
  }
  type.EachField(
      slot, [&](const Type::Field& field, void* owner) { CollectElements(field.Of(), field.Slot(owner), elements); });
}

/// Gives an element that was added to a list what it may go on from: the assets and objects of the former one of its name,
/// and the lists from which its own elements do the same. All else that the item leaves out has its default.
bool TakeFormer(Elements& former, const Type& type, const Json& item, void* added) {
  const auto found = std::ranges::find_if(
      former, [&](const auto& other) { return other.first == &type && HasNameOf(item, type, other.second); });
  if (found == former.end()) return false;
  type.EachField(added, [&](const Type::Field& field, void* owner) {
    const Type& value = field.Of();
    const Json* given = item.Find(field.Name);
    const bool isGiven = given && !given->IsNull();
    if (value.Reference || IsOutside(value) || (isGiven && value.HoldsReferences())) {
      value.Assign(field.Slot(owner), field.Slot(type.FindField(found->second, field.Name).Owner));
    }
  });
  former.erase(found);
  return true;
}

}  // namespace

void SerializedConfig::Describe(Engine::TypeBuilder<SerializedConfig>& type) {
  type.Field("__bsid", &SerializedConfig::Bsid)
      .Field("Identifier", &SerializedConfig::Identifier)
      .Field("DateModified", &SerializedConfig::DateModified)
      .Field("HumanReadableDateModified", &SerializedConfig::HumanReadableDateModified)
      .Field("Data", &SerializedConfig::Data)
      .Field("_fullyQualifiedTypeName", &SerializedConfig::_fullyQualifiedTypeName);
}

SerializedConfig::SerializedConfig(std::string identifier, const BaseConfig& config, bool prettyPrint)
    : Bsid(config.Uuid()),
      Identifier(std::move(identifier)),
      DateModified(Engine::ToText(config.DateModified())),
      _fullyQualifiedTypeName(Type::Of(config).Name) {
  HumanReadableDateModified = GetModifiedDateHumanReadable();
  const Type& type = Type::Described(config);
  Engine::RecordWriter writer;
  const Json reference = Json::Members{{"instanceID", Json(0)}};
  writer.Refer = [&](const Engine::Object*) { return reference; };
  writer.Convert = [&](const Type& value, const void*) -> std::optional<Json> {
    return IsTemplate(value) ? std::optional(reference) : std::nullopt;
  };
  Json data = writer.Write(type, type.Address(const_cast<BaseConfig*>(&config)));
  RemoveEnjinReferences(data);
  Data = data.Write(prettyPrint);
}

std::int64_t SerializedConfig::DateModifiedLong() const {
  if (const auto ticks = Engine::ParseNumber<std::int64_t>(DateModified)) return *ticks;
  LogE(kSerializedTag, "Failed to parse DateModified = " + DateModified + " for config " + Identifier);
  return 0;
}

std::string SerializedConfig::GetModifiedDateHumanReadable() const {
  const std::int64_t ticks = DateModifiedLong();
  try {
    const DateTime date(ticks);
    return Format("{0:00}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}", date.Day(), date.Month(), date.Year() % 100, date.Hour(),
                  date.Minute(), date.Second());
  } catch (const std::out_of_range&) {  // the date is untrusted
    return DateModified;
  }
}

const SerializedConfig& SerializedConfig::GetNewer(const SerializedConfig& a, const SerializedConfig& b) {
  return a.DateModifiedLong() > b.DateModifiedLong() ? a : b;
}

const Type* SerializedConfig::FindType() const {
  // The class name may be followed by a module name.
  const Type* type = Type::Find(_fullyQualifiedTypeName.substr(0, _fullyQualifiedTypeName.find(',')));
  const Type& base = Type::Of<BaseConfig>();
  return type && type->Create && type->Id != base.Id && type->Is(base) ? type : nullptr;
}

bool SerializedConfig::IsTypeCompatibleWith(const BaseConfig& config) const {
  return FindType() == &Type::Of(config);
}

std::shared_ptr<BaseConfig> SerializedConfig::CreateConfig(bool throwOnError) const {
  const Type* type = FindType();
  if (!type) {
    if (throwOnError) throw std::runtime_error("There is no configuration class " + _fullyQualifiedTypeName);
    return nullptr;
  }
  auto config = std::dynamic_pointer_cast<BaseConfig>(type->Create());
  Overwrite(*config);
  return config;
}

void SerializedConfig::Overwrite(BaseConfig& config) const {
  Json data;
  try {
    data = Json::Parse(Data);
  } catch (const Engine::JsonError& error) {
    throw std::runtime_error(Format("{0}: Data: {1}", Identifier, error.what()));
  }
  RemoveEnjinReferences(data);
  const Type& type = Type::Described(config);
  Engine::RecordReader reader;
  reader.AllowUnknown = true;
  reader.Place = Identifier + ": ";
  // Lists are read into new elements: each goes on from a former one of its own list, else of any other in this object.
  const auto former = Engine::Copy(config);
  Elements known;
  CollectElements(type, type.Address(former.get()), known);
  reader.Convert = [&](const Type& value, void* slot, const Json& json) {
    if (IsOutside(value)) return true;
    const auto* items = json.Get<Json::List>();
    if (!items || !value.List || !value.HoldsReferences()) return false;
    const Type& element = value.List->Element();
    const std::shared_ptr<void> list = value.New();
    value.Assign(list.get(), slot);
    Elements own;
    CollectElements(value, list.get(), own);
    value.List->Clear(slot);
    for (const Json& given : *items) {
      if (given.IsNull()) continue;
      const Json held = Engine::RecordReader::Unquote(given);
      const Json& item = held.IsNull() ? given : held;
      void* added = value.List->Append(slot);
      if (!TakeFormer(own, element, item, added)) TakeFormer(known, element, item, added);
      reader.Read(element, added, item);
    }
    return true;
  };
  if (auto* members = data.Get<Json::Members>()) {
    // The record itself counts, whatever its data says: by these two the object is found at the next start.
    if (const auto date = Engine::ParseNumber<std::int64_t>(DateModified)) {
      members->emplace_back(BaseConfig::DateModifiedPropertyName, Json(*date));
    }
    members->emplace_back("_identifier", Json(Identifier));
  }
  reader.ReadFields(type, type.Address(&config), data);
}

std::string SerializedConfig::ToString() const {
  return "Id: " + Identifier + " - Type: " + _fullyQualifiedTypeName +
         " - LastModified: " + GetModifiedDateHumanReadable();
}

}  // namespace Veltrane
