#pragma once

#include <string>

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {
class Label;
}

namespace Zelkin {

/// A banner that slides down to count the stars of a place, and leaves again after a new one.
class ObtainedStarsWidget final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ObtainedStarsWidget>& type);

  void Init();
  void StarObtained();
  void AppearAnimation() { SlideTo(_openPosition, 0); }
  void DisappearAnimation() { SlideTo(_closedPosition, 1.5f); }
  /// Where a flying star lands.
  Engine::SceneObject* StarContainer() const { return _starContainer.Get(); }

 private:
  void Show(bool hasStar);
  void SlideTo(Engine::Vec3 position, float delay);

  std::string _city;
  Engine::Ref<Engine::SceneObject> _emptyStarIcon, _starIcon, _starContainer;
  Engine::Ref<Engine::RectTransform> _mainContainer, _positionGuide;
  Engine::Ref<Engine::Label> _textLabel;

  Engine::Vec3 _closedPosition, _openPosition;
  int _obtainedStars = 0;
  Engine::Tween _slide;
};

}  // namespace Zelkin
