/*
 * Connects the board's generic handlers to one board mode. Level lookups go to the mode's level
 * collection, and saving and deleting go to its player model. The other handlers need no mode and
 * work from the level or the board they are given. StandardModeHandlers puts them together into
 * the bundle that the board uses.
 */
#include "game/modes/standard_mode_handlers.h"

#include "game/board/controller/base_board_controller.h"
#include "game/board/handlers/standard_handlers.h"
#include "game/board/layout/saved_tiles.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/model/levels/level_model_collection.h"
#include "game/modes/board_modes.h"
#include "game/modes/standard_end_level_popup_handler.h"
#include "game/screens/levelend/won_level.h"
#include "game/trivia/screens/trivia_mode_handlers.h"

namespace Zelkin {

int StandardLevelProvider::NextLevel() const {
  return _mode.CurrentLevel() + 1;
}

std::shared_ptr<LevelModel> StandardLevelProvider::GetLevel(int currentLevel, int currentLevelModelIndex) {
  return _mode.Levels()->GetLevel(currentLevel, currentLevelModelIndex);
}

int StandardLevelProvider::GetNextModelIndexToPlay(int currentLevel, int currentLevelModelIndex) const {
  return _mode.Levels()->GetNextModelIndexToPlay(currentLevel, currentLevelModelIndex);
}

void StandardLevelProvider::GetFirstAndLastLevelInChapter(int, int& firstLevel, int& lastLevel) const {
  // Both arguments for the chapter are ignored: the whole mode is one chapter. With 40 levels the
  // range is 0 to 39; with none, the last is -1, below the first.
  firstLevel = 0;
  lastLevel = _mode.MaxLevel() - 1;
}

void StandardSaveLevelHandler::SaveLevel(const LevelModel& level, const TileGrid& board,
                                         std::vector<std::string>& wordsFound, SharedWords& bonusWordsFound,
                                         BaseBoardController& baseBoardController) {
  // Has to come first: the lines below read the saved level from the same player model.
  _mode.Player().LoadSavedLevel(level, wordsFound, bonusWordsFound);
  // A save that was only just created holds no earlier board, so tiles and collectibles are left
  // alone.
  if (SavedLevel()->NewlyCreated) return;
  LoadBoardState(*SavedLevel(), board, level);
  SetCollectibles(*SavedLevel(), board, baseBoardController.Collectibles);
}

std::shared_ptr<SavedLevelModel> StandardSaveLevelHandler::SavedLevel() const {
  return _mode.Player().SavedLevel;
}

void StandardSaveLevelHandler::DeleteSavedLevel() {
  _mode.Player().DeleteSavedLevel();
}

void StandardEndLevelSaveHandler::OnLevelCompleted(const LevelModel& levelModel) {
  // Only the level's number and reward are passed on, so this handler needs no mode.
  WonLevel::Complete(levelModel.Level, levelModel.Reward);
}

std::shared_ptr<WheelModeManager> StandardGameModeFactory::CreateGameModeManager(
    const LevelModel& levelModel, BaseBoardController& baseBoardController) {
  const LevelType type = levelModel.SharedData->Type;
  // Callers must accept null: a daily puzzle has no wheel manager.
  if (type == LevelType::DAILY_PUZZLE) return nullptr;
  // Trivia levels get their manager from a factory of their own; types not named here get the
  // classic wheel.
  if (type == LevelType::TRIVIA) return TriviaGameModeFactory().CreateGameModeManager(levelModel, baseBoardController);
  return std::make_shared<ClassicWheelModeManager>(baseBoardController);
}

// The level provider and the save handler keep a reference to the mode, so it must outlive this
// bundle and whoever shares those two handlers.
StandardModeHandlers::StandardModeHandlers(const BoardMode& mode)
    : EventModeHandlers(std::make_shared<StandardEndLevelSaveHandler>(),
                        std::make_shared<StandardEndLevelPopupHandler>(), std::make_shared<StandardLevelProvider>(mode),
                        std::make_shared<StandardSaveLevelHandler>(mode), std::make_shared<StandardMusicHandler>(),
                        std::make_shared<StandardBoardModifier>(), std::make_shared<StandardGameModeFactory>(),
                        std::make_shared<EmptyContentHandler>()) {}

}  // namespace Zelkin
