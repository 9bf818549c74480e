#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace Veltrane {

/// A version of two to four numbers. An invalid text reads as the zero version, also in comparisons:
///
///   AppVersion("1.10") > "1.9"
class AppVersion {
 public:
  static const AppVersion Zero;

  AppVersion() = default;
  explicit AppVersion(std::string_view text);
  /// The zero version if a number is negative.
  AppVersion(std::int32_t major, std::int32_t minor, std::int32_t revision = 0, std::int32_t build = 0);

  std::int32_t Major = 0;
  std::int32_t Minor = 0;
  std::int32_t Revision = 0;
  std::int32_t Build = 0;

  /// The text it was constructed from; not updated when a number changes.
  const std::string& ToString() const { return _versionStr; }
  /// Replaces this version with the parsed text. Does nothing if this is the zero version.
  AppVersion& Parse(std::string_view text);

  /// -1, 0 or 1. Every version is greater than null.
  int CompareTo(const AppVersion* other) const;
  std::int32_t GetHashCode() const;

  std::strong_ordering operator<=>(const AppVersion& other) const;
  std::strong_ordering operator<=>(std::string_view text) const { return *this <=> AppVersion(text); }
  bool operator==(const AppVersion& other) const { return std::is_eq(*this <=> other); }
  bool operator==(std::string_view text) const { return *this == AppVersion(text); }

 private:
  std::string _versionStr = "0.0";
};

}  // namespace Veltrane
