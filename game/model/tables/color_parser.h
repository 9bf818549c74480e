#pragma once

#include <optional>
#include <string_view>

#include "engine/math/vector.h"
#include "framework/data/attr/attr.h"

namespace Zelkin {

/// Colours in the configuration: a text such as "#FFC83D", or the list [r, g, b, a].
struct ColorParser {
  /// False, and the default (white unless given), for anything else.
  static bool DeserializeColor(const Veltrane::Attr& value, Engine::Color defaultColor, Engine::Color& color);
  static bool DeserializeColor(const Veltrane::Attr& value, Engine::Color& color) {
    return DeserializeColor(value, Engine::Color(), color);
  }
  static Veltrane::AttrList SerializeColor(Engine::Color color);
};

struct ColorHelper {
  /// No colour for an empty text; white for one that does not parse.
  static std::optional<Engine::Color> GetColor(std::string_view text);
  static std::optional<Engine::Color> GetColor(const Veltrane::Attr& object, std::string_view key);
};

}  // namespace Zelkin
