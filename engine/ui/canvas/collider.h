#pragma once

#include <optional>
#include <vector>

#include "engine/ui/canvas/camera.h"
#include "engine/ui/events/raycaster.h"

namespace Engine {

/// A box for raycasts, for touchable things outside a canvas. With zero depth it is flat.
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
/// All colliders that a ray hits within `length`, nearest first. `layers` is a bit mask.
std::vector<ColliderHit> RaycastColliders(const Ray& ray, float length = 1000, unsigned layers = ~0u);

/// Lets pointers hit colliders, through the camera on the same object. Canvas graphics are hit first.
class PhysicsRaycaster : public Raycaster {
 public:
  static void Describe(TypeBuilder<PhysicsRaycaster>& type);

  unsigned EventMask = ~0u;
  /// EventMask, limited to the layers that its camera shows.
  unsigned FinalEventMask() const;

  void Raycast(const PointerData& pointer, std::vector<RaycastHit>& hits) override;
  Camera* EventCamera() const override;
};

}  // namespace Engine
