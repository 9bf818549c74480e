#pragma once

#include "game/board/handlers/event_mode_handlers.h"

namespace Zelkin {

class BoardSceneController;

/// Shows the board's level-end screen, and plays on from it: the next level, or after a failure the same again.
class StandardEndLevelPopupHandler final : public EndLevelPopupHandler {
 public:
  bool CanPlayNextLevel(BaseBoardController& baseBoardController, const LevelModel& levelModel,
                        bool firstTimeCompleted) const override;
  void ShowNewLevelEndPopup(BaseBoardController& baseBoardController, const BoardConfigData& config, BoardResult result,
                            std::vector<std::string> wordlist) override;

 private:
  /// After a failure there is nothing to celebrate: only a button that plays again.
  static void ShowPopup(BoardSceneController& scene);
};

}  // namespace Zelkin
