#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/font.h"
#include "engine/draw/gradient.h"
#include "engine/draw/sprite.h"

namespace Engine {

enum class TextAlignment { Left, Center, Right, Justified };
enum class TextAnchor { Top, Middle, Bottom };
enum class TextOverflow { Overflow, Ellipsis, Truncate };
void Describe(EnumBuilder<TextAlignment>& values);
void Describe(EnumBuilder<TextAnchor>& values);
void Describe(EnumBuilder<TextOverflow>& values);

/// What decides where letters stand. Lengths are units of the box that the text is laid out in.
struct TextStyle {
  std::shared_ptr<Engine::Font> Font;  // none: the game's own
  float Size = 36;
  float MinSize = 0;  // above 0: the text shrinks from Size down to this until it fits its box
  bool IsBold = false;
  bool IsRich = true;  // reads the tags; an input field does not
  bool Wraps = true;
  TextAlignment Alignment = TextAlignment::Left;
  TextAnchor Anchor = TextAnchor::Top;
  TextOverflow Overflow = TextOverflow::Overflow;
  float LineSpacing = 0;    // added between rows, in shares of the font size
  float LetterSpacing = 0;  // the same between letters
  std::shared_ptr<Atlas> Sprites;

  bool operator==(const TextStyle&) const = default;
};

/// How letters look: changing it costs no new layout.
struct TextLook {
  Gradient Color;          // over each letter
  float OutlineWidth = 0;  // in shares of the font size, as are the shadow's lengths
  Engine::Color OutlineColor{0, 0, 0, 1};
  float ShadowSoftness = 0;
  float ShadowGrowth = 0;  // thicker than the letter by this
  Vec2 ShadowOffset;
  Engine::Color ShadowColor{0, 0, 0, 0};  // no opacity: no shadow
};

/// A text with a place for every letter.
///
///   TextLayout layout;
///   layout.Set("Level <b>12</b> <sprite name=\"coin\">", style, {400, 90});
///   painter.Draw(layout, look);
///
/// Tags: <b>, <i> is ignored, <color=#RRGGBBAA>, <size=120%>, <sprite name="x">, <sprite=0 tint=1>, <br>. What is no
/// tag is shown as it stands. The box lies between (0, 0) and its size, y upwards.
class TextLayout {
 public:
  struct Letter {
    char32_t Code = 0;
    std::size_t Index = 0;  // of its first UTF-16 unit in the text, tags counted
    Rect Cell;              // from pen to pen, as high as its row
    Rect Ink;               // what is drawn of it
    int Line = 0;
    float Size = 0;
    const Engine::Font* Font = nullptr;
    std::shared_ptr<Sprite> Picture;
    bool IsTinted = true;  // takes the text's colour; else only its opacity
    bool HasColor = false;
    Gradient Color;  // where a tag or SetColor gave it one: in place of the look's

    bool HasInk() const { return !Picture && Ink.Width > 0; }
  };

  TextLayout();
  ~TextLayout();
  TextLayout(const TextLayout&);
  TextLayout& operator=(const TextLayout&);

  /// Lays the text out anew when anything of it has changed. A box of width 0 does not wrap.
  void Set(std::string_view text, const TextStyle& style, Vec2 box);

  /// The letters that show, sprites and blanks included.
  const std::vector<Letter>& Letters() const { return _letters; }
  void SetColor(std::size_t letter, const Gradient& color);

  /// The size that the text takes in this layout.
  Vec2 Size() const { return _size; }
  /// The font size it came to.
  float FontSize() const { return _fontSize; }
  int LineCount() const { return _lineCount; }
  /// False when something had to be left out, or stands beyond the box.
  bool Fits() const { return _fits; }

  /// The size that a text wants: in one row, or wrapped to a width.
  static Vec2 PreferredSize(std::string_view text, const TextStyle& style, float width = 0);

 private:
  struct Token;
  void Read();
  void Arrange(float fontSize);
  void Shorten();

  bool _isSet = false;
  std::string _text;
  TextStyle _style;
  Vec2 _box;
  std::vector<Letter> _letters;
  std::vector<Token> _tokens;
  Vec2 _size;
  float _fontSize = 0;
  int _lineCount = 0;
  bool _fits = true;
};

}  // namespace Engine
