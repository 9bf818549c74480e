#pragma once

#include "game/board/handlers/event_mode_handlers.h"

namespace Zelkin {

class BoardMode;

/// The levels of a board mode.
class StandardLevelProvider final : public LevelProvider {
 public:
  explicit StandardLevelProvider(const BoardMode& mode) : _mode(mode) {}

  int NextLevel() const override;
  std::shared_ptr<LevelModel> GetLevel(int currentLevel, int currentLevelModelIndex) override;
  int GetNextModelIndexToPlay(int currentLevel, int currentLevelModelIndex) const override;
  /// All levels, counted from 0.
  void GetFirstAndLastLevelInChapter(int currentLevel, int& firstLevel, int& lastLevel) const override;

 private:
  const BoardMode& _mode;
};

/// Keeps the level in progress in the mode's player model.
class StandardSaveLevelHandler final : public ISaveLevelHander {
 public:
  explicit StandardSaveLevelHandler(const BoardMode& mode) : _mode(mode) {}

  bool CanSaveLoadLevel() const override { return true; }
  void SaveLevel(const LevelModel& level, const TileGrid& board, std::vector<std::string>& wordsFound,
                 SharedWords& bonusWordsFound, BaseBoardController& baseBoardController) override;
  std::shared_ptr<SavedLevelModel> SavedLevel() const override;
  void DeleteSavedLevel() override;

 private:
  const BoardMode& _mode;
};

class StandardEndLevelSaveHandler final : public IEndLevelSaveHandler {
 public:
  void OnLevelCompleted(const LevelModel& levelModel) override;
};

class StandardGameModeFactory final : public IGameModeFactory {
 public:
  std::shared_ptr<WheelModeManager> CreateGameModeManager(const LevelModel& levelModel,
                                                          BaseBoardController& baseBoardController) override;
};

/// The bundle of all six board modes; they differ only in the levels and the player model that the mode has.
class StandardModeHandlers final : public EventModeHandlers {
 public:
  explicit StandardModeHandlers(const BoardMode& mode);
};

}  // namespace Zelkin
