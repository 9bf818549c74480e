/*
 * Runs a trivia question on the board, from its layout to what follows its end. Init collects the
 * question's steps, and OnNextQuestion moves through them until the validator finds the last one
 * solved. CountWin pays the reward as soon as the winning word is found, and on the last question
 * it also counts the round. Running out of time leads through EndByTime and DoEndLevel to a retry
 * offer. The fields _endsAfterWord, _runOutOfTime and _currentQuestionResult carry the outcome
 * from one callback to the next.
 */
#include "game/trivia/round/trivia_board_controller.h"

#include "engine/sound/sounds.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/features/ads/interstitials/interstitial_ads_manager.h"
#include "game/features/milestones/feature_milestones_manager.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/trivia/config/trivia_config.h"
#include "game/trivia/progress/trivia_bucket_manager.h"
#include "game/trivia/progress/trivia_tracking_manager.h"
#include "game/trivia/round/trivia_board_animation_manager.h"
#include "game/trivia/round/trivia_level_provider.h"
#include "game/trivia/round/trivia_pay_or_video_popup_controller.h"
#include "game/trivia/round/trivia_questions_panel_controller.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

using Veltrane::Services;

LevelCompleteStatus TriviaLevelCompleteValidator::CheckLevelCompleted() {
  if (!_triviaBoardController.GetRemainingWordsToFind().empty()) return LevelCompleteStatus::NOT_COMPLETE;
  // A solved step that is not the last gives STEP_COMPLETE, so CountWin pays nothing for it. A
  // question with two further steps passes through it twice before COMPLETE.
  return _triviaBoardController.IsLastGaps() ? LevelCompleteStatus::COMPLETE : LevelCompleteStatus::STEP_COMPLETE;
}

TriviaBoardController::TriviaBoardController(Zelkin::BoardSceneController& boardSceneController)
    : NormalBoardController(boardSceneController),
      _bucketManager(*Services::Get().Resolve<TriviaBucketManager>()),
      _trackingManager(*Services::Get().Resolve<TriviaTrackingManager>()),
      _interstitialAdsManager(*Services::Get().Resolve<InterstitialAdsManager>()),
      _panel(boardSceneController.Host().GetComponentInChildren<TriviaQuestionsPanelController>(true)) {
  _interstitialAdsManager.OnVideoAdsStateUpdate += Engine::Method<&TriviaBoardController::OnVideoAdsStateUpdated>(this);
  OnWordFoundSignal += Engine::Method<&TriviaBoardController::CountWin>(this);
  CurrentGameType = GameType::TRIVIA;
  // Kept under its own type as well, because AnimateTiles is switched through this pointer.
  _triviaBoardAnimationManager = std::make_shared<TriviaBoardAnimationManager>(*this);
  SetAnimationManager(_triviaBoardAnimationManager);
  // The trivia validator takes the place of the one at index 0, since it can tell a solved step
  // from a solved question.
  LevelCompleteValidator.UnregisterValidator(LevelCompleteValidator.GetValidatorByIndex(0));
  LevelCompleteValidator.RegisterValidator(std::make_shared<TriviaLevelCompleteValidator>(*this));
}

TriviaLevelProvider& TriviaBoardController::Round() const {
  // The cast to a reference throws std::bad_cast if the level provider is of another type.
  return dynamic_cast<TriviaLevelProvider&>(*EventModeHandlers->LevelProvider);
}

int TriviaBoardController::QuestionCount() const {
  return static_cast<int>(Round().Questions.size());
}

int TriviaBoardController::QuestionIndex() const {
  return BoardSceneController.CurrentLevel;
}

void TriviaBoardController::Init(const BoardConfigData& config, std::shared_ptr<Zelkin::LevelModel> level,
                                 std::shared_ptr<Zelkin::EventModeHandlers> eventModeHandlers) {
  // The static cast does not check the type, so the level has to be a TriviaLevelModel. It is read
  // here, before the base Init takes it by move.
  _steps = {std::static_pointer_cast<TriviaLevelModel>(level)};
  _currentStep = 0;
  _endsAfterWord = false;
  for (const int id : Question().NextQuestions) {
    // Ids without a question are left out: with next questions 4 and 9 and no 9, the steps are the
    // question itself and 4. These steps do not pass through GenerateLevelWithDifficulty, so their
    // letters are padded here.
    if (auto step = GameConfig().TriviaConfig->LevelModelCollection->GetTriviaLevelExtraModel(id)) {
      _bucketManager.PadLetters(*step);
      _steps.push_back(std::move(step));
    }
  }
  NormalBoardController::Init(config, std::move(level), std::move(eventModeHandlers));
}

void TriviaBoardController::TrackLevelStart() {
  // Counted first, so that the total_tries sent with the event includes this try.
  ++_bucketManager.Player().TotalTries;
  _trackingManager.TrackQuestionStarted(Question(), QuestionIndex(), _bucketManager.ActiveBucket());
}

void TriviaBoardController::OnLevelLoaded() {
  NormalBoardController::OnLevelLoaded();
  Panel().OnLevelLoaded(Question(), QuestionIndex(), QuestionCount());
  _currentQuestionResult = BoardResult::None;
}

void TriviaBoardController::RevealCorrectAnswer() {
  Panel().RevealCorrectAnswer();
}

void TriviaBoardController::CountWin(const WordData&) {
  // Runs for each word found, but goes on only when the whole question is solved.
  if (LevelCompleteValidator.GetLevelCompleteStatus() != LevelCompleteStatus::COMPLETE) return;
  Services::Get().Resolve<PlayerInventoryProvider>()->AddReward(Question().Reward,
                                                                PlayerInventoryProvider::TrackType::ChapterReward);
  Services::Get().Resolve<GameDataProxy>()->Save();
  if (!IsLastQuestion()) return;
  TrackQuestionEnd(BoardResult::Success);  // first, since it is tracked with the rounds before
  // Sent before IncreaseBucketIndex, while the milestone and the bucket index are still those of
  // the round just played.
  _trackingManager.TrackQuestionsBucketCompleted(_bucketManager.FeatureMilestonesManager->GetCurrentMilestone().get(),
                                                 _bucketManager.BucketIndex(), Round().Questions);
  _bucketManager.IncreaseBucketIndex();
}

void TriviaBoardController::TrackQuestionEnd(BoardResult result) {
  _trackingManager.TrackQuestionEnd(Question(), result, QuestionIndex(), _bucketManager.ActiveBucket());
}

void TriviaBoardController::OnWordsLeft() {
  // Carries out an end that ShowReplayTimePopup put off. The flag is cleared only once the word's
  // animation is over, so an earlier call leaves it pending.
  if (!WordFoundAnimPlaying() && std::exchange(_endsAfterWord, false)) EndByTime();
}

void TriviaBoardController::OnNextQuestion() {
  // Time that ran out during the word's animation ends the question here, even though the step was
  // solved. Otherwise the next step has to exist, since the index is raised without a test.
  if (std::exchange(_endsAfterWord, false)) return EndByTime();
  LevelModel = _steps[++_currentStep];
  LayOutLevel();
  BaseBoardAnimationManager->PlayTileAppearAnimation();
  Panel().OnNextQuestion(GetCurrentQuestion());
}

void TriviaBoardController::LevelWin() {
  NormalBoardController::LevelWin();
  Engine::Sounds::Get().Play(AudioIds::kSfxTriviaQuestionSuccess);
}

// Both actions are ignored: the offer comes later, from ShowRetryPopup, once the failure has been
// played.
void TriviaBoardController::ShowReplayTimePopup(Engine::Action, Engine::Action) {
  if (BaseBoardAnimationManager->IsPlayingFinishLevel()) return;
  // While a word is still animating, the end is put off to OnWordsLeft or OnNextQuestion.
  _endsAfterWord = WordFoundAnimPlaying();  // it may be the last, and win the question
  if (!_endsAfterWord) EndByTime();
}

void TriviaBoardController::EndByTime() {
  BoardSceneController.ClosePopups();
  Engine::Sounds::Get().Play(AudioIds::kSfxTriviaQuestionFail);
  Engine::Sounds::Get().Feel(Engine::Haptic::Failure);
  // Set before FailLevel, because DoEndLevel reads it to report OutOfTime and to offer the retry.
  // AnimateTiles is off by then too, which keeps the board for that offer.
  _runOutOfTime = true;
  Panel().RemoveAnimator();
  _triviaBoardAnimationManager->AnimateTiles = false;
  FailLevel();
}

void TriviaBoardController::ShowEndLevelPopup(BoardResult result) {
  _currentQuestionResult = result;
  // Between questions no ad is tried.
  if (!IsLastQuestion()) return DoEndLevel();
  _interstitialAdsManager.OnLevelEnded(GetAdsSource());
  if (result == BoardResult::Success && TryPlayInterstitialAds() && _interstitialAdsManager.IsShowing()) {
    // The level's end now waits for the ad to close or for the timeout, whichever comes first. If
    // no ad is showing, it goes on at once.
    _interstitialTimeOut = StartLevelRoutine(OnInterstitialVideoAdTimeOut());
  } else {
    DoEndLevel();
  }
}

Engine::Routine TriviaBoardController::OnInterstitialVideoAdTimeOut() {
  constexpr float kLongestWait = 5;
  co_yield Engine::Routine::Seconds{kLongestWait};
  // The ad did start, so its closing will end the level. The handle stays set, because
  // OnVideoAdsStateUpdated acts only while it is.
  if (_isInterstitialOnScreen) co_return;
  LogE("Tried to play a videoAd in between Trivia questions but failed");
  // Cleared first, so that a late change of the ad's state does not end the level a second time.
  _interstitialTimeOut = nullptr;
  DoEndLevel();
}

void TriviaBoardController::OnVideoAdsStateUpdated(Veltrane::AdTypeState oldState, Veltrane::AdTypeState newState) {
  _isInterstitialOnScreen = newState == Veltrane::AdTypeState::Showing;
  // Only a change away from Showing counts, and only while a level's end waits for it; ads played
  // elsewhere are ignored. The exchange below clears the handle, so the level ends once.
  if (oldState != Veltrane::AdTypeState::Showing || !_interstitialTimeOut) return;
  StopLevelRoutine(std::exchange(_interstitialTimeOut, nullptr));
  DoEndLevel();
}

void TriviaBoardController::DoEndLevel() {
  const bool isWon = _currentQuestionResult == BoardResult::Success;
  // In a round of five, wins at indexes 0 to 3 are tracked here and the win at index 4 in
  // CountWin, while a failure is tracked here at any index.
  if (!isWon || !IsLastQuestion()) {  // else it was tracked with the round
    TrackQuestionEnd(_runOutOfTime ? BoardResult::OutOfTime : _currentQuestionResult);
  }
  // Clearing the flag makes the next call take the ordinary end, unless time has run out again.
  if (std::exchange(_runOutOfTime, false)) return ShowRetryPopup();
  if (isWon && !IsLastQuestion()) return BoardSceneController.PlayNextLevel();
  Panel().DoEndLevel();
  NormalBoardController::ShowEndLevelPopup(_currentQuestionResult);
}

void TriviaBoardController::ShowRetryPopup() {
  using Popup = TriviaPayOrVideoPopupController;
  Popup::TriviaConfig offer;
  offer.ResourceCost = GameConfig().TriviaConfig->TriviaFeatureActiveEventModel.CostContinue;
  offer.TitleTid = "trivia_pay_or_video_title_2";
  offer.DescriptionTid = "trivia_pay_or_video_description";
  offer.TrackSubcategory = "trivia";
  offer.AdsSource = AdsSource::TriviaRetry;
  // After one watched video, further offers in this board can only be paid for.
  offer.ForceDisableVideos = _playedRetryVideo;
  // The index counts from 0, so it equals the number of questions before this one: at index 3,
  // three are passed.
  offer.QuestionPassed = QuestionIndex();
  offer.TotalQuestions = QuestionCount();
  offer.DecisionCallback = Engine::Method<&TriviaBoardController::OnRetryDecision>(this);
  // The popup may open after this method has returned, so the lambdas hold the offer by value.
  Veltrane::UIScreenManagerExtension::WhenOnTop(BoardSceneController, [offer] {
    Popup::SpawnPopup([offer](Veltrane::UIScreen& screen) { screen.Host().Need<Popup>().Init(offer); });
  });
}

void TriviaBoardController::OnRetryDecision(PayOrVideoPopupController::Decision decision) {
  using Decision = PayOrVideoPopupController::Decision;
  // Indexed by the decision's numeric value, so the order has to match that of Decision.
  constexpr const char* kNames[] = {"Close", "PayResource", "WatchVideo"};
  _trackingManager.TrackQuestionTimeOut(Question(), kNames[static_cast<int>(decision)]);
  _playedRetryVideo |= decision == Decision::WatchVideo;
  Panel().SetAnimator(false);
  if (decision != Decision::Close) return OnRetryQuestion();
  // Turned on before the failure is played again, so that this time LevelFailedSequence raises
  // OnMustReset.
  _triviaBoardAnimationManager->AnimateTiles = true;
  BaseBoardAnimationManager->DoEndLevelFailure();  // the question has failed already; now the board goes too
}

void TriviaBoardController::OnRetryQuestion() {
  // The question is replaced before the level is loaded, so that the retry does not start on the
  // one that failed.
  Round().ReplaceCurrentQuestion();
  BoardSceneController.LoadLevel();
}

}  // namespace Zelkin
