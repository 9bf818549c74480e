/*
 * Reads JSON text into a tree of Json values and writes such trees back as text. JsonReader cuts
 * the text into tokens: _expect holds what may come next, _open the brackets still open, and _at
 * the place to read on from. Json::Parse drives one reader through a whole document, with
 * ParseValue recursing into lists and objects, and Write walks the finished tree. The reader takes
 * more than strict JSON, such as comments, a trailing comma, NaN and Infinity. What it cannot read
 * is thrown as a JsonError with line and column.
 */
#include "engine/object/json.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/object/text.h"

namespace Engine {

namespace {

/// For a well-formed number that no double can hold: whether it is too small rather than too large.
bool IsBelowOne(std::string_view number) {
  // Compares where the decimal point ends up with the first digit that is not zero: "1e-400" has
  // its point at 1, its digit at 0 and the exponent -400, and -399 means too small. The exponent
  // is read as a double, since it may itself be too long for an integer.
  const std::size_t mark = std::min(number.find_first_of("eE"), number.size());
  const auto point = static_cast<double>(std::min(number.find('.'), mark));
  const auto firstDigit = static_cast<double>(number.find_first_of("123456789"));
  const double exponent = mark < number.size() ? std::strtod(std::string(number.substr(mark + 1)).c_str(), nullptr) : 0;
  return point - firstDigit + exponent < 0;
}
constexpr std::size_t DeepestNesting = 512;  // readers recurse; no honest document comes near

bool IsWhite(char character) {
  return character == ' ' || character == '\n' || character == '\r' || character == '\t';
}
bool IsDigit(char character) {
  return character >= '0' && character <= '9';
}
bool IsWord(char character) {
  return IsDigit(character) || (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z') ||
         character == '_';
}
}  // namespace

JsonError::JsonError(const std::string& what, int line, int column)
    : std::runtime_error(Format("line {0}, column {1}: {2}", line, column, what)), Line(line), Column(column) {}

JsonReader::JsonReader(std::string_view text) : _source(text) {
  if (_source.starts_with("\xEF\xBB\xBF")) _at = 3;
}

// Counts only the newlines between the last position asked for and the start of the current token,
// so asking for many values does not scan the text again each time. This relies on _start never
// moving back.
int JsonReader::Line() const {
  _line += static_cast<int>(std::count(_source.begin() + static_cast<std::ptrdiff_t>(_counted),
                                       _source.begin() + static_cast<std::ptrdiff_t>(_start), '\n'));
  _counted = _start;
  return _line;
}

int JsonReader::Column() const {
  // Columns count bytes from 1: a newline at offset 10 and a token at 11 give column 1.
  const std::size_t newline = _source.substr(0, _start).rfind('\n');
  return static_cast<int>(newline == std::string_view::npos ? _start + 1 : _start - newline);
}

// Reports where the current token starts, not where reading stopped: a bad escape is placed at the
// opening quote of its text.
void JsonReader::Fail(const std::string& what) const {
  throw JsonError(what, Line(), Column());
}

JsonReader::Token JsonReader::Set(Token token) {
  return _token = token;
}

JsonReader::Token JsonReader::Read() {
  for (;;) {
    while (_at < _source.size() && IsWhite(_source[_at])) ++_at;
    _start = _at;
    if (_at >= _source.size()) {
      if (!_open.empty()) Fail("The text ends inside " + std::string(_open.back() == '{' ? "an object" : "a list"));
      return Set(Token::End);
    }
    const char character = _source[_at];
    // Handled before _expect, which it leaves unchanged, so a comment may stand before any token.
    // Between a name and its colon ReadName allows only white space.
    if (character == '/') return ReadComment();
    switch (_expect) {
      case Expect::CommaOrEnd:
        if (character == '}' || character == ']') return Close(character);
        if (character != ',')
          Fail(Format("Expected a comma or '{0}', found '{1}'", _open.back() == '{' ? "}" : "]",
                      std::string(1, character)));
        ++_at;
        // Back to the state behind the opening bracket, where a closing one is accepted too. So
        // "[1,]" is a list of one, while "[,]" fails in ReadValue.
        _expect = _open.back() == '{' ? Expect::FirstName : Expect::FirstValue;
        continue;
      case Expect::FirstName:
        if (character == '}') return Close(character);
        return ReadName();
      case Expect::FirstValue:
        if (character == ']') return Close(character);
        [[fallthrough]];
      case Expect::Value:
        return ReadValue();
    }
  }
}

JsonReader::Token JsonReader::Open(char kind) {
  if (_open.size() >= DeepestNesting) Fail("Nested too deeply");
  _open += kind;
  ++_at;
  _expect = kind == '{' ? Expect::FirstName : Expect::FirstValue;
  return Set(kind == '{' ? Token::ObjectStart : Token::ArrayStart);
}

JsonReader::Token JsonReader::Close(char kind) {
  if (_open.back() != (kind == '}' ? '{' : '[')) Fail(std::string("Unexpected '") + kind + "'");
  // Popped before AfterValue, which looks at what is still open to decide what may follow.
  _open.pop_back();
  ++_at;
  AfterValue();
  return Set(kind == '}' ? Token::ObjectEnd : Token::ArrayEnd);
}

void JsonReader::AfterValue() {
  // Behind the end of a document another one may follow: whoever reads just one asks for End.
  _expect = _open.empty() ? Expect::Value : Expect::CommaOrEnd;
}

JsonReader::Token JsonReader::ReadName() {
  if (_source[_at] != '"') Fail("Expected a name in double quotes");
  ReadString();
  while (_at < _source.size() && IsWhite(_source[_at])) ++_at;
  if (_at >= _source.size() || _source[_at] != ':')
    Fail("Expected a colon behind the name \"" + std::string(_text) + "\"");
  ++_at;
  _expect = Expect::Value;
  return Set(Token::Name);
}

JsonReader::Token JsonReader::ReadValue() {
  const char character = _source[_at];
  if (character == '{' || character == '[') return Open(character);
  AfterValue();
  if (character == '"') {
    ReadString();
    return Set(Token::Text);
  }
  if (IsDigit(character) || character == '-') return ReadNumber();
  if (Take("true") || Take("false")) {
    _integer = character == 't';
    return Set(Token::Boolean);
  }
  if (Take("null")) return Set(Token::Null);
  if (Take("undefined")) return Set(Token::Undefined);
  if (Take("NaN")) {
    _real = std::numeric_limits<double>::quiet_NaN();
    return Set(Token::Real);
  }
  if (Take("Infinity")) {
    _real = std::numeric_limits<double>::infinity();
    return Set(Token::Real);
  }
  Fail(std::string("Expected a value, found '") + character + "'");
}

bool JsonReader::Take(std::string_view word) {
  if (!_source.substr(_at).starts_with(word)) return false;
  const std::size_t end = _at + word.size();
  // A longer word that merely begins with this one is refused, and _at stays: "nullable" is not
  // null.
  if (end < _source.size() && IsWord(_source[end])) return false;
  _text = _source.substr(_at, word.size());
  _at = end;
  return true;
}

JsonReader::Token JsonReader::ReadNumber() {
  if (Take("-Infinity")) {
    _real = -std::numeric_limits<double>::infinity();
    return Set(Token::Real);
  }
  std::size_t end = _at + (_source[_at] == '-');
  const std::size_t digits = end;
  bool whole = true;
  while (end < _source.size() && IsDigit(_source[end])) ++end;
  const bool leadingZero = end - digits > 1 && _source[digits] == '0';
  bool wellFormed = end > digits && !leadingZero;
  // Reads the digits behind a point or an exponent mark and demands at least one, so "1." and "1e"
  // fail. Such a part makes the number Real, even in "1e2".
  const auto part = [&] {
    whole = false;
    const std::size_t begin = end;
    while (end < _source.size() && IsDigit(_source[end])) ++end;
    wellFormed = wellFormed && end > begin;
  };
  if (end < _source.size() && _source[end] == '.') ++end, part();
  if (end < _source.size() && (_source[end] == 'e' || _source[end] == 'E')) {
    ++end;
    if (end < _source.size() && (_source[end] == '+' || _source[end] == '-')) ++end;
    part();
  }
  if (!wellFormed || (end < _source.size() && IsWord(_source[end]))) Fail("This is no number");
  _text = _source.substr(_at, end - _at);
  _at = end;
  // A whole number too large for the signed integer falls through to the double below and becomes
  // a BigInteger, with its digits still in _text for ParseValue.
  if (whole && std::from_chars(_text.data(), _text.data() + _text.size(), _integer).ec == std::errc())
    return Set(Token::Integer);
  if (std::from_chars(_text.data(), _text.data() + _text.size(), _real).ec == std::errc::result_out_of_range) {
    // from_chars leaves _real unchanged when the number is out of range, so it is set here:
    // "1e-400" to 0, "1e400" to infinity.
    _real = IsBelowOne(_text) ? 0 : std::numeric_limits<double>::infinity();
    if (_text[0] == '-') _real = -_real;
  }
  return Set(whole ? Token::BigInteger : Token::Real);
}

JsonReader::Token JsonReader::ReadComment() {
  const bool block = _source.substr(_at).starts_with("/*");
  if (!block && !_source.substr(_at).starts_with("//")) Fail("Unexpected '/'");
  // Searched from behind the two opening characters, so that a block's first star cannot also
  // serve to close it. A line comment stops before its newline, or at the end of the text.
  const std::size_t end = _source.find(block ? "*/" : "\n", _at + 2);
  if (end == std::string_view::npos && block) Fail("The comment never ends");
  _text = _source.substr(_at + 2, end == std::string_view::npos ? end : end - _at - 2);
  _at = end == std::string_view::npos ? _source.size() : end + (block ? 2 : 0);
  return Set(Token::Comment);
}

unsigned JsonReader::ReadHex() {
  unsigned unit = 0;
  const std::string_view digits = _source.substr(std::min(_at, _source.size()), 4);
  // The second check demands that all four digits were used: "12G4" stops at the third.
  if (digits.size() < 4 || std::from_chars(digits.data(), digits.data() + 4, unit, 16).ptr != digits.data() + 4) {
    Fail("Expected four hexadecimal digits behind \\u");
  }
  _at += 4;
  return unit;
}

// Expects _at on the opening quote and leaves it behind the closing one. A text without escapes
// comes straight from the source; otherwise it is assembled in _unescaped. Raw line breaks and
// control characters are taken as they are.
void JsonReader::ReadString() {
  const std::size_t begin = ++_at;
  while (_at < _source.size() && _source[_at] != '"' && _source[_at] != '\\') ++_at;
  if (_at < _source.size() && _source[_at] == '"') {  // the common case: nothing to unescape
    _text = _source.substr(begin, _at++ - begin);
    return;
  }
  _unescaped.assign(_source, begin, _at - begin);
  while (_at < _source.size() && _source[_at] != '"') {
    if (_source[_at] != '\\') {
      _unescaped += _source[_at++];
      continue;
    }
    // A backslash at the very end yields '\0', which fails in the default case.
    const char escape = ++_at < _source.size() ? _source[_at++] : '\0';
    switch (escape) {
      case 'n':
        _unescaped += '\n';
        break;
      case 't':
        _unescaped += '\t';
        break;
      case 'r':
        _unescaped += '\r';
        break;
      case 'b':
        _unescaped += '\b';
        break;
      case 'f':
        _unescaped += '\f';
        break;
      case '"':
      case '\\':
      case '/':
        _unescaped += escape;
        break;
      case 'u': {
        std::u16string units(1, static_cast<char16_t>(ReadHex()));
        // Joins surrogate halves before converting: D83D is a high half, so the DE00 behind it is
        // added, and both become the single character U+1F600. Taken one by one, neither half
        // stands for a character.
        while (units.back() >= 0xD800 && units.back() < 0xDC00 && _source.substr(_at).starts_with("\\u")) {
          _at += 2;
          units += static_cast<char16_t>(ReadHex());
        }
        _unescaped += ToUtf8(units);
        break;
      }
      default:
        Fail("Unknown escape in a text");
    }
  }
  if (_at >= _source.size()) Fail("The text never ends");
  ++_at;
  _text = _unescaped;
}

Json Json::Parse(std::string_view text) {
  JsonReader reader(text);
  while (reader.Read() == JsonReader::Token::Comment) {
  }
  Json value = ParseValue(reader);
  while (reader.Read() == JsonReader::Token::Comment) {
  }
  // Needed because the reader by itself would go on to another document.
  if (reader.Current() != JsonReader::Token::End) reader.Fail("Something follows the end of the document");
  return value;
}

// Expects the reader on the first token of a value and leaves it on the last. The nesting limit in
// Open also bounds this recursion.
Json Json::ParseValue(JsonReader& reader) {
  using Token = JsonReader::Token;
  const auto next = [&] {
    while (reader.Read() == Token::Comment) {
    }
    return reader.Current();
  };
  Json value;
  const int line = reader.Line();
  switch (reader.Current()) {
    case Token::ObjectStart: {
      Members members;
      while (next() != Token::ObjectEnd) {
        // Copied before next(), as reading on replaces the reader's text. Members with a repeated
        // name are all kept.
        std::string name(reader.Text());
        next();
        members.emplace_back(std::move(name), ParseValue(reader));
      }
      value = std::move(members);
      break;
    }
    case Token::ArrayStart: {
      List list;
      while (next() != Token::ArrayEnd) list.push_back(ParseValue(reader));
      value = std::move(list);
      break;
    }
    case Token::Integer:
      value = reader.Integer();
      break;
    case Token::BigInteger:
      // 9223372036854775808 is one too large for the signed integer but fits here. What does not
      // fit, such as a number below the signed range, is kept as a double.
      if (auto number = ParseNumber<std::uint64_t>(reader.Text())) {
        value = *number;
      } else {
        value = reader.Real();
      }
      break;
    case Token::Real:
      value = reader.Real();
      break;
    case Token::Text:
      value = std::string(reader.Text());
      break;
    case Token::Boolean:
      value = reader.Boolean();
      break;
    case Token::Null:
      break;
    // Undefined ends here, and so does End if the document holds no value.
    default:
      reader.Fail("Expected a value");
  }
  value.Line = line;
  return value;
}

// Searches from the back, so the last of several members with the same name wins. Null also comes
// back for a value that is no object.
const Json* Json::Find(std::string_view name) const {
  const Members* members = Get<Members>();
  if (!members) return nullptr;
  const auto found =
      std::find_if(members->rbegin(), members->rend(), [&](const auto& member) { return member.first == name; });
  return found == members->rend() ? nullptr : &found->second;
}

// Gives a line to this value and those inside it, but keeps lines already set; 0 means none.
void Json::PlaceAt(int line) {
  if (!Line) Line = line;
  if (auto* list = Get<List>()) {
    for (Json& item : *list) item.PlaceAt(line);
  } else if (auto* members = Get<Members>()) {
    for (auto& [name, value] : *members) value.PlaceAt(line);
  }
}

std::optional<double> Json::AsReal() const {
  if (const auto* real = Get<double>()) return *real;
  if (const auto* integer = Get<std::int64_t>()) return static_cast<double>(*integer);
  if (const auto* large = Get<std::uint64_t>()) return static_cast<double>(*large);
  return std::nullopt;
}

std::optional<std::int64_t> Json::AsInteger() const {
  if (const auto* integer = Get<std::int64_t>()) return *integer;
  const auto* real = Get<double>();
  constexpr double kEnd = 0x1p63;
  // 2^63 is the first double too large, while -2^63 still fits. The range is checked before the
  // cast, which is undefined outside it. 2.0 gives 2; 2.5 and NaN differ from their truncation and
  // give nothing.
  if (!real || *real < -kEnd || *real >= kEnd || *real != std::trunc(*real)) return std::nullopt;
  return static_cast<std::int64_t>(*real);
}

Json::Json() = default;
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;

Json Json::Number(float number) {
  // Goes through the text so that the double keeps the digits of the float: if 0.1f is written as
  // "0.1", the result is 0.1, where a plain cast gives 0.10000000149011612.
  const std::string digits = ToText(number);
  return Json(std::isfinite(number) ? ParseNumber<double>(digits).value_or(number) : static_cast<double>(number));
}

std::string_view Json::KindName() const {
  constexpr std::string_view names[] = {"nothing",  "true or false", "a number", "a number",
                                        "a number", "a text",        "a list",   "an object"};
  return names[_value.index()];
}

std::string Json::Write(bool indented) const {
  std::string text;
  Write(text, indented ? 0 : -1);
  return text;
}

// A negative indent means one line and is passed down unchanged. Otherwise it is the level of this
// value, and its items stand one level deeper, at two spaces a level.
void Json::Write(std::string& text, int indent) const {
  const auto line = [&](int level) {
    if (indent >= 0) text.append(1, '\n').append(static_cast<std::size_t>(level) * 2, ' ');
  };
  const auto all = [&](char open, const auto& items, char close, const auto& write) {
    text += open;
    for (std::size_t at = 0; at < items.size(); ++at) {
      if (at) text += ',';
      line(indent + 1);
      write(items[at]);
    }
    if (!items.empty()) line(indent);
    text += close;
  };
  const int inner = indent < 0 ? indent : indent + 1;
  if (const auto* members = Get<Members>()) {
    all('{', *members, '}', [&](const auto& member) {
      AppendJsonText(text, member.first);
      text += indent < 0 ? ":" : ": ";
      member.second.Write(text, inner);
    });
  } else if (const auto* list = Get<List>()) {
    all('[', *list, ']', [&](const Json& item) { item.Write(text, inner); });
  } else if (const auto* words = Get<std::string>()) {
    AppendJsonText(text, *words);
  } else if (const auto* real = Get<double>()) {
    text += ToText(*real);
    // Turns "2" into "2.0", so that a double is read back as Real and not as Integer. Only the
    // digits just appended are searched, since earlier text may hold a point or an 'e'.
    if (std::isfinite(*real) && text.find_first_of(".e", text.size() - ToText(*real).size()) == std::string::npos)
      text += ".0";
  } else if (const auto* integer = Get<std::int64_t>()) {
    text += ToText(*integer);
  } else if (const auto* large = Get<std::uint64_t>()) {
    text += ToText(*large);
  } else if (const auto* boolean = Get<bool>()) {
    text += *boolean ? "true" : "false";
  } else {
    text += "null";
  }
}

void AppendJsonText(std::string& json, std::string_view text) {
  constexpr char hex[] = "0123456789abcdef";
  json += '"';
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t begin = at;
    // Compared unsigned: where char is signed, UTF-8 bytes from 0x80 on are negative and would be
    // taken for control characters.
    while (at < text.size() && static_cast<unsigned char>(text[at]) >= 0x20 && text[at] != '"' && text[at] != '\\')
      ++at;
    json.append(text, begin, at - begin);
    if (at == text.size()) break;
    const char character = text[at++];
    switch (character) {
      case '"':
        json += "\\\"";
        break;
      case '\\':
        json += "\\\\";
        break;
      case '\n':
        json += "\\n";
        break;
      case '\r':
        json += "\\r";
        break;
      case '\t':
        json += "\\t";
        break;
      case '\b':
        json += "\\b";
        break;
      case '\f':
        json += "\\f";
        break;
      default:
        // Only characters below 0x20 get here, so two digits are enough: 0x1F gives '1' and 'f'
        // behind the two zeros.
        json.append("\\u00").append(1, hex[character >> 4]).append(1, hex[character & 15]);
    }
  }
  json += '"';
}

}  // namespace Engine
