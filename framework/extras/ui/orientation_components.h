#pragma once

#include "engine/ui/graphics/image.h"
#include "engine/ui/layout/layout_element.h"
#include "framework/core/scenes/scene_group.h"
#include "framework/ui/orientation/device_orientation_handler.h"

namespace Veltrane {

// Each of these does nothing of its own where no IDeviceOrientationHandler is bound.

/// Its main scene is the one for landscape.
class DeviceOrientationSceneGroup final : public SceneGroup {
 public:
  static void Describe(Engine::TypeBuilder<DeviceOrientationSceneGroup>& type);
  using SceneGroup::SceneGroup;

  SceneField PortraitScene;
  SceneField MainScene() const override;
};

class OrientationToggle final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<OrientationToggle>& type);
  /// Switches to the other orientation and restarts the game.
  void ToggleOrientation();
};

/// Shows the picture that was made for the orientation, in its proportions.
class OrientationSpriteSetter final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<OrientationSpriteSetter>& type);

 protected:
  void OnStart() override;

 private:
  Engine::Ref<Engine::Image> _targetImage;
  Engine::Ref<Engine::AspectRatioFitter> _aspectRatioFitter;
  std::shared_ptr<Engine::Sprite> _landscapeSprite, _portraitSprite;
};

/// Its object is active in one orientation only.
class OrientationVisibilitySetter final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<OrientationVisibilitySetter>& type);

 protected:
  void OnAwake() override;

 private:
  UIScreenOrientation _visibleIn = UIScreenOrientation::Portrait;
};

}  // namespace Veltrane
