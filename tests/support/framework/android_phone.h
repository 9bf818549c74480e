#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/device/phone_side.h"

namespace Testing {

/// Makes the engine report Android, and gives the phone's side all that the platform services call: an English Pixel 3
/// in Ireland with working kits. Call it before the services are installed; change single answers afterwards.
Engine::Phone& ProvideAndroid();

/// The phone's calls since the last time that contain a text, each from its method's name on: "cancelPending()".
std::vector<std::string> TakePhoneCalls(std::string_view containing);

}  // namespace Testing
