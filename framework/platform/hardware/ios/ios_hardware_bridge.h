#pragma once

#include "engine/device/device.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

/// The native iOS functions that tell of the hardware; they are the methods of one class of the phone's side.
class IosHardwareBridge {
 public:
  static constexpr const char* ClassName = "ios.HardwareBridge";

  /// Throws std::logic_error on any other platform.
  template <class Result = std::string>
  static Result Call(std::string_view function) {
    if (Engine::Device::Get().Platform != Engine::Platform::iPhone) throw std::logic_error("Only iOS Supported");
    return PhoneClass(ClassName).Call<Result>(function);
  }
};

}  // namespace Veltrane
