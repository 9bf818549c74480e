#pragma once

#include <string_view>

namespace Zelkin {

/// A launch is timed in a process of its own: this program again, with this option and the kind of launch.
constexpr std::string_view kLaunchOption = "--launch";
/// In that process: writes one byte to the standard output once the launch is over.
void Launch(std::string_view kind);

}  // namespace Zelkin
