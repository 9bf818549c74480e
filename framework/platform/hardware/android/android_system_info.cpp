#include "framework/platform/hardware/android/android_system_info.h"

#include "engine/device/device.h"
#include "framework/core/native/android_context.h"
#include "framework/platform/hardware/android/android_device_info.h"
#include "framework/platform/hardware/enjin/enjin_network_info.h"
#include "framework/platform/network/uri.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

/// An unknown total reads as 0, and the difference must not wrap then.
std::uint64_t UsedOf(std::uint64_t total, std::uint64_t free) {
  return total > free ? total - free : 0;
}

std::uint64_t MemoryFigure(std::string_view field) {
  try {
    const PhoneObject info = PhoneClass("android.app.ActivityManager$MemoryInfo").New();
    AndroidDeviceInfo::ActivityManager().Call("getMemoryInfo", info);
    return info.Get<std::uint64_t>(field);
  } catch (const PhoneError&) {
    return 0;
  }
}

std::string HostAndPort(const std::string& host, const PhoneValue& port) {
  const std::string text = port.Find<std::int64_t>() ? port.ToString() : port.As<std::string>();
  return text.empty() ? host : host + ":" + text;
}

/// "host:port" from the first place that has one; else empty.
std::string FindProxy() {
  try {
    const PhoneClass settings(AndroidContext::SDKVersion() >= 17 ? "android.provider.Settings$Global"
                                                                 : "android.provider.Settings$Secure");
    const auto proxy = settings.Call<std::string>("getString", AndroidContext::ContentResolver(), "http_proxy");
    if (!proxy.empty()) return proxy;
  } catch (const PhoneError& error) {
    LogE(std::string("[AndroidSideException] ") + error.what());
  }
  const PhoneClass system("java.lang.System");
  if (const auto host = system.Call<std::string>("getProperty", "http.proxyHost"); !host.empty()) {
    return HostAndPort(host, system.Call<PhoneValue>("getProperty", "http.proxyPort"));
  }
  const PhoneClass legacy("android.net.Proxy");
  const auto host = legacy.Call<std::string>("getHost", AndroidContext::CurrentActivity());
  return host.empty() ? host : HostAndPort(host, legacy.Call<PhoneValue>("getPort", AndroidContext::CurrentActivity()));
}

}  // namespace

std::uint64_t AndroidMemoryInfo::TotalMemory() const {
  if (AndroidContext::SDKVersion() >= 16) return MemoryFigure("totalMem");
  return static_cast<std::uint64_t>(Engine::Device::Get().Memory) << 20;
}

std::uint64_t AndroidMemoryInfo::FreeMemory() const {
  return MemoryFigure("availMem");
}

std::uint64_t AndroidMemoryInfo::UsedMemory() const {
  return UsedOf(TotalMemory(), FreeMemory());
}

PhoneObject AndroidStorageInfo::StatFs(const std::string& path) {
  return PhoneClass("android.os.StatFs").New(path);
}

std::uint64_t AndroidStorageInfo::UsedStorage() const {
  return UsedOf(TotalStorage(), FreeStorage());
}

std::uint64_t AndroidStorageInfo::Measure(std::string_view getBytes, std::string_view getBlocks) const {
  try {
    if (!_dataPath) {
      const auto folder = PhoneClass("android.os.Environment").Call<PhoneObject>("getDataDirectory");
      _dataPath = folder.Call<std::string>("getAbsolutePath");
    }
    const PhoneObject disk = StatFs(*_dataPath);
    if (AndroidContext::SDKVersion() >= 18) return disk.Call<std::uint64_t>(getBytes);
    return disk.Call<std::uint64_t>(getBlocks) * disk.Call<std::uint64_t>("getBlockSize");
  } catch (const PhoneError&) {
    return 0;
  }
}

INetworkInfoStatus AndroidNetworkInfo::Connectivity() const {
  return EnjinNetworkInfo().Connectivity();
}

std::optional<std::string> AndroidNetworkInfo::IpAddress() const {
  return EnjinNetworkInfo().IpAddress();
}

std::optional<std::string> AndroidNetworkInfo::Proxy() const {
  if (_proxyLoaded) return _proxy;
  try {
    if (const std::string proxy = FindProxy(); !proxy.empty()) _proxy = Uri("http://" + proxy).ToString();
    _proxyLoaded = true;
  } catch (const std::exception& error) {
    LogE(std::string("Device proxy could not be retrieved. ") + error.what());
  }
  return _proxy;
}

}  // namespace Veltrane
