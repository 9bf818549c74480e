#pragma once

#include "game/board/controller/base_board_controller.h"
#include "game/features/ads/popups/pay_or_video_popup_controller.h"

namespace Veltrane {
enum class AdTypeState;
}

namespace Zelkin {

class InterstitialAdsManager;
class TriviaBoardAnimationManager;
class TriviaBoardController;
class TriviaBucketManager;
class TriviaLevelModel;
class TriviaLevelProvider;
class TriviaQuestionsPanelController;
class TriviaTrackingManager;

/// A gap question is complete only with its last step.
class TriviaLevelCompleteValidator final : public ILevelCompleteValidator {
 public:
  explicit TriviaLevelCompleteValidator(const TriviaBoardController& board) : _triviaBoardController(board) {}
  LevelCompleteStatus CheckLevelCompleted() override;

 private:
  const TriviaBoardController& _triviaBoardController;
};

/// Plays a round: each question is one level of the board screen. A gap question has steps; the step in play is the
/// board's LevelModel, so that words, tiles and hints all follow it.
class TriviaBoardController final : public NormalBoardController {
 public:
  explicit TriviaBoardController(Zelkin::BoardSceneController& boardSceneController);

  void Init(const BoardConfigData& config, std::shared_ptr<Zelkin::LevelModel> level,
            std::shared_ptr<Zelkin::EventModeHandlers> eventModeHandlers) override;
  void OnLevelLoaded() override;
  void RevealCorrectAnswer() override;
  void LevelWin() override;
  /// The time ran out: shows the answer, then offers another question in its place.
  void ShowReplayTimePopup(Engine::Action noPressed, Engine::Action yesPressed) override;
  void ShowEndLevelPopup(BoardResult result) override;

  void FillGameTrackingInformation(Veltrane::AttrDic&) const override {}
  void TrackLevelStart() override;
  AdsSource GetAdsSource() const override { return AdsSource::PushLevelEndTrivia; }

  TriviaLevelProvider& Round() const;
  int QuestionCount() const;
  /// The position of the question in the round.
  int QuestionIndex() const;
  bool IsLastQuestion() const { return QuestionIndex() >= QuestionCount() - 1; }
  const TriviaLevelModel& Question() const { return *_steps.front(); }
  /// The question itself, or the step of it that is in play.
  const TriviaLevelModel& GetCurrentQuestion() const { return *_steps[_currentStep]; }
  /// The panel on the board's screen that shows the question.
  TriviaQuestionsPanelController& Panel() const { return *_panel; }
  /// The step of a gap question; 0 is the question itself.
  int CurrentQuestionIndex() const { return static_cast<int>(_currentStep); }
  bool IsLastGaps() const { return _currentStep + 1 >= _steps.size(); }

 private:
  /// A question is won with its last word, and the last question wins the round: whatever comes after that, it counts.
  void CountWin(const WordData& word);
  void TrackQuestionEnd(BoardResult result);
  void OnWordsLeft() override;
  void OnNextQuestion() override;
  void EndByTime();
  void DoEndLevel();
  /// Ends the question when the interstitial after a round does not come up.
  Engine::Routine OnInterstitialVideoAdTimeOut();
  void OnVideoAdsStateUpdated(Veltrane::AdTypeState oldState, Veltrane::AdTypeState newState);
  void ShowRetryPopup();
  void OnRetryDecision(PayOrVideoPopupController::Decision decision);
  void OnRetryQuestion();

  TriviaBucketManager& _bucketManager;
  TriviaTrackingManager& _trackingManager;
  InterstitialAdsManager& _interstitialAdsManager;
  Engine::Ref<TriviaQuestionsPanelController> _panel;
  std::shared_ptr<TriviaBoardAnimationManager> _triviaBoardAnimationManager;
  std::vector<std::shared_ptr<TriviaLevelModel>> _steps;  // the question, then its extra questions
  std::size_t _currentStep = 0;
  BoardResult _currentQuestionResult = BoardResult::None;
  Engine::Routine _interstitialTimeOut;  // held while the round waits for an interstitial
  bool _isInterstitialOnScreen = false;
  bool _endsAfterWord = false;  // the time ended while a found word was shown
  bool _runOutOfTime = false;
  bool _playedRetryVideo = false;  // a video pays for one continue a round
};

}  // namespace Zelkin
