/*
 * Draws a text and tells the layout how large it wants to be. Text and style feed both jobs:
 * setting either, or reading the label from JSON, ends in Changed, which drops the cached sizes
 * and marks the rectangle for layout. The layout pass then calls Wish, which measures through
 * PreferredSize. Painting and letter lookups go through Layout, which hands the text, style and
 * current rectangle size to one stored TextLayout. Colours and the look are read at each paint, so
 * they pass through neither cache.
 */
#include "engine/ui/graphics/label.h"

#include "engine/draw/render/painter.h"
#include "engine/files/resources.h"
#include "engine/object/console.h"

namespace Engine {

namespace {
/// Clears line numbers, so that errors in a style are reported at the text that uses it.
void ForgetPlaces(Json& json) {
  json.Line = 0;
  if (auto* members = json.Get<Json::Members>()) {
    for (auto& [name, value] : *members) ForgetPlaces(value);
  } else if (auto* list = json.Get<Json::List>()) {
    for (Json& value : *list) ForgetPlaces(value);
  }
}

/// Inserts a style's settings before the label's own, which override them.
std::optional<Json> ExpandStyle(const Json& json) {
  const Json* style = json.Find("style");
  if (!style) return std::nullopt;
  const auto* name = style->Get<std::string>();
  // A style that is not a string gives null here too, so it ends in the same error as a name
  // without a file.
  const auto text = name ? Resources::Get().Load<TextAsset>("styles/" + *name) : nullptr;
  if (!text) throw RecordError(Format("there is no style {0}", style->Write()), style->Line);
  Json settings = Json::Members();
  try {
    // If parsing fails, settings stays an empty object: the error is reported once and the label
    // still loads with its own settings.
    settings = Json::Parse(text->Text);
  } catch (const JsonError& error) {
    const Path file = Resources::Get().FileOf("styles/" + *name, Type::Of<TextAsset>());
    Console::ErrorOnce(Format("{0}: {1}", file.string(), error.what()));
  }
  auto* members = settings.Get<Json::Members>();
  if (!members) throw RecordError(Format("the style {0} is no object", style->Write()), style->Line);
  ForgetPlaces(settings);
  // Appending keeps a key that both sides set twice, with the label's value last, so the order of
  // the two parts decides which one wins.
  for (const auto& [key, value] : *json.Get<Json::Members>()) {
    if (key != "style") members->emplace_back(key, value);
  }
  return settings;
}
}  // namespace

void Label::Describe(TypeBuilder<Label>& type) {
  type.Name("Engine.Text")
      .Base<Graphic>()
      .Field("text", &Label::_text)
      .Field("font", &Label::_style, &TextStyle::Font)
      .Field("size", &Label::_style, &TextStyle::Size)
      .Field("minSize", &Label::_style, &TextStyle::MinSize)
      .Field("bold", &Label::_style, &TextStyle::IsBold)
      .Field("rich", &Label::_style, &TextStyle::IsRich)
      .Field("wraps", &Label::_style, &TextStyle::Wraps)
      .Field("alignment", &Label::_style, &TextStyle::Alignment)
      .Field("anchor", &Label::_style, &TextStyle::Anchor)
      .Field("lineSpacing", &Label::_style, &TextStyle::LineSpacing)
      .Field("letterSpacing", &Label::_style, &TextStyle::LetterSpacing)
      .Field("sprites", &Label::_style, &TextStyle::Sprites)
      .Field("hasGradient", &Label::HasGradient)
      .Field("gradient", &Label::Look, &TextLook::Color)
      .Field("outlineWidth", &Label::Look, &TextLook::OutlineWidth)
      .Field("outlineColor", &Label::Look, &TextLook::OutlineColor)
      .Field("shadowSoftness", &Label::Look, &TextLook::ShadowSoftness)
      .Field("shadowGrowth", &Label::Look, &TextLook::ShadowGrowth)
      .Field("shadowOffset", &Label::Look, &TextLook::ShadowOffset)
      .Field("shadowColor", &Label::Look, &TextLook::ShadowColor)
      .Short(&ExpandStyle)
      .AfterRead(&Label::Changed);
}

void Label::Changed() {
  // Resets both widths to -1, which matches no real request. This happens for inactive labels too,
  // since they may be measured later.
  _free = _wrapped = {};
  if (Host().IsActive()) Layouts::Get().Mark(RectTransform());
}

void Label::SetText(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  Changed();
}

void Label::SetStyle(const TextStyle& style) {
  if (style == _style) return;
  _style = style;
  Changed();
}

void Label::SetFontSize(float size) {
  if (size == _style.Size) return;
  _style.Size = size;
  Changed();
}

Vec2 Label::PreferredSize(float width) const {
  // Two slots, because a layout pass asks for the one-line width and then for the height at the
  // current width; with a single slot the two would evict each other.
  Measure& known = width > 0 ? _wrapped : _free;
  if (known.Width != width) known = {width, TextLayout::PreferredSize(_text, _style, width)};
  return known.Size;
}

LayoutWish Label::Wish(Axis axis) const {
  // The minimum of 0 lets a layout squeeze the text, and -1 states no flexible wish. The height
  // depends on the current width, so the horizontal axis must be arranged first.
  return {0, axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight(), -1};
}

const TextLayout& Label::Layout() const {
  _layout.Set(_text, _style, RectTransform().Size());
  return _layout;
}

RectTransform::Corners Label::LetterCorners(std::size_t letter) const {
  const Rect ink = Layout().Letters().at(letter).Ink;
  // Ink bounds count from the rectangle's low corner, the same origin that OnPaint sets.
  const Vec2 low = RectTransform().Rect().Low() + ink.Low(), high = low + ink.Size();
  const Engine::Transform& place = Transform();
  return {place.ToWorld(low), place.ToWorld({low.X, high.Y}), place.ToWorld(high), place.ToWorld({high.X, low.Y})};
}

void Label::OnPaint(Painter& painter) {
  if (_text.empty() || Color.A <= 0) return;
  TextLook look = Look;
  look.Color = (HasGradient ? Look.Color * Color : Gradient(Color)) * Tint;
  // Only the alpha follows the label, so outline and shadow keep their own hue: an outline alpha
  // of 1 with colour alpha 0.5 and tint alpha 0.5 gives 0.25.
  look.OutlineColor.A *= Color.A * Tint.A;
  look.ShadowColor.A *= Color.A * Tint.A;
  painter.SetPlace(painter.Place() * Matrix{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, RectTransform().Rect().Low()});
  painter.Draw(Layout(), look);
}

}  // namespace Engine
