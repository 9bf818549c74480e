#include "framework/platform/hardware/android/android_device_info.h"

#include <algorithm>

#include "engine/device/device.h"
#include "framework/core/native/android_context.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

PhoneObject AdvertisingIdInfo() {
  const auto info = PhoneClass("com.google.android.gms.ads.identifier.AdvertisingIdClient")
                        .Call<PhoneObject>("getAdvertisingIdInfo", AndroidContext::CurrentActivity());
  if (!info) throw PhoneError("There is no advertising id");
  return info;
}

bool PlayServicesAreAvailable(std::string_view checker) {
  return PhoneClass(checker).Call<int>("isGooglePlayServicesAvailable", AndroidContext::CurrentActivity()) == 0;
}

}  // namespace

PhoneObject AndroidDeviceInfo::GetSystemService(std::string_view name) {
  const auto service = PhoneClass("android.content.Context").Get<std::string>(name);
  return AndroidContext::CurrentActivity().Call<PhoneObject>("getSystemService", service);
}

PhoneObject AndroidDeviceInfo::Locale() {
  return PhoneClass("java.util.Locale").Call<PhoneObject>("getDefault");
}

std::string AndroidDeviceInfo::String() const {
  return Cached(_string, [] {
    const PhoneClass build("android.os.Build");
    const auto maker = build.Get<std::string>("MANUFACTURER"), model = build.Get<std::string>("MODEL");
    return model.starts_with(maker) ? model : maker + " " + model;
  });
}

std::string AndroidDeviceInfo::Uid() const {
  return Cached(_uid, [] {
    return PhoneClass("android.provider.Settings$Secure")
        .Call<std::optional<std::string>>("getString", AndroidContext::ContentResolver(), "android_id");
  });
}

std::string AndroidDeviceInfo::PlatformVersion() const {
  return Cached(_platformVersion, [] { return PhoneClass("android.os.Build$VERSION").Get<std::string>("RELEASE"); });
}

std::string AndroidDeviceInfo::Architecture() const {
  return Cached(_architecture, []() -> std::string {
    try {
      const PhoneClass build("android.os.Build");
      if (AndroidContext::SDKVersion() <= 20) return build.Get<std::string>("CPU_ABI");
      const auto abis = build.Get<std::vector<std::string>>("SUPPORTED_ABIS");
      return abis.empty() ? "" : abis.front();
    } catch (const std::exception&) {
      LogE("Error retrieving DeviceInfo Architecture");
      return "";
    }
  });
}

std::string AndroidDeviceInfo::Language() const {
  return Cached(_language, [] { return Locale().Call<std::string>("getLanguage"); });
}

std::string AndroidDeviceInfo::Country() const {
  return Cached(_country, [] { return Locale().Call<std::string>("getCountry"); });
}

bool AndroidDeviceInfo::IsGooglePlayServicesAvailable() const {
  return Cached(_isGooglePlayServicesAvailable, [] {
    try {
      try {
        return PlayServicesAreAvailable("com.google.android.gms.common.GoogleApiAvailability");
      } catch (const PhoneError&) {  // older versions have only this one
        return PlayServicesAreAvailable("com.google.android.gms.common.GooglePlayServicesUtil");
      }
    } catch (const std::exception&) {
      LogE("Error retrieving Google Play Services data");
      return false;
    }
  });
}

std::string AndroidDeviceInfo::AdvertisingId() const {
  return Cached(_advertisingId, [this]() -> std::string {
    try {
      return IsGooglePlayServicesAvailable() ? AdvertisingIdInfo().Call<std::string>("getId") : "";
    } catch (const PhoneError&) {
      return "";
    }
  });
}

bool AndroidDeviceInfo::AdvertisingIdEnabled() const {
  return Cached(_advertisingIdEnabled, [this] {
    try {
      return IsGooglePlayServicesAvailable() && !AdvertisingIdInfo().Call<bool>("isLimitAdTrackingEnabled");
    } catch (const PhoneError&) {
      return false;
    }
  });
}

std::string AndroidDeviceInfo::VendorId() const {
  return AndroidContext::SDKVersion() < 26 ? "" : Engine::Device::Get().UniqueId();
}

bool AndroidDeviceInfo::Rooted() const {
  static constexpr const char* kSuPaths[] = {
      "/sbin/su",           "/system/bin/su",     "/system/xbin/su",         "/data/local/xbin/su",
      "/data/local/bin/su", "/system/sd/xbin/su", "/system/bin/failsafe/su", "/data/local/su"};
  return Cached(_rooted, [] { return std::ranges::any_of(kSuPaths, &FileUtils::ExistsFile); });
}

}  // namespace Veltrane
