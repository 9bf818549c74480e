/*
 * Converts configuration values to colours and back. A list with entries is read as four channels,
 * and other values are tried as text.
 */
#include "game/model/tables/color_parser.h"

namespace Zelkin {

bool ColorParser::DeserializeColor(const Veltrane::Attr& value, Engine::Color defaultColor, Engine::Color& color) {
  if (value.IsList() && value.AsList().Count() > 0) {
    color = {value[0].ToFloat(), value[1].ToFloat(), value[2].ToFloat(), value[3].ToFloat()};
    return true;
  }
  const auto text = value.ToValue<std::string>();
  if (!text.empty() && Engine::ParseColor(text, color)) return true;
  // Assigned after the failed parse, so the caller gets the default whatever the parser did to the
  // colour.
  color = defaultColor;
  return false;
}

Veltrane::AttrList ColorParser::SerializeColor(Engine::Color color) {
  return Veltrane::AttrList::Of(color.R, color.G, color.B, color.A);
}

std::optional<Engine::Color> ColorHelper::GetColor(std::string_view text) {
  if (text.empty()) return std::nullopt;
  Engine::Color color;
  // An optional without a value means that there was no text; a text that fails to parse still
  // gives a colour.
  return Engine::ParseColor(text, color) ? color : Engine::Color();
}

std::optional<Engine::Color> ColorHelper::GetColor(const Veltrane::Attr& object, std::string_view key) {
  return GetColor(object[key].ToValue<std::string>());
}

}  // namespace Zelkin
