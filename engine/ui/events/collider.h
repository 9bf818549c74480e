#pragma once

#include <optional>
#include <vector>

#include "engine/ui/canvas/camera.h"
#include "engine/ui/events/raycaster.h"

namespace Engine {

/// A box in the world that rays meet: for things that can be touched but lie on no canvas. Without depth it is flat.
class BoxCollider : public Component {
 public:
  static void Describe(TypeBuilder<BoxCollider>& type);

  Vec3 Center;
  Vec3 Size{1, 1, 1};

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

struct ColliderHit {
  BoxCollider* Collider;
  Vec3 Point, Normal;
  float Distance;
};
/// All colliders that a ray meets within a length, the nearest first. `layers` has a bit for each layer that counts.
std::vector<ColliderHit> RaycastColliders(const Ray& ray, float length = 1000, unsigned layers = ~0u);

/// Lets pointers meet colliders, through the camera on the same object. What lies on a canvas is met first.
class PhysicsRaycaster : public Raycaster {
 public:
  static void Describe(TypeBuilder<PhysicsRaycaster>& type);

  unsigned EventMask = ~0u;
  /// The layers that count: those that its camera shows too.
  unsigned FinalEventMask() const;

  void Raycast(const PointerData& pointer, std::vector<RaycastHit>& hits) override;
  Camera* EventCamera() const override;
};

}  // namespace Engine
