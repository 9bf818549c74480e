#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/object/ordered_map.h"
#include "engine/object/text.h"

namespace Veltrane {

class DateTime;

/// Queries, wildcards, lines and names. More on texts is in engine/object/text.h and in std::string itself.
class StringUtils {
 public:
  /// The syntax of a query: it begins after the last Start, Separator divides its pairs, and Assign a key from its
  /// value.
  struct QueryConfig {
    char Start, Separator, Assign;
  };
  static constexpr QueryConfig DefaultQueryConfig{'?', '&', '='};
  using Query = Engine::OrderedMap<std::string, std::string>;

  /// The pairs of "https://...?a=1&b": a key without a value gets an empty one. Into a map, they replace equal keys.
  static Query QueryToDictionary(std::string_view query, QueryConfig config = DefaultQueryConfig);
  static void QueryToDictionary(std::string_view query, Query& dict, QueryConfig config = DefaultQueryConfig);
  /// "a=1&b=x%20y", without a Start. Values may be optional: a pair without one is left out.
  template <class Pairs>
  static std::string DictionaryToQuery(const Pairs& pairs, QueryConfig config = DefaultQueryConfig) {
    std::string query;
    for (const auto& [key, value] : pairs) {
      if (!IsPresent(key) || !IsPresent(value)) continue;
      if (!query.empty()) query += config.Separator;
      query += Engine::EscapeUrl(Present(key)) + config.Assign + Engine::EscapeUrl(Present(value));
    }
    return query;
  }

  /// Whether a path or name fits a pattern; case does not matter. "?" is any one letter, "*" any run of them within a
  /// part of a path. "**" lets the star before it, or itself, run over parts.
  static bool GlobMatch(std::string_view pattern, std::string_view value);
  static bool IsWildcard(std::string_view path) { return path.find_first_of("?*") != std::string_view::npos; }

  /// With exactly one "/" between them.
  static std::string CombineUri(std::string_view baseUri, std::string_view relUri);
  /// Ends with "/".
  static std::string FixBaseUri(std::string_view uri);
  /// "address:port"; 0 for a port that is missing or no number.
  struct Server {
    std::string Address;
    int Port = 0;
  };
  static Server ParseServer(std::string_view input);

  /// Lines end with "\n", or with "\r\n" when they go from Unix to Windows.
  static std::string FixNewLines(std::string_view text, bool fromUnixToWin = false);
  /// Split at every line end of either kind; empty lines are kept. The parts live in the text.
  static std::vector<std::string_view> SplitLines(std::string_view text);

  /// LevelDataId becomes level_data_id; every capital begins a word.
  static std::string ToSnakeCase(std::string_view text, bool trimUnderscores);
  /// level_data_id becomes LevelDataId; capitals stay.
  static std::string ToCamelCase(std::string_view text);

  static std::string GetCommonPrefix(const std::vector<std::string>& samples);
  /// Part 1 of "1.20.3" is 20; -1 for one that is missing or no number.
  static int GetVersionPart(std::string_view version, int part);
  static std::string RemoveSuffix(std::string_view text, std::string_view suffix);
  /// The first one that fits.
  static std::string RemoveSuffixes(std::string_view text, const std::vector<std::string>& suffixes);

  /// "20240131T235958Z", in the date's own reading.
  static std::string GetIsoTimeStr(const DateTime& date);
  /// The midnight of a day that is written "20240131".
  static std::string GetIsoTimeStr(std::string_view day);

  /// A text's UTF-16 units as bytes, the low one first; and back.
  static std::string GetBytes(std::string_view text);
  static std::string GetString(std::string_view bytes);

  /// Each pair in a format of {0}, the key, and {1}, the value.
  template <class Pairs>
  static std::string DictToString(const Pairs& pairs, std::string_view format = {}) {
    std::string text;
    for (const auto& [key, value] : pairs) text += Engine::Format(format.empty() ? "{0}='{1}' " : format, key, value);
    return text;
  }
  /// The text forms of all items; optional ones that hold nothing are left out.
  template <class Items>
  static std::string Join(const Items& items, std::string_view separator = ", ") {
    std::string text;
    bool isFirst = true;
    for (const auto& item : items) {
      if (!IsPresent(item)) continue;
      if (!isFirst) text += separator;
      text += Engine::FormatValue(Present(item)).ToString();
      isFirst = false;
    }
    return text;
  }

 private:
  template <class T>
  static constexpr bool MayBeAbsent = requires(const T& value) {
    value.has_value();
  };
  template <class T>
  static bool IsPresent(const T& value) {
    if constexpr (MayBeAbsent<T>) {
      return value.has_value();
    } else {
      return true;
    }
  }
  template <class T>
  static const auto& Present(const T& value) {
    if constexpr (MayBeAbsent<T>) {
      return *value;
    } else {
      return value;
    }
  }
};

}  // namespace Veltrane
