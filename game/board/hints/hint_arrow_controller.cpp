/*
 * Drives the hint arrow with tweens: it grows at a target, bounces there until told to leave, then
 * shrinks away. _animation holds the phase that is running, and the end of the growing phase
 * starts the bounce. PointAt, Disappear and HideNow each kill the current phase first, so that two
 * tweens do not fight over the same transform.
 */
#include "game/board/hints/hint_arrow_controller.h"

#include "engine/motion/transform_tweens.h"

namespace Zelkin {

using Engine::Ease;

void HintArrowController::Describe(Engine::TypeBuilder<HintArrowController>& type) {
  type.Base<UiComponent>()
      .Field("appearanceDuration", &HintArrowController::_appearanceDuration)
      .Field("disappearanceDuration", &HintArrowController::_disappearanceDuration)
      .Field("movementAmplitude", &HintArrowController::_movementAmplitude)
      .Field("movementDuration", &HintArrowController::_movementDuration)
      .Field("bounce", &HintArrowController::_bounce);
}

void HintArrowController::PointAt(const Engine::RectTransform& target) {
  HideNow();
  // The sign leads towards x = 0: a target at x = -3 gives 1 and an angle of -45 degrees, while
  // one at 0 or above gives -1 and +45.
  const float direction = target.Position().X < 0 ? 1 : -1;
  Transform().SetLocalAngles({0, 0, -45 * direction});
  Transform().SetPosition(target.ToWorld(target.Rect().Center()));
  _animation = Engine::ScaleTo(Transform(), _bounce, _appearanceDuration)
                   .SetEase(Ease::OutBack)
                   .SetId("ArrowAppearing")
                   .OnComplete(Engine::Tied(this, [this, direction] { DoBounceAnimation(direction); }));
}

void HintArrowController::DoBounceAnimation(float direction) {
  // For direction 1 and an amplitude of 0.4 the offset is (0.4, 0.4), up and to the right of the
  // target's centre, where PointAt has put the arrow.
  const Engine::Vec3 away = Transform().Position() + Engine::Vec3{direction, 1} * _movementAmplitude;
  // The loop has no end of its own and runs back and forth until it is killed. Scale moves in step
  // with position, between _bounce at the target and 1 at the far end.
  _animation = Engine::Sequence()
                   .Append(Engine::MoveTo(Transform(), away, _movementDuration).SetEase(Ease::InOutQuad))
                   .Join(Engine::ScaleTo(Transform(), 1, _movementDuration).SetEase(Ease::InOutQuad))
                   .SetLoops(-1, Engine::LoopType::Yoyo)
                   .SetTarget(*this)
                   .SetId("ArrowBouncing");
}

Engine::Tween HintArrowController::Disappear() {
  _animation.Kill();
  return _animation =
             Engine::ScaleTo(Transform(), 0, _disappearanceDuration).SetEase(Ease::InBack).SetId("ArrowDisappearing");
}

void HintArrowController::HideNow() {
  _animation.Kill();
  // Zero scale hides the arrow while its object stays active, and it is also the size from which
  // PointAt lets it grow.
  Transform().SetLocalScale({0, 0, 0});
}

}  // namespace Zelkin
