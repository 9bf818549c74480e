#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/core/environment/environment.h"

namespace Veltrane {

/// What the translation service calls one of the backend's environments.
struct EnvironmentData {
  static void Describe(Engine::TypeBuilder<EnvironmentData>& type);
  Veltrane::EnvironmentType EnvironmentType{};
  std::string Id;
  std::string SecretKey;  // a part of the address: never log that
};

/// Where the translation service keeps a project's language files.
struct LocationData {
  static constexpr const char* DefaultPlatform = "ios";  // all platforms share these texts
  static constexpr const char* UrlFormat = "/deploy/<PROJ>/<PLAT>/<ENV>/<PROJ>_<PLAT>_<LANG>_<ENV>_<KEY>.json";
  static constexpr const char* ProjectIdPlaceholder = "<PROJ>";
  static constexpr const char* PlatformPlaceholder = "<PLAT>";
  static constexpr const char* EnvionmentIdPlaceholder = "<ENV>";
  static constexpr const char* SecretKeyPlaceholder = "<KEY>";
  static constexpr const char* LanguagePlaceholder = "<LANG>";

  /// Fills the placeholders in; null for an environment that is not listed.
  std::optional<std::string> Format(std::string pattern, const std::string& lang,
                                    EnvironmentType environmentType) const;
  /// Also null without a base address. Throws std::invalid_argument for one that would send the key in the clear.
  std::optional<std::string> GetUrl(const std::string& lang, EnvironmentType environmentType) const;

  std::string BaseUrl;  // https, or http on this machine
  std::string ProjectId;
  std::vector<EnvironmentData> EnvironmentsData;  // of several of one type the first counts
};

}  // namespace Veltrane
