#pragma once

#include <memory>
#include <string>

#include "engine/object/asset.h"

namespace Veltrane {

/// Lets a build force one backend host, whatever environments are configured.
class EnvironmentSettings final : public Engine::Asset {
 public:
  static constexpr const char* ResourcePath = "Environment/Environment";
  static constexpr const char* EnvironmentUrlEnvironmentKey = "QV_DEFAULT_ENVIRONMENT";

  static void Describe(Engine::TypeBuilder<EnvironmentSettings>& type);
  /// Null in a game without the asset.
  static std::shared_ptr<EnvironmentSettings> Instance();

  std::string EnvironmentUrl;  // empty: nothing is forced

  /// For build tools: takes the host from the process environment. True when that changed it.
  bool UpdateEnvironmentUrl();
};

}  // namespace Veltrane
