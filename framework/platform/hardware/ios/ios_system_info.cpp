#include "framework/platform/hardware/ios/ios_system_info.h"

#include "framework/platform/network/uri.h"

namespace Veltrane {

INetworkInfoStatus IosNetworkInfo::Connectivity() const {
  const std::string kind = IosHardwareBridge::Call("QVEnjinHardwareGetNetworkConnectivity");
  if (kind == "none") return INetworkInfoStatus::NotReachable;
  if (kind == "wifi") return INetworkInfoStatus::ReachableViaWiFi;
  if (kind == "wwan") return INetworkInfoStatus::ReachableViaWWAN;
  return INetworkInfoStatus::Unknown;
}

std::optional<std::string> IosNetworkInfo::Proxy() const {
  try {
    return Uri("http://" + IosHardwareBridge::Call("QVEnjinHardwareGetNetworkProxy")).ToString();
  } catch (const std::exception&) {  // the usual case: an empty text
    return std::nullopt;
  }
}

std::optional<std::string> IosNetworkInfo::IpAddress() const {
  return IosHardwareBridge::Call<std::optional<std::string>>("QVEnjinHardwareGetNetworkIpAddress");
}

}  // namespace Veltrane
