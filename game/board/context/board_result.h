/*
 * Names the ways a level can end and the reasons for quitting, and gives services one callback
 * that receives the board, the result and read-only word data.
 */
#pragma once

namespace Zelkin {

class BaseBoardController;
class IWordValidationLevelData;

enum class BoardResult { Success = 0, Failure = 1, Draw = 2, None = 3, Quit = 4, OutOfTime = 5 };
enum class QuitReason { NONE = 0, PLAYER_QUIT = 1, OPPONENT_QUIT = 2, ERROR = 3 };

/// A service that hears how each level ends.
class IBoardResultListener {
 public:
  virtual ~IBoardResultListener() = default;
  virtual void OnBoardResult(BaseBoardController& board, BoardResult result,
                             const IWordValidationLevelData& wordsData) = 0;
};

}  // namespace Zelkin
