#pragma once

#include <string>
#include <string_view>

#include "engine/math/vector.h"
#include "engine/object/ordered_map.h"

namespace Engine {

/// The game's colours by name. Templates write "ink" where they could write "#2B2D42", so that the whole look changes
/// in one place: content/settings/palette.json.
class Palette {
 public:
  /// What the palette does not name has HTML's colour: "black". Null for an unknown name; if the palette file is missing
  /// or broken, grey, so that the error is logged once and not at every use.
  static const Color* Find(std::string_view name);
  static void Set(OrderedMap<std::string, Color> colors);
};

}  // namespace Engine
