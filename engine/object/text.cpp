/*
 * Converts text between UTF-8 and UTF-16, changes letter case, writes numbers and values by
 * patterns, and helps with URLs, splitting and comparing. UTF-8 is decoded by NextLetter, which
 * moves an index over one letter at a time and gives U+FFFD for what is invalid; Append is its
 * counterpart for writing. FormatList finds the placeholders of a text and hands each value its
 * pattern through FormatValue::ToString, which lays out digits with Decimal. Numbers reach Decimal
 * as text, so it rounds decimal digits and not binary fractions.
 */
#include "engine/object/text.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace Engine {

namespace {

constexpr char32_t Replacement = 0xFFFD;

// Writes a code point as one to four bytes: the first tells the length in its high bits, the
// others carry six bits each. U+20AC becomes E2 82 AC. Surrogates and points above 0x10FFFF are
// not checked here, so callers have to sort them out first.
void Append(std::string& text, char32_t point) {
  if (point < 0x80) {
    text += static_cast<char>(point);
  } else if (point < 0x800) {
    text += static_cast<char>(0xC0 | (point >> 6));
    text += static_cast<char>(0x80 | (point & 0x3F));
  } else if (point < 0x10000) {
    text += static_cast<char>(0xE0 | (point >> 12));
    text += static_cast<char>(0x80 | ((point >> 6) & 0x3F));
    text += static_cast<char>(0x80 | (point & 0x3F));
  } else {
    text += static_cast<char>(0xF0 | (point >> 18));
    text += static_cast<char>(0x80 | ((point >> 12) & 0x3F));
    text += static_cast<char>(0x80 | ((point >> 6) & 0x3F));
    text += static_cast<char>(0x80 | (point & 0x3F));
  }
}

bool IsHigh(char16_t unit) {
  return unit >= 0xD800 && unit < 0xDC00;
}
bool IsLow(char16_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

// `change` takes one UTF-16 unit, so points from 0x10000 up pass through unchanged. Invalid bytes
// come out as U+FFFD.
template <class Change>
std::string Map(std::string_view text, Change change) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t at = 0; at < text.size();) {
    char32_t point = NextLetter(text, at);
    Append(result, point < 0x10000 ? change(static_cast<char16_t>(point)) : point);
  }
  return result;
}

template <class Number>
std::string Shortest(Number number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
  char digits[64];
  return std::string(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}

/// A number in plain decimal digits, rounded half away from zero to so many decimals.
struct Decimal {
  bool Negative = false;
  std::string Whole;
  std::string Fraction;

  Decimal(std::string digits, std::size_t decimals) {
    // The digits must not be empty or hold an exponent; only a leading minus and one point are
    // understood.
    if (Negative = digits[0] == '-'; Negative) digits.erase(0, 1);
    const std::size_t point = digits.find('.');
    Whole = digits.substr(0, point);
    if (point != std::string::npos) Fraction = digits.substr(point + 1);
    // The rounding digit has to be read before the resize cuts it off. For "2.345" and two
    // decimals it is '5', so "34" becomes "35".
    const bool up = Fraction.size() > decimals && Fraction[decimals] >= '5';
    Fraction.resize(decimals, '0');
    if (up) Increase();
    // What rounds to zero loses its sign, so -0.004 with two decimals is not shown as "-0.00".
    if (Whole.find_first_not_of('0') == std::string::npos && Fraction.find_first_not_of('0') == std::string::npos) {
      Negative = false;
    }
  }

  // Adds one to the last kept digit and carries leftwards, from the fraction into the whole part:
  // "9.9" turns to zeros in both, and the '1' put in front makes it "10.0".
  void Increase() {
    for (std::string* part : {&Fraction, &Whole}) {
      for (std::size_t at = part->size(); at-- > 0;) {
        if ((*part)[at] != '9') {
          ++(*part)[at];
          return;
        }
        (*part)[at] = '0';
      }
    }
    Whole.insert(0, 1, '1');
  }

  std::string Write(std::size_t wholeDigits, std::size_t leastDecimals, bool grouped) {
    // Leading zeros go first so that wholeDigits alone decides: if it is 0, one half is written as
    // ".5".
    Whole.erase(0, std::min(Whole.find_first_not_of('0'), Whole.size()));
    if (Whole.size() < wholeDigits) Whole.insert(0, wholeDigits - Whole.size(), '0');
    if (grouped) {
      // Works from the right, so a new comma does not shift the places still to come: for
      // "1234567" they go in at 4, then at 1.
      for (std::size_t at = Whole.size(); at > 3;) Whole.insert(at -= 3, 1, ',');
    }
    while (Fraction.size() > leastDecimals && Fraction.back() == '0') Fraction.pop_back();
    return (Negative ? "-" : "") + Whole + (Fraction.empty() ? "" : "." + Fraction);
  }
};

}  // namespace

// `at` must be less than the size. It moves by at least one byte even on failure, so loops over
// broken text end.
char32_t NextLetter(std::string_view text, std::size_t& at) {
  const auto byte = [&](std::size_t index) { return static_cast<unsigned char>(text[index]); };
  const unsigned char first = byte(at++);
  if (first < 0x80) return first;
  // 0xC0 and 0xC1 could only begin overlong forms, and from 0xF5 on the point would exceed
  // 0x10FFFF, so they are as invalid as a stray following byte.
  const int following = first >= 0xF0 && first < 0xF5   ? 3
                        : first >= 0xE0 && first < 0xF0 ? 2
                        : first >= 0xC2 && first < 0xE0 ? 1
                                                        : 0;
  if (!following) return Replacement;
  char32_t point = first & (0x3F >> following);
  for (int i = 0; i < following; ++i) {
    // The byte that breaks the sequence is not consumed, since it may begin a letter itself: E2 82
    // 41 gives U+FFFD and then 'A'.
    if (at >= text.size() || (byte(at) & 0xC0) != 0x80) return Replacement;
    point = (point << 6) | (byte(at++) & 0x3F);
  }
  const bool overlong = (following == 2 && point < 0x800) || (following == 3 && point < 0x10000);
  const bool surrogate = point >= 0xD800 && point < 0xE000;
  return overlong || surrogate || point > 0x10FFFF ? Replacement : point;
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  for (std::size_t at = 0; at < text.size();) {
    char32_t point = NextLetter(text, at);
    if (point < 0x10000) {
      units += static_cast<char16_t>(point);
    } else {
      // For 0x1F600 the difference is 0xF600; its upper bits give 0xD83D, its lower ten 0xDE00.
      units += static_cast<char16_t>(0xD800 + ((point - 0x10000) >> 10));
      units += static_cast<char16_t>(0xDC00 + ((point - 0x10000) & 0x3FF));
    }
  }
  return units;
}

std::string ToUtf8(std::u16string_view text) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t at = 0; at < text.size(); ++at) {
    const char16_t unit = text[at];
    if (IsHigh(unit) && at + 1 < text.size() && IsLow(text[at + 1])) {
      Append(result, 0x10000 + ((static_cast<char32_t>(unit) - 0xD800) << 10) + (text[++at] - 0xDC00));
    } else {
      Append(result, IsHigh(unit) || IsLow(unit) ? Replacement : unit);
    }
  }
  return result;
}

std::string ToUtf8(char16_t unit) {
  return ToUtf8(std::u16string_view(&unit, 1));
}

bool IsUtf8(std::string_view text) {
  for (std::size_t at = 0; at < text.size();) {
    std::uint64_t eight = 0;  // plain letters are passed eight at a time
    if (text.size() - at >= sizeof eight) {
      std::memcpy(&eight, text.data() + at, sizeof eight);
      // No byte has its high bit set, so all eight are ASCII. The mask is the same for each byte,
      // so byte order does not matter.
      if (!(eight & 0x8080808080808080)) {
        at += sizeof eight;
        continue;
      }
    }
    const std::size_t begin = at;
    // NextLetter gives U+FFFD both for invalid bytes and for that letter itself, so the bytes
    // decide which it was.
    if (NextLetter(text, at) == Replacement && !text.substr(begin).starts_with("\uFFFD")) return false;
  }
  return true;
}

std::string RepairUtf8(std::string text) {
  if (IsUtf8(text)) return text;
  return ToUtf8(ToUtf16(text));
}

std::string FromUtf16Bytes(std::string_view bytes, bool isBigEndian) {
  std::u16string units;
  for (std::size_t at = 0; at + 1 < bytes.size(); at += 2) {
    const auto first = static_cast<unsigned char>(bytes[at]), second = static_cast<unsigned char>(bytes[at + 1]);
    units += static_cast<char16_t>(isBigEndian ? first << 8 | second : second << 8 | first);
  }
  return ToUtf8(units);
}

std::string DecodeText(std::string bytes) {
  const bool isBigEndian = bytes.starts_with("\xFE\xFF");
  if (isBigEndian || bytes.starts_with("\xFF\xFE"))
    return FromUtf16Bytes(std::string_view(bytes).substr(2), isBigEndian);
  if (bytes.starts_with("\uFEFF")) bytes.erase(0, 3);
  return RepairUtf8(std::move(bytes));
}

std::size_t Length16(std::string_view text) {
  std::size_t length = 0;
  for (std::size_t at = 0; at < text.size();) length += NextLetter(text, at) < 0x10000 ? 1 : 2;
  return length;
}

char16_t ToLower(char16_t unit) {
  if (unit < 0x80) return unit >= 'A' && unit <= 'Z' ? unit + 32 : unit;
  if (unit >= 0xC0 && unit <= 0xDE && unit != 0xD7) return unit + 32;  // Latin-1
  // Must come before the range below, where `| 1` would turn it into 0x131, the dotless i.
  if (unit == 0x130) return 'i';
  if (unit == 0x178) return 0xFF;
  // Capitals are even in these ranges and the small letter follows, so 0x100 becomes 0x101. In the
  // next two ranges capitals are odd: 0x139 becomes 0x13A.
  if ((unit >= 0x100 && unit <= 0x137) || (unit >= 0x14A && unit <= 0x177)) return unit | 1;  // Latin Extended-A
  if ((unit >= 0x139 && unit <= 0x148) || (unit >= 0x179 && unit <= 0x17E)) return unit % 2 ? unit + 1 : unit;
  if (unit >= 0x391 && unit <= 0x3A9) return unit + 32;  // Greek
  if (unit >= 0x410 && unit <= 0x42F) return unit + 32;  // Cyrillic
  if (unit >= 0x400 && unit <= 0x40F) return unit + 80;
  return unit;
}

char16_t ToUpper(char16_t unit) {
  if (unit < 0x80) return unit >= 'a' && unit <= 'z' ? unit - 32 : unit;
  if (unit >= 0xE0 && unit <= 0xFE && unit != 0xF7) return unit - 32;
  if (unit == 0xFF) return 0x178;
  if (unit == 0x131) return 'I';
  if ((unit >= 0x100 && unit <= 0x137) || (unit >= 0x14A && unit <= 0x177)) return unit & ~1;
  if ((unit >= 0x139 && unit <= 0x148) || (unit >= 0x179 && unit <= 0x17E)) return unit % 2 ? unit : unit - 1;
  // 0x3C2, the final sigma, stays as it is: 32 less would be 0x3A2, which is no letter.
  if (unit >= 0x3B1 && unit <= 0x3C9 && unit != 0x3C2) return unit - 32;
  if (unit >= 0x430 && unit <= 0x44F) return unit - 32;
  if (unit >= 0x450 && unit <= 0x45F) return unit - 80;
  return unit;
}

std::string ToLower(std::string_view text) {
  return Map(text, [](char16_t unit) { return ToLower(unit); });
}
std::string ToUpper(std::string_view text) {
  return Map(text, [](char16_t unit) { return ToUpper(unit); });
}

std::string ToText(double number) {
  return Shortest(number);
}
std::string ToText(float number) {
  return Shortest(number);
}

std::string FormatValue::ToString(std::string_view pattern) const {
  if (_kind == Kind::Text) return std::string(_text);
  std::string plain;
  if (_kind == Kind::Whole) {
    plain = _unsigned ? ToText(static_cast<std::uint64_t>(_whole)) : ToText(_whole);
  } else {
    // Goes back to float first, or 0.1f would show the digits of its double, 0.10000000149011612.
    plain = _single ? ToText(static_cast<float>(_fraction)) : ToText(_fraction);
    if (!std::isfinite(_fraction)) return plain;
  }
  if (pattern.empty()) return plain;
  // Only fractions get in here, since whole numbers are written without an exponent. Decimal
  // splits at the point alone and would take the 'e' of "1e+22" for a digit.
  if (plain.find('e') != std::string::npos) {  // no exponent in what follows
    char digits[400];
    plain.assign(digits, std::to_chars(digits, digits + sizeof digits, _fraction, std::chars_format::fixed).ptr);
  }

  const char letter = pattern[0];
  // A letter alone or with a count up to 99 is a standard pattern, and -1 stands for no count.
  // Anything else, such as "Day 0", goes on to the digit pattern below.
  if (const auto count = pattern.size() == 1 ? std::optional(-1) : ParseNumber<int>(pattern.substr(1));
      count && *count >= -1 && *count < 100 && std::string_view("NnFfDdXx").find(letter) != std::string_view::npos) {
    const std::size_t decimals = *count < 0 ? 2 : static_cast<std::size_t>(*count);
    const std::size_t digits = *count < 0 ? 1 : static_cast<std::size_t>(*count);
    switch (letter) {
      case 'N':
      case 'n':
        return Decimal(plain, decimals).Write(1, decimals, true);
      case 'F':
      case 'f':
        return Decimal(plain, decimals).Write(1, decimals, false);
      case 'D':
      case 'd':
        return Decimal(plain, 0).Write(digits, 0, false);
      default: {
        char hex[20];
        std::string text(hex, std::to_chars(hex, hex + sizeof hex, static_cast<std::uint64_t>(_whole), 16).ptr);
        if (text.size() < digits) text.insert(0, digits - text.size(), '0');
        return letter == 'X' ? Engine::ToUpper(text) : text;
      }
    }
  }

  const std::size_t begin = pattern.find_first_of("0#");
  if (begin == std::string_view::npos) return std::string(pattern);
  // Text around the digits is kept. In "#,##0.00 m" the number part is "#,##0.00", with one zero
  // and a comma before the point and two zeros behind it, so 1234.5 becomes "1,234.50 m".
  const std::size_t end = std::min(pattern.find_first_not_of("0#,.", begin), pattern.size());
  const std::string_view number = pattern.substr(begin, end - begin);
  const std::size_t point = std::min(number.find('.'), number.size());
  const auto zeros = [](std::string_view part) {
    return static_cast<std::size_t>(std::count(part.begin(), part.end(), '0'));
  };
  const std::string_view fraction = number.substr(std::min(point + 1, number.size()));
  const std::string_view whole = number.substr(0, point);
  return std::string(pattern.substr(0, begin)) +
         Decimal(plain, fraction.size())
             .Write(zeros(whole), zeros(fraction), whole.find(',') != std::string_view::npos) +
         std::string(pattern.substr(end));
}

// Values are appended and not scanned, so braces inside them are not taken for placeholders.
std::string FormatList(std::string_view format, std::span<const FormatValue> values, bool* flawless) {
  std::string result;
  result.reserve(format.size() + 16);
  bool broken = false;
  for (std::size_t at = 0; at < format.size();) {
    const char character = format[at];
    if (character != '{' && character != '}') {
      result += character;
      ++at;
      continue;
    }
    if (at + 1 < format.size() && format[at + 1] == character) {
      result += character;
      at += 2;
      continue;
    }
    const std::size_t end = character == '{' ? format.find('}', at) : std::string_view::npos;
    const std::string_view inside = end == std::string_view::npos ? "" : format.substr(at + 1, end - at - 1);
    const std::size_t colon = std::min(inside.find(':'), inside.size());
    // A comma sets the width only before the colon; in "{0:#,##0}" it belongs to the pattern.
    const std::size_t comma = std::min(inside.find(','), colon);
    const auto index = ParseNumber<unsigned>(inside.substr(0, comma));
    const auto width =
        comma < colon ? ParseNumber<int>(Trim(inside.substr(comma + 1, colon - comma - 1))) : std::optional(0);
    if (!index || *index >= values.size() || !width || std::abs(*width) > 1000) {
      // Only the brace is copied and the rest is read again as plain text, so "{9}" without a
      // tenth value comes out whole, its '}' by this same path.
      broken = true;
      result += character;
      ++at;
      continue;
    }
    std::string text = values[*index].ToString(colon < inside.size() ? inside.substr(colon + 1) : "");
    const std::size_t length = Length16(text), wanted = static_cast<std::size_t>(std::abs(*width));
    // A positive width aligns to the right: {0,5} with 42 puts three spaces in front. A negative
    // one puts them behind. Longer texts are not cut.
    if (length < wanted) text.insert(*width > 0 ? 0 : text.size(), wanted - length, ' ');
    result += text;
    at = end + 1;
  }
  if (flawless) *flawless = !broken;
  return result;
}

std::string EscapeUrl(std::string_view text) {
  constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
  constexpr std::string_view digits = "0123456789ABCDEF";
  std::string escaped;
  for (const char character : text) {
    if (plain.find(character) != std::string_view::npos) {
      escaped += character;
    } else {
      const auto byte = static_cast<unsigned char>(character);
      escaped += {'%', digits[byte >> 4], digits[byte & 0xF]};
    }
  }
  return escaped;
}

// Decodes a letter at a time: gathers up to four coded bytes, lets NextLetter take the first
// letter and moves on by three characters for each byte used. "%C3%A9%41" yields C3 A9 and moves
// by 6, then "%41" is read anew.
std::string UnescapeUrl(std::string_view text) {
  std::string result;
  for (std::size_t at = 0; at < text.size();) {
    std::string bytes;  // of the codes that follow each other here, as many as a letter may take
    unsigned char byte = 0;
    for (std::size_t code = at; bytes.size() < 4 && code + 2 < text.size() && text[code] == '%'; code += 3) {
      const auto [end, error] = std::from_chars(&text[code + 1], &text[code + 1] + 2, byte, 16);
      // from_chars also succeeds on a single digit, so the end is checked to refuse "%4G".
      if (error != std::errc() || end != &text[code + 1] + 2) break;
      bytes += static_cast<char>(byte);
    }
    std::size_t used = 0;
    const char32_t point = bytes.empty() ? Replacement : NextLetter(bytes, used);
    if (point != Replacement || bytes.substr(0, used) == "\uFFFD") {
      result += bytes.substr(0, used);
      at += used * 3;
    } else {
      result += text[at++];
    }
  }
  return result;
}

// The parts are views into the text, which must outlive them. Empty parts are kept: "a,,b" gives
// three, and an empty text gives one.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (std::size_t begin = 0;;) {
    const std::size_t end = text.find(separator, begin);
    parts.push_back(text.substr(begin, end == std::string_view::npos ? end : end - begin));
    if (end == std::string_view::npos) return parts;
    begin = end + 1;
  }
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view white = " \t\r\n\f\v";
  const std::size_t begin = text.find_first_not_of(white);
  return begin == std::string_view::npos ? "" : text.substr(begin, text.find_last_not_of(white) - begin + 1);
}

bool EqualsIgnoringCase(std::string_view left, std::string_view right) {
  const auto lower = [](char character) {
    return character >= 'A' && character <= 'Z' ? static_cast<char>(character + 32) : character;
  };
  // With both ends given, std::equal also compares lengths; without the second end a shorter right
  // side would be read past its end.
  return std::equal(left.begin(), left.end(), right.begin(), right.end(),
                    [&](char one, char other) { return lower(one) == lower(other); });
}

}  // namespace Engine
