#pragma once

#include <string>

#include "game/board/handlers/event_mode_handlers.h"

namespace Engine {
class PlayingSound;
}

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

/// Keeps the level in progress in a mode's player model; without a mode it keeps nothing.
class StandardSaveLevelHandler final : public ISaveLevelHander {
 public:
  explicit StandardSaveLevelHandler(const BoardMode* mode = nullptr) : _mode(mode) {}

  bool CanSaveLoadLevel() const override { return _mode != nullptr; }
  void SaveLevel(const LevelModel& level, const TileGrid& board, std::vector<std::string>& wordsFound,
                 SharedWords& bonusWordsFound, BaseBoardController& baseBoardController) override;
  std::shared_ptr<SavedLevelModel> SavedLevel() const override;
  void DeleteSavedLevel() override;

 private:
  const BoardMode* _mode;
};

/// Moves the player to the level after the won one.
class StandardEndLevelSaveHandler final : public IEndLevelSaveHandler {
 public:
  explicit StandardEndLevelSaveHandler(const BoardMode& mode) : _mode(mode) {}
  void OnLevelCompleted(const LevelModel& levelModel) override;

 private:
  const BoardMode& _mode;
};

class DoNothingEndLevelSaveHandler final : public IEndLevelSaveHandler {
 public:
  void OnLevelCompleted(const LevelModel&) override {}
};

class StandardMusicHandler final : public IMusicHandler {
 public:
  void PlayMapMusic() override {}
  /// With an empty name the ambience that plays goes on.
  void PlayLevelMusic(const std::string& ambianceMusic) override;
  void StopAmbianceMusic() override;
  static void ChangePlaylist(const std::string& playlistName);

 private:
  Engine::Ref<Engine::PlayingSound> _ambiance;
};

class StandardBoardModifier : public BoardModifier {
 public:
  Engine::Color BaseColor() const override { return {0, 0, 0, 1}; }
  Engine::Color TextColor() const override { return {0, 0, 0, 1}; }
  Engine::Color WheelLetterColor() const override { return {0, 0, 0, 1}; }
};

class StandardGameModeFactory : public IGameModeFactory {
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
