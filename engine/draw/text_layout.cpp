/*
 * Turns a text with tags into letters placed in a box. Read parses once into letters and paragraph
 * ends, without regard to the final font size. Arrange then breaks each paragraph with FillLine
 * and moves each line into place with AlignLine, and Set repeats it at other sizes if the text has
 * to shrink. All three placing steps clear `_fits` when something exceeds the box. Y grows upwards
 * from the bottom of the box.
 */
#include "engine/draw/text_layout.h"

#include <algorithm>

#include "engine/object/text.h"
#include "engine/object/type.h"

namespace Engine {

namespace {
constexpr float kTolerance = 0.01f;      // so that a text fits its own preferred width
constexpr float kCapitalMiddle = 0.35f;  // where sprites are centred, as a fraction of the font size
constexpr float kSpriteHeight = 1.1f;

/// An attribute's value in a tag, quoted or not.
std::string_view ValueOf(std::string_view tag, std::string_view name) {
  const std::size_t found = tag.find(std::string(name) + "=");
  if (found == std::string_view::npos) return {};
  std::string_view value = tag.substr(found + name.size() + 1);
  // Without a closing quote, the value runs to the end of the tag.
  if (value.starts_with('"') || value.starts_with('\'')) return value.substr(1, value.find(value[0], 1) - 1);
  return value.substr(0, value.find(' '));
}
}  // namespace

void Describe(EnumBuilder<TextAlignment>& values) {
  using enum TextAlignment;
  values.Values<Left, Center, Right, Justified>();
}
void Describe(EnumBuilder<TextAnchor>& values) {
  using enum TextAnchor;
  values.Values<Top, Middle, Bottom>();
}

void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 box) {
  if (_isSet && text == _text && style == _style && box == _box) return;
  _isSet = true;
  _text = text;
  _style = style;
  _box = box;
  Read();
  Arrange(style.Size);
  if (style.MinSize <= 0 || _fits) return;
  // Halves the range between a size that fits, or the smallest allowed, and one that does not.
  // From 20 to 40 it takes six tries to come within 0.5. If even the smallest size is too large,
  // the text is laid out at that size and overflows.
  float low = std::min(style.MinSize, style.Size), high = style.Size;
  while (high - low > 0.5f) {
    const float middle = (low + high) / 2;
    Arrange(middle);
    (_fits ? low : high) = middle;
  }
  // The last try may have been one that did not fit, so the letters are placed again.
  Arrange(low);
}

/// Parses the text and its tags into letters without their places.
void TextLayout::Read() {
  _letters.clear();
  _paragraphs.clear();
  const Font& plain = _style.Font ? *_style.Font : *Font::Default();
  const Font& bold = *plain.Bold();
  std::vector<Color> colors;
  std::vector<float> sizes;
  int boldness = _style.IsBold ? 1 : 0;
  std::size_t units = 0;
  _hasBadTag = false;
  const auto add = [&](char32_t code) {
    Letter& letter = _letters.emplace_back();
    letter.Code = code;
    // Counts UTF-16 units of the source text, tags included, not bytes or letters.
    letter.Index = units;
    letter.Scale = sizes.empty() ? 1 : sizes.back();
    letter.Font = &(boldness > 0 ? bold : plain).For(code);
    letter.HasColor = !colors.empty();
    if (letter.HasColor) letter.Color = colors.back();
    return &letter;
  };
  const auto endParagraph = [&] { _paragraphs.push_back(_letters.size()); };
  const auto close = [&](auto& open) {
    // A closing tag with nothing open is only flagged; popping an empty vector would be undefined.
    _hasBadTag |= open.empty();
    if (!open.empty()) open.pop_back();
  };
  // Returns whether the tag is used up. On false, the caller shows it as ordinary text.
  const auto readTag = [&](std::string_view tag) {
    Color color;
    if (tag == "b") {
      ++boldness;
    } else if (tag == "/b") {
      _hasBadTag |= --boldness < 0;
    } else if (tag == "br") {
      endParagraph();
    } else if (tag.starts_with("color=") && ParseColor(ValueOf(tag, "color"), color)) {
      colors.push_back(color);
    } else if (tag == "/color") {
      close(colors);
    } else if (tag.starts_with("size=")) {
      std::string_view value = ValueOf(tag, "size");
      const bool isShare = value.ends_with('%');
      if (isShare) value.remove_suffix(1);
      const auto number = ParseNumber<float>(value);
      // Written as a negation so that NaN is refused, too.
      if (!number || !(*number > 0) || *number > 10000) return false;
      // Kept as a share of the style's size, so that tagged text shrinks along with the rest. With
      // a style size of 60, both "size=30" and "size=50%" give 0.5. Nested sizes replace each
      // other rather than multiply.
      sizes.push_back(*number / (isShare ? 100 : _style.Size));
    } else if (tag == "/size") {
      close(sizes);
    } else if (tag.starts_with("sprite")) {
      std::shared_ptr<Sprite> sprite;
      if (_style.Sprites) {
        const std::string_view name = ValueOf(tag, "name");
        const auto index = ParseNumber<unsigned>(ValueOf(tag, "sprite"));
        sprite = !name.empty() ? _style.Sprites->Find(name) : index ? _style.Sprites->Find(*index) : nullptr;
      }
      if (!sprite) return _hasBadTag = true;  // unknown sprites are skipped
      // A sprite takes the place of one letter, U+FFFC, the object replacement character. The
      // pointer holds only until the next add, which may move the letters.
      Letter* letter = add(U'\uFFFC');
      letter->Picture = std::move(sprite);
      letter->IsTinted = ValueOf(tag, "tint") == "1";
    } else {
      // Italics and underlines are accepted but have no effect on the letters.
      return tag == "i" || tag == "/i" || tag == "u" || tag == "/u";
    }
    return true;
  };
  for (std::size_t at = 0; at < _text.size();) {
    if (_style.IsRich && _text[at] == '<') {
      const std::size_t end = _text.find('>', at);
      if (end != std::string::npos && end - at < 128 && readTag(std::string_view(_text).substr(at + 1, end - at - 1))) {
        units += end - at + 1;  // tags are plain ASCII
        at = end + 1;
        continue;
      }
      const char* inside = &_text[at + 1];
      // A "<" that stays in the text counts as a bad tag only if a letter follows, directly or
      // after a slash: "</x" does, "a < b" does not.
      _hasBadTag |= std::isalpha(static_cast<unsigned char>(inside[*inside == '/'])) != 0;
    }
    // The loop has no step of its own; NextLetter moves `at` on.
    const char32_t letter = NextLetter(_text, at);
    if (letter == U'\n') {
      endParagraph();
    } else if (letter >= U' ') {
      add(letter);
    } else if (letter == U'\t') {  // no font draws control characters
      add(U' ');
    }
    units += letter > 0xFFFF ? 2 : 1;
  }
  // The last paragraph has no line break to end it. An empty text thus still has one paragraph.
  endParagraph();
  _hasBadTag |= boldness != _style.IsBold || !colors.empty() || !sizes.empty();
}

/// Places the letters line by line, from the top.
void TextLayout::Arrange(float fontSize) {
  _fontSize = fontSize;
  _size = {};
  _lineCount = 0;
  _fits = true;
  float top = 0;  // of the next line, counted downwards
  std::size_t start = 0;
  for (const std::size_t end : _paragraphs) {
    std::span<Letter> rest = std::span(_letters).subspan(start, end - start);
    // The body runs at least once, so an empty paragraph takes up a line. It ends because FillLine
    // takes at least one letter if there are any.
    do {
      const std::size_t count = FillLine(rest);
      const float height = AlignLine(rest.first(count), top, count == rest.size());
      _size.Y = top + height;
      top += height + _style.LineSpacing * fontSize;
      ++_lineCount;
      rest = rest.subspan(count);
    } while (!rest.empty());
    start = end;
  }
  // A box height of 0 sets no limit.
  if (_box.Y > 0 && _size.Y > _box.Y + kTolerance) _fits = false;

  // The lines hang below 0 so far. With a box 100 high and a text of 40, the lift is 100 for Top,
  // 70 for Middle and 40 for Bottom, which puts the text at 60 to 100, 30 to 70 or 0 to 40.
  float lift = _box.Y;
  if (_style.Anchor == TextAnchor::Middle) lift = (_box.Y + _size.Y) / 2;
  if (_style.Anchor == TextAnchor::Bottom) lift = _size.Y;
  for (Letter& letter : _letters) {
    letter.Cell.Y += lift;
    letter.Ink.Y += lift;
  }
}

/// Puts letters side by side on a baseline at 0, until the box is full. Returns how many the line takes.
std::size_t TextLayout::FillLine(std::span<Letter> letters) {
  const bool wraps = _style.Wraps && _box.X > 0;
  // Where the next line would start if this one breaks now; 0 while there is no such place.
  std::size_t wordStart = 0;
  float pen = 0;
  for (std::size_t at = 0; at < letters.size(); ++at) {
    Letter& letter = letters[at];
    letter.Size = _fontSize * letter.Scale;
    if (letter.Picture) {
      const Vec2 size = letter.Picture->Size();
      const float height = letter.Size * kSpriteHeight, width = size.Y > 0 ? height * size.X / size.Y : height;
      // At size 20 a sprite is 22 high and starts 4 below the baseline, so its middle is at 7.
      letter.Cell = letter.Ink = {pen, letter.Size * kCapitalMiddle - height / 2, width, height};
    } else {
      const Font& font = *letter.Font;
      // Kerning needs both letters in the same font and size. The first letter of a line has none.
      if (at > 0 && letters[at - 1].Font == &font && letters[at - 1].Size == letter.Size) {
        pen += font.Kerning(letters[at - 1].Code, letter.Code) * letter.Size;
      }
      const Rect ink = font.Ink(letter.Code);
      letter.Cell = {pen, -font.Descent() * letter.Size, font.Advance(letter.Code) * letter.Size,
                     font.LineHeight() * letter.Size};
      letter.Ink = {pen + ink.X * letter.Size, ink.Y * letter.Size, ink.Width * letter.Size, ink.Height * letter.Size};
    }
    // Blanks may hang over the edge instead of starting a line. The first letter is taken even if
    // it is too wide, or Arrange would not advance; AlignLine then notices the overflow.
    if (wraps && letter.Code != U' ' && pen + letter.Cell.Width > _box.X + kTolerance && at > 0) {
      if (wordStart > 0) return wordStart;
      _fits = false;  // a word wider than the box
      return at;
    }
    pen += letter.Cell.Width + _style.LetterSpacing * letter.Size;
    if (letter.Code == U' ' || letter.Code == U'-') wordStart = at + 1;  // the line may end before it
  }
  return letters.size();
}

/// Moves a filled line to its place in the box, below `top`, and returns its height. The last one of a paragraph is
/// never justified.
float TextLayout::AlignLine(std::span<Letter> line, float top, bool isLast) {
  const Font& font = _style.Font ? *_style.Font : *Font::Default();
  // Starts from the style's font, so a line without letters still has a height; larger letters
  // raise it.
  float ascent = font.Ascent() * _fontSize, height = font.LineHeight() * _fontSize;
  for (const Letter& letter : line) {
    ascent = std::max(ascent, letter.Font->Ascent() * letter.Size);
    height = std::max(height, letter.Font->LineHeight() * letter.Size);
  }
  std::size_t inkEnd = line.size();  // blanks at the end do not count
  while (inkEnd > 0 && line[inkEnd - 1].Code == U' ') --inkEnd;
  const float width = inkEnd > 0 ? line[inkEnd - 1].Cell.X + line[inkEnd - 1].Cell.Width : 0;
  _size.X = std::max(_size.X, width);

  float shift = 0, stretch = 0;  // of all letters, and of each blank
  if (_box.X > 0) {
    const float room = _box.X - width;
    if (room < -kTolerance) _fits = false;
    if (_style.Alignment == TextAlignment::Center) shift = room / 2;
    if (_style.Alignment == TextAlignment::Right) shift = room;
    const auto blanks = std::ranges::count(line.first(inkEnd), U' ', &Letter::Code);
    if (_style.Alignment == TextAlignment::Justified && !isLast && blanks > 0) {
      // With 12 pixels of room and 3 blanks, each blank grows by 4. The blanks at the end are not
      // among them.
      stretch = std::max(0.0f, room) / static_cast<float>(blanks);
    }
  }
  for (std::size_t at = 0; at < line.size(); ++at) {
    Letter& letter = line[at];
    letter.Line = _lineCount;
    letter.Cell.X += shift;
    // Lowers the baseline from 0 so that the line's ascent ends at `top`.
    letter.Cell.Y -= top + ascent;
    letter.Ink.X += shift;
    letter.Ink.Y -= top + ascent;
    if (letter.Code == U' ' && at < inkEnd) {
      letter.Cell.Width += stretch;
      // Each widened blank pushes the letters after it further, so the shift adds up along the
      // line.
      shift += stretch;
    }
  }
  return height;
}

Vec2 TextLayout::PreferredSize(std::string_view text, const TextStyle& style, float width) {
  static TextLayout layout;  // reuses its memory between calls
  TextStyle asked = style;
  // Otherwise a text that exceeds the width would be measured at a reduced size.
  asked.MinSize = 0;
  layout.Set(text, asked, {width, 0});
  return layout.Size();
}

}  // namespace Engine
