#pragma once

namespace Engine {

/// Makes the engine's classes known by name, for templates and assets. Call it once a Loop runs.
void RegisterTypes();

}  // namespace Engine
