#include "framework/extras/platform/info_to_string_extension.h"

#include "engine/object/text.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/platform/hardware/memory_info.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/platform/hardware/storage_info.h"

namespace Veltrane {

std::string InfoToStringExtension::ToString(const IDeviceInfo& info) {
  return Engine::Format(
      "string: {0}\nuid: {1}\nidfa: {2} \nvendorid: {3} {4}\nplatform: {5} {6}\narchitecture: {7}\nlanguage: "
      "{8}\ncountry: {9}",
      info.String(), info.Uid(), info.AdvertisingId(), info.VendorId(), info.AdvertisingIdEnabled(), info.Platform(),
      info.PlatformVersion(), info.Architecture(), info.Language(), info.Country());
}

std::string InfoToStringExtension::ToString(const IAppInfo& info) {
  return Engine::Format("seed id: {0}\nid: {1}\nStore id: {2}\nversion: {3}\nshort version: {4}", info.SeedId(),
                        info.Id(), info.StoreId(), info.Version(), info.ShortVersion());
}

std::string InfoToStringExtension::ToString(const IMemoryInfo& info) {
  return Engine::Format("total memory: {0}\nfree memory: {1}\nused memory: {2}\nactive memory: {3}", info.TotalMemory(),
                        info.FreeMemory(), info.UsedMemory(), info.ActiveMemory());
}

std::string InfoToStringExtension::ToString(const IStorageInfo& info) {
  return Engine::Format("total storage: {0}\nfree storage: {1}\nused storage: {2}", info.TotalStorage(),
                        info.FreeStorage(), info.UsedStorage());
}

std::string InfoToStringExtension::ToString(const INetworkInfo& info) {
  return Engine::Format("connectivity: {0}\nproxy: {1}\nip address: {2}", Engine::ToText(info.Connectivity()),
                        info.Proxy().value_or(""), info.IpAddress().value_or(""));
}

}  // namespace Veltrane
