#pragma once

#include "framework/platform/hardware/network_info.h"

namespace Veltrane {

class EnjinNetworkInfo final : public Engine::Object, public INetworkInfo {
 public:
  INetworkInfoStatus Connectivity() const override;
  /// The system's proxy for plain http.
  std::optional<std::string> Proxy() const override;
  /// Looks up the device's own host name, which may block.
  std::optional<std::string> IpAddress() const override;
};

}  // namespace Veltrane
