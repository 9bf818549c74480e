/*
 * Declares the methods that report the course of a trivia round, its milestones and its screens.
 * Only one start time is kept, so questions have to be tracked one after another, each start
 * before its end. The event methods share Track, which reads the load flag and the player's
 * progress.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"
#include "game/board/context/board_result.h"
#include "game/features/milestones/feature_milestone_data.h"

namespace Veltrane {
class IAppEvents;
class IEventTracker;
}  // namespace Veltrane

namespace Zelkin {

class GameModeManager;
class TriviaBucketManager;
class TriviaLevelModel;
struct TriviaBucket;

/// Sends the trivia event's tracking events, each as {"trivia": data} with the player's progress. They are dropped
/// while no game is loaded.
class TriviaTrackingManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<TriviaTrackingManager>& type);

  // The bucket may be null, here and in TrackQuestionEnd; its id is then sent empty.
  void TrackQuestionStarted(const TriviaLevelModel& question, int questionIndex, const TriviaBucket* bucket);
  void TrackQuestionEnd(const TriviaLevelModel& question, BoardResult result, int questionIndex,
                        const TriviaBucket* bucket);
  void TrackQuestionTimeOut(const TriviaLevelModel& question, const std::string& action);
  // The milestone may be null. The board passes BucketIndex() as bucketId, while the question
  // events carry the bucket's own Id.
  void TrackQuestionsBucketCompleted(const FeatureMilestoneData* milestone, int bucketId,
                                     const std::vector<std::shared_ptr<TriviaLevelModel>>& questions);
  void TrackMainScreenOpen();
  void TrackWheelSpin(const FeatureMilestoneData& milestone);
  void TrackMilestoneClaimed(const FeatureMilestoneData& milestone);
  void TrackContentCompleted() { Track("trivia.content_completed", {}); }

 private:
  void OnDependencyReady();
  void OnGameLoaded();
  void OnGameWillRestart() { _gameReadyToTrack = false; }
  /// For every event of the game, trivia or not.
  void CommonDataTrack(Veltrane::AttrDic& data);
  void Track(const char* eventId, Veltrane::AttrDic trackData);

  Veltrane::IAppEvents* _appEvents = nullptr;
  Veltrane::IEventTracker* _tracker = nullptr;
  TriviaBucketManager* _bucketManager = nullptr;
  GameModeManager* _gameModeManager = nullptr;
  // Raised by OnGameLoaded and lowered by OnGameWillRestart.
  bool _gameReadyToTrack = false;
  // Server time, overwritten by each TrackQuestionStarted.
  std::int64_t _questionStartedTimestamp = 0;
};

}  // namespace Zelkin
