/*
 * Holds the build-time switches, keys and link texts of the attribution kit, and maps each member
 * to a named field. The installer loads them and hands them to the kit and the link services. A
 * new setting needs both a member and a Field entry.
 */
#pragma once

#include "framework/core/settings/build_time_settings.h"

namespace Veltrane {

class AppsFlyerSettings final : public BuildTimeSettings {
 public:
  static void Describe(Engine::TypeBuilder<AppsFlyerSettings>& type);

  bool ActiveOnAndroid = false;  // without it nothing of the attribution is installed
  bool ActiveOnIOS = false;
  bool DebugMode = false;
  // An empty OneLinkId or OneLinkCustomDomain is not passed to the kit.
  std::string AppsFlyerDevKey, OneLinkId, OneLinkCustomDomain;
  std::string OverrideAndroidPackageName, OverrideIosStoreId;
  std::string ShortLinkHostSuffix;  // with its leading dot, so that a look-alike host does not match
  // The install link generator appends the escaped store id to this.
  std::string InstallLinkBaseUrl;
};

// Must be inline, because a header included by several sources would otherwise define it more than
// once.
inline void AppsFlyerSettings::Describe(Engine::TypeBuilder<AppsFlyerSettings>& type) {
  using Self = AppsFlyerSettings;
  type.Base<BuildTimeSettings>()
      .Field("activeOnAndroid", &Self::ActiveOnAndroid)
      .Field("activeOnIOS", &Self::ActiveOnIOS)
      .Field("debugMode", &Self::DebugMode)
      .Field("appsFlyerDevKey", &Self::AppsFlyerDevKey)
      .Field("oneLinkId", &Self::OneLinkId)
      .Field("oneLinkCustomDomain", &Self::OneLinkCustomDomain)
      .Field("overrideAndroidPackageName", &Self::OverrideAndroidPackageName)
      .Field("overrideIosStoreId", &Self::OverrideIosStoreId)
      .Field("shortLinkHostSuffix", &Self::ShortLinkHostSuffix)
      .Field("installLinkBaseUrl", &Self::InstallLinkBaseUrl);
}

}  // namespace Veltrane
