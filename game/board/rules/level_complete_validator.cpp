/*
 * Decides whether a level is complete by asking a list of validators that must all agree. A yes is
 * kept in IsLevelCompleted until the board's start stage resets it for the next level.
 */
#include "game/board/rules/level_complete_validator.h"

#include "game/board/context/board_context.h"

namespace Zelkin {

LevelCompleteStatus StandardLevelCompleteValidator::CheckLevelCompleted() {
  return _board.GetRemainingWordsToFind().empty() ? LevelCompleteStatus::COMPLETE : LevelCompleteStatus::NOT_COMPLETE;
}

LevelCompleteValidator::LevelCompleteValidator(BoardContext& board)
    : OnBaseBoardStartInitManager(OnBaseBoardStartInitManagerOrder::LEVEL_COMPLETE_VALIDATOR) {
  board.BaseBoardInitializationManager.RegisterOnStartInitManager(*this);
  RegisterValidator(std::make_shared<StandardLevelCompleteValidator>(board));
}

void LevelCompleteValidator::RegisterValidator(std::shared_ptr<ILevelCompleteValidator> validator) {
  // Pointers are compared, so the same object is added once, but two objects of one class both
  // stay.
  if (!std::ranges::count(_validators, validator)) _validators.push_back(std::move(validator));
}

std::shared_ptr<ILevelCompleteValidator> LevelCompleteValidator::GetValidatorByIndex(int index) const {
  return index >= 0 && index < std::ssize(_validators) ? _validators[index] : nullptr;
}

bool LevelCompleteValidator::CheckLevelCompleted() {
  // After a yes the validators are not asked again. STEP_COMPLETE counts as not complete, and an
  // empty list as complete.
  IsLevelCompleted = IsLevelCompleted || std::ranges::all_of(_validators, [](const auto& validator) {
                       return validator->CheckLevelCompleted() == LevelCompleteStatus::COMPLETE;
                     });
  return IsLevelCompleted;
}

}  // namespace Zelkin
