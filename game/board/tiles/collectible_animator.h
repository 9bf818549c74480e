#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/transform.h"

namespace Zelkin {

/// The small animations of a collectible; each completes the one before.
class CollectibleAnimator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<CollectibleAnimator>& type);

  void PlayIdle() { StopAnimation(); }
  void PlayTick() { StopAnimation(); }
  /// Shrinks its visuals to nothing.
  void PlayDisable(Engine::Action onAnimEnd);
  void StopAnimation() { std::exchange(_animation, nullptr).Complete(); }

 private:
  std::vector<Engine::Ref<Engine::Transform>> _visualsContainers;
  Engine::Tween _animation;
};

}  // namespace Zelkin
