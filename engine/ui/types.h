#pragma once

namespace Engine {

/// Makes the classes of screens known by name, and "rect" a word of templates. RegisterTypes calls it.
void RegisterUiTypes();

}  // namespace Engine
