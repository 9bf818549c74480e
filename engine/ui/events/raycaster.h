#pragma once

#include <vector>

#include "engine/ui/events/event_data.h"

namespace Engine {

class Camera;

/// Finds what lies under a pointer. Every active one is asked.
class Raycaster : public Component {
 public:
  static void Describe(TypeBuilder<Raycaster>& type) { type.Base<Component>(); }

  /// Adds what it finds, in any order.
  virtual void Raycast(const PointerData& pointer, std::vector<RaycastHit>& hits) = 0;
  /// The camera that it looks through; none for what lies over all cameras.
  virtual Camera* EventCamera() const { return nullptr; }

  /// Those that are switched on.
  static const std::vector<Raycaster*>& All();

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace Engine
