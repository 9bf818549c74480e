#pragma once

#include "engine/files/resources.h"

namespace Veltrane {

/// Base of the settings that are fixed with the build. Each class has one file: content/settings/<class name>.json.
class BuildTimeSettings : public Engine::Asset {
 public:
  static constexpr const char* ResourcesPath = "Settings";
  static void Describe(Engine::TypeBuilder<BuildTimeSettings>& type);

  /// Null when the build has no such file.
  template <std::derived_from<BuildTimeSettings> T>
  static std::shared_ptr<T> Load() {
    return Engine::Resources::Get().Load<T>(
        Engine::Format("{0}/{1}", ResourcesPath, Engine::Type::Of<T>().ShortName()));
  }
};

class ConfigurationSettings final : public BuildTimeSettings {
 public:
  static void Describe(Engine::TypeBuilder<ConfigurationSettings>& type);
  std::string ConfigurationType;  // the kind of build, as crash reports name it
};

class UrlSchemeSettings final : public BuildTimeSettings {
 public:
  static void Describe(Engine::TypeBuilder<UrlSchemeSettings>& type);
  std::string UrlScheme;  // for deep links into the application
};

class MorvexVersionSetting final : public BuildTimeSettings {
 public:
  static void Describe(Engine::TypeBuilder<MorvexVersionSetting>& type);
  std::string Version;  // of the framework
};

/// The names of the build's scenes.
class ScenesData final : public Engine::Asset {
 public:
  static constexpr const char* ResourcePath = "ScenesData/ScenesData";
  static void Describe(Engine::TypeBuilder<ScenesData>& type);

  /// Null when the build has no such file.
  static std::shared_ptr<ScenesData> Instance();
  const std::vector<std::string>& ScenesNames() const { return _scenesNames; }

 private:
  std::vector<std::string> _scenesNames;
};

}  // namespace Veltrane
