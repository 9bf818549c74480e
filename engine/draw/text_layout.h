#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/font.h"
#include "engine/draw/gradient.h"
#include "engine/draw/sprite.h"

namespace Engine {

enum class TextAlignment { Left, Center, Right, Justified };
enum class TextAnchor { Top, Middle, Bottom };
void Describe(EnumBuilder<TextAlignment>& values);
void Describe(EnumBuilder<TextAnchor>& values);

/// The settings that affect layout. Lengths are in the units of the text's box.
struct TextStyle {
  std::shared_ptr<Engine::Font> Font;  // null: the default font
  float Size = 36;
  float MinSize = 0;  // if positive, the text shrinks from Size down to this to fit its box
  bool IsBold = false;
  bool IsRich = true;  // parses tags; off in input fields
  bool Wraps = true;
  TextAlignment Alignment = TextAlignment::Left;
  TextAnchor Anchor = TextAnchor::Top;
  float LineSpacing = 0;    // added between lines, as a fraction of the font size
  float LetterSpacing = 0;  // the same between letters
  std::shared_ptr<Atlas> Sprites;

  bool operator==(const TextStyle&) const = default;
};

/// Appearance only: changing it needs no new layout.
struct TextLook {
  Gradient Color;          // over each letter
  float OutlineWidth = 0;  // a fraction of the font size, as are the shadow's lengths
  Engine::Color OutlineColor{0, 0, 0, 1};
  float ShadowSoftness = 0;
  float ShadowGrowth = 0;  // how much thicker than the letter; negative: thinner
  Vec2 ShadowOffset;
  Engine::Color ShadowColor{0, 0, 0, 0};  // transparent: no shadow
};

/// A laid-out text: the position of every letter.
///
///   TextLayout layout;
///   layout.Set("Level <b>12</b> <sprite name=\"coin\">", style, {400, 90});
///   painter.Draw(layout, look);
///
/// Tags: <b>, <i> (ignored), <color=#RRGGBBAA>, <size=120%>, <sprite name="x">, <sprite=0 tint=1>, <br>. Anything else
/// is shown literally. The box spans (0, 0) to its size, y upwards.
class TextLayout {
 public:
  struct Letter {
    char32_t Code = 0;
    std::size_t Index = 0;  // of its first UTF-16 unit in the text, tags counted
    Rect Cell;              // as wide as its advance, as high as its line
    Rect Ink;               // bounds of the drawn pixels
    int Line = 0;
    float Scale = 1;  // set by a tag
    float Size = 0;   // the scale times the layout's font size
    const Engine::Font* Font = nullptr;
    std::shared_ptr<Sprite> Picture;
    bool IsTinted = true;  // takes the text's colour; else only its opacity
    bool HasColor = false;
    Engine::Color Color;  // set by a tag; overrides the look's

    bool HasInk() const { return !Picture && Ink.Width > 0; }
  };

  /// Redoes the layout if any argument has changed. A box of width 0 does not wrap.
  void Set(std::string_view text, const TextStyle& style, Vec2 box);

  /// The displayed letters, including sprites and spaces.
  const std::vector<Letter>& Letters() const { return _letters; }

  /// The size that the text takes in this layout.
  Vec2 Size() const { return _size; }
  /// The font size after shrinking to fit.
  float FontSize() const { return _fontSize; }
  int LineCount() const { return _lineCount; }
  /// False if the text overflows the box.
  bool Fits() const { return _fits; }
  /// True if a tag is unknown, left open, closes nothing or shows no sprite. "1 < 2" and "<3" are no tags.
  bool HasBadTag() const { return _hasBadTag; }

  /// The size of a text on one line, or wrapped to `width`.
  static Vec2 PreferredSize(std::string_view text, const TextStyle& style, float width = 0);

 private:
  void Read();
  void Arrange(float fontSize);
  std::size_t FillLine(std::span<Letter> letters);
  float AlignLine(std::span<Letter> line, float top, bool isLast);

  bool _isSet = false;
  std::string _text;
  TextStyle _style;
  Vec2 _box;
  std::vector<Letter> _letters;
  std::vector<std::size_t> _paragraphs;  // the end of each among the letters
  Vec2 _size;
  float _fontSize = 0;
  int _lineCount = 0;
  bool _fits = true;
  bool _hasBadTag = false;
};

}  // namespace Engine
