#include "framework/platform/hardware/enjin/enjin_device_info.h"

#include <algorithm>

#include "engine/device/device.h"

namespace Veltrane {

std::string EnjinDeviceInfo::Platform() const {
  if (_platform) return *_platform;
  switch (Engine::Device::Get().Platform) {
    case Engine::Platform::Android:
      return "android";
    case Engine::Platform::iPhone:
      return "ios";
    default:
      return "enjin";
  }
}

std::string EnjinDeviceInfo::PlatformVersion() const {
  return Engine::Device::Get().OperatingSystem;
}

std::string EnjinDeviceInfo::Language() const {
  static constexpr std::string_view kKnown[] = {"af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl",
                                                "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is",
                                                "id", "it", "ja", "ko", "lv", "lt", "no", "pl", "pt", "ro",
                                                "ru", "sr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};
  return Cached(_language, [] {
    const std::string& language = Engine::Device::Get().Language;
    return std::ranges::count(kKnown, language) ? language : "";
  });
}

}  // namespace Veltrane
