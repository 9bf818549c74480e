#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {
class UiLine;
}

namespace Zelkin {

/// The flight of its object, in three phases: it appears, travels along a path, and arrives. Points are in the world.
/// What flies is a TravelingElementUIExtension on the same object.
class TravelElementUI final : public Engine::UiComponent {
 public:
  enum class TravelFormula { Time = 0, Speed = 1 };
  enum class TravelPathType { Linear = 0, Curve = 1 };

  /// A random point of the path. Its ranges are shares of the flight's length: along the straight line, and sideways.
  struct PathControlPoint {
    enum class DisplacementDirection { Random = 0, Left = 1, Right = 2 };
    static void Describe(Engine::TypeBuilder<PathControlPoint>& type);
    Engine::Vec3 Draw(Engine::Vec3 origin, Engine::Vec3 destination) const;

    Engine::Vec2 ControlRangeParallel, ControlRangePerpendicular;
    DisplacementDirection PerpendicularDirection = DisplacementDirection::Random;
  };

  static void Describe(Engine::TypeBuilder<TravelElementUI>& type);

  /// Waypoints take the place of the control points. A flight under way is dropped. Of its own events, only those at the
  /// end of a phase may call this.
  void TravelTo(Engine::Vec3 destination, std::vector<Engine::Vec3> waypoints = {});

  float AppearTime() const { return _appearTime; }
  float TravelTime() const { return _travelTime; }
  void UpdateTravelTime(float time) { _travelTime = time; }
  void SetPathControlPointAndPathType(PathControlPoint point, TravelPathType pathType);
  void ClearTrail();
  /// Of the trail, from its tail to its head.
  void SetMeshlineColor(std::vector<Engine::Color> colors);

  Engine::Event<float> OnAppearStart, OnTravelStart, OnArrivalStart;  // with the phase's seconds
  Engine::Event<> OnAppearEnd, OnTravelEnd, OnArrivalEnd;
  Engine::Event<int> OnWaypointChange;  // the origin is 0

 private:
  void StartTravel();
  void StartArrival();
  void EndTravelFx();
  /// Raises the end of a phase and starts the next, unless a handler began another flight.
  Engine::Action EndPhase(const Engine::Event<>& ended, void (TravelElementUI::*next)());
  Engine::Transform* PlayFx(const Engine::Ref<Engine::Transform>& prefab, float lifeTime);
  void UpdateTrail();

  Engine::Ease _pathEasing = Engine::Ease::Linear;
  TravelPathType _pathType = TravelPathType::Linear;
  bool _pathLookAtEnabled = false;
  std::vector<PathControlPoint> _pathControlPoints;
  float _appearTime = 0.5f, _travelTime = 1, _arrivalTime = 0.5f;
  TravelFormula _useTravelValue = TravelFormula::Time;
  float _travelSpeed = 1;

  Engine::Ref<Engine::Transform> _appearFXPrefab, _travelFXPrefab, _arrivalFXPrefab, _fxContainer;
  bool _destroyTravelFXOnArrival = false;  // else it only stops
  Engine::Ref<Engine::UiLine> _trailLine;
  std::vector<Engine::Color> _trailColors;         // from the tail to the head
  float _trailStartWidth = 3, _trailEndWidth = 3;  // head and tail
  int _trailPointCount = 3;

  std::vector<Engine::Vec3> _path;         // without the origin
  std::vector<Engine::Vec3> _trailPoints;  // oldest first
  Engine::Ref<Engine::Transform> _travelFX;
  Engine::Tween _phase;
  int _flights = 0;
};

void Describe(Engine::EnumBuilder<TravelElementUI::TravelFormula>& values);
void Describe(Engine::EnumBuilder<TravelElementUI::TravelPathType>& values);
void Describe(Engine::EnumBuilder<TravelElementUI::PathControlPoint::DisplacementDirection>& values);

}  // namespace Zelkin
