#pragma once

#include <memory>
#include <vector>

#include "game/model/player/trivia_player_model.h"

namespace Zelkin {

class FeatureMilestonesManager;
class GameDataProxy;
class GameModeManager;
class TriviaBucketCollection;
class TriviaConfig;
class TriviaLevelModel;
struct TriviaBucket;
struct TriviaLevelsLanguageInfo;

/// Turns the plan of the next round into questions, and keeps the event's milestones. Each pool is dealt like a deck
/// of cards. Each start of the mode shuffles the whole deck again, so a question may come back early.
class TriviaBucketManager final : public Engine::Object {
 public:
  static constexpr const char* kDefaultLanguage = "en";
  static void Describe(Engine::TypeBuilder<TriviaBucketManager>& type);

  /// At each start of the mode: shuffles, and makes the milestone manager. Whom the backend calls new may have played
  /// before the first login, and keeps that progress.
  void CheckNewPlayer();
  /// Forgets the rounds won, the claims and the place in the questions, and saves.
  void StartNewProgress();
  /// Null before the first start of the mode.
  std::shared_ptr<Zelkin::FeatureMilestonesManager> FeatureMilestonesManager;

  TriviaConfig& Config() const;
  TriviaPlayerModel& Player() const;
  // These two are null where the configuration has none.
  const TriviaLevelsLanguageInfo* ActiveLevelsLanguageInfo() const;
  const TriviaBucket* ActiveBucket() const;
  /// The rounds won, modulo the number of buckets.
  int BucketIndex() const;
  /// The player holds the ticket of the current milestone's wheel.
  bool HasTicketsToSpin() const;

  /// Empty, with an error in the log, when the configuration allows no round.
  std::vector<std::shared_ptr<TriviaLevelModel>> GenerateLevelsForActiveBucket();
  /// The pool's next question; null, with an error in the log, when not even the fallback pool has one.
  std::shared_ptr<TriviaLevelModel> GenerateLevelWithDifficulty(int difficulty, TriviaType type);
  /// Fills its wheel up with random letters, which it keeps.
  void PadLetters(TriviaLevelModel& question) const;

  /// Counts a won round, and saves.
  void IncreaseBucketIndex();
  /// Begins the next cycle, and saves. Only where there are milestones.
  void ResetMilestones();

 private:
  void ShuffleLevels();
  const TriviaBucketCollection* Buckets() const;
  /// Null when it can.
  const char* WhyNoRoundCanStart() const;

  GameModeManager* _gameModeManager = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;
};

}  // namespace Zelkin
