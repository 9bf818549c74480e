/*
 * Shrinks a collectible's visuals away. ICollectible passes its Disable as the callback, so the
 * view stays active until the shrink ends.
 */
#include "game/board/tiles/collectible_animator.h"

#include "engine/motion/transform_tweens.h"

namespace Zelkin {

void CollectibleAnimator::Describe(Engine::TypeBuilder<CollectibleAnimator>& type) {
  type.Base<Component>().Field("visualsContainers", &CollectibleAnimator::_visualsContainers);
}

void CollectibleAnimator::PlayDisable(Engine::Action onAnimEnd) {
  constexpr float kDisableAnimTime = 0.3f;
  StopAnimation();
  const Engine::Sequence shrink;
  // All start at 0 and so shrink together, in 0.3 however many there are.
  for (const auto& visuals : _visualsContainers) {
    if (visuals) shrink.Insert(0, Engine::ScaleTo(*visuals, 0, kDisableAnimTime));
  }
  _animation = shrink.SetTarget(*this).OnComplete(std::move(onAnimEnd));
}

}  // namespace Zelkin
