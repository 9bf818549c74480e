#pragma once

#include "game/board/handlers/standard_handlers.h"

namespace Zelkin {

class TriviaLevelProvider;

/// A won round gets its popup; a lost one leaves the board at once.
class TriviaEndLevelPopupHandler final : public EndLevelPopupHandler {
 public:
  bool CanPlayNextLevel(BaseBoardController&, const LevelModel&, bool) const override { return false; }
  void ShowNewLevelEndPopup(BaseBoardController& baseBoardController, const BoardConfigData& config, BoardResult result,
                            std::vector<std::string> wordlist) override;
};

/// A round that is left is lost, and a won one changes no level.
class TriviaSaveLevelHandler final : public ISaveLevelHander, public IEndLevelSaveHandler {
 public:
  bool CanSaveLoadLevel() const override { return false; }
  void SaveLevel(const LevelModel&, const TileGrid&, std::vector<std::string>&, SharedWords&,
                 BaseBoardController&) override {}
  std::shared_ptr<SavedLevelModel> SavedLevel() const override { return nullptr; }
  void DeleteSavedLevel() override {}
  void OnLevelCompleted(const LevelModel&) override {}
};

class TriviaGameModeFactory final : public IGameModeFactory {
 public:
  std::shared_ptr<WheelModeManager> CreateGameModeManager(const LevelModel&,
                                                          BaseBoardController& baseBoardController) override;
};

class TriviaBoardModifier final : public StandardBoardModifier {};

/// The bundle of one round.
class TriviaModeHandlers final : public EventModeHandlers {
 public:
  TriviaModeHandlers();
  TriviaLevelProvider& Round() const;
};

}  // namespace Zelkin
