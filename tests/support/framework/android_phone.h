#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/util/phone/phone_side.h"

namespace Testing {

/// Makes the engine report Android, and stubs every native call of the platform services: an English Pixel 3 in Ireland
/// with working SDKs. Call it before installing the services; override single answers afterwards.
Veltrane::Phone& ProvideAndroid();

/// Takes the recorded native calls that contain a text, each starting at its method name: "cancelPending()".
std::vector<std::string> TakePhoneCalls(std::string_view containing);

}  // namespace Testing
