/*
 * Reads the app's version from Android's package info and keeps it after the first successful
 * read.
 */
#include "framework/platform/hardware/android/android_app_info.h"

#include "engine/device/device.h"
#include "engine/object/text.h"

namespace Veltrane {

AndroidAppInfo::AndroidAppInfo() {
  if (Engine::Device::Get().Platform != Engine::Platform::Android)
    throw std::logic_error("Only android platform supported.");
}

PhoneObject AndroidAppInfo::PackageInfo() {
  const PhoneObject manager = AndroidContext::PackageManager();
  // Without a package manager the result is an empty object, which the callers test before
  // reading.
  return manager ? manager.Call<PhoneObject>("getPackageInfo", PackageName(), 0) : PhoneObject();
}

std::string AndroidAppInfo::Version() const {
  if (_version) return *_version;
  // The numeric code becomes text, so 57 gives "57". A failed lookup is not kept: the caller gets
  // an empty text, and the next call tries again.
  if (const PhoneObject info = PackageInfo()) _version = Engine::ToText(info.Get<int>("versionCode"));
  return _version.value_or("");
}

std::string AndroidAppInfo::ShortVersion() const {
  if (_shortVersion) return *_shortVersion;
  if (const PhoneObject info = PackageInfo()) _shortVersion = info.Get<std::string>("versionName");
  return _shortVersion.value_or("");
}

}  // namespace Veltrane
