#include "engine/math/palette.h"

namespace Engine {

namespace {
OrderedMap<std::string, Color>& Colors() {
  static OrderedMap<std::string, Color> colors;
  return colors;
}
}  // namespace

const Color* Palette::Find(std::string_view name) { return Colors().Find(name); }
void Palette::Set(OrderedMap<std::string, Color> colors) { Colors() = std::move(colors); }

}  // namespace Engine
