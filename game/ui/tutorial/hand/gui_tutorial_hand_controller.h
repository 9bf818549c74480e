#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Engine {
class Image;
}

namespace Zelkin {

/// A hand that shows a drag again and again (template "tutorial/hand"). The points to show are in the world; from then on
/// they move with the hand's parent, as its letters do.
class GUITutorialHandController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<GUITutorialHandController>& type);
  static constexpr float HAND_FADE_DURATION = 0.2f;

  void Show(Engine::Vec3 startPos, Engine::Vec3 endPos, std::vector<Engine::Vec3> intermediatePositions = {});
  /// Destroys the hand.
  void Hide() { Engine::Destroy(&Host()); }

 protected:
  void OnAwake() override;
  void OnEnable() override { Restart(); }

 private:
  void Restart();
  Engine::Routine Demonstrate();

  Engine::Ref<Engine::Transform> _handWrapper;
  Engine::Ref<Engine::Image> _handImage;
  float _handMoveSpeed = 0.7f;  // units of the world a second
  // In the hand's own space
  Engine::Vec3 _startPos;
  std::vector<Engine::Vec3> _stops;  // the end is the last
};

/// Marks an object as a tutorial's hand; it does nothing itself.
class TutorialHandController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TutorialHandController>& type) { type.Base<Engine::Component>(); }
};

}  // namespace Zelkin
