#pragma once

#include "engine/scene/designer_event.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class Label;
class Slider;
}  // namespace Engine

namespace Zelkin {

/// A bar of the level end that advances by the level just won.
class LevelStepBar : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LevelStepBar>& type);

  /// Calls back at once when the bar does not apply, and hides it; else after the fill. A bar that fills up raises
  /// its designer event instead, which must lead on.
  virtual void InitUI(Engine::Action onComplete) = 0;
  /// Requests the pictures that it will show; it may still be inactive.
  virtual void Preload() {}

 protected:
  /// Fills from the step before up to `step` of `steps`. `onFilled` runs first, whether the bar is full or not.
  void Fill(int step, int steps, Engine::Action onComplete, Engine::Action onFilled = {});
  void Skip(const Engine::Action& onComplete);
  /// Back to the start, for what comes next.
  void Empty(int steps);
  void ShowCount(int step, int steps);

 private:
  Engine::Routine ChangeTextToComplete();

  Engine::Ref<Engine::Label> _progressText;
  Engine::Ref<Engine::Slider> _progressBar;
  Engine::DesignerEvent<> _progressBarCompleteFadeEvent;
};

}  // namespace Zelkin
