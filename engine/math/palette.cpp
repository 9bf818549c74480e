/*
 * Looks a colour up by name, first in the list that Set has stored, then among HTML's sixteen. Set
 * replaces the whole list, so a pointer from Find must not be kept across it.
 */
#include "engine/math/palette.h"

#include "engine/object/text.h"

namespace Engine {

namespace {
// Built on first use, so it exists even for callers that run during static initialization.
OrderedMap<std::string, Color>& Colors() {
  static OrderedMap<std::string, Color> colors;
  return colors;
}

/// For configurations that were made elsewhere.
const OrderedMap<std::string, Color>& HtmlColors() {
  constexpr float half = 128 / 255.0f, most = 192 / 255.0f;
  static const OrderedMap<std::string, Color> colors{
      {"black", {0, 0, 0}},      {"gray", {half, half, half}}, {"silver", {most, most, most}},
      {"white", {1, 1, 1}},      {"maroon", {half, 0, 0}},     {"green", {0, half, 0}},
      {"navy", {0, 0, half}},    {"red", {1, 0, 0}},           {"lime", {0, 1, 0}},
      {"blue", {0, 0, 1}},       {"olive", {half, half, 0}},   {"purple", {half, 0, half}},
      {"teal", {0, half, half}}, {"yellow", {1, 1, 0}},        {"fuchsia", {1, 0, 1}},
      {"aqua", {0, 1, 1}}};
  return colors;
}
}  // namespace

const Color* Palette::Find(std::string_view name) {
  static const Color grey{0.5f, 0.5f, 0.5f, 1};
  // The game's names are looked up as written; only the HTML lookup lowers the case, so "Black"
  // finds black.
  if (const Color* own = Colors().Find(name)) return own;
  const Color* known = HtmlColors().Find(ToLower(name));
  return known || !Colors().empty() ? known : &grey;
}
void Palette::Set(OrderedMap<std::string, Color> colors) {
  Colors() = std::move(colors);
}

}  // namespace Engine
