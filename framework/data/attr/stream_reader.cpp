/*
 * Reads data as a stream of tokens and builds attribute trees or single values from it. Read moves
 * to a token, which Token and Value then describe; TreeReader descends recursively through the
 * tokens and stops on the last one of its element, so callers must Read before going on. Document
 * adds the first Read and the check for the end of the input. The Get methods convert the current
 * token without moving, and the Skip methods pass over content without building anything.
 */
#include "framework/data/attr/stream_reader.h"

#include <cmath>
#include <exception>
#include <limits>

#include "engine/object/text.h"
#include "framework/data/attr/attr_node.h"
#include "framework/data/attr/attr_parser.h"
#include "framework/data/attr/numbers/number_text.h"

namespace Veltrane {

namespace {

/// Builds one tree; its nodes share a block.
template <class Reader>
class TreeReader {
 public:
  explicit TreeReader(Reader& reader) : _reader(reader) {}

  Attr Element() {
    switch (_reader.Token()) {
      case StreamToken::None:
        return Attr();
      case StreamToken::ObjectStart:
        return Object();
      case StreamToken::ArrayStart:
        return Array();
      default:
        return Value();
    }
  }

  AttrDic Object() {
    // Nested objects push to the same vector, so this mark separates this object's entries from
    // those of the enclosing ones. An entry goes in only after its value is complete, and Dic has
    // to take everything from the mark on, or the rest would end up in the parent.
    const std::size_t begin = _entries.size();
    while (_reader.Read() && _reader.Token() != StreamToken::ObjectEnd) {
      if (_reader.Token() != StreamToken::PropertyName) {
        throw std::runtime_error("Trying to parse object without property name.");
      }
      // The name is copied because the string view is valid only until the next Read.
      std::string name(std::get<std::string_view>(_reader.Value()));
      _reader.Read();
      Attr element = Element();
      _entries.emplace_back(std::move(name), std::move(element));
    }
    return _maker.Dic(_entries, begin);
  }

  AttrList Array() {
    const std::size_t begin = _items.size();
    while (_reader.Read() && _reader.Token() != StreamToken::ArrayEnd) {
      Attr element = Element();
      _items.push_back(std::move(element));
    }
    return _maker.List(_items, begin);
  }

  Attr Value() {
    switch (_reader.Token()) {
      case StreamToken::Int:
        return _maker.Value(std::get<std::int32_t>(_reader.Value()));
      case StreamToken::Long:
        return _maker.Value(std::get<std::int64_t>(_reader.Value()));
      case StreamToken::Double:
        return _maker.Value(std::get<double>(_reader.Value()));
      case StreamToken::Boolean:
        return _maker.Value(std::get<bool>(_reader.Value()));
      case StreamToken::String:
        return _maker.Value(std::get<std::string_view>(_reader.Value()));
      case StreamToken::Null:
        return AttrValue();
      default:
        throw std::runtime_error("Unsupported attr value.");
    }
  }

 private:
  Reader& _reader;
  Detail::AttrMaker _maker;
  std::vector<std::pair<std::string, Attr>> _entries;  // of the containers that are open
  std::vector<Attr> _items;
};

// Instantiated for each reader type: as JsonStreamReader is final, its methods can be called
// directly, without virtual dispatch.
template <class Reader>
Attr Document(Reader& reader) {
  try {
    // For an empty input the token is None and Element returns a null handle, which becomes an
    // empty value below. The second Read must find the end. Whatever is thrown, here or in the
    // reader, is nested in the SerializationError.
    reader.Read();
    const Attr tree = TreeReader(reader).Element();
    if (reader.Read()) throw std::runtime_error("not all tokens were read when parsing the element");
    return tree.IsNone() ? AttrValue() : tree;
  } catch (...) {
    std::throw_with_nested(SerializationError("Error reading data"));
  }
}

}  // namespace

// ---------------------------------------------------------------- JsonStreamReader

JsonStreamReader::JsonStreamReader(std::string_view data)
    : _decoded(Engine::IsUtf8(data) ? "" : Engine::DecodeText(std::string(data))),
      _reader(_decoded.empty() ? data : std::string_view(_decoded)) {}

// Brackets and Null leave `_value` as it was, so Value() has a meaning only for names and the
// other values. A comment or undefined also gives None, so the end is told apart by the return
// value.
bool JsonStreamReader::Read() {
  using Json = Engine::JsonReader::Token;
  switch (_reader.Read()) {
    case Json::ObjectStart:
      _token = StreamToken::ObjectStart;
      break;
    case Json::ArrayStart:
      _token = StreamToken::ArrayStart;
      break;
    case Json::ObjectEnd:
      _token = StreamToken::ObjectEnd;
      break;
    case Json::ArrayEnd:
      _token = StreamToken::ArrayEnd;
      break;
    case Json::Null:
      _token = StreamToken::Null;
      break;
    case Json::Name:
      _token = StreamToken::PropertyName;
      _value = _reader.Text();
      break;
    case Json::Text:
      _token = StreamToken::String;
      _value = _reader.Text();
      break;
    case Json::Integer:
      // The cast changes numbers that need more than 32 bits: 3000000000 turns into -1294967296,
      // differs from the original and is therefore a Long.
      if (const std::int64_t number = _reader.Integer(); number == static_cast<std::int32_t>(number)) {
        _token = StreamToken::Int;
        _value = static_cast<std::int32_t>(number);
      } else {
        _token = StreamToken::Long;
        _value = number;
      }
      break;
    case Json::BigInteger:
    case Json::Real:
      _token = StreamToken::Double;
      _value = _reader.Real();
      break;
    case Json::Boolean:
      _token = StreamToken::Boolean;
      _value = _reader.Boolean();
      break;
    case Json::Comment:
    case Json::Undefined:
      _token = StreamToken::None;
      _value = {};
      break;
    case Json::End:
      _token = StreamToken::None;
      _value = {};
      return false;
  }
  return true;
}

// ---------------------------------------------------------------- ConfigStreamReader

bool ConfigStreamReader::Read() {
  // The call that reaches step 5 also advances the inner reader, and the step stays at 5 while
  // that has tokens. The call that finds it at its end moves straight on to the first closing
  // bracket, the next one to the second, and from step 8 on Read returns false.
  if (_step < kInside) ++_step;
  if (_step == kInside && _reader.Read()) return true;
  if (_step >= kInside && _step < kEnd) ++_step;
  return _step < kEnd;
}

StreamToken ConfigStreamReader::Token() const {
  using enum StreamToken;
  constexpr StreamToken tokens[] = {None, ObjectStart, PropertyName, ObjectStart, PropertyName,
                                    None, ObjectEnd,   ObjectEnd,    None};
  // The None at index 5 only fills the place, since in that step the inner reader answers.
  return _step == kInside ? _reader.Token() : tokens[_step];
}

const IStreamReader::Payload& ConfigStreamReader::Value() const {
  static const Payload none, data = std::string_view("game_data"), config = std::string_view("config");
  return _step == kInside ? _reader.Value() : _step == 2 ? data : _step == 4 ? config : none;
}

// ---------------------------------------------------------------- StreamReaderExtensions

Attr StreamReaderExtensions::ParseElement(IStreamReader& reader) {
  return TreeReader(reader).Element();
}
AttrDic StreamReaderExtensions::ParseObject(IStreamReader& reader) {
  return TreeReader(reader).Object();
}
AttrList StreamReaderExtensions::ParseArray(IStreamReader& reader) {
  return TreeReader(reader).Array();
}
Attr StreamReaderExtensions::ParseValue(IStreamReader& reader) {
  return TreeReader(reader).Value();
}

Attr StreamReaderExtensions::ParseDocument(IStreamReader& reader) {
  return Document(reader);
}
Attr StreamReaderExtensions::ParseDocument(JsonStreamReader& reader) {
  return Document(reader);
}

void StreamReaderExtensions::SkipElement(IStreamReader& reader) {
  int depth = 0;
  // The depth is checked before reading, so a single value ends the loop without moving. For
  // {"a":[1]} the depth goes 1, 2, 1, 0, and the reader stays on the last bracket.
  do {
    using enum StreamToken;
    const StreamToken token = reader.Token();
    if (token == ObjectStart || token == ArrayStart) ++depth;
    if (token == ObjectEnd || token == ArrayEnd) --depth;
  } while (depth > 0 && reader.Read());
}

// SkipElement does nothing on a name and passes over a nested container as a whole, so the
// ObjectEnd found here belongs to the current object.
void StreamReaderExtensions::SkipToObjectEnd(IStreamReader& reader) {
  while (reader.Read() && reader.Token() != StreamToken::ObjectEnd) SkipElement(reader);
}

namespace {

template <class Number>
Number NumberOf(const IStreamReader& reader, Number defaultValue) {
  if (reader.Token() == StreamToken::Null) return defaultValue;  // Value() still holds the previous token's
  if (const auto* number = std::get_if<Number>(&reader.Value())) return *number;
  // Other types are converted through text, so the Double 2.0 becomes "2" and works as an integer,
  // while 2.5 gives the default. The string "1,234" is accepted for a double, but not for an
  // integer.
  return NumberText::ReadGrouped<Number>(StreamReaderExtensions::GetStringValue(reader)).value_or(defaultValue);
}

}  // namespace

std::int32_t StreamReaderExtensions::GetIntValue(const IStreamReader& reader, std::int32_t defaultValue) {
  return NumberOf(reader, defaultValue);
}
std::int64_t StreamReaderExtensions::GetLongValue(const IStreamReader& reader, std::int64_t defaultValue) {
  return NumberOf(reader, defaultValue);
}
double StreamReaderExtensions::GetDoubleValue(const IStreamReader& reader, double defaultValue) {
  return NumberOf(reader, defaultValue);
}
float StreamReaderExtensions::GetFloatValue(const IStreamReader& reader, float defaultValue) {
  // A finite number beyond the float range, such as 1E+39, becomes infinite in the cast and gives
  // the default; a real infinity is passed on.
  const auto number = NumberOf<double>(reader, defaultValue);
  const auto single = static_cast<float>(number);
  return std::isinf(single) && !std::isinf(number) ? defaultValue : single;
}

bool StreamReaderExtensions::GetBoolValue(const IStreamReader& reader) {
  return reader.Token() == StreamToken::Boolean && std::get<bool>(reader.Value());
}

std::string StreamReaderExtensions::GetStringValue(const IStreamReader& reader) {
  return std::visit(
      [](const auto& value) -> std::string {
        if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::monostate>)
          return "";
        else if constexpr (std::is_same_v<std::decay_t<decltype(value)>, double>)
          return NumberText::General(value);
        else if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::string_view>)
          return std::string(value);
        else
          return Engine::ToText(value);
      },
      reader.Value());
}

}  // namespace Veltrane
