#pragma once

#include <memory>
#include <vector>

#include "game/board/context/base_board_initialization_manager.h"

namespace Zelkin {

class BoardContext;

enum class LevelCompleteStatus { COMPLETE = 0, NOT_COMPLETE = 1, STEP_COMPLETE = 2 };

class ILevelCompleteValidator {
 public:
  virtual ~ILevelCompleteValidator() = default;
  virtual LevelCompleteStatus CheckLevelCompleted() = 0;
};

/// Complete when every word is found.
class StandardLevelCompleteValidator final : public ILevelCompleteValidator {
 public:
  explicit StandardLevelCompleteValidator(const BoardContext& board) : _board(board) {}
  LevelCompleteStatus CheckLevelCompleted() override;

 private:
  const BoardContext& _board;
};

/// A level is complete when all validators say so, and stays so until the next level starts.
class LevelCompleteValidator final : public OnBaseBoardStartInitManager {
 public:
  /// Starts with the standard validator.
  explicit LevelCompleteValidator(BoardContext& board);

  void RegisterValidator(std::shared_ptr<ILevelCompleteValidator> validator);
  void UnregisterValidator(std::shared_ptr<ILevelCompleteValidator> validator) { std::erase(_validators, validator); }
  /// Null outside the list.
  std::shared_ptr<ILevelCompleteValidator> GetValidatorByIndex(int index) const;

  bool CheckLevelCompleted();
  /// The first validator's answer.
  LevelCompleteStatus GetLevelCompleteStatus() const { return _validators.at(0)->CheckLevelCompleted(); }
  void OnStartInit() override { IsLevelCompleted = false; }

  bool IsLevelCompleted = false;

 private:
  std::vector<std::shared_ptr<ILevelCompleteValidator>> _validators;
};

}  // namespace Zelkin
