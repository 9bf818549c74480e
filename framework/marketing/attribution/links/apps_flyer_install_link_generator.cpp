/*
 * Builds a store link from the base address and the app's store id, with the media source,
 * campaign and advertising id as its query.
 */
#include "framework/marketing/attribution/links/apps_flyer_install_link_generator.h"

#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

void AppsFlyerInstallLinkGenerator::Describe(Engine::TypeBuilder<AppsFlyerInstallLinkGenerator>& type) {
  type.Required(&AppsFlyerInstallLinkGenerator::_deviceInfo).Required(&AppsFlyerInstallLinkGenerator::_appInfo);
}

Uri AppsFlyerInstallLinkGenerator::GenerateInstallLink(const std::optional<std::string>& mediaSource,
                                                       const std::optional<std::string>& campaign) const {
  // An absent source or campaign still has its entry, without a value.
  Engine::OrderedMap<std::string, std::optional<std::string>> query{{InstallUriMediaSourceParam, mediaSource},
                                                                    {InstallUriCampaignParam, campaign}};
  // The advertising id is left out altogether when the device gives none.
  if (const std::string id = _deviceInfo->AdvertisingId(); !id.empty()) query.Set(InstallUriAdvertisingIdParam, id);
  // Escaping keeps special characters in the store id from changing the structure of the link.
  Uri link(StringUtils::CombineUri(_baseUrl, Engine::EscapeUrl(_appInfo->StoreId())));
  link.SetQuery(StringUtils::DictionaryToQuery(query));
  return link;
}

}  // namespace Veltrane
