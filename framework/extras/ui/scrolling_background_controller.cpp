/*
 * Scrolls a pattern by shifting, on each update, the part of the picture that the image shows.
 */
#include "framework/extras/ui/scrolling_background_controller.h"

#include "engine/draw/picture.h"
#include "engine/frame/loop.h"

namespace Veltrane {

void ScrollingBackgroundController::Describe(Engine::TypeBuilder<ScrollingBackgroundController>& type) {
  type.Base<Engine::Component>()
      .Field("area", &ScrollingBackgroundController::_parentRectTransform)
      .Field("patternImage", &ScrollingBackgroundController::_patternImage)
      .Field("densityModifier", &ScrollingBackgroundController::_densityModifier)
      .Field("scrollVelocity", &ScrollingBackgroundController::_scrollVelocity)
      .Field("uvOffset", &ScrollingBackgroundController::_uvOffset);
}

void ScrollingBackgroundController::OnUpdate() {
  if (!_patternImage->Picture) return;
  // Unscaled time keeps the pattern drifting while the game is slowed or stopped.
  _uvOffset = _uvOffset + _scrollVelocity * Engine::Time::UnscaledDelta();
  // How many copies fit along each axis: an area of 1000 by 500, a picture of 100 by 100 and a
  // density of 2 give 20 by 10.
  const Engine::Vec2 repeats = _parentRectTransform->Size() / _patternImage->Picture->Size() * _densityModifier;
  _patternImage->Part = {_uvOffset.X, _uvOffset.Y, repeats.X, repeats.Y};
}

}  // namespace Veltrane
