/*
 * Names the JSON fields of the math types and expands their shorthands. Each Expand function
 * returns an object with the field names that its type's Describe lists, so the two must change
 * together, or nullopt where the value is not its shorthand. ParseColor does the reading of colour
 * texts for ExpandColor.
 */
#include "engine/math/palette.h"
#include "engine/math/vector.h"
#include "engine/object/type.h"

namespace Engine {

namespace {
/// A single number sets all fields.
template <class T>
std::optional<Json> ExpandNumber(const Json& json) {
  if (!json.IsNumber()) return std::nullopt;
  Json::Members members;
  // The names come from the type's own description, so 2 becomes x 2 and y 2 for a Vec2, and gets
  // a z for a Vec3.
  for (const Type::Field& field : Type::Of<T>().Fields) members.emplace_back(field.Name, json);
  return Json(std::move(members));
}

std::optional<Json> ExpandRotation(const Json& json) {
  Vec3 degrees;
  if (const auto angle = json.AsReal()) {
    degrees.Z = static_cast<float>(*angle);
  } else if (const auto* angles = json.Get<Json::List>(); angles && angles->size() == 3) {
    // A list needs exactly three entries; one that is no number counts as 0.
    degrees = {static_cast<float>((*angles)[0].AsReal().value_or(0)),
               static_cast<float>((*angles)[1].AsReal().value_or(0)),
               static_cast<float>((*angles)[2].AsReal().value_or(0))};
  } else {
    return std::nullopt;
  }
  // The fields are quaternion components, so degrees cannot be stored as they are: 90 about z
  // becomes z and w of about 0.707.
  const Rotation rotation = Rotation::FromAngles(degrees);
  return Json(Json::Members{{"x", Json::Number(rotation.X)},
                            {"y", Json::Number(rotation.Y)},
                            {"z", Json::Number(rotation.Z)},
                            {"w", Json::Number(rotation.W)}});
}

std::optional<Json> ExpandColor(const Json& json) {
  Color color;
  const auto* text = json.Get<std::string>();
  if (!text || !ParseColor(*text, color)) return std::nullopt;
  return Json(Json::Members{{"r", Json::Number(color.R)},
                            {"g", Json::Number(color.G)},
                            {"b", Json::Number(color.B)},
                            {"a", Json::Number(color.A)}});
}
}  // namespace

void Describe(TypeBuilder<Vec2>& type) {
  type.Field("x", &Vec2::X).Field("y", &Vec2::Y).Short(&ExpandNumber<Vec2>);
}
void Describe(TypeBuilder<Vec3>& type) {
  type.Field("x", &Vec3::X).Field("y", &Vec3::Y).Field("z", &Vec3::Z).Short(&ExpandNumber<Vec3>);
}
void Describe(TypeBuilder<Rotation>& type) {
  type.Field("x", &Rotation::X)
      .Field("y", &Rotation::Y)
      .Field("z", &Rotation::Z)
      .Field("w", &Rotation::W)
      .Short(&ExpandRotation);
}
void Describe(TypeBuilder<Rect>& type) {
  type.Field("x", &Rect::X).Field("y", &Rect::Y).Field("width", &Rect::Width).Field("height", &Rect::Height);
}
void Describe(TypeBuilder<Color>& type) {
  type.Field("r", &Color::R).Field("g", &Color::G).Field("b", &Color::B).Field("a", &Color::A).Short(&ExpandColor);
}

bool ParseColor(std::string_view text, Color& color) {
  if (!text.starts_with('#')) {
    // Without a space this is the text's size, and the whole text is the name.
    const std::size_t blank = std::min(text.find(' '), text.size());
    const Color* named = Palette::Find(text.substr(0, blank));
    if (!named) return false;
    color = *named;
    if (blank == text.size()) return true;
    // For "ink 40%" the blank is at 3 and the size is 7, so two characters from 4 on are read:
    // "40".
    const auto percent =
        text.ends_with('%') ? ParseNumber<float>(text.substr(blank + 1, text.size() - blank - 2)) : std::nullopt;
    // The opacity scales the colour's own: 40% of a named colour with 0.5 gives 0.2.
    if (percent) color.A *= *percent / 100;
    return percent.has_value();
  }
  // The sizes include the #, so 3, 6 or 8 digits pass.
  if (text.size() != 4 && text.size() != 7 && text.size() != 9) return false;
  std::string digits(text.substr(1));
  // Short digits are doubled, "2BD" to "22BBDD", and a missing opacity becomes ff, so that eight
  // digits are left in each case.
  if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
  if (digits.size() == 6) digits += "ff";
  std::uint32_t bits = 0;
  const char* end = digits.data() + digits.size();
  // Parsing stops at the first character that is no hex digit, so it must have reached the end.
  // Eight digits just fill the 32 bits and cannot overflow.
  if (std::from_chars(digits.data(), end, bits, 16).ptr != end) return false;
  // Red is in the highest byte: "#FF8000" gives the bits FF8000FF, and a shift by 16 gets 128, a
  // green of about 0.502.
  const auto part = [&](int shift) { return static_cast<float>((bits >> shift) & 255) / 255.0f; };
  color = {part(24), part(16), part(8), part(0)};
  return true;
}

}  // namespace Engine
