#pragma once

#include "engine/scene/scene_object.h"

namespace Veltrane {

/// Spreads screens in depth, later ones nearer, so that 3D content inside them is drawn in order.
class ICanvasExtruder {
 public:
  virtual ~ICanvasExtruder() = default;
  virtual void ExtrudeCanvasUIScreens(Engine::SceneObject& root) = 0;

  bool Enabled = true;
  bool ApplyToFirstScreen = false;
  int ZDistanceBetween3DElements = 500;
};

class CanvasExtruder final : public Engine::Object, public ICanvasExtruder {
 public:
  void ExtrudeCanvasUIScreens(Engine::SceneObject& root) override;
};

/// Marks a child of the manager that is no screen for extrusion.
class UI3DTag final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<UI3DTag>& type) { type.Base<Engine::Component>(); }
};

}  // namespace Veltrane
