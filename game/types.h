#pragma once

namespace Zelkin {

/// Makes the game's classes known by name, for templates and assets.
///
/// The build writes its body: it calls the function of each types.cpp below this folder, which is named after its
/// path. game/ui/hud/types.cpp defines RegisterUiHudTypes.
void RegisterTypes();

}  // namespace Zelkin
