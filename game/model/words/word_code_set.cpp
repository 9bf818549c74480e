/*
 * Unpacks a word list into a hash table with open addressing, where a code that finds its slot
 * taken moves on to the next one. Filling and lookup share SlotOf, so both follow the same path.
 */
#include "game/model/words/word_code_set.h"

#include <bit>
#include <cstring>
#include <stdexcept>

namespace Zelkin {

// Pack and the constructor copy raw memory, which matches the lowest-byte-first file only on such
// a machine.
static_assert(std::endian::native == std::endian::little);

WordCodeSet::WordCodeSet(std::string_view packed) {
  if (packed.size() % sizeof(std::int64_t) != 0) throw std::invalid_argument("The word list is cut off");
  // Three codes give bit_ceil(7) = 8 slots, and an empty list gives 1. More than half stay free,
  // so the search in SlotOf always ends.
  _slots.assign(std::bit_ceil(packed.size() / sizeof(std::int64_t) * 2 + 1), kFree);
  for (std::size_t at = 0; at < packed.size(); at += sizeof(std::int64_t)) {
    std::int64_t code;
    std::memcpy(&code, packed.data() + at, sizeof code);
    // A repeated code lands in the slot it already has.
    _slots[SlotOf(code)] = code;
  }
}

std::string WordCodeSet::Pack(std::span<const std::int64_t> codes) {
  return {reinterpret_cast<const char*>(codes.data()), codes.size_bytes()};
}

std::size_t WordCodeSet::SlotOf(std::int64_t code) const {
  const std::size_t mask = _slots.size() - 1;
  std::size_t slot = (static_cast<std::uint64_t>(code) * 0x9E3779B97F4A7C15u >> 32) & mask;
  while (_slots[slot] != kFree && _slots[slot] != code) slot = (slot + 1) & mask;
  return slot;
}

}  // namespace Zelkin
