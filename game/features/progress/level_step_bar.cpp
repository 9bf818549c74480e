/*
 * Moves the bar from the previous step to the current one and then goes one of two ways. An
 * unfinished bar calls onComplete, while a full one swaps its count for the completion text and
 * raises the designer event.
 */
#include "game/features/progress/level_step_bar.h"

#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/slider.h"
#include "framework/platform/locale/text/localize_text_key.h"

namespace Zelkin {

void LevelStepBar::Describe(Engine::TypeBuilder<LevelStepBar>& type) {
  type.Base<Component>()
      .Field("progressBar", &LevelStepBar::_progressBar)
      .Field("progressText", &LevelStepBar::_progressText)
      .Field("progressBarCompleteFadeEvent", &LevelStepBar::_progressBarCompleteFadeEvent);
}

void LevelStepBar::Fill(int step, int steps, Engine::Action onComplete, Engine::Action onFilled) {
  const auto share = [steps](int done) { return static_cast<float>(done) / static_cast<float>(steps); };
  const float value = share(step);
  // Step 2 of 5 runs from 0.2 to 0.4. Step 19 of 20 ends at 0.95 and so starts at 0.8 instead of
  // 0.9, which doubles and more its way.
  _progressBar->SetValue(value < 0.9f ? share(step - 1) : 0.8f);  // the last steps move visibly, however many there are
  Engine::SlideTo(*_progressBar, value, 0.8f).OnComplete(Engine::Tied(this, [this, value, onComplete, onFilled] {
    onFilled();
    // With step equal to steps the share is exactly 1, and onComplete is not called.
    if (value < 1) return onComplete();
    StartCoroutine(ChangeTextToComplete());
  }));
}

void LevelStepBar::Skip(const Engine::Action& onComplete) {
  Host().SetActive(false);
  onComplete();
}

void LevelStepBar::Empty(int steps) {
  _progressBar->SetValue(0);
  ShowCount(0, steps);
}

void LevelStepBar::ShowCount(int step, int steps) {
  _progressText->SetText(Engine::Format("{0} / {1}", step, steps));
}

Engine::Routine LevelStepBar::ChangeTextToComplete() {
  // Leaves the full bar and its count in view for a moment before the text replaces them.
  co_yield Engine::Routine::Seconds{0.3f};
  _progressText->SetText(Veltrane::LocalizeTextKey("level_end_popup_complete_progress").Localize());
  _progressBarCompleteFadeEvent.Raise();
}

}  // namespace Zelkin
