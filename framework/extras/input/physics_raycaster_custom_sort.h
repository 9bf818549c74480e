#pragma once

#include "engine/ui/canvas/collider.h"

namespace Veltrane {

struct ITouchPrioritizable {
  virtual ~ITouchPrioritizable() = default;
  virtual int TouchPriority() const = 0;
};

/// Of all colliders under a pointer it reports only the first by a chosen order.
class PhysicsRaycasterCustomSort final : public Engine::PhysicsRaycaster {
 public:
  enum class SortType {
    Priority,          // the highest TouchPriority; -1 without one
    DistanceToCenter,  // the object whose origin is nearest to the ray
    Distance           // the nearest hit
  };

  static void Describe(Engine::TypeBuilder<PhysicsRaycasterCustomSort>& type);
  void Raycast(const Engine::PointerData& pointer, std::vector<Engine::RaycastHit>& hits) override;

  static int RaycastPriority(const Engine::ColliderHit& hit);
  float RaycastDistance(const Engine::ColliderHit& hit) const;

 private:
  /// The lowest comes first.
  float Rank(const Engine::ColliderHit& hit) const;

  SortType _sortType = SortType::Priority;
  Engine::Ray _ray;  // of the last raycast
};
void Describe(Engine::EnumBuilder<PhysicsRaycasterCustomSort::SortType>& values);

}  // namespace Veltrane
