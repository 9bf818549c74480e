#pragma once

#include <string>

#include "engine/draw/text_layout.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/layout/layouts.h"

namespace Engine {

/// A text. Templates call it "Text":
///
///   "Text": { "text": "Level <b>12</b> <sprite name=\"coin\">", "style": "title", "color": "#333" }
///
/// A style is a file of content/styles/ with any of these settings; what stands beside it holds over it. The lengths of
/// outlines and shadows are shares of the font size: "outlineWidth": 0.06
class Label : public Graphic, public ILayoutElement {
 public:
  static void Describe(TypeBuilder<Label>& type);

  const std::string& Text() const { return _text; }
  void SetText(std::string text);
  /// Where letters stand: the font, its size, alignment, wrapping and more.
  const TextStyle& Style() const { return _style; }
  void SetStyle(const TextStyle& style);
  float FontSize() const { return _style.Size; }
  void SetFontSize(float size);
  /// Outline, shadow and gradient. The gradient counts when it is switched on, and multiplies the label's colour.
  TextLook Look;
  bool HasGradient = false;

  /// How much room it wants: in one row, or wrapped to a width. At once, whatever the layout has done so far.
  Vec2 PreferredSize(float width = 0) const;
  float PreferredWidth() const { return PreferredSize().X; }
  float PreferredHeight() const { return PreferredSize(RectTransform().Width()).Y; }

  /// All letters as they stand now, blanks and sprites included.
  const TextLayout& Layout() const;
  /// What is inked of a letter, in the world.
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
  mutable Measure _free, _wrapped;  // for no width and for the last one asked for; forgotten with every change
};

}  // namespace Engine
