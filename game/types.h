#pragma once

namespace Zelkin {

/// Makes the game's classes known by name, for templates and assets.
void RegisterTypes();

}  // namespace Zelkin
