#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/object/type.h"

namespace Veltrane {

class BaseGameConfig;

/// The version of each configuration object.
class ConfigVersioning {
 public:
  struct ConfigVersion {
    static void Describe(Engine::TypeBuilder<ConfigVersion>& type);
    std::string Name;
    std::int64_t Version = 0;
  };
  static void Describe(Engine::TypeBuilder<ConfigVersioning>& type);

  ConfigVersioning() = default;
  explicit ConfigVersioning(const BaseGameConfig& config);

  const std::vector<ConfigVersion>& Data() const { return _data; }
  /// 0 for an unknown name.
  std::int64_t GetVersion(const std::string& name) const;
  /// True if no version in `other` is older than in this one. Built-in objects are often undated, and fit any.
  bool IsCompatible(const ConfigVersioning& other) const;

 private:
  std::vector<ConfigVersion> _data;
};

/// Version information about the saved configuration, available without loading it.
class SavedDataMetadata {
 public:
  static void Describe(Engine::TypeBuilder<SavedDataMetadata>& type);

  SavedDataMetadata() = default;
  explicit SavedDataMetadata(const BaseGameConfig& localConfig);

  /// True if it was written by the running application version.
  bool IsSupportedAppVersion() const;
  /// False when some of the configuration is older than what was saved.
  bool Validate(const BaseGameConfig& newConfig) const;
  std::string ToString() const;

 private:
  ConfigVersioning _configVersioning;
  std::string _configGameVersion;
};

}  // namespace Veltrane
