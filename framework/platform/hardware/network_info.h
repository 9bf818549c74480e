#pragma once

#include <optional>
#include <string>

#include "engine/object/type.h"

namespace Veltrane {

enum class INetworkInfoStatus { NotReachable, ReachableViaWiFi, ReachableViaWWAN, Unknown };
inline void Describe(Engine::EnumBuilder<INetworkInfoStatus>& values) {
  using enum INetworkInfoStatus;
  values.Values<NotReachable, ReachableViaWiFi, ReachableViaWWAN, Unknown>();
}

class INetworkInfo {
 public:
  virtual ~INetworkInfo() = default;
  virtual INetworkInfoStatus Connectivity() const = 0;
  /// An absolute address: "http://10.0.0.2:8080/".
  virtual std::optional<std::string> Proxy() const = 0;
  virtual std::optional<std::string> IpAddress() const = 0;
};

}  // namespace Veltrane
