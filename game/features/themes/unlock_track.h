#pragma once

#include <algorithm>
#include <array>
#include <memory>
#include <span>
#include <string_view>

namespace Zelkin {

/// How far the player is from the next unlock.
struct UnlockProgress {
  int CurrentProgress = 0;  // levels since the previous unlock
  int MaxProgress = 0;      // levels between that and the next; 0 past the last one
};

/// Rows that unlock one after another along the levels, by ascending `Unlock_level`: themes and tile skins.
template <class Row>
struct UnlockTrack {
  /// The last row unlocked, the next one to unlock and the one after it; any may be null.
  using Neighbors = std::array<std::shared_ptr<Row>, 3>;

  std::span<const std::shared_ptr<Row>> Rows;

  /// A row that unlocks at exactly this level counts as the next one. Past the last row there are no neighbors.
  Neighbors Around(int level) const {
    const auto next = Next(level);
    if (next == Rows.end()) return {};
    return {next == Rows.begin() ? nullptr : next[-1], *next, next + 1 == Rows.end() ? nullptr : next[1]};
  }

  UnlockProgress Progress(int level) const {
    const auto [last, next, afterNext] = Around(level);
    const int base = last ? last->Unlock_level : 0;
    return next ? UnlockProgress{level - base, next->Unlock_level - base} : UnlockProgress{level, 0};
  }

  /// The last row that unlocks below this level, or null.
  std::shared_ptr<Row> LastBelow(int level) const {
    const auto next = Next(level);
    return next == Rows.begin() ? nullptr : next[-1];
  }

  /// The first row that unlocks at exactly this level, or null.
  std::shared_ptr<Row> At(int level) const {
    const auto next = Next(level);
    return next != Rows.end() && (*next)->Unlock_level == level ? *next : nullptr;
  }

  std::shared_ptr<Row> Find(std::string_view id, bool orFirst) const {
    const auto found = std::ranges::find_if(Rows, [id](const auto& row) { return row->Id == id; });
    if (found != Rows.end()) return *found;
    return orFirst && !Rows.empty() ? Rows.front() : nullptr;
  }

 private:
  auto Next(int level) const {
    return std::ranges::find_if(Rows, [level](const auto& row) { return row->Unlock_level >= level; });
  }
};

}  // namespace Zelkin
