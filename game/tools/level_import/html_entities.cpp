/*
 * Decodes HTML character references into UTF-8 in one pass from left to right. At an ampersand
 * DecodeHtmlEntities looks for a semicolon close by, CodeOf turns the name between them into a
 * code point, and CodeToUtf8 writes it. Decoded text is not scanned again, so "&amp;lt;" becomes
 * "&lt;".
 */
#include "game/tools/level_import/html_entities.h"

#include <algorithm>

#include "engine/object/text.h"

namespace Zelkin {

namespace {

constexpr std::size_t kLongestEntity = 10;

/// From U+00A0 on.
constexpr std::string_view kLatin1Names =
    "nbsp iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg macr deg plusmn sup2 sup3 acute "
    "micro "
    "para middot cedil sup1 ordm raquo frac14 frac12 frac34 iquest Agrave Aacute Acirc Atilde Auml Aring AElig Ccedil "
    "Egrave Eacute Ecirc Euml Igrave Iacute Icirc Iuml ETH Ntilde Ograve Oacute Ocirc Otilde Ouml times Oslash Ugrave "
    "Uacute Ucirc Uuml Yacute THORN szlig agrave aacute acirc atilde auml aring aelig ccedil egrave eacute ecirc euml "
    "igrave iacute icirc iuml eth ntilde ograve oacute ocirc otilde ouml divide oslash ugrave uacute ucirc uuml yacute "
    "thorn yuml";

constexpr std::pair<std::string_view, char32_t> kOtherNames[] = {
    {"amp", '&'},      {"lt", '<'},       {"gt", '>'},        {"quot", '"'},     {"apos", '\''},
    {"ndash", 0x2013}, {"mdash", 0x2014}, {"lsquo", 0x2018},  {"rsquo", 0x2019}, {"ldquo", 0x201C},
    {"rdquo", 0x201D}, {"bull", 0x2022},  {"hellip", 0x2026}, {"euro", 0x20AC},  {"trade", 0x2122},
    {"OElig", 0x152},  {"oelig", 0x153},  {"Scaron", 0x160},  {"scaron", 0x161}, {"Yuml", 0x178}};

/// 0 for what is no entity.
char32_t CodeOf(std::string_view name) {
  if (name.starts_with('#')) {
    const bool isHex = name.starts_with("#x") || name.starts_with("#X");
    const char* last = name.data() + name.size();
    std::uint32_t code = 0;
    const auto [end, error] = std::from_chars(name.data() + (isHex ? 2 : 1), last, code, isHex ? 16 : 10);
    // The digits must reach the end of the name, so "#65x" is no entity. "#0" gives 0 as well and
    // stays as written.
    return error == std::errc() && end == last && code <= 0x10FFFF ? code : 0;
  }
  for (const auto& [known, code] : kOtherNames) {
    if (known == name) return code;
  }
  const std::vector<std::string_view> latin1 = Engine::Split(kLatin1Names, ' ');
  const auto found = std::ranges::find(latin1, name);
  // The place in the list is the offset from U+00A0, so the order of the names matters: "copy" is
  // at index 9 and gives U+00A9.
  return found == latin1.end() ? 0 : static_cast<char32_t>(0xA0 + (found - latin1.begin()));
}

// Codes from 0x10000 on need two UTF-16 units: U+1F600 leaves 0xF600, which splits into 0xD83D and
// 0xDE00.
std::string CodeToUtf8(char32_t code) {
  if (code < 0x10000) return Engine::ToUtf8(static_cast<char16_t>(code));
  code -= 0x10000;
  return Engine::ToUtf8(
      std::u16string{static_cast<char16_t>(0xD800 + (code >> 10)), static_cast<char16_t>(0xDC00 + (code & 0x3FF))});
}

}  // namespace

std::string DecodeHtmlEntities(std::string_view html) {
  std::string text;
  while (!html.empty()) {
    // The two extra characters are the ampersand and the semicolon.
    const std::size_t end = html[0] == '&' ? html.substr(0, kLongestEntity + 2).find(';') : html.npos;
    const char32_t code = end == html.npos ? 0 : CodeOf(html.substr(1, end - 1));
    text += code ? CodeToUtf8(code) : std::string(1, html[0]);
    // Without an entity a single byte is copied and dropped, so the loop always moves on.
    html.remove_prefix(code ? end + 1 : 1);
  }
  return text;
}

}  // namespace Zelkin
