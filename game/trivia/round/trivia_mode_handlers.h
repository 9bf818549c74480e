#pragma once

#include "game/modes/standard_mode_handlers.h"

namespace Zelkin {

class TriviaLevelProvider;

/// A won round gets its popup; a lost one leaves the board at once.
class TriviaEndLevelPopupHandler final : public EndLevelPopupHandler {
 public:
  bool CanPlayNextLevel(BaseBoardController&, const LevelModel&, bool) const override { return false; }
  void ShowNewLevelEndPopup(BaseBoardController& baseBoardController, const BoardConfigData& config, BoardResult result,
                            std::vector<std::string> wordlist) override;
};

class TriviaBoardModifier final : public StandardBoardModifier {};

/// The bundle of one round. It saves nothing: a round that is left is lost.
class TriviaModeHandlers final : public EventModeHandlers {
 public:
  TriviaModeHandlers();
  TriviaLevelProvider& Round() const;
};

}  // namespace Zelkin
