#pragma once

#include <string>

namespace Veltrane {

class IAppInfo;
class IDeviceInfo;
class IMemoryInfo;
class INetworkInfo;
class IStorageInfo;

/// The hardware services as labelled lines, for logs and debug views.
class InfoToStringExtension {
 public:
  static std::string ToString(const IDeviceInfo& info);
  static std::string ToString(const IAppInfo& info);
  static std::string ToString(const IMemoryInfo& info);
  static std::string ToString(const IStorageInfo& info);
  static std::string ToString(const INetworkInfo& info);
};

}  // namespace Veltrane
