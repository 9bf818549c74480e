/*
 * Plays an endless demonstration of a drag with a hand picture. Show stores the route in local
 * space, lifts the hand above the highlighted tiles and starts the loop; enabling the object again
 * starts it from the beginning. Each round fades the hand in at the start, visits the stops in
 * order and fades it out at the end.
 */
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"

namespace Zelkin {

void GUITutorialHandController::Describe(Engine::TypeBuilder<GUITutorialHandController>& type) {
  type.Base<Component>()
      .Field("handWrapper", &GUITutorialHandController::_handWrapper)
      .Field("handImage", &GUITutorialHandController::_handImage)
      .Field("handMoveSpeed", &GUITutorialHandController::_handMoveSpeed);
}

void GUITutorialHandController::OnAwake() {
  _handImage->SetAlpha(0);
}

void GUITutorialHandController::Show(Engine::Vec3 startPos, Engine::Vec3 endPos,
                                     std::vector<Engine::Vec3> intermediatePositions) {
  // Init subtracts the index from its base order, so a negative one lifts higher: 180 - (-20) =
  // 200.
  constexpr int kAboveLiftedTiles = -20;
  _startPos = Transform().ToLocal(startPos);
  _stops = std::move(intermediatePositions);
  _stops.push_back(endPos);
  for (Engine::Vec3& stop : _stops) stop = Transform().ToLocal(stop);
  Host().GetOrAddComponent<TutorialHighlightTile>().Init(kAboveLiftedTiles);
  Restart();
}

void GUITutorialHandController::Restart() {
  // OnEnable can come before Show has supplied a route, and then there is nothing to play yet.
  if (_stops.empty()) return;
  // Both the old loop and its tweens have to end first, or two rounds would move the same hand.
  StopAllCoroutines();
  Engine::TweensOf(_handWrapper.Get()).Kill();
  StartCoroutine(Demonstrate());
}

Engine::Routine GUITutorialHandController::Demonstrate() {
  for (;;) {
    _handWrapper->SetLocalPosition(_startPos);
    // This fade is not awaited. The first move's delay is just as long, so the hand sets off when
    // it is fully visible.
    Engine::FadeTo(*_handImage, 1, HAND_FADE_DURATION);
    for (const Engine::Vec3 stop : _stops) {
      // The speed is in world units, so the distance is measured there although the tween runs in
      // local space. At a speed of 0.7, a leg of 1.4 units takes 2 seconds.
      const float duration = Distance(_handWrapper->Position(), Transform().ToWorld(stop)) / _handMoveSpeed;
      co_yield Engine::LocalMoveTo(*_handWrapper, stop, duration)
          .SetEase(Engine::Ease::Linear)
          .SetDelay(HAND_FADE_DURATION);
    }
    co_yield Engine::FadeTo(*_handImage, 0, HAND_FADE_DURATION);
  }
}

}  // namespace Zelkin
