#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace Engine {

/// What is wrong in a JSON text, and where.
class JsonError : public std::runtime_error {
 public:
  JsonError(const std::string& what, int line, int column);
  int Line, Column;
};

/// Reads a JSON text token by token. Beyond the standard it takes comments, a comma behind the last element, a leading
/// byte-order mark and the bare words NaN, Infinity, -Infinity and undefined.
class JsonReader {
 public:
  enum class Token {
    End,
    ObjectStart,
    Name,
    ObjectEnd,
    ArrayStart,
    ArrayEnd,
    Integer,
    BigInteger,
    Real,
    Text,
    Boolean,
    Null,
    Comment,
    Undefined
  };

  /// The text must outlive the reader.
  explicit JsonReader(std::string_view text);

  /// Moves to the next token; keeps returning End after the last one.
  Token Read();
  Token Current() const { return _token; }

  /// The name or the text of a string; the digits of a number. Valid until the next Read.
  std::string_view Text() const { return _text; }
  std::int64_t Integer() const { return _integer; }
  double Real() const { return _real; }
  bool Boolean() const { return _integer != 0; }

  /// Where the current token begins, counted from 1.
  int Line() const;
  int Column() const;
  [[noreturn]] void Fail(const std::string& what) const;

 private:
  enum class Expect { Value, FirstValue, FirstName, CommaOrEnd };

  Token Set(Token token);
  Token Open(char kind);
  Token Close(char kind);
  Token ReadName();
  Token ReadValue();
  Token ReadNumber();
  Token ReadComment();
  void ReadString();
  unsigned ReadHex();
  bool Take(std::string_view word);
  void AfterValue();

  std::string_view _source;
  std::size_t _at = 0, _start = 0;
  mutable std::size_t _counted = 0;  // the lines up to here are counted already
  mutable int _line = 1;
  Token _token = Token::End;
  Expect _expect = Expect::Value;
  std::string _open;  // the brackets around the current place
  std::string_view _text;
  std::string _unescaped;
  std::int64_t _integer = 0;
  double _real = 0;
};

/// A JSON document as a tree that knows where each value stood, for files written by hand and for records.
class Json {
 public:
  using List = std::vector<Json>;
  using Members = std::vector<std::pair<std::string, Json>>;  // in the order of the text

  // Out of line: the special members of a recursive variant are slow to compile.
  Json();
  Json(const Json& other);
  Json(Json&& other) noexcept;
  Json& operator=(const Json& other);
  Json& operator=(Json&& other) noexcept;
  ~Json();
  template <class T>
  Json(T value) : _value(std::move(value)) {}

  static Json Parse(std::string_view text);
  /// Compact, or indented by two blanks a level.
  std::string Write(bool indented = false) const;

  bool IsNull() const { return std::holds_alternative<std::monostate>(_value); }
  bool IsNumber() const { return Get<std::int64_t>() || Get<std::uint64_t>() || Get<double>(); }
  /// The value when it is of that kind, else null: bool, std::int64_t, std::uint64_t (only above the signed range),
  /// double, std::string, List or Members.
  template <class T>
  const T* Get() const {
    return std::get_if<T>(&_value);
  }
  template <class T>
  T* Get() {
    return std::get_if<T>(&_value);
  }

  /// Any number as a double; null if this is not a number.
  std::optional<double> AsReal() const;
  /// A signed whole number, also one written as 100.0 or 1e2; null for anything else.
  std::optional<std::int64_t> AsInteger() const;
  /// A real number in the fewest digits that read back the same; a float keeps to its own precision.
  static Json Number(double number) { return Json(number); }
  static Json Number(float number);

  /// A member of an object; null when there is no such member or this is no object.
  const Json* Find(std::string_view name) const;
  /// What this is, for messages: "a text", "a list".
  std::string_view KindName() const;

  int Line = 0;
  /// Sets this line number on every nested value that has none.
  void PlaceAt(int line);

 private:
  static Json ParseValue(JsonReader& reader);
  void Write(std::string& text, int indent) const;

  std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, List, Members> _value;
};

/// A text as a JSON string, in its quotes.
void AppendJsonText(std::string& json, std::string_view text);

}  // namespace Engine
