#include "framework/platform/hardware/enjin/enjin_network_info.h"

#include <netdb.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/device/device.h"
#include "framework/platform/network/uri.h"

namespace Veltrane {

INetworkInfoStatus EnjinNetworkInfo::Connectivity() const {
  switch (Engine::Device::Get().Reachability()) {
    case Engine::Reachability::None:
      return INetworkInfoStatus::NotReachable;
    case Engine::Reachability::CarrierNetwork:
      return INetworkInfoStatus::ReachableViaWWAN;
    case Engine::Reachability::LocalNetwork:
      return INetworkInfoStatus::ReachableViaWiFi;
  }
  return INetworkInfoStatus::Unknown;
}

std::optional<std::string> EnjinNetworkInfo::Proxy() const {
  for (const char* variable : {"http_proxy", "all_proxy", "ALL_PROXY"}) {
    const char* value = std::getenv(variable);
    if (!value || !*value) continue;
    const std::string text = value;
    if (const auto proxy = Uri::TryParse(text.find("://") == std::string::npos ? "http://" + text : text))
      return proxy->ToString();
  }
  return std::nullopt;
}

std::optional<std::string> EnjinNetworkInfo::IpAddress() const {
  char name[NI_MAXHOST] = {};
  addrinfo* found = nullptr;
  if (::gethostname(name, sizeof name - 1) != 0 || ::getaddrinfo(name, nullptr, nullptr, &found) != 0)
    return std::nullopt;
  const int status = ::getnameinfo(found->ai_addr, found->ai_addrlen, name, sizeof name, nullptr, 0, NI_NUMERICHOST);
  ::freeaddrinfo(found);
  return status == 0 ? std::optional<std::string>(name) : std::nullopt;
}

}  // namespace Veltrane
