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
  /// None when there is no colour of that name. Without any palette all are grey: its file was missing or broken, and
  /// who reads that in the log need not hear of every use.
  static const Color* Find(std::string_view name);
  static void Set(OrderedMap<std::string, Color> colors);
};

}  // namespace Engine
