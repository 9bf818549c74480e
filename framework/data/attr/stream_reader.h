#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

#include "engine/object/json.h"
#include "framework/data/attr/attr.h"

namespace Veltrane {

enum class StreamToken {
  None,
  ObjectStart,
  PropertyName,
  ObjectEnd,
  ArrayStart,
  ArrayEnd,
  Int,
  Long,
  Double,
  String,
  Boolean,
  Null
};

/// A format-independent token reader. StreamReaderExtensions builds trees and values from it.
class IStreamReader {
 public:
  using Payload = std::variant<std::monostate, std::string_view, std::int32_t, std::int64_t, double, bool>;

  virtual ~IStreamReader() = default;
  /// The token None stands for a comment, the word undefined, and the end of the input.
  virtual StreamToken Token() const = 0;
  /// Moves to the next token; false at the end.
  virtual bool Read() = 0;
  /// The current token's value. A string is valid until the next Read.
  virtual const Payload& Value() const = 0;
};

/// Tokenizes a JSON text, which must outlive the reader. Throws on invalid JSON.
class JsonStreamReader final : public IStreamReader {
 public:
  explicit JsonStreamReader(std::string_view data);

  StreamToken Token() const override { return _token; }
  bool Read() override;
  const Payload& Value() const override { return _value; }

 private:
  std::string _decoded;  // the text, when the data was not UTF-8
  Engine::JsonReader _reader;
  StreamToken _token = StreamToken::None;
  Payload _value;
};

/// Tokenizes a JSON text as if it were wrapped in {"game_data":{"config": ...}}.
class ConfigStreamReader final : public IStreamReader {
 public:
  explicit ConfigStreamReader(std::string_view data) : _reader(data) {}

  StreamToken Token() const override;
  bool Read() override;
  const Payload& Value() const override;

 private:
  static constexpr int kInside = 5, kEnd = 8;  // steps 1 to 4 open the two objects, 6 and 7 close them

  JsonStreamReader _reader;
  int _step = 0;
};

class EmptyStreamReader final : public IStreamReader {
 public:
  StreamToken Token() const override { return StreamToken::None; }
  bool Read() override { return false; }
  const Payload& Value() const override {
    static const Payload none;
    return none;
  }
};

/// Builds trees and values from a reader that is positioned on the first token of an element.
class StreamReaderExtensions {
 public:
  /// The element as a tree; a null handle for a None token. Throws on unexpected tokens.
  static Attr ParseElement(IStreamReader& reader);
  static AttrDic ParseObject(IStreamReader& reader);
  static AttrList ParseArray(IStreamReader& reader);
  static Attr ParseValue(IStreamReader& reader);
  /// The single element of a fresh reader; an empty value for empty input. Throws a SerializationError for malformed
  /// input and for trailing tokens.
  static Attr ParseDocument(IStreamReader& reader);
  static Attr ParseDocument(JsonStreamReader& reader);  // the same, faster

  /// Moves to the last token of the element.
  static void SkipElement(IStreamReader& reader);
  /// Moves to the end of the object that the reader is in.
  static void SkipToObjectEnd(IStreamReader& reader);

  /// The current token as a number; `defaultValue` if it is null or unparsable.
  static std::int32_t GetIntValue(const IStreamReader& reader, std::int32_t defaultValue);
  static std::int64_t GetLongValue(const IStreamReader& reader, std::int64_t defaultValue);
  static float GetFloatValue(const IStreamReader& reader, float defaultValue);
  static double GetDoubleValue(const IStreamReader& reader, double defaultValue);
  /// False if the token is not a boolean.
  static bool GetBoolValue(const IStreamReader& reader);
  static std::string GetStringValue(const IStreamReader& reader);
};

}  // namespace Veltrane
