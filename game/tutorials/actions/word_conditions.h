#pragma once

#include "game/model/words/word_validation.h"
#include "game/tutorials/actions/overlay_tutorial_components.h"

namespace Zelkin {

class BoardSceneController;
class WordValidationManager;

/// Completes when the player spells a word of the level.
class UncrossedWordCompleteCondition : public Veltrane::BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<UncrossedWordCompleteCondition>&) {}
  void Start() override;
  void Reset() override;

 protected:
  virtual void OnWordFound() { Complete(); }

 private:
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);
  Engine::Ref<WordValidationManager> _wordValidationManager;
};

/// The same, with the board's countdown paused meanwhile.
class TriviaWordCompleteCondition final : public UncrossedWordCompleteCondition {
 public:
  static void Describe(Engine::TypeBuilder<TriviaWordCompleteCondition>&) {}
  void Start() override;
  void Reset() override;

 private:
  void OnWordFound() override;
  void ResumeTimer();
  Engine::Ref<BoardSceneController> _boardSceneController;  // while its timer is paused
};

/// Has the selected word typed on the board's keyboard, by lifting one key after another.
class PressWordInKeyboardCondition final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<PressWordInKeyboardCondition>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  void PointAtKey();
  void OnFinishPressButton();

  std::vector<Engine::Ref<Engine::Button>> _letters;
  std::size_t _indexCompletion = 0;
};

}  // namespace Zelkin
