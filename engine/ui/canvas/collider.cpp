/*
 * Finds the boxes that a ray hits and passes them on as hits for pointers. Enabled colliders are
 * listed in a part of the current Loop. RaycastColliders takes the ray into the local space of
 * each one, where Enter can test it against a box aligned with the axes. PhysicsRaycaster builds
 * its ray from a camera and the pointer's position and converts the results.
 */
#include "engine/ui/canvas/collider.h"

#include <algorithm>

#include "engine/frame/loop.h"

namespace Engine {

namespace {
struct Colliders : Object {
  std::vector<BoxCollider*> Active;
};

/// The distance at which a ray enters a box, and the normal there.
std::optional<std::pair<float, Vec3>> Enter(const Ray& ray, Vec3 low, Vec3 high) {
  // The ray is inside the box between begin and end, and each axis narrows that span; if nothing
  // is left, it misses. From z = -5 along +z, a box from z = -1 to 1 gives 4 to 6, with the normal
  // (0, 0, -1). As begin starts at 0, boxes behind the origin are missed, and an origin inside a
  // box gives distance 0.
  float begin = 0, end = 1e30f;
  Vec3 side;
  const auto cut = [&](float from, float way, float near, float far, Vec3 normal) {
    // A ray parallel to these two faces either stays between them all the way or misses, which an
    // end below begin records. It also avoids dividing by zero.
    if (way == 0) {
      if (from < near || from > far) end = -1;
      return;
    }
    float first = (near - from) / way, last = (far - from) / way;
    if (first > last) std::swap(first, last);
    // Equality counts, so that a ray starting exactly on a face still gets the normal of that
    // face.
    if (first >= begin) {
      begin = first;
      side = normal * (way > 0 ? -1.0f : 1.0f);
    }
    end = std::min(end, last);
  };
  cut(ray.Origin.X, ray.Direction.X, low.X, high.X, {1, 0, 0});
  cut(ray.Origin.Y, ray.Direction.Y, low.Y, high.Y, {0, 1, 0});
  cut(ray.Origin.Z, ray.Direction.Z, low.Z, high.Z, {0, 0, 1});
  // An equal begin and end is a hit, which is what lets a box without depth be touched.
  if (begin > end) return std::nullopt;
  return std::pair(begin, side);
}
}  // namespace

void BoxCollider::Describe(TypeBuilder<BoxCollider>& type) {
  type.Base<Component>().Field("center", &BoxCollider::Center).Field("size", &BoxCollider::Size);
}
void BoxCollider::OnEnable() {
  Loop::Current().Part<Colliders>().Active.push_back(this);
}
void BoxCollider::OnDisable() {
  std::erase(Loop::Current().Part<Colliders>().Active, this);
}

std::vector<ColliderHit> RaycastColliders(const Ray& ray, float length, unsigned layers) {
  std::vector<ColliderHit> hits;
  for (BoxCollider* collider : Loop::Current().Part<Colliders>().Active) {
    // The mask of 31 keeps the shift within the 32 bits.
    if ((layers >> (collider->Host().Layer & 31) & 1) == 0) continue;
    const Transform& place = collider->Transform();
    const Matrix inside = place.WorldMatrix().Inverse();
    // The local direction is deliberately not normalised, so distances along both rays stay equal.
    // In a box scaled by 2, the direction is half as long and so is the way to the box, which
    // gives the same quotient. The result can therefore be compared with length and used on the
    // world ray.
    const Ray local{inside * ray.Origin, inside.Turn(ray.Direction)};
    const auto met = Enter(local, collider->Center - collider->Size / 2, collider->Center + collider->Size / 2);
    if (met && met->first <= length)
      hits.push_back({collider, ray.At(met->first), place.WorldRotation() * met->second, met->first});
  }
  // Colliders at the same distance stay in the order they were enabled.
  std::stable_sort(hits.begin(), hits.end(),
                   [](const auto& left, const auto& right) { return left.Distance < right.Distance; });
  return hits;
}

// ---------------------------------------------------------------- PhysicsRaycaster

void PhysicsRaycaster::Describe(TypeBuilder<PhysicsRaycaster>& type) {
  type.Base<Raycaster>().Field("eventMask", &PhysicsRaycaster::EventMask);
}

// A camera on the same object is preferred; the main camera stands in for it, and the result is
// null if there is neither.
Camera* PhysicsRaycaster::EventCamera() const {
  auto* camera = Host().GetComponent<Camera>();
  return camera ? camera : Camera::Main();
}

unsigned PhysicsRaycaster::FinalEventMask() const {
  const Camera* camera = EventCamera();
  return camera ? camera->CullingMask & EventMask : EventMask;
}

// Hits are appended, so those already in the list are kept. Without a camera there is no ray, and
// nothing is added.
void PhysicsRaycaster::Raycast(const PointerData& pointer, std::vector<RaycastHit>& hits) {
  const Camera* camera = EventCamera();
  if (!camera) return;
  for (const ColliderHit& met :
       RaycastColliders(camera->ScreenRay(pointer.Position), camera->FarClip - camera->NearClip, FinalEventMask())) {
    RaycastHit hit;
    hit.Object = &met.Collider->Host();
    hit.Source = this;
    hit.WorldPosition = met.Point;
    hit.WorldNormal = met.Normal;
    hit.ScreenPosition = pointer.Position;
    hit.Distance = met.Distance;
    // This is the depth of the camera, not the layer of the object that was hit.
    hit.Layer = camera->Depth;
    hits.push_back(hit);
  }
}

}  // namespace Engine
