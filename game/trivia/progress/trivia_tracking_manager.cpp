/*
 * Builds the trivia events and hands them to the event tracker. The methods for single events
 * collect their own data and pass it to Track, which adds the player's progress and wraps the
 * result. TrackQuestionStarted has to come before TrackQuestionEnd, since it sets the timestamp
 * from which the time used is measured. Loading and restarting the game open and close the gate in
 * Track, and loading also hooks the common data into the tracker.
 */
#include "game/trivia/progress/trivia_tracking_manager.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/core/appevents/app_events.h"
#include "game/features/milestones/feature_milestones_manager.h"
#include "game/model/config/game_config.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/time/date_utils.h"
#include "game/trivia/config/trivia_bucket.h"
#include "game/trivia/config/trivia_level_model.h"
#include "game/trivia/progress/trivia_bucket_manager.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::AttrDic;

namespace {

// Spaces the funnel steps of successive rounds: question index 3 at Level() 2 is step 3 + 10 * 2 =
// 23. Indexes 0 to 9 fit before the steps of two rounds overlap.
constexpr std::int64_t kFunnelStepsPerRound = 10;

AttrDic QuestionData(const TriviaLevelModel& question) {
  return {{"question_id", question.Level},
          {"question_tid", question.QuestionTid},
          {"question_difficulty", question.Difficulty}};
}

AttrDic QuestionData(const TriviaLevelModel& question, int questionIndex, const TriviaBucket* bucket) {
  AttrDic data = QuestionData(question);
  // Without a bucket the id is sent empty, so the field is there in either case.
  data.Set("bucket_id", bucket ? bucket->Id : "");
  data.Set("question_index", questionIndex);
  return data;
}

AttrDic MilestoneData(const FeatureMilestoneData& milestone) {
  return {{"milestone_id", milestone.Id}, {"milestone_goal", milestone.Goal}};
}

const char* NameOfResult(BoardResult result) {
  // The result's numeric value is the index, so the names have to follow the order of the values
  // of BoardResult.
  constexpr const char* kNames[] = {"Success", "Failure", "Draw", "None", "Quit", "OutOfTime"};
  return kNames[static_cast<int>(result)];
}

}  // namespace

void TriviaTrackingManager::Describe(Engine::TypeBuilder<TriviaTrackingManager>& type) {
  using Self = TriviaTrackingManager;
  type.Required(&Self::_appEvents)
      .Required(&Self::_tracker)
      .Required(&Self::_bucketManager)
      .Required(&Self::_gameModeManager)
      .Initializer(&Self::OnDependencyReady);
}

void TriviaTrackingManager::OnDependencyReady() {
  _appEvents->GameWasLoaded().Add(0, Method<&TriviaTrackingManager::OnGameLoaded>(this));
  _appEvents->GameWillRestart().Add(0, Method<&TriviaTrackingManager::OnGameWillRestart>(this));
}

void TriviaTrackingManager::OnGameLoaded() {
  _gameReadyToTrack = true;
  // Removing the handler first keeps it subscribed once when the game is loaded again after a
  // restart. Otherwise the common data would be set several times for one event.
  _tracker->DataSetup() -= Method<&TriviaTrackingManager::CommonDataTrack>(this);
  _tracker->DataSetup() += Method<&TriviaTrackingManager::CommonDataTrack>(this);
}

void TriviaTrackingManager::CommonDataTrack(AttrDic& data) {
  const GameConfig* config = _gameModeManager->Config();
  // Without a configuration there is no mode to name, and the data is left as it was.
  if (!config) return;
  data.Set("gameplay", Engine::ToText(config->GameModeData.Mode));
  data.Set("theme", "QV");
}

void TriviaTrackingManager::Track(const char* eventId, AttrDic trackData) {
  // Tested before the player's model is touched. The data comes by value, so the additions below
  // do not reach the caller's copy.
  if (!_gameReadyToTrack) return;
  const TriviaPlayerModel& player = _bucketManager->Player();
  trackData.Set("milestone_points",
                _bucketManager->FeatureMilestonesManager ? player.MilestoneStorageData.MilestonePoints : 0);
  trackData.Set("total_tries", player.TotalTries);
  trackData.Set("bucket_level", player.Level());
  _tracker->TrackEvent(eventId, AttrDic{{"trivia", trackData}});
}

void TriviaTrackingManager::TrackQuestionStarted(const TriviaLevelModel& question, int questionIndex,
                                                 const TriviaBucket* bucket) {
  _questionStartedTimestamp = DateUtils::NowServerTimestamp();
  Track("trivia.question_started", QuestionData(question, questionIndex, bucket));
}

void TriviaTrackingManager::TrackQuestionEnd(const TriviaLevelModel& question, BoardResult result, int questionIndex,
                                             const TriviaBucket* bucket) {
  // Only a success moves the funnel on. It goes straight to the tracker, so the gate in Track does
  // not hold it back. Level() must still be that of the round being played, so the last question
  // has to be tracked before the won round is counted.
  if (result == BoardResult::Success) {
    Veltrane::FunnelOperation funnel;
    funnel.Step = Engine::ToText(questionIndex + kFunnelStepsPerRound * _bucketManager->Player().Level());
    _tracker->TrackFunnel(funnel);
  }
  AttrDic data = QuestionData(question, questionIndex, bucket);
  data.Set("question_time_used", DateUtils::NowServerTimestamp() - _questionStartedTimestamp);
  data.Set("question_result", NameOfResult(result));
  Track("trivia.question_ended", data);
}

void TriviaTrackingManager::TrackQuestionTimeOut(const TriviaLevelModel& question, const std::string& action) {
  AttrDic data = QuestionData(question);
  // The time the question allows, not the time the player used.
  data.Set("question_time", question.Time());
  data.Set("player_action", action);
  Track("trivia.question_time_out", data);
}

void TriviaTrackingManager::TrackQuestionsBucketCompleted(
    const FeatureMilestoneData* milestone, int bucketId,
    const std::vector<std::shared_ptr<TriviaLevelModel>>& questions) {
  // Both lists follow the order of the questions, so entries at the same position belong together.
  Veltrane::AttrList ids, difficulties;
  for (const auto& question : questions) {
    ids.Add(question->Level);
    difficulties.Add(question->Difficulty);
  }
  // Without a milestone its id and goal are left out, and the rest is still sent.
  AttrDic data = milestone ? MilestoneData(*milestone) : AttrDic();
  data.Set("bucket_id", bucketId);
  data.Set("question_ids", ids);
  data.Set("question_difficulties", difficulties);
  Track("trivia.questions_bucket_completed", data);
}

void TriviaTrackingManager::TrackMainScreenOpen() {
  const auto& milestones = _bucketManager->FeatureMilestonesManager;
  // With no milestone manager yet, the screen is reported as active.
  const bool isCompleted = milestones && milestones->IsCompleted();
  Track("trivia.main_screen_open", {{"screen_status", isCompleted ? "completed" : "active"}});
}

void TriviaTrackingManager::TrackWheelSpin(const FeatureMilestoneData& milestone) {
  Track("trivia.wheel_spin", {{"milestone_id", milestone.Id}});
}

void TriviaTrackingManager::TrackMilestoneClaimed(const FeatureMilestoneData& milestone) {
  Track("trivia.milestone_claimed", MilestoneData(milestone));
}

}  // namespace Zelkin
