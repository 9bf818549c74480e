#include "engine/math/palette.h"

namespace Engine {

namespace {
OrderedMap<std::string, Color>& Colors() {
  static OrderedMap<std::string, Color> colors;
  return colors;
}
}  // namespace

const Color* Palette::Find(std::string_view name) {
  static const Color grey{0.5f, 0.5f, 0.5f, 1};
  return Colors().empty() ? &grey : Colors().Find(name);
}
void Palette::Set(OrderedMap<std::string, Color> colors) {
  Colors() = std::move(colors);
}

}  // namespace Engine
