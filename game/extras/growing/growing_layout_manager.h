#pragma once

#include <set>

#include "game/board/rules/wheel_mode_manager.h"
#include "game/extras/growing/growing_layout_scroll_animation_manager.h"
#include "game/extras/growing/growing_layout_tile_validator.h"

namespace Zelkin {

class BaseBoardController;

/// The rules of a board that grows in steps: the tiles of the next step appear when all words of this one are found.
/// The generator makes all tiles at once, invisible; growing shows them. A mode's factory switches it on by returning
/// one for levels with a GrowingLayoutMode.
class GrowingLayoutManager final : public WheelModeManager,
                                   private OnBaseBoardStartInitManager,
                                   private OnBaseBoardInitializedManager {
 public:
  explicit GrowingLayoutManager(Zelkin::BaseBoardController& board);

  GameModeView& View() override { return _animationManager; }
  bool AcceptBonusWords() const override { return true; }
  bool CollectBonusWords() const override { return true; }
  int RowsToDisplayCount() const override { return MaxRows(); }

  /// One more than the tallest step has.
  int MaxRows() const;
  int CurrentStep() const { return _validator.CurrentStep; }
  std::vector<std::string> GetWordListForStep(int step) const;
  /// It is still to be found, but in another step.
  bool CanBePlayedAtOtherStep(const std::string& word) const;

  /// The tiles of a new step wait until nobody holds a lock. Each one is released by itself.
  void AddBoardGenerationLock(const void* holder) { _boardGenerationLocks.insert(holder); }
  void RemoveBoardGenerationLock(const void* holder);
  /// Shows a step that waits, whoever holds a lock.
  void GenerateBoard();

  Engine::Event<> OnNewStep, OnBoardGenerated;

 private:
  void OnStartInit() override;
  void OnInitialized() override;
  void OnWordRevealAnimationFinished(const WordData&);
  /// The lowest step with a word left; the last one when all are found.
  int FindOpenStep() const;
  std::vector<Tile*> DisplayableTiles();

  Zelkin::BaseBoardController& BaseBoardController;
  GrowingLayoutTileValidator _validator;
  GrowingLayoutScrollAnimationManager _animationManager;
  std::multiset<const void*> _boardGenerationLocks;
  bool _mustGenerateBoard = false;
};

}  // namespace Zelkin
