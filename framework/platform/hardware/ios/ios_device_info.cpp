#include "framework/platform/hardware/ios/ios_device_info.h"

#include <algorithm>

#include "engine/object/text.h"
#include "framework/data/storage/keychain.h"
#include "framework/platform/hardware/ios/ios_hardware_bridge.h"

namespace Veltrane {

namespace {
constexpr std::pair<int, std::string_view> CpuFreqMap[] = {
    {412, "iPhone1,1 iPod1,1 iPhone1,2"},
    {520, "Watch1,1 Watch1,2"},
    {532, "iPod2,1"},
    {600, "iPhone2,1 iPod3,1"},
    {800, "iPhone3,1 iPhone3,2 iPhone3,3 iPod4,1 AppleTV2,1 iPhone4,1 iPod5,1"},
    {1000, "iPad1,1 iPad2,1 iPad2,2 iPad2,3 iPad3,1 iPad3,2 iPad3,3 iPad2,5 iPad2,6 iPad2,7 AppleTV3,1"},
    {1100, "iPod7,1"},
    {1300, "iPhone5,1 iPhone5,2 iPhone5,3 iPhone5,4 iPhone6,1 iPhone6,2 iPhone6,3"},
    {1300, "iPad4,4 iPad4,5 iPad4,6 iPad4,7 iPad4,8 iPad4,9"},
    {1400, "iPad3,4 iPad3,5 iPad3,6 iPad4,1 iPad4,2 iPad4,3 iPhone7,2 iPhone7,1 AppleTV5,3 iPad5,1 iPad5,2"},
    {1500, "iPad5,3 iPad5,4"},
    {1850, "iPhone8,1 iPhone8,2 iPhone8,4"},
    {2160, "iPad6,3 iPad6,4"},
    {2260, "iPad6,7 iPad6,8"},
    {2340, "iPhone9,1 iPhone9,2 iPhone9,3 iPhone9,4"},
};
}  // namespace

IosDeviceInfo::IosDeviceInfo() : _vendorID(Engine::Device::Get().UniqueId()) {}

std::string IosDeviceInfo::Read(std::optional<std::string>& cache, std::string_view function) {
  return Cached(cache, [function] { return IosHardwareBridge::Call(function); });
}

std::string IosDeviceInfo::Uid() const {
  return Cached(_uid, [] { return KeychainItem(UidKeychainItemId, UidKeychainAccessGroup, "").Value(); });
}

std::string IosDeviceInfo::AdvertisingId() const {
  return IosHardwareBridge::Call("QVEnjinHardwareGetDeviceAdvertisingId");
}

bool IosDeviceInfo::AdvertisingIdEnabled() const {
  return IosHardwareBridge::Call<bool>("QVEnjinHardwareGetDeviceAdvertisingIdEnabled");
}

bool IosDeviceInfo::Rooted() const {
  return Cached(_rooted, [] { return IosHardwareBridge::Call<bool>("QVEnjinHardwareGetDeviceRooted"); });
}

int IosDeviceInfo::CpuFreq() const {
  const std::string model = Model();
  for (const auto& [frequency, models] : CpuFreqMap) {
    if (std::ranges::count(Engine::Split(models, ' '), model)) return frequency;
  }
  return -1;
}

}  // namespace Veltrane
