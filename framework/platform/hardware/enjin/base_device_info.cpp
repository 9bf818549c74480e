#include "framework/platform/hardware/enjin/base_device_info.h"

#include "engine/device/device.h"
#include "framework/platform/hardware/device_screen.h"

namespace Veltrane {

std::string BaseDeviceInfo::Model() const {
  return Engine::Device::Get().Model;
}
int BaseDeviceInfo::MaxTextureSize() const {
  return Engine::Device::Get().Graphics.MaxTextureSize;
}
Engine::Vec2 BaseDeviceInfo::ScreenSize() const {
  return DeviceScreen::Size();
}
Engine::Rect BaseDeviceInfo::SafeArea() const {
  return DeviceScreen::SafeArea();
}
float BaseDeviceInfo::ScreenDpi() const {
  return Engine::Device::Get().ScreenDpi();
}
int BaseDeviceInfo::CpuCores() const {
  return Engine::Device::Get().ProcessorCount;
}
int BaseDeviceInfo::CpuFreq() const {
  return Engine::Device::Get().ProcessorFrequency;
}
std::string BaseDeviceInfo::CpuModel() const {
  return Engine::Device::Get().ProcessorType;
}
std::string BaseDeviceInfo::OpenglVendor() const {
  return Engine::Device::Get().Graphics.Vendor;
}
std::string BaseDeviceInfo::OpenglRenderer() const {
  return Engine::Device::Get().Graphics.Name;
}
int BaseDeviceInfo::OpenglShadingVersion() const {
  return Engine::Device::Get().Graphics.ShaderLevel;
}
std::string BaseDeviceInfo::OpenglVersion() const {
  return Engine::Device::Get().Graphics.Version;
}
int BaseDeviceInfo::OpenglMemorySize() const {
  return Engine::Device::Get().Graphics.Memory;
}

}  // namespace Veltrane
