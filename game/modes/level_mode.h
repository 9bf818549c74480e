#pragma once

#include <span>
#include <stdexcept>

#include "game/model/modes/game_mode.h"
#include "game/model/player/player_level_models.h"

namespace Zelkin {

class GameConfig;
class GameModeManager;

/// A mode whose levels are played one after another. It keeps no state: levels are in GameConfig, progress in
/// GameModel. Asking it while these are not loaded throws std::logic_error.
class LevelMode : public IGameMode {
 public:
  explicit LevelMode(GameModeManager& modes) : _modes(modes) {}

  virtual PlayerLevelModel& Player() const = 0;

  int CurrentLevel() const override { return Player().Level; }
  void LevelUp(int wonLevel) override;
  int GetChapterStartLevel(int currentLevel) const override;
  int GetChapterEndLevel(int currentLevel) const override;
  void CheatJumpLevel(int level) override;

 protected:
  /// Forgets the level in progress.
  virtual void DropProgress() = 0;
  GameConfig& Config() const;
  static std::optional<std::string> FirstMissing(std::span<const std::string> words,
                                                 std::span<const std::string> found);
  template <class T>
  static T& Loaded(T* data) {
    return data ? *data : throw std::logic_error("The game data is not loaded");
  }

  GameModeManager& _modes;

 private:
  bool Pays(int level) const;
};

}  // namespace Zelkin
