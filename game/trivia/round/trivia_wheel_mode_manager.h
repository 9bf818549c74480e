/*
 * Declares how a trivia question differs from a standard wheel level, mostly as fixed answers to
 * the board's rule queries. The manager owns the view that places the tiles, reads the time
 * thresholds from the configuration, and takes over quitting so that the round's end is tracked.
 */
#pragma once

#include "game/board/rules/wheel_mode_manager.h"

namespace Zelkin {

class BaseBoardController;

/// The answer's tiles lie inside the questions panel.
class TriviaGameModeView final : public GameModeView {
 public:
  using GameModeView::GameModeView;
  // Looks up the panel through the board at each call, so the panel need not exist when the view
  // is made.
  Engine::RectTransform& TilesBackLayer() const override;
};

/// The rules of a timed question: no bonus words, and none of the board's own help.
class TriviaWheelModeManager final : public WheelModeManager {
 public:
  explicit TriviaWheelModeManager(BaseBoardController& board);

  GameModeView& View() override { return _view; }
  bool AcceptBonusWords() const override { return false; }
  bool CollectBonusWords() const override { return false; }
  bool AllowsDictionary() const override { return false; }
  bool HandleOffensiveWords() const override { return true; }
  bool IsTimedHintAllowed() const override { return false; }
  bool IsVideoAdsPowerUpAllowed() const override { return false; }
  bool IsHighlightLastWordAllowed() const override { return false; }
  bool IsTilesModificationAllowed() const override { return false; }
  bool IsPiggyContributionAllowed() const override { return false; }
  bool IsTravelScoreAllowed() const override { return false; }
  bool AutoPlayInterstitialVideoAllowed() const override { return false; }
  bool IsBoardTutorialAllowed() const override { return false; }

  int TimeLeftRedSeconds() const override;
  int TimeLeftWarningSfxSeconds() const override;
  // Replaying adds no seconds on top of the question's time.
  int GetExtraTimeAfterReplaying() const override { return 0; }
  void QuitLevel(bool playerDriven, Engine::Action onQuitLevel) override;

 private:
  // Built from the base's board reference, which is already set because bases are initialised
  // before members.
  TriviaGameModeView _view{_board};
  BaseBoardController& _controller;
};

}  // namespace Zelkin
