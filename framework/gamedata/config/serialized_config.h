#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/gamedata/config/base_config.h"

namespace Veltrane {

/// The serialized form of a configuration object, as the backend sends it and as it is saved.
class SerializedConfig {
 public:
  static void Describe(Engine::TypeBuilder<SerializedConfig>& type);

  SerializedConfig() = default;
  SerializedConfig(std::string identifier, const BaseConfig& config, bool prettyPrint);

  std::string Bsid;  // the object's uuid
  std::string Identifier;
  std::string DateModified;
  std::string HumanReadableDateModified;
  std::string Data;  // the object's JSON, without its references to assets
  const std::string& TypeName() const { return _fullyQualifiedTypeName; }

  /// Logs an error and returns 0 if DateModified is not a number.
  std::int64_t DateModifiedLong() const;
  std::string GetModifiedDateHumanReadable() const;
  /// Returns `b` on a tie.
  static const SerializedConfig& GetNewer(const SerializedConfig& a, const SerializedConfig& b);
  bool IsNewerThan(const BaseConfig& config) const { return DateModifiedLong() > config.DateModified(); }

  /// Whether the object is of the class that this was written from.
  bool IsTypeCompatibleWith(const BaseConfig& config) const;
  /// Creates the object. The class name is untrusted, so only configuration classes are created; for any other it
  /// throws or returns null.
  std::shared_ptr<BaseConfig> CreateConfig(bool throwOnError) const;
  /// Overwrites the fields present in Data; other fields stay. What an element of a list leaves out has its default, but
  /// assets and owned objects go on from the former element of its name. Throws if a value cannot be read.
  void Overwrite(BaseConfig& config) const;
  std::string ToString() const;

 private:
  const Engine::Type* FindType() const;

  std::string _fullyQualifiedTypeName;
};

}  // namespace Veltrane
