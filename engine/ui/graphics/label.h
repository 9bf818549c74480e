#pragma once

#include <string>

#include "engine/draw/text_layout.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/layout/layouts.h"

namespace Engine {

/// A text. Templates call it "Text":
///
///   "Text": { "text": "Level <b>12</b> <sprite name=\"coin\">", "style": "title", "color": "#333" }
///
/// A style is a file in content/styles/ with any of these settings; the label's own settings override it. Outline and
/// shadow lengths are fractions of the font size: "outlineWidth": 0.06
class Label : public Graphic, public ILayoutElement {
 public:
  static void Describe(TypeBuilder<Label>& type);

  const std::string& Text() const { return _text; }
  void SetText(std::string text);
  /// Layout settings: font, size, alignment, wrapping and more.
  const TextStyle& Style() const { return _style; }
  void SetStyle(const TextStyle& style);
  float FontSize() const { return _style.Size; }
  void SetFontSize(float size);
  /// Outline, shadow and gradient. The gradient applies if HasGradient is set, and multiplies the label's colour.
  TextLook Look;
  bool HasGradient = false;

  /// The text's size on one line, or wrapped to `width`. Does not depend on the layout pass.
  Vec2 PreferredSize(float width = 0) const;
  float PreferredWidth() const { return PreferredSize().X; }
  float PreferredHeight() const { return PreferredSize(RectTransform().Width()).Y; }

  /// The current layout of all letters, including spaces and sprites.
  const TextLayout& Layout() const;
  /// A letter's ink bounds, in world space.
  Engine::RectTransform::Corners LetterCorners(std::size_t letter) const;

  LayoutWish Wish(Axis axis) const override;
  void OnPaint(Painter& painter) override;

 private:
  void Changed();

  std::string _text;
  TextStyle _style;
  mutable TextLayout _layout;
  struct Measure {
    float Width = -1;
    Vec2 Size;
  };
  mutable Measure _free, _wrapped;  // cached sizes: unwrapped, and at the last width asked for
};

}  // namespace Engine
