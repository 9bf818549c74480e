#pragma once

#include "engine/object/type.h"
#include "framework/platform/hardware/device_info.h"

namespace Veltrane {

/// The facts that the engine knows on every platform: screen, processor and graphics.
class BaseDeviceInfo : public Engine::Object, public IDeviceInfo {
 public:
  std::string Model() const override;
  int MaxTextureSize() const override;
  Engine::Vec2 ScreenSize() const override;
  Engine::Rect SafeArea() const override;
  float ScreenDpi() const override;
  int CpuCores() const override;
  int CpuFreq() const override;
  std::string CpuModel() const override;
  std::string CpuArchitecture() const override { return Architecture(); }
  std::string OpenglVendor() const override;
  std::string OpenglRenderer() const override;
  std::string OpenglExtensions() const override { return _openglExtensions; }
  void SetOpenglExtensions(std::string extensions) { _openglExtensions = std::move(extensions); }
  int OpenglShadingVersion() const override;
  std::string OpenglVersion() const override;
  int OpenglMemorySize() const override;

 protected:
  /// Reads a value at first use. One that fails stays unread.
  template <class T, class Read>
  static T Cached(std::optional<T>& cache, Read read) {
    if (!cache) cache = read();
    return cache.value_or(T());
  }

 private:
  std::string _openglExtensions;
};

}  // namespace Veltrane
