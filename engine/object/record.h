#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/object/json.h"
#include "engine/object/type.h"

namespace Engine {

/// A value in a JSON document that does not fit what it is meant for.
class RecordError : public std::runtime_error {
 public:
  RecordError(const std::string& what, int line) : std::runtime_error(what), Line(line) {}
  int Line;  // 0 when unknown
};

/// Reads described values from JSON.
///
/// Each described field stands under its name; fields that the text leaves out keep their value. Enumerations are read
/// by name or number, classes also as a list of their fields in order, or as a short text where the class reads one.
/// An object that its field owns names its class: {"class": "PriceTag", "amount": 3}.
class RecordReader {
 public:
  /// Resolves a reference written as a string: a path, a name or a place in the same document. False if not found.
  std::function<bool(const Type& type, void* slot, const std::string& name)> Resolve;
  /// Is notified of an error in a field or an item of a list; reading continues. Without it the first
  /// mistake ends the reading.
  using Reporter = std::function<void(const RecordError& error)>;
  Reporter Report;
  /// Designers' files are strict: what is unknown or of the wrong kind is an error. Saved ones are not: it is left out.
  bool Strict = true;
  /// For strict reading of what comes from elsewhere and may be newer than this program. Members that no field knows are
  /// left out, and null says no more than leaving out, but for an optional, which it empties. Any value may stand as text
  /// ("7", "[1, 2]", "{...}"), and a switch as 0, 1 or "TRUE". An owned object goes on from the former one of its class.
  bool AllowUnknown = false;
  /// Called first for every value: true when it has read it, in a form of its own.
  std::function<bool(const Type& type, void* slot, const Json& json)> Convert;
  /// A prefix for error messages.
  std::string Place;

  void Read(const Type& type, void* slot, const Json& json) const;
  /// The list or object that a text holds; null for anything else.
  static Json Unquote(const Json& json);
  /// The members of an object as fields of an owner; `take`, when given, may keep members for itself by saying true.
  void ReadFields(const Type& type, void* owner, const Json& json,
                  const std::function<bool(const std::string& name, const Json& value)>& take = {}) const;
  /// An object of the class that the JSON names, or else of the expected one: a copy of the former one, if that is of this
  /// class, with the members of the JSON.
  std::shared_ptr<Object> Create(const Type& expected, const Json& json, const Object* former = nullptr) const;

 private:
  /// Reads a field or item; its errors are prefixed with its name.
  void ReadPart(std::string_view name, const Type& type, void* slot, const Json& json) const;
  /// Reads a value that stands in another form. False when there is none.
  bool ReadConverted(const Type& type, void* slot, const Json& json) const;
  void ReadReference(const Type& type, void* slot, const Json& json) const;
  void ReadMap(const Type& type, void* slot, const Json& json) const;
  /// Whether it is as if the value was left out.
  bool SaysNothing(const Type& type, const Json& json) const;
  void Mismatch(const Type& type, const Json& json) const;
  void Finish(const Type& type, void* owner, const Json& json) const;
  [[noreturn]] void Fail(const std::string& what, int line) const;
  /// Reports a recoverable error.
  void Tell(const std::string& what, int line) const;

  mutable std::vector<std::string_view> _path;  // the fields around the current one
};

/// Marks the name that a field has in older files: it is read, and never written.
struct FormerName {};

/// Writes described values as JSON: fields under their names, in order, enumerations as numbers, a map as the two lists
/// "keyData" and "valueData". `Refer` says how references to assets and scene objects are written, also those that lead
/// nowhere; without it they are null.
class RecordWriter {
 public:
  std::function<Json(const Object* object)> Refer;
  /// Called first for every value: a form of its own, or null.
  std::function<std::optional<Json>(const Type& type, const void* slot)> Convert;

  Json Write(const Type& type, const void* slot) const;
};

/// The JSON text of a described record, or of an object by its class at run time.
std::string WriteRecord(const Object& object, bool indented = false);
template <class T>
requires(!std::is_base_of_v<Object, T>) std::string WriteRecord(const T& record, bool indented = false) {
  return RecordWriter().Write(Type::Of<T>(), &record).Write(indented);
}
/// Overwrites one with what a JSON text holds; what does not fit is left out. Throws only when it is no JSON.
void ReadRecord(Object& object, std::string_view json);
template <class T>
requires(!std::is_base_of_v<Object, T>) void ReadRecord(T& record, std::string_view json) {
  RecordReader reader;
  reader.Strict = false;
  reader.Read(Type::Of<T>(), &record, Json::Parse(json));
}

}  // namespace Engine
