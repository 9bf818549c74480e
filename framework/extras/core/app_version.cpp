/*
 * Reads, compares and hashes versions of up to four numbers. Both constructors set the numbers
 * only after their checks pass, so rejected input leaves the zero version with the text "0.0".
 * Ordering and equality use the numbers alone, not the stored text, which makes "1.02" equal to
 * "1.2".
 */
#include "framework/extras/core/app_version.h"

#include <tuple>

#include "engine/object/text.h"

namespace Veltrane {

const AppVersion AppVersion::Zero;

AppVersion::AppVersion(std::string_view text) {
  std::uint32_t parts[4] = {};
  std::size_t dots = 0;
  for (const char letter : text) {
    if (letter >= '0' && letter <= '9') {
      parts[dots] = parts[dots] * 10 + static_cast<std::uint32_t>(letter - '0');
    } else if (letter != '.' || ++dots == std::size(parts)) {
      // A dot moves on to the next part, while a fourth dot or any other character rejects the
      // text. "1.10.3" ends with the parts 1, 10, 3, 0 and two dots.
      return;
    }
  }
  const auto overflows = [](std::uint32_t part) { return !std::in_range<std::int32_t>(part); };
  if (dots == 0 || std::ranges::any_of(parts, overflows)) return;
  Major = static_cast<std::int32_t>(parts[0]);
  Minor = static_cast<std::int32_t>(parts[1]);
  Revision = static_cast<std::int32_t>(parts[2]);
  Build = static_cast<std::int32_t>(parts[3]);
  _versionStr = text;
}

AppVersion::AppVersion(std::int32_t major, std::int32_t minor, std::int32_t revision, std::int32_t build) {
  if (std::min({major, minor, revision, build}) < 0) return;
  std::tie(Major, Minor, Revision, Build) = std::tie(major, minor, revision, build);
  _versionStr = Engine::Format("{0}.{1}", major, minor);
  if (revision > 0) _versionStr += Engine::Format(".{0}", revision);
  if (build > 0) _versionStr += Engine::Format(".{0}", build);
}

AppVersion& AppVersion::Parse(std::string_view text) {
  if (*this != Zero) *this = AppVersion(text);
  return *this;
}

std::strong_ordering AppVersion::operator<=>(const AppVersion& other) const {
  return std::tie(Major, Minor, Revision, Build) <=> std::tie(other.Major, other.Minor, other.Revision, other.Build);
}

int AppVersion::CompareTo(const AppVersion* other) const {
  return !other || *this > *other ? 1 : *this < *other ? -1 : 0;
}

std::int32_t AppVersion::GetHashCode() const {
  const auto low = [](std::int32_t number) { return static_cast<std::uint32_t>(number) & 0xFF; };
  return static_cast<std::int32_t>(low(Major) << 28 | low(Minor) << 20 | low(Revision) << 12 | low(Build));
}

}  // namespace Veltrane
