#pragma once

namespace Engine {

/// Makes the classes of things that move known by name. RegisterTypes calls it.
void RegisterMotionTypes();

}  // namespace Engine
