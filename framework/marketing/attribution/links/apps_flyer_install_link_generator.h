/*
 * Declares the generator of attributed store links, which combines a base address given at
 * construction with device and app details supplied as required dependencies.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/platform/network/uri.h"

namespace Veltrane {

class IAppInfo;
class IDeviceInfo;

/// Makes links to the store that attribute the install.
class AppsFlyerInstallLinkGenerator final : public Engine::Object {
 public:
  // These are the query keys of the link, so changing one changes every link made.
  static constexpr const char* InstallUriMediaSourceParam = "pid";
  static constexpr const char* InstallUriCampaignParam = "c";
  static constexpr const char* InstallUriAdvertisingIdParam = "ad_id";

  static void Describe(Engine::TypeBuilder<AppsFlyerInstallLinkGenerator>& type);
  explicit AppsFlyerInstallLinkGenerator(std::string baseUrl) : _baseUrl(std::move(baseUrl)) {}

  Uri GenerateInstallLink(const std::optional<std::string>& mediaSource,
                          const std::optional<std::string>& campaign) const;

 private:
  // Both are declared required in Describe, and GenerateInstallLink uses them without a null
  // check.
  IDeviceInfo* _deviceInfo = nullptr;
  IAppInfo* _appInfo = nullptr;
  std::string _baseUrl;
};

}  // namespace Veltrane
