/*
 * Moves its object between two ends by tween. Describe and Init fill in the ends and the speed,
 * then StartMovement drops any running tween, has Calculate resolve both ends into world
 * positions, and builds either a straight tween or one along MakePath's points. _currentTween is
 * the shared state: OnStart reads it, Reset clears it, and its completion calls OnFinish, which
 * may restart or destroy the object.
 */
#include "framework/extras/scene/object_mover.h"

#include "engine/math/random.h"
#include "engine/motion/transform_tweens.h"
#include "engine/scene/scene_object.h"
#include "framework/data/scene/camera_extension.h"

namespace Veltrane {

using Engine::Vec3;

void Describe(Engine::TypeBuilder<IntermediatePoint>& type) {
  type.Field("pathPosition", &IntermediatePoint::PathPosition)
      .Field("offset", &IntermediatePoint::Offset)
      .Field("randomSign", &IntermediatePoint::RandomSign)
      .Field("dispersionRate", &IntermediatePoint::DispersionRate);
}

void Describe(Engine::EnumBuilder<RepeatType>& values) {
  using enum RepeatType;
  values.Values<None, Restart>();
}

// StartMovement is bound to the private Start, which drops the returned tween.
void ObjectMover::Describe(Engine::TypeBuilder<ObjectMover>& type) {
  type.Base<Engine::Component>()
      .Field("origin", &ObjectMover::_origin)
      .Field("destination", &ObjectMover::_destination)
      .Field("originPosition", &ObjectMover::_originPosition)
      .Field("destinationPosition", &ObjectMover::_destinationPosition)
      .Field("speed", &ObjectMover::_speed)
      .Field("curve", &ObjectMover::Curve)
      .Field("repeat", &ObjectMover::Repeat)
      .Field("intermediatePoints", &ObjectMover::IntermediatePoints)
      .Field("destroyOnFinish", &ObjectMover::DestroyOnFinish)
      .Field("playOnAwake", &ObjectMover::PlayOnAwake)
      .Field("finished", &ObjectMover::Finished)
      .Operation("StartMovement", &ObjectMover::Start)
      .Operation("Reset", &ObjectMover::Reset)
      .Operation("Restart", &ObjectMover::Restart);
}

void ObjectMover::Init(Vec3 origin, Vec3 destination, float speed) {
  _originPosition = origin;
  _destinationPosition = destination;
  _speed = speed;
}
void ObjectMover::Init(Engine::Transform* origin, Vec3 destination, float speed) {
  _origin = origin;
  _destinationPosition = destination;
  _speed = speed;
}
void ObjectMover::Init(Vec3 origin, Engine::Transform* destination, float speed) {
  _originPosition = origin;
  _destination = destination;
  _speed = speed;
}
void ObjectMover::Init(Engine::Transform* origin, Engine::Transform* destination, float speed) {
  _origin = origin;
  _destination = destination;
  _speed = speed;
}

// A movement already started by code before this runs is left alone, even with PlayOnAwake set.
void ObjectMover::OnStart() {
  if (PlayOnAwake && !_currentTween) StartMovement();
}

void ObjectMover::Calculate() {
  const auto cameraOf = [](const Engine::Transform& transform) {
    return CameraExtension::GetRenderingCameraByLayer(transform.Host().Layer);
  };
  const Engine::Camera* own = cameraOf(Transform());
  // For an end given as an object, its current place is also written back to the stored position;
  // a converted place is only returned. An end without an object keeps its stored position.
  const auto place = [&](const Engine::Ref<Engine::Transform>& end, Vec3& position) {
    if (!end) return position;
    position = end->Position();
    const Engine::Camera* camera = cameraOf(*end);
    // Without two different cameras there is nothing to convert between, so the world position
    // stands.
    if (camera == own || !camera || !own) return position;
    return own->ScreenToWorld(camera->WorldToScreen(position));
  };
  _particleInitialPosition = place(_origin, _originPosition);
  _particleFinalPosition = place(_destination, _destinationPosition);
  Transform().SetPosition(_particleInitialPosition);
}

std::vector<Vec3> ObjectMover::MakePath() const {
  const Vec3 way = _particleFinalPosition - _particleInitialPosition;
  const Engine::Rotation along = Engine::Rotation::Looking(way);
  Engine::Random& random = Engine::Random::Shared();
  std::vector<Vec3> path;
  for (const IntermediatePoint& point : IntermediatePoints) {
    Vec3 offset = point.Offset;
    // With a rate of 0.25, a part of 4 becomes a value from 3 to 4. Each part is drawn on its own,
    // so the direction of the offset shifts too.
    if (point.DispersionRate > 0) {
      for (float* part : {&offset.X, &offset.Y, &offset.Z})
        *part = random.Range((1 - point.DispersionRate) * *part, *part);
    }
    if (point.RandomSign) {
      for (float* part : {&offset.X, &offset.Y, &offset.Z}) {
        if (random.Range(0, 2) == 0) *part = -*part;
      }
    }
    // On a way of 10 units, a PathPosition of 0.5 puts the point 5 units from the start, before
    // the rotated offset is added.
    path.push_back(_particleInitialPosition + way * point.PathPosition + along * offset);
  }
  path.push_back(_particleFinalPosition);
  return path;
}

Engine::Tween ObjectMover::StartMovement() {
  Reset();
  Calculate();
  // The straight distance sets the time: 12 units at speed 6 take 2 seconds, on a bent path as
  // well. A speed of 0 or less gives a duration of 0.
  const float length = Distance(_particleInitialPosition, _particleFinalPosition);
  const float duration = _speed > 0 ? length / _speed : 0;
  if (IntermediatePoints.empty()) {
    _currentTween = MoveTo(Transform(), _particleFinalPosition, duration);
  } else {
    std::vector<Vec3> path = MakePath();
    // It faces along the way; on a way within the screen it turns only there, or one would see it from its edge.
    const bool isFlat = std::ranges::all_of(path, [&](Vec3 point) {  // but for rounding
      return std::abs(point.Z - _particleInitialPosition.Z) < 0.001f;
    });
    _currentTween = MoveAlong(Transform(), std::move(path), duration, {.LookAhead = 0.0f, .IsFlat = isFlat});
  }
  _currentTween.SetEase(Curve).OnComplete(Engine::Method<&ObjectMover::OnFinish>(this));
  return _currentTween;
}

void ObjectMover::Reset() {
  _currentTween.Kill();
  _currentTween = nullptr;
}

// StartMovement comes after the switch off and on, and puts the object back at its origin.
void ObjectMover::Restart() {
  Reset();
  Host().SetActive(false);
  Host().SetActive(true);
  StartMovement();
}

// Finished is raised before the object is restarted or destroyed. Restart wins over
// DestroyOnFinish, which is true by default.
void ObjectMover::OnFinish() {
  Finished.Raise();
  if (Repeat == RepeatType::Restart) {
    Restart();
  } else if (DestroyOnFinish) {
    Destroy(&Host());
  }
}

}  // namespace Veltrane
