/*
 * Counts stars on a banner that slides between a closed and an open position. Init works out both
 * positions from the guide and the banner's height, so it has to run before any slide. A new star
 * updates the icon and the text, then books the way out after a delay.
 */
#include "game/extras/board/obtained_stars_widget.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/label.h"

namespace Zelkin {

void ObtainedStarsWidget::Describe(Engine::TypeBuilder<ObtainedStarsWidget>& type) {
  using Self = ObtainedStarsWidget;
  type.Base<Component>()
      .Field("city", &Self::_city)
      .Field("emptyStarIcon", &Self::_emptyStarIcon)
      .Field("starIcon", &Self::_starIcon)
      .Field("starContainer", &Self::_starContainer)
      .Field("mainContainer", &Self::_mainContainer)
      .Field("positionGuide", &Self::_positionGuide)
      .Field("textLabel", &Self::_textLabel);
}

void ObtainedStarsWidget::Init() {
  const float height = _mainContainer->Height();
  // With a height of 100 and the guide at 300, closed is 500 and open is 250.
  _closedPosition = _positionGuide->LocalPosition() + Engine::Vec3{0, 2 * height};
  _openPosition = _positionGuide->LocalPosition() - Engine::Vec3{0, height / 2};
  _mainContainer->SetLocalPosition(_closedPosition);
  Show(false);
}

void ObtainedStarsWidget::StarObtained() {
  // Counted first, because Show writes the number into the text.
  ++_obtainedStars;
  Show(true);
  DisappearAnimation();
}

void ObtainedStarsWidget::Show(bool hasStar) {
  _starIcon->SetActive(hasStar);
  _emptyStarIcon->SetActive(!hasStar);
  _textLabel->SetText(Engine::Format("{0}: <color=#F83281FF>{1}</color>", _city, _obtainedStars));
}

void ObtainedStarsWidget::SlideTo(Engine::Vec3 position, float delay) {
  // A further star during the wait therefore starts the 1.5 seconds anew.
  _slide.Kill(_slide.Delay() == 0);  // one that is coming in arrives; one that waits to leave stays
  _slide = Engine::LocalMoveTo(*_mainContainer, position, 0.25f).SetDelay(delay);
}

}  // namespace Zelkin
