/*
 * Moves values between memory and JSON by following their Type descriptions, so no class needs
 * code of its own for it. Read picks a branch by what the type offers and recurses through
 * ReadFields, ReadMap and ReadReference down to types that read themselves. Named fields and list
 * items pass through ReadPart, which tracks the path for messages and is where an error stops when
 * Report is set. Once the fields of a class are filled, Finish runs its AfterRead hooks;
 * RecordWriter walks the same descriptions the other way and runs the BeforeWrite hooks before it
 * looks at a field.
 */
#include "engine/object/record.h"

#include "engine/object/asset.h"
#include "engine/object/copy.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

// The order of the tests matters: enumerations, switches and texts are named first, because
// whatever else has a Read of its own is called a number.
std::string Expected(const Type& type) {
  if (!type.Enumerators.empty()) {
    std::string names;
    for (const Type::Enumerator& enumerator : type.Enumerators) {
      names += (names.empty() ? "" : ", ") + std::string(enumerator.Name);
    }
    return "one of " + names;
  }
  if (type.List) return "a list";
  if (type.Map) return "an object";
  if (type.Reference) return "a " + std::string(type.Reference->Target().ShortName());
  if (type.Id == typeid(bool)) return "true or false";
  if (type.Id == typeid(std::string)) return "a text";
  if (type.Read) return "a number";
  return "a " + std::string(type.ShortName());
}

// Lists and objects appear only by their kind, so a message stays short however large the value
// is.
std::string Shown(const Json& json) {
  if (const auto* text = json.Get<std::string>()) return '"' + *text + '"';
  return json.IsNumber() ? json.Write() : std::string(json.KindName());
}

// Base classes go first, each with the owner's address adjusted to its own part of the object.
void BeforeWrite(const Type& type, void* owner) {
  if (type.Base) BeforeWrite(*type.Base, type.ToBase(owner));
  if (type.BeforeWrite) type.BeforeWrite(owner);
}

/// What a short form stands for; none for what is no short form.
std::optional<Json> Expand(const Type& type, const Json& json) {
  // With a TextField of "name", the text "Oak" becomes {"name": "Oak"} and is then read like any
  // object.
  if (!type.TextField.empty() && json.Get<std::string>()) return Json(Json::Members{{type.TextField, json}});
  return type.Expand ? type.Expand(json) : std::nullopt;
}

/// Null for a text that is no JSON.
Json ParseText(const std::string& text) {
  try {
    return Json::Parse(text);
  } catch (const JsonError&) {
    return {};
  }
}

/// A value in another form, which may fit its type: 7 for "7" and the reverse, true for 1 or "TRUE". Null when there is
/// none.
Json Converted(const Type& type, const Json& json) {
  if (type.Optional) return {};  // its value may be a text
  if (!type.Read) return RecordReader::Unquote(json);
  // A text field takes 7 as "7" and true as "true"; a list or an object has no such form.
  if (type.Id == typeid(std::string)) return json.IsNumber() || json.Get<bool>() ? Json(json.Write()) : Json();
  const bool isSwitch = type.Id == typeid(bool);
  // JSON knows only the lower-case words, so "TRUE" is lowered for a switch; elsewhere the text is
  // parsed as it stands.
  if (const auto* text = json.Get<std::string>()) return ParseText(isSwitch ? ToLower(*text) : *text);
  const auto number = json.AsInteger();
  // AsInteger also accepts 1.0, so that means true as well, while 2 gives null and ends up as a
  // mismatch.
  return isSwitch && (number == 0 || number == 1) ? Json(number == 1) : Json();
}

// Pairs an object's run-time class with the object's address as that class, which is what the
// access functions expect. A class without Address is refused here, before anything is read or
// written.
struct Described {
  explicit Described(const Object& object) : Class(Type::Of(object)) {
    if (!Class.Address) throw std::invalid_argument(Class.Name + " cannot be a record: its class is not described");
    Owner = Class.Address(const_cast<Object*>(&object));
  }
  const Type& Class;
  void* Owner;
};

}  // namespace

// Inside field "tags" of field "item" the message reads "item: tags: expected ...". Place goes in
// front unchanged, so it has to bring its own separator.
void RecordReader::Fail(const std::string& what, int line) const {
  std::string place = Place;
  for (const std::string_view field : _path) place.append(field).append(": ");
  throw RecordError(place + what, line);
}

// Goes through Fail so that the message gets its path, then hands the error to Report and returns,
// and the caller carries on with the same value. Fail and Mismatch instead give up the value being
// read.
void RecordReader::Tell(const std::string& what, int line) const {
  try {
    Fail(what, line);
  } catch (const RecordError& error) {
    if (!Report) throw;
    Report(error);
  }
}

// When not strict this returns quietly, and the caller leaves the value unread.
void RecordReader::Mismatch(const Type& type, const Json& json) const {
  if (Strict) Fail(Format("expected {0}, found {1}", Expected(type), Shown(json)), json.Line);
}

// Base hooks run first, so a derived hook can rely on a finished base. The base call stands
// outside the try, or its message would get the path a second time.
void RecordReader::Finish(const Type& type, void* owner, const Json& json) const {
  if (type.Base) Finish(*type.Base, type.ToBase(owner), json);
  if (!type.AfterRead) return;
  try {
    type.AfterRead(owner);
  } catch (const RecordError& error) {  // it knows what is wrong, but not where
    Fail(error.what(), error.Line ? error.Line : json.Line);
  }
}

// The first character decides, so a text with a blank before its bracket is not unpacked. One that
// opens with a bracket but does not parse also gives null.
Json RecordReader::Unquote(const Json& json) {
  const auto* text = json.Get<std::string>();
  return text && (text->starts_with('[') || text->starts_with('{')) ? ParseText(*text) : Json();
}

// A null therefore leaves a reference as it was under AllowUnknown, while otherwise ReadReference
// clears it.
bool RecordReader::SaysNothing(const Type& type, const Json& json) const {
  return AllowUnknown && json.IsNull() && !type.Optional;
}

// Reads the other form through Read again. For a number this ends after one round: "7" turns into
// 7, and should 7 be refused too, it has no further form and the caller reports the mismatch.
bool RecordReader::ReadConverted(const Type& type, void* slot, const Json& json) const {
  const Json other = Converted(type, json);
  if (!other.IsNull()) Read(type, slot, other);
  return !other.IsNull();
}

void RecordReader::Read(const Type& type, void* slot, const Json& json) const {
  if (Convert && Convert(type, slot, json)) return;
  // Types without a Read of their own are unpacked before anything else, or "{...}" would be taken
  // for a reference's name or a class's short form. Types with one are converted only after their
  // Read has refused the value, so "7" stays a text in a text field.
  if (AllowUnknown && (SaysNothing(type, json) || (!type.Read && ReadConverted(type, slot, json)))) return;
  if (std::optional<Json> full = Expand(type, json)) {
    // Expanded values come from no place in the text, so they borrow the line of the short form
    // for messages.
    full->PlaceAt(json.Line);
    return ReadFields(type, slot, *full);
  }
  if (type.Read) {
    // Strict reading takes a number for an enumeration only if an enumerator has that value: with
    // 0 and 1 declared, 5 is a mismatch. Otherwise the number goes straight to the type's Read.
    const auto number = type.Enumerators.empty() || !Strict ? std::nullopt : json.AsInteger();
    const bool isRead = (!number || type.FindValue(*number)) && type.Read(slot, json);
    if (!isRead && !(AllowUnknown && ReadConverted(type, slot, json))) Mismatch(type, json);
  } else if (type.Reference) {
    ReadReference(type, slot, json);
  } else if (type.Optional) {
    if (json.IsNull()) {
      type.Optional->Reset(slot);
    } else {
      // A value already there is read over rather than replaced, so members that the JSON leaves
      // out keep what they had.
      void* value = type.Optional->Get(slot);
      Read(type.Optional->Value(), value ? value : type.Optional->Emplace(slot), json);
    }
  } else if (type.List) {
    const auto* items = json.Get<Json::List>();
    if (!items) return Mismatch(type, json);
    // Cleared only once the JSON is known to be a list; a value of the wrong kind leaves the old
    // items in place.
    type.List->Clear(slot);
    const Type& element = type.List->Element();
    const bool needsAll =
        Strict && element.Reference && element.Reference->Owns && !element.Reference->Target().Is(Type::Of<Asset>());
    for (const Json& item : *items) {
      // The item gets no place at all: under AllowUnknown, [1, null, 2] fills a list of numbers
      // with two items.
      if (SaysNothing(element, item)) continue;
      if (!needsAll) {
        ReadPart("", element, type.List->Append(slot), item);
        continue;
      }
      // Owned objects are read into a temporary first and appended only if one came out, so an
      // item whose error was reported leaves no null behind. Other lists append first and read
      // into the new place.
      const std::shared_ptr<void> part = element.New();
      ReadPart("", element, part.get(), item);
      if (element.Reference->Get(part.get())) {  // no user of such a list expects a null
        element.Assign(type.List->Append(slot), part.get());
      } else if (item.IsNull()) {
        // A null item passes ReadPart without an error, so it has to be told here.
        Tell(Format("expected {0}, found null", Expected(element)), item.Line);
      }
    }
  } else if (type.Map) {
    ReadMap(type, slot, json);
  } else if (const auto* values = json.Get<Json::List>(); values && values->size() <= type.Fields.size()) {
    // [3, 4] fills the first two fields and leaves the rest alone; a list longer than the fields
    // is a mismatch. The fields go through Read, not ReadPart, so an error in one ends the whole
    // value.
    for (std::size_t at = 0; at < values->size(); ++at)
      Read(type.Fields[at].Of(), type.Fields[at].Slot(slot), (*values)[at]);
    Finish(type, slot, json);
  } else if (json.Get<Json::Members>() && type.IsDescribed) {
    ReadFields(type, slot, json);
  } else {
    Mismatch(type, json);
  }
}

void RecordReader::ReadFields(const Type& type, void* owner, const Json& json,
                              const std::function<bool(const std::string&, const Json&)>& take) const {
  const auto* members = json.Get<Json::Members>();
  if (!members) return Mismatch(type, json);
  for (const auto& [name, value] : *members) {
    if (take && take(name, value)) continue;
    // The field may belong to another part than the owner passed in, so its slot is taken from the
    // owner that the search returns.
    const Type::Found found = type.FindField(owner, name);
    if (found.Member) {
      ReadPart(name, found.Member->Of(), found.Member->Slot(found.Owner), value);
    } else if (Strict && !AllowUnknown) {
      Tell(Format("{0} has no \"{1}\"", type.ShortName(), name), value.Line);
    }
  }
  Finish(type, owner, json);
}

// The path holds views, so the name must outlive the call. List items come with an empty name and
// add nothing to it. The path is cut back before Report is called, which is fine as Fail has
// already put it into the message.
void RecordReader::ReadPart(std::string_view name, const Type& type, void* slot, const Json& json) const {
  const std::size_t depth = _path.size();
  if (!name.empty()) _path.push_back(name);
  try {
    Read(type, slot, json);
  } catch (const RecordError& error) {
    _path.resize(depth);
    if (!Report) throw;
    Report(error);
  }
  _path.resize(depth);
}

// Accepts the writer's two parallel lists as well as a plain object whose names are the keys. The
// first form needs both "keyData" and "valueData" to be lists; otherwise those names count as
// ordinary keys.
void RecordReader::ReadMap(const Type& type, void* slot, const Json& json) const {
  const Type& keyType = type.Map->Key();
  const Type& valueType = type.Map->Value();
  const auto* members = json.Get<Json::Members>();
  if (!members) return Mismatch(type, json);
  const auto listOf = [&](std::string_view name) {
    const Json* member = json.Find(name);
    return member ? member->Get<Json::List>() : nullptr;
  };
  const auto *keys = listOf("keyData"), *values = listOf("valueData");
  type.Map->Clear(slot);
  const auto add = [&](const Json& keyJson, const Json& valueJson) {
    if (SaysNothing(valueType, valueJson)) return;
    type.Map->Add(slot, [&](void* key, void* value) {
      if (!keyType.Read) {
        Read(keyType, key, keyJson);
      } else if (!keyType.Read(key, keyJson)) {
        if (Strict) Tell(Format("expected {0}, found {1}", Expected(keyType), Shown(keyJson)), keyJson.Line);
        return false;  // or it would take the place of another key
      }
      const auto* name = keyJson.Get<std::string>();
      ReadPart(name ? std::string_view(*name) : "", valueType, value, valueJson);
      return true;
    });
  };
  if (keys && values) {
    // Pairs by position up to the shorter list: three keys and two values make two entries.
    for (std::size_t at = 0; at < std::min(keys->size(), values->size()); ++at) add((*keys)[at], (*values)[at]);
    for (const auto& [name, value] : *members) {
      const bool isKnown = name == "keyData" || name == "valueData";
      if (!isKnown && Strict && !AllowUnknown) Tell(Format("a stored map has no \"{0}\"", name), value.Line);
    }
    return;
  }
  for (const auto& [name, value] : *members) {
    Json key(name);
    if (keyType.Id != typeid(std::string)) {
      // The name "7" becomes the number 7 for keys that are no texts. A name that is no number
      // stays a text, which an enumeration key can still match by name.
      if (const auto number = ParseNumber<std::int64_t>(name)) key = *number;
    }
    key.Line = value.Line;
    add(key, value);
  }
}

std::shared_ptr<Object> RecordReader::Create(const Type& expected, const Json& json, const Object* former) const {
  const Type* type = &expected;
  if (const Json* name = json.Find("class")) {
    const auto* text = name->Get<std::string>();
    type = text ? Type::Find(*text) : nullptr;
    if (!type) {
      const char* advice = AllowUnknown ? "" : ": list it in its folder's types.cpp, or move it out of extras/";
      if (Strict) Fail(Format("unknown class {0}{1}", Shown(*name), advice), name->Line);
      return nullptr;
    }
    // Looked at before it is made: the name may come from outside. An interface shows only in the object itself.
    if (expected.Address && !type->Is(expected)) {
      if (Strict) Fail(Format("expected {0}, found {1}", Expected(expected), type->ShortName()), name->Line);
      return nullptr;
    }
  }
  // Only a former object of exactly this class is carried on, and as a copy: the original stays
  // untouched, even if reading the members fails.
  const bool goesOn = former && &Type::Of(*former) == type;
  std::shared_ptr<Object> object = !type->Create ? nullptr : goesOn ? Copier().Copy(*former) : type->Create();
  if (!object) {
    if (Strict) Fail(Format("a {0} cannot be made; name a \"class\"", type->ShortName()), json.Line);
    return nullptr;
  }
  // "class" is claimed here, or strict reading would report it as an unknown field.
  ReadFields(*type, type->Address(object.get()), json,
             [](const std::string& name, const Json&) { return name == "class"; });
  return object;
}

void RecordReader::ReadReference(const Type& type, void* slot, const Json& json) const {
  if (json.IsNull()) {
    type.Reference->Set(slot, nullptr);
  } else if (const auto* name = json.Get<std::string>()) {
    try {
      if (Resolve && Resolve(type, slot, *name)) return;
    } catch (const RecordError& error) {  // it knows what is wrong, but not where
      Fail(error.what(), json.Line);
    }
    if (Strict) Fail(Format("there is no {0} \"{1}\"", type.Reference->Target().ShortName(), *name), json.Line);
  } else if (json.Get<Json::Members>() && type.Reference->Owns) {
    const Object* former = AllowUnknown ? type.Reference->Get(slot) : nullptr;
    const std::shared_ptr<Object> object = Create(type.Reference->Target(), json, former);
    // The reference changes only after the whole object is read. When lenient reading could not
    // make one, this sets the reference to null.
    if (!type.Reference->Set(slot, object.get())) Mismatch(type, json);
  } else {
    Mismatch(type, json);
  }
}

Json RecordWriter::Write(const Type& type, const void* constSlot) const {
  void* slot = const_cast<void*>(constSlot);  // the access functions serve reading and writing; nothing is changed here
  if (Convert) {
    if (std::optional<Json> written = Convert(type, slot)) return std::move(*written);
  }
  if (type.Write) return type.Write(slot);
  if (type.Reference) {
    const Object* object = type.Reference->Get(slot);
    // A null has no run-time class, so the declared target decides, and Refer also hears of empty
    // asset references.
    const bool isAsset =
        object ? dynamic_cast<const Asset*>(object) != nullptr : type.Reference->Target().Is(Type::Of<Asset>());
    if (!type.Reference->Owns || isAsset) return Refer ? Refer(object) : Json();
    if (!object) return Json();
    const Type& declared = type.Reference->Target();  // registers it, or an unlisted class would be written as null
    const Type& actual = Type::Of(*object);
    if (!actual.Address) return Json();
    Json written = Write(actual, actual.Address(const_cast<Object*>(object)));
    // The class is named only where it differs from the declared one, since Create falls back to
    // the expected class. A converted form that is no object gets no name.
    if (auto* members = written.Get<Json::Members>(); members && actual.Id != declared.Id) {
      members->insert(members->begin(), {"class", Json(actual.Name)});
    }
    return written;
  }
  if (type.Optional) {
    const void* value = type.Optional->Get(slot);
    return value ? Write(type.Optional->Value(), value) : Json();
  }
  if (type.List) {
    Json::List list;
    for (std::size_t at = 0; at < type.List->Size(slot); ++at)
      list.push_back(Write(type.List->Element(), type.List->At(slot, at)));
    return Json(std::move(list));
  }
  if (type.Map) {
    Json::List keys, values;
    // Two lists let keys be of any type, where member names could only be texts: 1 mapped to "a"
    // gives {"keyData": [1], "valueData": ["a"]}.
    type.Map->Each(slot, [&](const void* key, void* value) {
      keys.push_back(Write(type.Map->Key(), key));
      values.push_back(Write(type.Map->Value(), value));
    });
    return Json(Json::Members{{"keyData", Json(std::move(keys))}, {"valueData", Json(std::move(values))}});
  }
  // The hooks may still change fields, so they must run before the first one is written.
  BeforeWrite(type, slot);
  Json::Members members;
  type.EachField(slot, [&](const Type::Field& field, void* owner) {
    if (!field.Mark<FormerName>()) members.emplace_back(field.Name, Write(field.Of(), field.Slot(owner)));
  });
  return Json(std::move(members));
}

std::string WriteRecord(const Object& object, bool indented) {
  const Described described(object);
  return RecordWriter().Write(described.Class, described.Owner).Write(indented);
}

void ReadRecord(Object& object, std::string_view json) {
  const Described described(object);
  RecordReader reader;
  reader.Strict = false;
  // The text is parsed in full before Read starts, so one that is no JSON throws without having
  // changed the object.
  reader.Read(described.Class, described.Owner, Json::Parse(json));
}

}  // namespace Engine
