#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "game/model/progress/saved_level_model.h"

namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

class BaseBoardController;
class LevelModel;
class WheelModeManager;
struct BoardConfigData;
enum class BoardResult;

/// Where a board's levels come from.
class LevelProvider {
 public:
  virtual ~LevelProvider() = default;
  /// The player's level plus one.
  virtual int NextLevel() const = 0;
  /// A variant of a level; null for an unknown level.
  virtual std::shared_ptr<LevelModel> GetLevel(int currentLevel, int currentLevelModelIndex) = 0;
  /// The variant for playing the level again.
  virtual int GetNextModelIndexToPlay(int currentLevel, int currentLevelModelIndex) const = 0;
  virtual void GetFirstAndLastLevelInChapter(int currentLevel, int& firstLevel, int& lastLevel) const = 0;
};

/// For levels without variants and chapters.
class DefaultLevelProvider : public LevelProvider {
 public:
  int GetNextModelIndexToPlay(int, int) const override { return 0; }
  void GetFirstAndLastLevelInChapter(int, int& firstLevel, int& lastLevel) const override {
    firstLevel = lastLevel = 0;
  }
};

/// Keeps the level in progress.
class ISaveLevelHander {
 public:
  virtual ~ISaveLevelHander() = default;
  virtual bool CanSaveLoadLevel() const = 0;
  /// Binds a board that is being entered to the kept level: restores the board from it, or starts a new one.
  virtual void SaveLevel(const LevelModel& level, const TileGrid& board, std::vector<std::string>& wordsFound,
                         SharedWords& bonusWordsFound, BaseBoardController& baseBoardController) = 0;
  /// Null when none is kept.
  virtual std::shared_ptr<SavedLevelModel> SavedLevel() const = 0;
  virtual void DeleteSavedLevel() = 0;
};

class IEndLevelSaveHandler {
 public:
  virtual ~IEndLevelSaveHandler() = default;
  /// The level was won: pays for it, moves the player on and saves, in one step.
  virtual void OnLevelCompleted(const LevelModel& levelModel) = 0;
};

/// What is shown after a level was won. An Object, since the screen that it opens calls it back.
class EndLevelPopupHandler : public Engine::Object {
 public:
  virtual bool CanPlayNextLevel(BaseBoardController& baseBoardController, const LevelModel& levelModel,
                                bool firstTimeCompleted) const = 0;
  virtual void ShowNewLevelEndPopup(BaseBoardController& baseBoardController, const BoardConfigData& config,
                                    BoardResult result, std::vector<std::string> wordlist) = 0;
  virtual void SetEndLevelTitle(Veltrane::LocalizedTextMesh& label, const LevelModel& levelModel) const;
};

class IMusicHandler {
 public:
  virtual ~IMusicHandler() = default;
  virtual void PlayMapMusic() = 0;
  virtual void PlayLevelMusic(const std::string& ambianceMusic) = 0;
  virtual void StopAmbianceMusic() = 0;
};

/// How a board looks and sounds.
class BoardModifier {
 public:
  virtual ~BoardModifier() = default;
  virtual Engine::Color BaseColor() const = 0;
  virtual Engine::Color TextColor() const = 0;
  virtual Engine::Color WheelLetterColor() const = 0;
  virtual std::string AmbianceMusic() const { return ""; }

  std::string LevelBackground;
};

class IGameModeFactory {
 public:
  virtual ~IGameModeFactory() = default;
  /// The rules for one level; null for a type of level that has none.
  virtual std::shared_ptr<WheelModeManager> CreateGameModeManager(const LevelModel& levelModel,
                                                                  BaseBoardController& baseBoardController) = 0;
};

class IContentHandler {
 public:
  virtual ~IContentHandler() = default;
};
class EmptyContentHandler final : public IContentHandler {};

/// All that differs between the modes of a board. A mode makes a new bundle for each board screen, which owns it.
class EventModeHandlers {
 public:
  EventModeHandlers(std::shared_ptr<IEndLevelSaveHandler> endLevelSaveHandler,
                    std::shared_ptr<Zelkin::EndLevelPopupHandler> endLevelPopupHandler,
                    std::shared_ptr<Zelkin::LevelProvider> levelProvider,
                    std::shared_ptr<ISaveLevelHander> saveLevelHander, std::shared_ptr<IMusicHandler> musicHandler,
                    std::shared_ptr<Zelkin::BoardModifier> boardModifier,
                    std::shared_ptr<IGameModeFactory> gameModeFactory, std::shared_ptr<IContentHandler> contentHandler);
  virtual ~EventModeHandlers() = default;

  std::shared_ptr<Zelkin::BoardModifier> BoardModifier;
  std::shared_ptr<IContentHandler> ContentHandler;
  std::shared_ptr<Zelkin::EndLevelPopupHandler> EndLevelPopupHandler;
  std::shared_ptr<IEndLevelSaveHandler> EndLevelSaveHandler;
  std::shared_ptr<IGameModeFactory> GameModeFactory;
  std::shared_ptr<Zelkin::LevelProvider> LevelProvider;
  std::shared_ptr<IMusicHandler> MusicHandler;
  std::shared_ptr<ISaveLevelHander> SaveLevelHander;
};

}  // namespace Zelkin
