#pragma once

#include <string>
#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Engine {
class Animator;
class CanvasGroup;
class Image;
}  // namespace Engine
namespace Veltrane {
class FlexibleGrid;
class LocalizedTextMesh;
}  // namespace Veltrane

namespace Zelkin {

class BoardAnimator;
class ProgressBarWithSeparators;
class RelatedWordController;
class TriviaLevelModel;

/// Shows the question in play and the progress of the round. Its animator has a layout for each type of question.
class TriviaQuestionsPanelController final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<TriviaQuestionsPanelController>& type);

  void OnLevelLoaded(const TriviaLevelModel& question, int index, int count);
  /// The next step of a gap question.
  void OnNextQuestion(const TriviaLevelModel& step);
  /// Shows the text with its answer in place, where the question has one.
  void RevealCorrectAnswer();
  void DoEndLevel() { Host().SetActive(false); }

  /// Chooses what fades out and in with the board: the question, the whole panel, or nothing.
  void SetAnimator(bool onlyQuestion);
  void RemoveAnimator();

  /// Where the answer's tiles lie.
  Engine::RectTransform& BackBoard() const { return *_backBoard; }

 protected:
  void OnAwake() override;

 private:
  void FitScreen();
  void ShowProgress(int index, int count);
  void ShowRelatedWords(const std::vector<std::string>& words);
  void HideArrow();
  Engine::Routine EnableArrow(std::vector<int> gapsIndex);

  Engine::Ref<BoardAnimator> _boardAnimator;
  Engine::Ref<Engine::CanvasGroup> _progressionCanvasGroup, _questionCanvasGroup;
  Engine::Ref<Engine::RectTransform> _backBoard, _rectArrow;
  Engine::Ref<Veltrane::LocalizedTextMesh> _questionText, _extraQuestionText;
  Engine::Ref<ProgressBarWithSeparators> _progressBarAnimated;  // up to the question in play
  Engine::Ref<ProgressBarWithSeparators> _progressBar;          // the questions passed
  Engine::Ref<Engine::Animator> _animator;
  Engine::Ref<Engine::Image> _imageQuestion;
  Engine::Ref<Veltrane::FlexibleGrid> _relatedWordGrid;
  Engine::Ref<RelatedWordController> _relatedWordPrefab;

  std::vector<Engine::Ref<RelatedWordController>> _relatedWords;
  Engine::Routine _arrowRoutine;
  std::string _finalTextTid;  // consumed by the first reveal
  Engine::Ref<Veltrane::LocalizedTextMesh> _finalTextLabel;
};

}  // namespace Zelkin
