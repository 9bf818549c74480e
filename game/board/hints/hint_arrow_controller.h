#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"

namespace Zelkin {

/// An arrow that bounces at a button. Its tip is its pivot, and it leans towards the middle of the screen.
class HintArrowController final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<HintArrowController>& type);

  void PointAt(const Engine::RectTransform& target);
  /// Shrinks away; the result ends with it.
  Engine::Tween Disappear();
  void HideNow();

 private:
  void DoBounceAnimation(float direction);

  float _appearanceDuration = 0.3f, _disappearanceDuration = 0.3f;
  float _movementAmplitude = 0.4f, _movementDuration = 0.7f;
  Engine::Vec3 _bounce{1, 1, 1};  // its scale at the button
  Engine::Tween _animation;
};

}  // namespace Zelkin
