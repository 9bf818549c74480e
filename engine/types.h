#pragma once

namespace Engine {

/// Registers the engine's classes by name, for templates and assets. Needs a running Loop.
void RegisterTypes();

}  // namespace Engine
