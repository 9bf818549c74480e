/*
 * Turns an attribute tree into JSON text by walking it depth first and appending to one string.
 * Serialize first asks Visit for a plain number text, which only a top-level float, double or
 * Decimal yields; everything else goes to JsonWriter. There, Write recurses through dictionaries
 * and lists, and Visit hands each leaf to the call operator for its type. Brackets and line breaks
 * share one depth counter, so each Open needs its Close.
 */
#include "framework/data/attr/json_attr_serializer.h"

#include <cmath>

#include "engine/object/json.h"
#include "framework/data/attr/attr_node.h"
#include "framework/data/attr/numbers/number_text.h"

namespace Veltrane {

namespace {

template <class Visitor>
decltype(auto) Visit(const Attr& value, Visitor&& visitor) {
  // The cast below holds only for value nodes, so empty handles and containers take the monostate
  // path. JsonWriter prints null for it, and the lambda in Serialize returns an empty text.
  if (value.IsNone() || !value.IsValue()) return visitor(std::monostate());
  return static_cast<const Detail::ValueNode*>(value.Node())->Visit(std::forward<Visitor>(visitor));
}

class JsonWriter {
 public:
  explicit JsonWriter(bool isIndented) : _isIndented(isIndented) {}
  std::string Text;

  void Write(const Attr& attr) {
    if (attr.IsDic()) {
      Open('{');
      for (bool isFirst = true; const auto& [key, item] : attr.AsDic()) {
        Next(std::exchange(isFirst, false));
        Engine::AppendJsonText(Text, key);
        Text += _isIndented ? ": " : ":";
        Write(item);
      }
      Close('}', attr.AsDic().Count() == 0);
    } else if (attr.IsList()) {
      Open('[');
      for (bool isFirst = true; const Attr& item : attr.AsList()) {
        Next(std::exchange(isFirst, false));
        Write(item);
      }
      Close(']', attr.AsList().Count() == 0);
    } else {
      Visit(attr, *this);
    }
  }

  void operator()(std::monostate) { Text += "null"; }
  void operator()(std::string_view text) { Engine::AppendJsonText(Text, text); }
  void operator()(bool value) { Text += value ? "true" : "false"; }
  void operator()(std::int32_t number) { Text += Engine::ToText(number); }
  void operator()(std::int64_t number) { Text += Engine::ToText(number); }
  void operator()(float number) { WriteFraction(NumberText::Exact(number), std::isfinite(number)); }
  void operator()(double number) { WriteFraction(NumberText::Exact(number), std::isfinite(number)); }
  void operator()(const Decimal& number) { WriteFraction(number.ToString(), true); }

 private:
  /// Adds ".0" if needed to read back as floating-point. NaN and infinities are not valid JSON, so they are quoted.
  void WriteFraction(const std::string& number, bool isNumber) {
    if (!isNumber) return Engine::AppendJsonText(Text, number);
    Text += number;
    // Exact turns 2.0 into "2", which JsonStreamReader would return as an Int. "1E+16" already has
    // an exponent and stays as it is.
    if (number.find_first_of(".E") == std::string::npos) Text += ".0";
  }

  void Open(char bracket) {
    Text += bracket;
    ++_depth;
  }
  void Next(bool isFirst) {
    if (!isFirst) Text += ',';
    Break();
  }
  void Close(char bracket, bool isEmpty) {
    // The depth drops before the break so that the bracket lines up with the line that opened it.
    // An empty container skips the break and stays "{}" or "[]".
    --_depth;
    if (!isEmpty) Break();
    Text += bracket;
  }
  void Break() {
    if (_isIndented) Text.append(1, '\n').append(_depth * 2, ' ');
  }

  const bool _isIndented;
  std::size_t _depth = 0;
};

}  // namespace

std::string JsonAttrSerializer::Serialize(const Attr& attr) const {
  // A top-level floating-point value is written without ".0", and NaN and the infinities unquoted.
  const std::string fraction = Visit(attr, [](const auto& value) -> std::string {
    if constexpr (std::is_floating_point_v<std::decay_t<decltype(value)>>) return NumberText::Exact(value);
    if constexpr (std::is_same_v<std::decay_t<decltype(value)>, Decimal>) return value.ToString();
    return "";
  });
  if (!fraction.empty()) return fraction;
  JsonWriter writer(PrettyPrint);
  writer.Write(attr);
  return std::move(writer.Text);
}

}  // namespace Veltrane
