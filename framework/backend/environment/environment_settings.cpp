/*
 * Loads the settings asset and lets an environment variable replace its URL.
 */
#include "framework/backend/environment/environment_settings.h"

#include <cstdlib>

#include "engine/files/resources.h"

namespace Veltrane {

void EnvironmentSettings::Describe(Engine::TypeBuilder<EnvironmentSettings>& type) {
  type.Base<Asset>().Field("environmentUrl", &EnvironmentSettings::EnvironmentUrl);
}

std::shared_ptr<EnvironmentSettings> EnvironmentSettings::Instance() {
  return Engine::Resources::Get().Load<EnvironmentSettings>(ResourcePath);
}

bool EnvironmentSettings::UpdateEnvironmentUrl() {
  const char* variable = std::getenv(EnvironmentUrlEnvironmentKey);
  // An unset variable counts as empty and clears the URL: going from "a" to "" returns true, and a
  // second call returns false.
  const std::string url = variable ? variable : "";
  return std::exchange(EnvironmentUrl, url) != url;
}

}  // namespace Veltrane
