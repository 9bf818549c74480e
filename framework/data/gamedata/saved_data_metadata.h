#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/object/type.h"

namespace Veltrane {

class BaseGameConfig;

/// How new each configuration object is.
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
  /// 0 for one that is not known.
  std::int64_t GetVersion(const std::string& name) const;
  /// True when nothing in the other one is older than here.
  bool IsCompatible(const ConfigVersioning& other) const;

 private:
  std::vector<ConfigVersion> _data;
};

/// What is known of the saved configuration without reading it.
class SavedDataMetadata {
 public:
  static void Describe(Engine::TypeBuilder<SavedDataMetadata>& type);

  SavedDataMetadata() = default;
  explicit SavedDataMetadata(const BaseGameConfig& localConfig);

  /// The running application has written it.
  bool IsSupportedAppVersion() const;
  /// False when some of the configuration is older than what was saved.
  bool Validate(const BaseGameConfig& newConfig) const;
  std::string ToString() const;

 private:
  ConfigVersioning _configVersioning;
  std::string _configGameVersion;
};

}  // namespace Veltrane
