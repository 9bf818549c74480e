#pragma once

#include <compare>
#include <cstdint>
#include <memory>

#include "framework/util/collections/enjin_serialized_dictionary.h"
#include "game/model/tables/game_mode_data.h"

namespace Zelkin {

/// Tells which of two players has come further.
struct PlayerProgress {
  std::int64_t Won = 0;    // levels; in the trivia, questions asked
  std::int64_t Found = 0;  // words on the next boards
  auto operator<=>(const PlayerProgress&) const = default;
};

/// The player's progress in one mode, by theme. Saved as two lists, with the themes as numbers.
template <class Model>
class PlayerModelDictionary : public Veltrane::EnjinSerializedDictionary<ThemeMode, std::shared_ptr<Model>> {
 public:
  /// Creates a missing entry.
  Model& ForTheme(ThemeMode theme) {
    std::shared_ptr<Model>& model = (*this)[theme];
    if (!model) model = std::make_shared<Model>();
    return *model;
  }

  void AddTo(PlayerProgress& all) const {
    for (const auto& [theme, model] : *this) {
      if (!model) continue;
      all.Won += model->Won();
      all.Found += model->Found();
    }
  }

  /// Takes over a copy of each entry of an older layout that is further ahead than its own.
  void CheckAndCopy(const PlayerModelDictionary& oldDictionary) {
    for (const auto& [theme, old] : oldDictionary) {
      const std::shared_ptr<Model>* own = this->Find(theme);
      if (!old || (own && *own && (*own)->LevelReached() >= old->LevelReached())) continue;
      this->Set(theme, std::make_shared<Model>(*old));
    }
  }
};

}  // namespace Zelkin
