/*
 * Casts a ray from the event camera through the pointer and adds at most one hit, that of the
 * collider with the lowest rank. Raycast must store the ray before it ranks, because
 * RaycastDistance measures against it.
 */
#include "framework/extras/input/physics_raycaster_custom_sort.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<PhysicsRaycasterCustomSort::SortType>& values) {
  using enum PhysicsRaycasterCustomSort::SortType;
  values.Values<Priority, DistanceToCenter, Distance>();
}

void PhysicsRaycasterCustomSort::Describe(Engine::TypeBuilder<PhysicsRaycasterCustomSort>& type) {
  type.Base<Engine::PhysicsRaycaster>().Field("sortType", &PhysicsRaycasterCustomSort::_sortType);
}

int PhysicsRaycasterCustomSort::RaycastPriority(const Engine::ColliderHit& hit) {
  const auto* prioritizable = hit.Collider->Host().GetComponent<ITouchPrioritizable>();
  // With -1 as the fallback, an object with priority 0 still comes before one that has none.
  return prioritizable ? prioritizable->TouchPriority() : -1;
}

float PhysicsRaycasterCustomSort::RaycastDistance(const Engine::ColliderHit& hit) const {
  // For a direction of length 1, the cross product's length is the distance from the ray's line:
  // direction (0, 0, 1) and offset (3, 0, 4) give 3.
  return Cross(_ray.Direction, hit.Collider->Transform().Position() - _ray.Origin).Length();
}

float PhysicsRaycasterCustomSort::Rank(const Engine::ColliderHit& hit) const {
  // Negated because the lowest rank wins: priority 5 becomes -5 and beats -1, which becomes 1.
  if (_sortType == SortType::Priority) return -static_cast<float>(RaycastPriority(hit));
  return _sortType == SortType::DistanceToCenter ? RaycastDistance(hit) : hit.Distance;
}

void PhysicsRaycasterCustomSort::Raycast(const Engine::PointerData& pointer, std::vector<Engine::RaycastHit>& hits) {
  const Engine::Camera* camera = EventCamera();
  if (!camera) return;
  _ray = camera->ScreenRay(pointer.Position);
  const auto found = Engine::RaycastColliders(_ray, camera->FarClip - camera->NearClip, FinalEventMask());
  if (found.empty()) return;
  // Of equal ranks the first found wins. An empty list must not get here, hence the return above.
  const Engine::ColliderHit first = std::ranges::min(found, {}, [this](const auto& hit) { return Rank(hit); });
  Engine::RaycastHit& hit = hits.emplace_back();
  hit.Object = &first.Collider->Host();
  hit.Source = this;
  hit.WorldPosition = first.Point;
  hit.WorldNormal = first.Normal;
  hit.ScreenPosition = pointer.Position;
  hit.Distance = first.Distance;
  hit.Layer = camera->Depth;
  hit.Index = static_cast<int>(hits.size()) - 1;
}

}  // namespace Veltrane
