#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Zelkin {

/// The codes of a word list (see LanguageHelper), in one flat hash table: quick to fill at a level's start.
class WordCodeSet {
 public:
  WordCodeSet() = default;
  /// From what Pack made. Throws std::invalid_argument for anything else.
  explicit WordCodeSet(std::string_view packed);
  /// The bytes of a word list's file: eight a code, the lowest first.
  static std::string Pack(std::span<const std::int64_t> codes);

  bool Contains(std::int64_t code) const { return code != kFree && _slots[SlotOf(code)] == code; }

 private:
  static constexpr std::int64_t kFree = 0;  // the code of the empty word

  /// The slot that holds the code, or the free one where it belongs.
  std::size_t SlotOf(std::int64_t code) const;

  std::vector<std::int64_t> _slots{kFree};  // a power of two of them, at most half in use
};

}  // namespace Zelkin
