#include "engine/draw/text_layout.h"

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

struct TextLayout::Token {
  char32_t Code = 0;
  std::size_t Index = 0;
  float Scale = 1;
  const Engine::Font* Font = nullptr;
  std::shared_ptr<Sprite> Picture;
  bool IsTinted = true;
  bool HasColor = false;
  Engine::Color Color;
};

TextLayout::TextLayout() = default;
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(const TextLayout&) = default;
TextLayout& TextLayout::operator=(const TextLayout&) = default;

void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 box) {
  if (_isSet && text == _text && style == _style && box == _box) return;
  _isSet = true;
  _text = text;
  _style = style;
  _box = box;
  Read();
  Arrange(style.Size);
  if (style.MinSize <= 0 || _fits) return;
  float low = std::min(style.MinSize, style.Size), high = style.Size;
  while (high - low > 0.5f) {
    const float middle = (low + high) / 2;
    Arrange(middle);
    (_fits ? low : high) = middle;
  }
  Arrange(low);
}

/// Parses the text and its tags into tokens.
void TextLayout::Read() {
  _tokens.clear();
  const Font& plain = _style.Font ? *_style.Font : *Font::Default();
  const Font& bold = *plain.Bold();
  std::vector<Color> colors;
  std::vector<float> sizes;
  int boldness = _style.IsBold ? 1 : 0;
  std::size_t units = 0;
  const auto add = [&](char32_t code) {
    Token& token = _tokens.emplace_back();
    token.Code = code;
    token.Index = units;
    token.Scale = sizes.empty() ? 1 : sizes.back();
    token.Font = &(boldness > 0 ? bold : plain).For(code);
    token.HasColor = !colors.empty();
    if (token.HasColor) token.Color = colors.back();
    return &token;
  };
  const auto readTag = [&](std::string_view tag) {
    Color color;
    if (tag == "b") {
      ++boldness;
    } else if (tag == "/b") {
      --boldness;
    } else if (tag == "br") {
      add(U'\n');
    } else if (tag.starts_with("color=") && ParseColor(ValueOf(tag, "color"), color)) {
      colors.push_back(color);
    } else if (tag == "/color") {
      if (!colors.empty()) colors.pop_back();
    } else if (tag.starts_with("size=")) {
      std::string_view value = ValueOf(tag, "size");
      const bool isShare = value.ends_with('%');
      if (isShare) value.remove_suffix(1);
      const auto number = ParseNumber<float>(value);
      if (!number || !(*number > 0) || *number > 10000) return false;
      sizes.push_back(*number / (isShare ? 100 : _style.Size));
    } else if (tag == "/size") {
      if (!sizes.empty()) sizes.pop_back();
    } else if (tag.starts_with("sprite")) {
      std::shared_ptr<Sprite> sprite;
      if (_style.Sprites) {
        const std::string_view name = ValueOf(tag, "name");
        const auto index = ParseNumber<unsigned>(ValueOf(tag, "sprite"));
        sprite = !name.empty() ? _style.Sprites->Find(name) : index ? _style.Sprites->Find(*index) : nullptr;
      }
      if (!sprite) return true;  // unknown sprites are skipped
      Token* token = add(U'\uFFFC');
      token->Picture = std::move(sprite);
      token->IsTinted = ValueOf(tag, "tint") == "1";
    } else {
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
    }
    const char32_t letter = NextLetter(_text, at);
    if (letter >= U' ' || letter == U'\n') {
      add(letter);
    } else if (letter == U'\t') {  // no font draws control characters
      add(U' ');
    }
    units += letter > 0xFFFF ? 2 : 1;
  }
}

void TextLayout::Arrange(float fontSize) {
  _fontSize = fontSize;
  _letters.clear();
  _size = {};
  _lineCount = 0;
  _fits = true;
  const bool wraps = _style.Wraps && _box.X > 0;
  const Font& font = _style.Font ? *_style.Font : *Font::Default();
  const float rowHeight = font.LineHeight() * fontSize;

  float top = 0;                                // of the current row, counted downwards
  std::size_t start = 0;                        // its first letter
  std::size_t next = 0;                         // the token to place
  std::size_t breakToken = 0, breakLetter = 0;  // where the row may end
  bool canBreak = false;
  float pen = 0;
  const auto endRow = [&](std::size_t end, bool isLast) {
    float ascent = font.Ascent() * fontSize, height = rowHeight, width = 0;
    int blanks = 0;
    for (std::size_t i = start; i < end; ++i) {
      const Letter& letter = _letters[i];
      if (letter.Font) {
        ascent = std::max(ascent, letter.Font->Ascent() * letter.Size);
        height = std::max(height, letter.Font->LineHeight() * letter.Size);
      }
      if (letter.Code != U' ') width = letter.Cell.X + letter.Cell.Width;  // blanks at the end do not count
    }
    std::size_t lastInk = end;
    while (lastInk > start && _letters[lastInk - 1].Code == U' ') --lastInk;
    for (std::size_t i = start; i < lastInk; ++i) blanks += _letters[i].Code == U' ';
    const float room = _box.X - width;
    float shift = 0, stretch = 0;
    if (_box.X > 0) {
      if (_style.Alignment == TextAlignment::Center) shift = room / 2;
      if (_style.Alignment == TextAlignment::Right) shift = room;
      if (_style.Alignment == TextAlignment::Justified && !isLast && blanks > 0)
        stretch = std::max(0.0f, room) / static_cast<float>(blanks);
      if (room < -kTolerance) _fits = false;
    }
    for (std::size_t i = start; i < end; ++i) {
      Letter& letter = _letters[i];
      letter.Line = _lineCount;
      letter.Cell.X += shift;
      letter.Cell.Y -= top + ascent;
      letter.Ink.X += shift;
      letter.Ink.Y -= top + ascent;
      if (letter.Code == U' ' && i < lastInk) {
        letter.Cell.Width += stretch;
        shift += stretch;
      }
    }
    _size.X = std::max(_size.X, width);
    _size.Y = top + height;
    top += height + _style.LineSpacing * fontSize;
    ++_lineCount;
    start = end;
    pen = 0;
    canBreak = false;
  };

  while (next < _tokens.size()) {
    const Token& token = _tokens[next];
    if (token.Code == U'\n') {
      endRow(_letters.size(), true);
      ++next;
      continue;
    }
    Letter letter;
    letter.Code = token.Code;
    letter.Index = token.Index;
    letter.Size = fontSize * token.Scale;
    letter.Font = token.Font;
    letter.Picture = token.Picture;
    letter.IsTinted = token.IsTinted;
    letter.HasColor = token.HasColor;
    if (token.HasColor) letter.Color = token.Color;
    float advance = 0;
    if (token.Picture) {
      const Vec2 size = token.Picture->Size();
      const float height = letter.Size * kSpriteHeight;
      advance = size.Y > 0 ? height * size.X / size.Y : height;
      letter.Cell = letter.Ink = {pen, letter.Size * kCapitalMiddle - height / 2, advance, height};
    } else {
      if (_letters.size() > start && _letters.back().Font == letter.Font && _letters.back().Size == letter.Size) {
        pen += letter.Font->Kerning(_letters.back().Code, letter.Code) * letter.Size;
      }
      advance = letter.Font->Advance(letter.Code) * letter.Size;
      const Rect ink = letter.Font->Ink(letter.Code);
      letter.Cell = {pen, -letter.Font->Descent() * letter.Size, advance, letter.Font->LineHeight() * letter.Size};
      letter.Ink = {pen + ink.X * letter.Size, ink.Y * letter.Size, ink.Width * letter.Size, ink.Height * letter.Size};
    }
    if (wraps && letter.Code != U' ' && pen + advance > _box.X + kTolerance && _letters.size() > start) {
      if (canBreak) {  // wrap after the last space
        next = breakToken;
        _letters.resize(breakLetter);
      } else {
        _fits = false;  // a word wider than the box
      }
      endRow(_letters.size(), false);
      continue;
    }
    pen += advance + _style.LetterSpacing * letter.Size;
    _letters.push_back(std::move(letter));
    ++next;
    if (token.Code == U' ' || token.Code == U'-') {
      canBreak = true;
      breakToken = next;
      breakLetter = _letters.size();
    }
  }
  endRow(_letters.size(), true);

  if (_box.Y > 0 && _size.Y > _box.Y + kTolerance) _fits = false;
  float lift = _box.Y;
  if (_style.Anchor == TextAnchor::Middle) lift = (_box.Y + _size.Y) / 2;
  if (_style.Anchor == TextAnchor::Bottom) lift = _size.Y;
  for (Letter& letter : _letters) {
    letter.Cell.Y += lift;
    letter.Ink.Y += lift;
  }
}

Vec2 TextLayout::PreferredSize(std::string_view text, const TextStyle& style, float width) {
  static TextLayout layout;  // reuses its memory between calls
  TextStyle asked = style;
  asked.MinSize = 0;
  layout.Set(text, asked, {width, 0});
  return layout.Size();
}

}  // namespace Engine
