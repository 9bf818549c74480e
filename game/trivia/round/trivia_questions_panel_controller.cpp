/*
 * Fills the panel for a loaded question and picks the animator layout that suits its type. Loading
 * clears what the previous question left, then the branch for the type sets its texts, picture or
 * word list. Gap and misspelling questions also store a final text and the label it belongs to,
 * which RevealCorrectAnswer later swaps in. Gap steps go through OnNextQuestion, which restarts a
 * delayed routine that points an arrow at the gap.
 */
#include "game/trivia/round/trivia_questions_panel_controller.h"

#include "engine/input/screen.h"
#include "engine/motion/animation/animator.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/layout/flexible_grid.h"
#include "game/board/animation/board_animator.h"
#include "game/features/progress/progress_bar.h"
#include "game/model/words/zk_utils.h"
#include "game/trivia/config/trivia_level_model.h"
#include "game/trivia/round/related_word_controller.h"

namespace Zelkin {

void TriviaQuestionsPanelController::Describe(Engine::TypeBuilder<TriviaQuestionsPanelController>& type) {
  using Self = TriviaQuestionsPanelController;
  type.Base<UiComponent>()
      .Field("boardAnimator", &Self::_boardAnimator)
      .Field("progressionCanvasGroup", &Self::_progressionCanvasGroup)
      .Field("questionCanvasGroup", &Self::_questionCanvasGroup)
      .Field("backBoard", &Self::_backBoard)
      .Field("questionText", &Self::_questionText)
      .Field("extraQuestionText", &Self::_extraQuestionText)
      .Field("rectArrow", &Self::_rectArrow)
      .Field("progressBarAnimated", &Self::_progressBarAnimated)
      .Field("progressBar", &Self::_progressBar)
      .Field("animator", &Self::_animator)
      .Field("imageQuestion", &Self::_imageQuestion)
      .Field("relatedWordGrid", &Self::_relatedWordGrid)
      .Field("relatedWordPrefab", &Self::_relatedWordPrefab);
}

// Fits once by hand as well, because the event reports only later changes of the screen.
void TriviaQuestionsPanelController::OnAwake() {
  Engine::Screen::Get().Changed += Engine::Method<&TriviaQuestionsPanelController::FitScreen>(this);
  FitScreen();
}

// The common reset comes before the switch, because the branches set the final text and the arrow
// anew.
void TriviaQuestionsPanelController::OnLevelLoaded(const TriviaLevelModel& question, int index, int count) {
  Host().SetActive(true);
  ShowProgress(index, count);
  // With five questions, indices 0 to 3 fade the question alone, and index 4 fades the whole
  // panel.
  SetAnimator(index < count - 1);
  HideArrow();
  // Without this, a question that has no final text would reveal the one of the question before
  // it.
  _finalTextTid.clear();
  _questionText->SetTextKey(question.QuestionTid);

  switch (question.TriviaType) {
    case TriviaType::NORMAL:
      return _animator->SetTrigger("Normal");
    case TriviaType::IDENTIFY_PICTURE:
      Veltrane::TextureLoadManager::LoadTexture(question.PictureBundle, *_imageQuestion);
      return _animator->SetTrigger("ImageIdentify");
    case TriviaType::FILL_THE_GAPS:
      // The title goes to the extra label; the question label belongs to the step and changes with
      // OnNextQuestion.
      _extraQuestionText->SetTextKey(question.QuestionTitle);
      OnNextQuestion(question);
      return _animator->SetTrigger("FillTheGaps");
    case TriviaType::FIND_WORD_COMMON:
      ShowRelatedWords(question.WordRelated);
      return _animator->SetTrigger("FindWordCommon");
    case TriviaType::FIX_MISSPELLED_WORD:
      // Here the labels trade roles: the title takes the main one and the question text the extra
      // one. The final text must therefore replace the extra label's text.
      _questionText->SetTextKey(question.QuestionTitle);
      _extraQuestionText->SetTextKey(question.QuestionTid);
      _finalTextTid = question.FinalTextTid;
      _finalTextLabel = _extraQuestionText;
      return _animator->SetTrigger("FixMisspelledWord");
  }
}

void TriviaQuestionsPanelController::FitScreen() {
  Transform().SetLocalScale(Engine::Vec3(1, 1, 1) * (ZKRenderUtils::IsTablet() ? 0.8f : 0.9f));
}

// At index 2 of 5 the plain bar stands at 2 and the animated one at 3, so the difference marks the
// question in play. Both are set up again from 0 for each loaded question.
void TriviaQuestionsPanelController::ShowProgress(int index, int count) {
  _progressBarAnimated->SetBarLocalizedTextFormat("trivia_questions_panel_goal_text");
  for (ProgressBarWithSeparators* bar : {_progressBar.Get(), _progressBarAnimated.Get()}) {
    bar->ClearSeparatorsAndRewards();
    bar->Init(0, count, 0, count);
  }
  _progressBar->SetValue(index);
  _progressBarAnimated->SetValue(index + 1);
}

void TriviaQuestionsPanelController::ShowRelatedWords(const std::vector<std::string>& words) {
  // At once, since the grid places whatever children it has
  for (const auto& item : std::exchange(_relatedWords, {})) Engine::DestroyNow(&item->Host());
  for (const std::string& word : words) {
    RelatedWordController& item = Engine::Instantiate(*_relatedWordPrefab, &_relatedWordGrid->Transform());
    item.UpdateView(word);
    _relatedWords.emplace_back(&item);
  }
  // Half the word count, rounded up: 4 words give 2, and 5 give 3.
  _relatedWordGrid->Init((static_cast<int>(words.size()) + 1) / 2);
}

// Serves the first step too, through OnLevelLoaded. The previous arrow routine has to be stopped
// before the new one is stored, or it could still show the arrow at the old gap.
void TriviaQuestionsPanelController::OnNextQuestion(const TriviaLevelModel& step) {
  _finalTextTid = step.FinalTextTid;
  _finalTextLabel = _questionText;
  _questionText->SetTextKey(step.QuestionTid);
  HideArrow();
  _arrowRoutine = StartCoroutine(EnableArrow(step.GapsIndex));
}

// An empty final text means there is nothing to reveal. Taking the text out makes a second call do
// nothing.
void TriviaQuestionsPanelController::RevealCorrectAnswer() {
  if (_finalTextTid.empty()) return;
  _finalTextLabel->SetTextKey(std::exchange(_finalTextTid, ""));
  HideArrow();
}

// Stops a routine that is still waiting as well as hiding the arrow, since that routine would
// switch it on again.
void TriviaQuestionsPanelController::HideArrow() {
  StopCoroutine(std::exchange(_arrowRoutine, nullptr));
  _rectArrow->Host().SetActive(false);
}

// Takes the indices by value: the coroutine resumes after its caller has returned, when a
// reference to the step's list might no longer hold.
Engine::Routine TriviaQuestionsPanelController::EnableArrow(std::vector<int> gapsIndex) {
  constexpr float kLayoutSettles = 0.2f, kOffsetY = 10;
  // The letters' corners are read from the laid-out text, so the new text gets time to be placed
  // first.
  co_yield Engine::Routine::Seconds{kLayoutSettles};
  if (gapsIndex.empty()) co_return;

  const Engine::Label& text = _questionText->Label();
  Engine::Vec3 middle;
  // Finds the point midway between the first two gap letters; a single gap is counted twice. A
  // quarter of the corner sum is half a letter's centre. Corners at x 10 and 20, then 30 and 40,
  // add 7.5 and 17.5, which gives 25, midway between the centres 15 and 35.
  for (const int character : {gapsIndex[0], gapsIndex[gapsIndex.size() > 1 ? 1 : 0]}) {
    // An index outside the laid-out letters ends the routine with the arrow still hidden.
    if (character < 0 || character >= std::ssize(text.Layout().Letters())) co_return;
    const auto corners = text.LetterCorners(static_cast<std::size_t>(character));
    middle = middle + (corners.LowerLeft + corners.UpperRight) * 0.25f;
  }
  // The position comes first and the offset second, because the offset is added to the anchored
  // position that results from it.
  _rectArrow->SetPosition(middle);
  _rectArrow->SetAnchoredPosition(_rectArrow->AnchoredPosition() + Engine::Vec2{0, kOffsetY});
  _rectArrow->Host().SetActive(true);
}

void TriviaQuestionsPanelController::SetAnimator(bool onlyQuestion) {
  _boardAnimator->TriviaCanvasGroup = onlyQuestion ? _questionCanvasGroup : _progressionCanvasGroup;
}

void TriviaQuestionsPanelController::RemoveAnimator() {
  _boardAnimator->TriviaCanvasGroup = nullptr;
}

}  // namespace Zelkin
