#pragma once

#include <string>
#include <string_view>

#include "engine/math/vector.h"
#include "engine/object/ordered_map.h"

namespace Engine {

/// The game's colours by name. Templates write "ink" where they could write "#2B2D42", so that the whole look changes in
/// one place: content/settings/palette.json.
class Palette {
 public:
  /// None when there is no colour of that name.
  static const Color* Find(std::string_view name);
  static void Set(OrderedMap<std::string, Color> colors);
};

}  // namespace Engine
