/*
 * Implements the text helpers, which keep no state between calls. Parsing functions cut the text
 * into views first and convert the pieces afterwards. Where single characters matter, as in
 * globbing and case conversion, the UTF-8 text goes through UTF-16, so that a letter such as é is
 * one unit and not two bytes. Malformed input yields a fallback value in some helpers and
 * std::invalid_argument in others, so check which before relying on either.
 */
#include "framework/util/text/string_utils.h"

#include <algorithm>
#include <stdexcept>

#include "framework/util/time/date_time.h"

namespace Veltrane {

namespace {

/// Never: the rest of the pattern cannot match later in the value either, so stop backtracking.
enum class Fit { No, Yes, Never };

// Matches literals in step and tries every length for a star by calling itself on the rest of both
// texts.
Fit Match(std::u16string pattern, std::u16string_view value) {
  if (pattern.find(u"**") == std::u16string::npos) {
    // Equal slash counts keep a star within its segment: if it swallowed a slash, the rest of the
    // value would have one too few and this test would fail in the recursive call.
    if (std::count(pattern.begin(), pattern.end(), u'/') != std::count(value.begin(), value.end(), u'/'))
      return Fit::No;
  } else {
    for (std::size_t at = 0; (at = pattern.find(u"**", at)) != std::u16string::npos; ++at) pattern.erase(at, 1);
  }
  for (std::size_t at = 0; at < pattern.size(); ++at) {
    if (pattern[at] == u'*') {
      // Starts at an empty run and includes value.size(), so that a star can also take everything
      // that is left.
      for (std::size_t tail = at; tail <= value.size(); ++tail) {
        const Fit fit = Match(pattern.substr(at + 1), value.substr(tail));
        // Passing Never on keeps the search short: for "*a*b" and "aaaa", the second star finds no
        // b after the first a, so the first star need not try the other ones.
        if (fit != Fit::No) return fit;
      }
      return Fit::Never;
    }
    if (at >= value.size() || (pattern[at] != u'?' && pattern[at] != value[at])) return Fit::No;
  }
  // The pattern is used up here, so a longer value is no match.
  return pattern.size() == value.size() ? Fit::Yes : Fit::No;
}

bool IsUpper(char16_t unit) {
  return Engine::ToLower(unit) != unit;
}

}  // namespace

StringUtils::Query StringUtils::QueryToDictionary(std::string_view query, QueryConfig config) {
  Query dict;
  QueryToDictionary(query, dict, config);
  return dict;
}

void StringUtils::QueryToDictionary(std::string_view query, Query& dict, QueryConfig config) {
  query = query.substr(query.rfind(config.Start) + 1);  // npos + 1 is the start
  for (const std::string_view pair : Engine::Split(query, config.Separator)) {
    const std::vector<std::string_view> parts = Engine::Split(pair, config.Assign);
    // Unescaping must follow the splits; otherwise an escaped "&" or "=" within a value would
    // divide it.
    if (parts.size() > 1) {
      dict.Set(Engine::UnescapeUrl(parts[0]), Engine::UnescapeUrl(parts[1]));
    } else if (!pair.empty()) {
      dict.Set(Engine::UnescapeUrl(pair), "");
    }
  }
}

bool StringUtils::GlobMatch(std::string_view pattern, std::string_view value) {
  // Never counts as no match, like No.
  return Match(Engine::ToUtf16(Engine::ToUpper(pattern)), Engine::ToUtf16(Engine::ToUpper(value))) == Fit::Yes;
}

std::string StringUtils::CombineUri(std::string_view baseUri, std::string_view relUri) {
  // The min turns npos into the size, since substr would throw for a relUri that is empty or all
  // slashes. "a" and "//b" give "a/b".
  return FixBaseUri(baseUri) + std::string(relUri.substr(std::min(relUri.find_first_not_of('/'), relUri.size())));
}

std::string StringUtils::FixBaseUri(std::string_view uri) {
  return std::string(uri) + (uri.ends_with('/') ? "" : "/");
}

StringUtils::Server StringUtils::ParseServer(std::string_view input) {
  const std::vector<std::string_view> parts = Engine::Split(input, ':');
  return {std::string(parts[0]), parts.size() > 1 ? Engine::ParseNumber<int>(parts[1]).value_or(0) : 0};
}

std::string StringUtils::FixNewLines(std::string_view text, bool fromUnixToWin) {
  std::string result;
  for (std::size_t at = 0; at < text.size(); ++at) {
    // Only a "\r" directly before "\n" is dropped; a lone one stays. The other direction adds "\r"
    // only where it is missing, so text that is already converted does not change.
    const bool isPair = text.substr(at).starts_with("\r\n");
    if (isPair && !fromUnixToWin) continue;
    if (fromUnixToWin && text[at] == '\n' && (at == 0 || text[at - 1] != '\r')) result += '\r';
    result += text[at];
  }
  return result;
}

std::vector<std::string_view> StringUtils::SplitLines(std::string_view text) {
  std::vector<std::string_view> lines = Engine::Split(text, '\n');
  // The last piece has no "\n" after it, so a "\r" at its end is not part of a line ending and
  // stays.
  for (std::size_t at = 0; at + 1 < lines.size(); ++at) {
    if (lines[at].ends_with('\r')) lines[at].remove_suffix(1);
  }
  return lines;
}

std::string StringUtils::ToSnakeCase(std::string_view text, bool trimUnderscores) {
  if (trimUnderscores) {
    // For a text of underscores only, the min gives an empty view, and below npos + 1 becomes 0,
    // so the result is empty.
    text = text.substr(std::min(text.find_first_not_of('_'), text.size()));
    text = text.substr(0, text.find_last_not_of('_') + 1);
  }
  std::u16string result;
  for (const char16_t unit : Engine::ToUtf16(text)) {
    if (!result.empty() && IsUpper(unit)) result += u'_';
    result += Engine::ToLower(unit);
  }
  return Engine::ToUtf8(result);
}

std::string StringUtils::ToCamelCase(std::string_view text) {
  std::u16string result;
  bool beginsWord = true;
  for (const char16_t unit : Engine::ToUtf16(text)) {
    if (unit != u'_') result += beginsWord ? Engine::ToUpper(unit) : unit;
    beginsWord = unit == u'_';
  }
  return Engine::ToUtf8(result);
}

std::string StringUtils::GetCommonPrefix(const std::vector<std::string>& samples) {
  if (samples.empty()) return "";
  const std::string& first = samples[0];
  auto end = first.end();
  // The end can only move back, as each sample is compared just with the prefix still shared:
  // "level_10" and "level_12" leave "level_1".
  for (const std::string& sample : samples) end = std::mismatch(first.begin(), end, sample.begin(), sample.end()).first;
  while (end != first.end() && (*end & 0xC0) == 0x80) --end;  // do not split a UTF-8 sequence
  return std::string(first.begin(), end);
}

int StringUtils::GetVersionPart(std::string_view version, int part) {
  const std::vector<std::string_view> parts = Engine::Split(version, '.');
  if (part < 0 || static_cast<std::size_t>(part) >= parts.size()) return -1;
  return Engine::ParseNumber<int>(parts[static_cast<std::size_t>(part)]).value_or(-1);
}

std::string StringUtils::RemoveSuffix(std::string_view text, std::string_view suffix) {
  if (text.ends_with(suffix)) text.remove_suffix(suffix.size());
  return std::string(text);
}

std::string StringUtils::RemoveSuffixes(std::string_view text, const std::vector<std::string>& suffixes) {
  for (const std::string& suffix : suffixes) {
    // Every text ends with an empty suffix, so one in the list would end the search before the
    // later suffixes.
    if (!suffix.empty() && text.ends_with(suffix)) return RemoveSuffix(text, suffix);
  }
  return std::string(text);
}

std::string StringUtils::GetIsoTimeStr(const DateTime& date) {
  return Engine::Format("{0:0000}{1:00}{2:00}T{3:00}{4:00}{5:00}Z", date.Year(), date.Month(), date.Day(), date.Hour(),
                        date.Minute(), date.Second());
}

std::string StringUtils::GetIsoTimeStr(std::string_view day) {
  // Dereferences without a check, so it may only be called once the text is known to be eight
  // digits.
  const auto number = [&](std::size_t at, std::size_t length) {
    return *Engine::ParseNumber<int>(day.substr(at, length));
  };
  // "20240230" passes the digit test, but DateTime throws std::out_of_range; catching it leads to
  // the throw below, so callers get the same exception for either mistake.
  try {
    if (day.size() == 8 && day.find_first_not_of("0123456789") == std::string_view::npos)
      return GetIsoTimeStr(DateTime(number(0, 4), number(4, 2), number(6, 2)));
  } catch (const std::out_of_range&) {  // such as February 30
  }
  throw std::invalid_argument(Engine::Format("\"{0}\" is no day written yyyyMMdd", day));
}

std::string StringUtils::GetBytes(std::string_view text) {
  std::string bytes;
  // The low byte goes first: "€" (0x20AC) becomes AC 20.
  for (const char16_t unit : Engine::ToUtf16(text)) bytes += {static_cast<char>(unit), static_cast<char>(unit >> 8)};
  return bytes;
}

std::string StringUtils::GetString(std::string_view bytes) {
  if (bytes.size() % 2) throw std::invalid_argument("A text in UTF-16 has two bytes a unit");
  return Engine::FromUtf16Bytes(bytes);
}

}  // namespace Veltrane
