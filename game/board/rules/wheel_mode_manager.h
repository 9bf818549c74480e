#pragma once

#include <vector>

#include "game/board/context/base_board_initialization_manager.h"
#include "game/board/context/board_result.h"
#include "game/board/rules/game_mode_view.h"

namespace Zelkin {

/// The rules that differ between kinds of level. The board makes a new one for each level and stops the one before.
class WheelModeManager : public Engine::Object {
 public:
  explicit WheelModeManager(BoardContext& board) : _board(board) {}

  virtual GameModeView& View() = 0;
  virtual bool AcceptBonusWords() const = 0;
  virtual bool CollectBonusWords() const = 0;
  virtual int RowsToDisplayCount() const;
  virtual int ColumnsToDisplayCount() const;

  virtual bool AllowsCollectibles() const { return true; }
  virtual bool AllowsDictionary() const { return true; }
  virtual bool DisableTimeMode() const { return false; }
  virtual bool HandleOffensiveWords() const { return false; }
  virtual bool IsTimedHintAllowed() const { return true; }
  virtual bool IsVideoAdsPowerUpAllowed() const { return true; }
  virtual bool IsHighlightLastWordAllowed() const { return true; }
  virtual bool IsTilesModificationAllowed() const { return true; }
  virtual bool IsPiggyContributionAllowed() const { return true; }
  virtual bool IsTravelScoreAllowed() const { return true; }
  virtual bool AutoPlayInterstitialVideoAllowed() const { return true; }
  virtual bool IsBoardTutorialAllowed() const { return true; }

  // The countdown of timed levels, in seconds
  virtual int TimeLeftRedSeconds() const { return 10; }
  virtual int TimeLeftWarningSfxSeconds() const { return 5; }
  virtual int GetExtraTimeAfterReplaying() const;

  // A kind of level may ask the player first, or finish something of its own.
  virtual void QuitLevel(bool /*playerDriven*/, Engine::Action onQuitLevel) { onQuitLevel(); }
  virtual void LaunchEndLevelSuccess(Engine::Action action) { action(); }

  // Stages that last until it stops
  void RegisterOnStartInitManager(OnBaseBoardStartInitManager& stage);
  void RegisterOnInitializedManager(OnBaseBoardInitializedManager& stage);
  void AddOnStopAction(Engine::Action action) { _stopActions.push_back(std::move(action)); }
  void Stop();

  Zelkin::QuitReason QuitReason = QuitReason::NONE;

 protected:
  BoardContext& _board;

 private:
  std::vector<Engine::Action> _stopActions;
};

class ClassicWheelModeManager : public WheelModeManager {
 public:
  using WheelModeManager::WheelModeManager;

  GameModeView& View() override { return _view; }
  bool AcceptBonusWords() const override { return true; }
  bool CollectBonusWords() const override { return true; }
  bool HandleOffensiveWords() const override { return true; }

 private:
  GameModeView _view{_board};
};

class DailyPuzzleWheelModeManager final : public ClassicWheelModeManager {
 public:
  using ClassicWheelModeManager::ClassicWheelModeManager;
  bool CollectBonusWords() const override { return false; }
};

}  // namespace Zelkin
