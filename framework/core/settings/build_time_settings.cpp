#include "framework/core/settings/build_time_settings.h"

namespace Veltrane {

void BuildTimeSettings::Describe(Engine::TypeBuilder<BuildTimeSettings>& type) {
  type.Base<Engine::Asset>();
}

void ConfigurationSettings::Describe(Engine::TypeBuilder<ConfigurationSettings>& type) {
  type.Base<BuildTimeSettings>().Field("configurationType", &ConfigurationSettings::ConfigurationType);
}

void UrlSchemeSettings::Describe(Engine::TypeBuilder<UrlSchemeSettings>& type) {
  type.Base<BuildTimeSettings>().Field("urlScheme", &UrlSchemeSettings::UrlScheme);
}

void MorvexVersionSetting::Describe(Engine::TypeBuilder<MorvexVersionSetting>& type) {
  type.Base<BuildTimeSettings>().Field("version", &MorvexVersionSetting::Version);
}

void ScenesData::Describe(Engine::TypeBuilder<ScenesData>& type) {
  type.Base<Engine::Asset>().Field("scenesNames", &ScenesData::_scenesNames);
}

std::shared_ptr<ScenesData> ScenesData::Instance() {
  return Engine::Resources::Get().Load<ScenesData>(ResourcePath);
}

}  // namespace Veltrane
