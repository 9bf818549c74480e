#pragma once

#include <algorithm>
#include <memory>

#include "framework/util/collections/enjin_serialized_dictionary.h"
#include "game/model/tables/game_mode_data.h"

namespace Zelkin {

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

  bool HasPlayed() const {
    return std::ranges::any_of(*this, [](const auto& entry) { return entry.second && entry.second->HasPlayed(); });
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
