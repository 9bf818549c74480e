#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/designer_event.h"
#include "engine/scene/scene_object.h"
#include "framework/extras/scene/enjin_recyclable.h"

namespace Veltrane {

/// Where the way bends.
struct IntermediatePoint {
  float PathPosition = 0;    // the share of the way at which it lies
  Engine::Vec3 Offset;       // from the straight line, seen along the way: right, up, ahead
  bool RandomSign = false;   // each part of the offset may point to the other side
  float DispersionRate = 0;  // 0 to 1: how much smaller each part may be
};
void Describe(Engine::TypeBuilder<IntermediatePoint>& type);

enum class RepeatType { None = 0, Restart = 1 };
void Describe(Engine::EnumBuilder<RepeatType>& values);

/// Carries its object from one place to another at a given speed, straight or through points that scatter.
///
///   mover.Init(&chest, &coinCounter, 6);
///   mover.StartMovement();
///
/// Where the two ends are shown by other cameras than the object, it starts and ends where they are seen.
class ObjectMover : public Engine::Component, public IEnjinRecyclable {
 public:
  static void Describe(Engine::TypeBuilder<ObjectMover>& type);

  // Speeds are units of the world a second. An end that was given as an object stays one: where that is counts.
  void Init(Engine::Vec3 origin, Engine::Vec3 destination, float speed);
  void Init(Engine::Transform* origin, Engine::Vec3 destination, float speed);
  void Init(Engine::Vec3 origin, Engine::Transform* destination, float speed);
  void Init(Engine::Transform* origin, Engine::Transform* destination, float speed);

  Engine::Tween StartMovement();
  void Reset();
  void Restart();

  void OnSpawn() override {}
  void OnRecycle() override { Reset(); }

  Engine::Curve Curve = Engine::Curve::Linear(0, 0, 1, 1);  // the pace
  RepeatType Repeat = RepeatType::None;
  std::vector<IntermediatePoint> IntermediatePoints;
  bool DestroyOnFinish = true;
  bool PlayOnAwake = false;
  Engine::DesignerEvent<> Finished;

 protected:
  void OnStart() override;

 private:
  void Start() { StartMovement(); }
  /// Finds both ends, in the world as the object's own camera shows it, and goes to the first.
  void Calculate();
  std::vector<Engine::Vec3> MakePath() const;
  void OnFinish();

  Engine::Ref<Engine::Transform> _origin, _destination;
  Engine::Vec3 _originPosition, _destinationPosition;
  float _speed = 0;
  Engine::Vec3 _particleInitialPosition, _particleFinalPosition;
  Engine::Tween _currentTween;
};

}  // namespace Veltrane
