#pragma once

#include <string>

#include "engine/ui/layout/ui_component.h"

namespace Engine {
class Label;
class Slider;
}  // namespace Engine

namespace Zelkin {

/// A slider and a text that show a count against a goal, and can count up to a new value.
class CountingBar : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<CountingBar>& type);

  /// The value shown.
  float CurrentValue = 0;

  /// In unscaled time; it replaces a running animation. For the value shown already it only calls back.
  void SetValueAnimated(int newValue, Engine::Action onFinish, float animationDuration);
  bool IsAnimating() const { return Engine::Routines::Get().IsRunning(_animation); }
  /// {0} is the value and {1} the goal; a format without exactly two placeholders is ignored.
  void SetBarTextFormat(std::string newFormat);
  void SetBarLocalizedTextFormat(const std::string& locKey);

 protected:
  virtual int Goal() const = 0;
  /// One step of an animation.
  virtual void Step(float value) = 0;
  void StopAnimation() { StopCoroutine(std::exchange(_animation, nullptr)); }
  void Show(float value, float fill);
  void ApplyTextVisibility();

  Engine::Ref<Engine::Slider> _progressBar;

 private:
  Engine::Routine Animate(float target, Engine::Action onFinish, float duration);

  Engine::Ref<Engine::Label> _progressBarText;
  std::string _barTextFormat = "{0} / {1}";
  bool _showText = true;
  Engine::Routine _animation;
};

}  // namespace Zelkin
