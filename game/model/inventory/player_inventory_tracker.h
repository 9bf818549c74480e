#pragma once

#include <memory>
#include <string>

#include "engine/object/type.h"

namespace Veltrane {
class OperationContext;
}

namespace Zelkin {

class GameDataProxy;
class GameModeManager;

/// What the backend is told about the game's own payments and rewards, beside the amounts.
class PlayerInventoryTracker final : public Engine::Object {
 public:
  /// The feature that causes a change; its description is the tracked category.
  enum class TrackType {
    Unknown = 0,
    ChapterReward = 1,
    BonusWord = 2,
    BoostHint = 3,
    BoostBolt = 4,
    BoostShuffle = 5,
    TriviaMilestone = 6,
    SpinningWheel = 7
  };

  static void Describe(Engine::TypeBuilder<PlayerInventoryTracker>& type);

  std::shared_ptr<Veltrane::OperationContext> ContextFor(const std::string& category,
                                                         const std::string& subcategory) const;

 private:
  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;
};
void Describe(Engine::EnumBuilder<PlayerInventoryTracker::TrackType>& values);

}  // namespace Zelkin
