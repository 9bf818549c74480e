#pragma once

namespace Engine {

/// Registers the motion classes by name. Called by RegisterTypes.
void RegisterMotionTypes();

}  // namespace Engine
