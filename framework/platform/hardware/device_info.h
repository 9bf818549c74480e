#pragma once

#include <string>

#include "engine/math/vector.h"

namespace Veltrane {

/// Facts of the device. A text that is unknown is empty.
class IDeviceInfo {
 public:
  virtual ~IDeviceInfo() = default;

  virtual std::string String() const = 0;  // a name for people: "Google Pixel 3"
  virtual std::string Uid() const = 0;
  virtual std::string Platform() const = 0;  // "android", "ios" or "enjin"
  virtual std::string PlatformVersion() const = 0;
  virtual std::string Architecture() const = 0;
  virtual std::string Model() const = 0;
  virtual std::string Language() const = 0;  // "pt"
  virtual std::string Country() const = 0;   // "BR"
  virtual std::string AdvertisingId() const = 0;
  virtual bool AdvertisingIdEnabled() const = 0;  // the user allows ad tracking
  virtual std::string VendorId() const = 0;
  virtual bool Rooted() const = 0;

  virtual int MaxTextureSize() const = 0;
  virtual Engine::Vec2 ScreenSize() const = 0;  // pixels
  virtual Engine::Rect SafeArea() const = 0;
  virtual float ScreenDpi() const = 0;

  virtual int CpuCores() const = 0;
  virtual int CpuFreq() const = 0;  // MHz
  virtual std::string CpuModel() const = 0;
  virtual std::string CpuArchitecture() const = 0;

  virtual std::string OpenglVendor() const = 0;
  virtual std::string OpenglRenderer() const = 0;
  virtual std::string OpenglExtensions() const = 0;
  virtual int OpenglShadingVersion() const = 0;
  virtual std::string OpenglVersion() const = 0;
  virtual int OpenglMemorySize() const = 0;  // megabytes
};

}  // namespace Veltrane
