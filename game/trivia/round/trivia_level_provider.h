#pragma once

#include "game/board/handlers/event_mode_handlers.h"
#include "game/trivia/config/trivia_level_model.h"

namespace Zelkin {

class TriviaBucketManager;

/// The questions of one round, as levels counted from 0. Making one draws them.
class TriviaLevelProvider final : public DefaultLevelProvider {
 public:
  TriviaLevelProvider();

  int NextLevel() const override { return _currentQuestionIndex; }
  std::shared_ptr<LevelModel> GetLevel(int currentLevel, int currentLevelModelIndex) override;
  void GetFirstAndLastLevelInChapter(int currentLevel, int& firstLevel, int& lastLevel) const override;

  /// By another of the same difficulty and type.
  void ReplaceCurrentQuestion();
  void ReplaceQuestionNormal(int index) { ReplaceQuestion(index, TriviaType::NORMAL); }

  /// Empty when the configuration allows no round.
  std::vector<std::shared_ptr<TriviaLevelModel>> Questions;

 private:
  void ReplaceQuestion(int index, TriviaType type);
  /// A picture question whose picture is not in memory gives way to a NORMAL one.
  void CheckPicture(int index);

  TriviaBucketManager& _bucketManager;
  int _currentQuestionIndex = 0;
};

}  // namespace Zelkin
