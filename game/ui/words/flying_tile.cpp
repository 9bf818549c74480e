/*
 * Copies a tile into the top layer of its screen and flies the copy to a target, while the tile
 * itself stays unchanged.
 */
#include "game/ui/words/flying_tile.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/ui/screens/ui_screen.h"

namespace Zelkin {

Engine::Transform& FlyingTile::FlightLayer(const Engine::Component& component) {
  return Engine::Ref(component.Host().GetComponentInParent<Veltrane::UIScreen>())->Transform();
}

FlyingTile& FlyingTile::TakeOff() const {
  Engine::Transform& layer = FlightLayer(*this);
  FlyingTile& copy = Engine::Instantiate(*this, &layer);
  // The tile may be inactive when it is copied, but what flies must show.
  copy.Host().SetActive(true);
  // The copy lies over the board and would otherwise catch its touches.
  copy.Host().GetOrAddComponent<Engine::CanvasGroup>().BlocksRaycasts = false;
  copy.Transform().SetPosition(LetterPosition());
  // Dividing by the layer's scale keeps the size on screen: a tile of world scale 0.9 in a layer
  // of 1.5 gets 0.6.
  const float scale = Transform().WorldScale().X / layer.WorldScale().X;
  copy.Transform().SetLocalScale({scale, scale, scale});
  copy.ChangeLayerOfBg(1);
  return copy;
}

Engine::Tween FlyingTile::FlyTo(Engine::Vec3 target, float endScale, std::size_t index) {
  // The letter with index 3 leaves after 0.15 s and lands at 0.75 s; scale and move share the
  // delay to end together.
  const float delay = static_cast<float>(index) * kBetweenFlights;
  Engine::ScaleTo(Transform(), endScale, kFlightTime).SetDelay(delay);
  return Engine::MoveTo(Transform(), target, kFlightTime).SetEase(Engine::Ease::OutCubic).SetDelay(delay);
}

}  // namespace Zelkin
