#pragma once

#include <vector>

#include "engine/ui/events/event_data.h"

namespace Engine {

class Camera;

/// Finds what is under a pointer. All active raycasters are queried.
class Raycaster : public Component {
 public:
  static void Describe(TypeBuilder<Raycaster>& type) { type.Base<Component>(); }

  /// Adds what it finds, in any order.
  virtual void Raycast(const PointerData& pointer, std::vector<RaycastHit>& hits) = 0;
  /// Its camera; null for an overlay.
  virtual Camera* EventCamera() const { return nullptr; }

  /// The enabled raycasters.
  static const std::vector<Raycaster*>& All();

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace Engine
