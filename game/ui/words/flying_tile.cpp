#include "game/ui/words/flying_tile.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"

namespace Zelkin {

FlyingTile& FlyingTile::TakeOff(Engine::Transform& parent) const {
  FlyingTile& copy = Engine::Instantiate(*this, &parent);
  copy.Host().SetActive(true);
  copy.Transform().SetPosition(LetterPosition());
  const float scale = Transform().WorldScale().X / parent.WorldScale().X;
  copy.Transform().SetLocalScale({scale, scale, scale});

  auto& canvas = copy.Host().GetOrAddComponent<Engine::Canvas>();
  canvas.SetOverridesSorting(true);
  canvas.SortingOrder = 2;
  copy.ChangeLayerOfBg(1);
  return copy;
}

Engine::Tween FlyingTile::FlyTo(Engine::Vec3 target, float endScale, std::size_t index) {
  const float delay = static_cast<float>(index) * kBetweenFlights;
  Engine::ScaleTo(Transform(), endScale, kFlightTime).SetDelay(delay);
  return Engine::MoveTo(Transform(), target, kFlightTime).SetEase(Engine::Ease::OutCubic).SetDelay(delay);
}

}  // namespace Zelkin
