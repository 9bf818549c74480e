#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/frame/routine.h"
#include "game/board/animation/enter_level_tile_animation_manager.h"
#include "game/board/context/base_board_initialization_manager.h"
#include "game/board/context/board_result.h"

namespace Zelkin {

class BoardContext;

/// Brings a level in, and takes it out again when it is won, failed or left. Its routines end with the level.
class BaseBoardAnimationManager : public Engine::Object, public OnBaseBoardInitializedManager {
 public:
  static constexpr float ColumnAnimationDelay = TileWaves::kColumnDelay;

  /// Registers itself as a stage of the board.
  explicit BaseBoardAnimationManager(BoardContext& board);
  /// New tiles are about to enter.
  void Initialize() { _isPlayingFinishLevel = _hasEntered = false; }
  bool HasEntered() const { return _hasEntered; }

  void OnInitialized() override;
  void EnterLevelTileAnimation();
  void PlayTileAppearAnimation();
  /// The player may begin. A GameModeView that brings the tiles in by itself calls it.
  void OnTileAppearAnimationComplete();

  void DoEndLevelSuccess();
  void DoEndLevelFailure();
  /// From the start of an end sequence until the level end is shown.
  bool IsPlayingFinishLevel() const { return _isPlayingFinishLevel; }

  bool AreBoardAnimationsFinished() const;
  Engine::Routine WaitForBoardAnimations();
  virtual Engine::Routine DisappearAnimationSequence(float extraDelay);
  virtual void PlayTileDisappearAnimation(const std::vector<Tile*>& tiles);
  /// A pulse that runs down the rows.
  Engine::Routine VictoryAnimationSequence();
  /// Runs a routine, but gives up on it after the configured time; nothing waits for ever.
  Engine::Routine DoOrTimeout(Engine::Routine sequence, std::string sequenceId);

  std::shared_ptr<Zelkin::EnterLevelTileAnimationManager> EnterLevelTileAnimationManager;
  Engine::Event<float> OnVictorySequenceStart;  // with its seconds
  Engine::Event<> OnEntered;                    // the tiles are in place
  Engine::Event<> OnMustReset, OnVictorySequenceEnded;
  Engine::Event<BoardResult> OnLevelFinished;  // the board is empty

 protected:
  virtual Engine::Routine LevelFailedSequence();
  virtual Engine::Routine LevelFailedAnimations();
  void OnLevelFinishedAnimCompleted(BoardResult result);

  BoardContext& _board;

 private:
  Engine::Routine LevelCompleteSequence();

  bool _isPlayingFinishLevel = false, _hasEntered = false;
};

}  // namespace Zelkin
