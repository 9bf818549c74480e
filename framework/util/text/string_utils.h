#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/object/ordered_map.h"
#include "engine/object/text.h"

namespace Veltrane {

class DateTime;

/// Helpers for URL queries, wildcards, lines and names. See also engine/object/text.h.
class StringUtils {
 public:
  /// The syntax of a query: it begins after the last Start, Separator divides its pairs, and Assign a key from its
  /// value.
  struct QueryConfig {
    char Start, Separator, Assign;
  };
  static constexpr QueryConfig DefaultQueryConfig{'?', '&', '='};
  using Query = Engine::OrderedMap<std::string, std::string>;

  /// Parses "https://...?a=1&b"; a key without a value gets an empty one. Existing keys in `dict` are overwritten.
  static Query QueryToDictionary(std::string_view query, QueryConfig config = DefaultQueryConfig);
  static void QueryToDictionary(std::string_view query, Query& dict, QueryConfig config = DefaultQueryConfig);
  /// Builds "a=1&b=x%20y", without the Start character. Pairs with an empty optional or a null pointer are skipped.
  template <class Pairs = Query>
  static std::string DictionaryToQuery(const Pairs& pairs, QueryConfig config = DefaultQueryConfig) {
    std::string query;
    for (const auto& [key, value] : pairs) {
      if (!IsPresent(key) || !IsPresent(value)) continue;
      if (!query.empty()) query += config.Separator;
      query += Engine::EscapeUrl(Present(key)) + config.Assign + Engine::EscapeUrl(Present(value));
    }
    return query;
  }

  /// Case-insensitive glob match. "?" matches one character, "*" any run within a path segment. "**" lets the star
  /// before it, or itself, span segments.
  static bool GlobMatch(std::string_view pattern, std::string_view value);
  static bool IsWildcard(std::string_view path) { return path.find_first_of("?*") != std::string_view::npos; }

  /// Joins them with a single "/".
  static std::string CombineUri(std::string_view baseUri, std::string_view relUri);
  /// Appends "/" if it is missing.
  static std::string FixBaseUri(std::string_view uri);
  /// A parsed "address:port". Port is 0 if missing or not a number.
  struct Server {
    std::string Address;
    int Port = 0;
  };
  static Server ParseServer(std::string_view input);

  /// Normalizes line endings to "\n", or to "\r\n" with `fromUnixToWin`.
  static std::string FixNewLines(std::string_view text, bool fromUnixToWin = false);
  /// Splits at line endings of either kind; empty lines are kept. The views point into `text`.
  static std::vector<std::string_view> SplitLines(std::string_view text);

  /// LevelDataId becomes level_data_id; every capital begins a word.
  static std::string ToSnakeCase(std::string_view text, bool trimUnderscores);
  /// level_data_id becomes LevelDataId; capitals stay.
  static std::string ToCamelCase(std::string_view text);

  static std::string GetCommonPrefix(const std::vector<std::string>& samples);
  /// Part 1 of "1.20.3" is 20; -1 if the part is missing or not a number.
  static int GetVersionPart(std::string_view version, int part);
  static std::string RemoveSuffix(std::string_view text, std::string_view suffix);
  /// Removes the first suffix that matches.
  static std::string RemoveSuffixes(std::string_view text, const std::vector<std::string>& suffixes);

  /// "20240131T235958Z", without time zone conversion.
  static std::string GetIsoTimeStr(const DateTime& date);
  /// The same for midnight of a day given as "20240131".
  static std::string GetIsoTimeStr(std::string_view day);

  /// Converts a string to and from UTF-16LE bytes.
  static std::string GetBytes(std::string_view text);
  static std::string GetString(std::string_view bytes);

  /// Formats each pair with {0} as the key and {1} as the value.
  template <class Pairs = Query>
  static std::string DictToString(const Pairs& pairs, std::string_view format = {}) {
    std::string text;
    for (const auto& [key, value] : pairs) text += Engine::Format(format.empty() ? "{0}='{1}' " : format, key, value);
    return text;
  }
  /// Joins the items as strings, skipping empty optionals and null pointers.
  template <class Items = std::initializer_list<Engine::FormatValue>>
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
    } else if constexpr (std::is_pointer_v<T>) {
      return value != nullptr;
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
