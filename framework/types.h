#pragma once

namespace Veltrane {

/// Makes the framework's classes known by name, for templates and assets.
///
/// The build writes its body: it calls the function of each types.cpp below this folder, which is named after its
/// path. framework/ui/motion/types.cpp defines RegisterUiMotionTypes.
void RegisterTypes();

}  // namespace Veltrane
