#pragma once

#include <string>
#include <vector>

#include "engine/frame/routine.h"
#include "engine/math/vector.h"
#include "game/model/wordstack/ws_level_progress_data_model.h"

namespace Engine {
class Label;
class SceneObject;
}  // namespace Engine

namespace Zelkin {

/// A boost is paid only on SUCCESS.
enum class UseBoostErrorCode {
  SUCCESS = 0,
  NOT_ENOUGH = 1,
  ALREADY_USED = 2,
  LOCKED = 3,
  CANT_FIND_WORD = 4,
  CANT_SHUFFLE = 5,
  UNKNOWN_ERROR = 6
};

/// What the boost bar and the developer commands ask of the game on screen. The defaults are those of a game that does
/// not have the thing.
class IGameViewModel {
 public:
  virtual ~IGameViewModel() = default;

  virtual void CheatSolveOneWord() = 0;
  virtual void CheatWinLevel() = 0;
  /// LOCKED for a boost that the game does not have.
  virtual UseBoostErrorCode UseBoost(CommodityType type) = 0;

  virtual Engine::Routine TransitionOut() { return {}; }
  virtual std::optional<WSLevelProgressDataModel> Save() { return std::nullopt; }
  virtual std::string GetGameTitle() { return {}; }
  /// The label of the word being connected.
  virtual Engine::Label* GetConnectWordTextUI() { return nullptr; }
  /// The letter objects at cells of the grid.
  virtual std::vector<Engine::SceneObject*> GetListLettersByPos(const std::vector<Engine::Vec2Int>&) { return {}; }
};

}  // namespace Zelkin
