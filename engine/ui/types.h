#pragma once

namespace Engine {

/// Registers the UI classes by name, and the template keyword "rect". Called by RegisterTypes.
void RegisterUiTypes();

}  // namespace Engine
