/*
 * Moves an object to a destination in three chained phases, with the tween of the current one in
 * _phase. TravelTo drops the last flight, fixes the path and starts the wait of the first phase.
 * As each tween completes, the action made by EndPhase raises the phase's end event and calls the
 * next step. _flights numbers the flights, so that a handler can begin a new one without the old
 * chain going on. The path, the trail points and the travel effect are shared by the phases.
 */
#include "game/board/travel/travel_element_ui.h"

#include "engine/math/random.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/line.h"
#include "game/board/travel/transform_fx_extension.h"

namespace Zelkin {

using Engine::Vec3;

void Describe(Engine::EnumBuilder<TravelElementUI::TravelFormula>& values) {
  using enum TravelElementUI::TravelFormula;
  values.Values<Time, Speed>();
}

void Describe(Engine::EnumBuilder<TravelElementUI::TravelPathType>& values) {
  using enum TravelElementUI::TravelPathType;
  values.Values<Linear, Curve>();
}

void Describe(Engine::EnumBuilder<TravelElementUI::PathControlPoint::DisplacementDirection>& values) {
  using enum TravelElementUI::PathControlPoint::DisplacementDirection;
  values.Values<Random, Left, Right>();
}

void TravelElementUI::PathControlPoint::Describe(Engine::TypeBuilder<PathControlPoint>& type) {
  type.Field("parallel", &PathControlPoint::ControlRangeParallel)
      .Field("perpendicular", &PathControlPoint::ControlRangePerpendicular)
      .Field("direction", &PathControlPoint::PerpendicularDirection);
}

Vec3 TravelElementUI::PathControlPoint::Draw(Vec3 origin, Vec3 destination) const {
  Engine::Random& random = Engine::Random::ForShow();
  const float along = random.Range(ControlRangeParallel.X, ControlRangeParallel.Y);
  const float aside = random.Range(ControlRangePerpendicular.X, ControlRangePerpendicular.Y);
  const bool isLeft = PerpendicularDirection == DisplacementDirection::Random
                          ? random.Share() > 0.5
                          : PerpendicularDirection == DisplacementDirection::Left;
  const Vec3 way = destination - origin;
  // For a flat way, the cross product with the Z axis is square to it and just as long, so both
  // draws are shares of the flight's length. From (0, 0) to (100, 0), an along of 0.5 goes 50
  // units down the way, and an aside of 0.2 puts the point 20 units off the line.
  return origin + way * along + Cross(way, {0, 0, 1}) * (isLeft ? aside : -aside);
}

void TravelElementUI::Describe(Engine::TypeBuilder<TravelElementUI>& type) {
  using Self = TravelElementUI;
  type.Base<UiComponent>()
      .Field("pathEasing", &Self::_pathEasing)
      .Field("pathType", &Self::_pathType)
      .Field("pathLookAtEnabled", &Self::_pathLookAtEnabled)
      .Field("pathControlPoints", &Self::_pathControlPoints)
      .Field("appearTime", &Self::_appearTime)
      .Field("travelTime", &Self::_travelTime)
      .Field("arrivalTime", &Self::_arrivalTime)
      .Field("useTravelValue", &Self::_useTravelValue)
      .Field("travelSpeed", &Self::_travelSpeed)
      .Field("appearFXPrefab", &Self::_appearFXPrefab)
      .Field("travelFXPrefab", &Self::_travelFXPrefab)
      .Field("arrivalFXPrefab", &Self::_arrivalFXPrefab)
      .Field("fxContainer", &Self::_fxContainer)
      .Field("destroyTravelFXOnArrival", &Self::_destroyTravelFXOnArrival)
      .Field("trailLine", &Self::_trailLine)
      .Field("trailColors", &Self::_trailColors)
      .Field("trailStartWidth", &Self::_trailStartWidth)
      .Field("trailEndWidth", &Self::_trailEndWidth)
      .Field("trailPointCount", &Self::_trailPointCount);
}

void TravelElementUI::SetPathControlPointAndPathType(PathControlPoint point, TravelPathType pathType) {
  _pathControlPoints = {point};
  _pathType = pathType;
}

Engine::Action TravelElementUI::EndPhase(const Engine::Event<>& ended, void (TravelElementUI::*next)()) {
  // The action keeps the number of the flight it was made for. If a handler of the event calls
  // TravelTo, _flights has moved on when it is compared, and the old flight's next phase does not
  // start over the new one. The event is held by reference, so it has to live as long as this
  // object. A null next ends the chain.
  return Engine::Tied(this, [this, &ended, next, flight = _flights] {
    ended.Raise();
    if (next && flight == _flights) (this->*next)();
  });
}

Engine::Transform* TravelElementUI::PlayFx(const Engine::Ref<Engine::Transform>& prefab, float lifeTime) {
  // Without a container the effect goes under the flying object itself. The last argument is
  // needed, as InstantiateFx makes nothing without it.
  return TransformFxExtension::InstantiateFx(_fxContainer ? _fxContainer.Get() : &Transform(), prefab.Get(), lifeTime,
                                             true);
}

void TravelElementUI::TravelTo(Vec3 destination, std::vector<Vec3> waypoints) {
  ++_flights;
  _phase.Kill();
  EndTravelFx();
  const Vec3 origin = Transform().Position();
  _path = std::move(waypoints);
  if (_path.empty()) {
    // The points are used in list order and not sorted by distance, so with overlapping parallel
    // ranges the path can double back: 0.8 of the way first, then 0.3.
    for (const PathControlPoint& point : _pathControlPoints) _path.push_back(point.Draw(origin, destination));
  }
  _path.push_back(destination);
  if (_useTravelValue == TravelFormula::Speed && _travelSpeed > 0) {
    // The time comes from the straight distance, not from the length of the path: 600 units at a
    // speed of 300 take 2 seconds, however far the waypoints lead aside. It replaces a time given
    // to UpdateTravelTime, and is set before the first event so that handlers can read it from
    // TravelTime.
    _travelTime = Distance(origin, destination) / _travelSpeed;
  }
  ClearTrail();

  // A handler of this event must not call TravelTo: the lines below would still run afterwards and
  // put the old flight's phase in place of the new one.
  OnAppearStart.Raise(_appearTime);
  PlayFx(_appearFXPrefab, _appearTime);
  _phase = Engine::Sequence().Wait(_appearTime).OnComplete(EndPhase(OnAppearEnd, &TravelElementUI::StartTravel));
}

void TravelElementUI::StartTravel() {
  OnTravelStart.Raise(_travelTime);
  // The lifetime of -1 sets no timed removal; the effect stays until EndTravelFx deals with it.
  _travelFX = PlayFx(_travelFXPrefab, -1);
  OnWaypointChange.Raise(0);

  Engine::PathStyle style;
  style.Type = _pathType == TravelPathType::Curve ? Engine::PathType::CatmullRom : Engine::PathType::Linear;
  style.IsFlat = true;
  // The index goes up by one because _path leaves out the origin, which was reported above as 0.
  style.OnPoint = Engine::Tied(this, [this](int index) { OnWaypointChange.Raise(index + 1); });
  if (_pathLookAtEnabled) style.LookAhead = 0.1f;
  // The turn back to no rotation fills the second half of the move: with 2 seconds of travel it
  // starts at 1 and ends together with the move.
  _phase = Engine::Sequence()
               .Append(Engine::MoveAlong(Transform(), _path, _travelTime, style).SetEase(_pathEasing))
               .Insert(_travelTime / 2, Engine::RotateTo(Transform(), {}, _travelTime / 2))
               .OnUpdate(Engine::Method<&TravelElementUI::UpdateTrail>(this))
               .OnComplete(EndPhase(OnTravelEnd, &TravelElementUI::StartArrival));
}

void TravelElementUI::StartArrival() {
  OnArrivalStart.Raise(_arrivalTime);
  PlayFx(_arrivalFXPrefab, _arrivalTime);
  ClearTrail();
  EndTravelFx();
  _phase = Engine::Sequence().Wait(_arrivalTime).OnComplete(EndPhase(OnArrivalEnd, nullptr));
}

void TravelElementUI::EndTravelFx() {
  if (_travelFX && _destroyTravelFXOnArrival) {
    Engine::Destroy(&_travelFX->Host());
  } else if (_travelFX) {
    // The effect's object stays under its container here; only the particle systems in it are told
    // to stop.
    for (auto* particles : _travelFX->Host().GetComponentsInChildren<Engine::ParticleSystem>()) particles->Stop();
  }
}

void TravelElementUI::SetMeshlineColor(std::vector<Engine::Color> colors) {
  _trailColors = std::move(colors);
  if (_trailLine) _trailLine->Path.SetColors(_trailColors);
}

void TravelElementUI::ClearTrail() {
  _trailPoints.clear();
  if (!_trailLine) return;
  _trailLine->Path.Clear();
  _trailLine->Path.SetColors(_trailColors);
}

void TravelElementUI::UpdateTrail() {
  if (!_trailLine) return;
  _trailPoints.push_back(Transform().Position());
  // One point comes in per call, so taking out one is enough to keep the limit. With a limit of 3,
  // the fourth position pushes out the first.
  if (std::ssize(_trailPoints) > _trailPointCount) _trailPoints.erase(_trailPoints.begin());
  _trailLine->Path.Clear();
  // A single point makes no line, and the division below would be by 0.
  if (_trailPoints.size() < 2) return;
  for (std::size_t point = 0; point < _trailPoints.size(); ++point) {
    // Goes from 0 at the tail to 1 at the head. Of three points the middle one gets 0.5, and so
    // the mean of the two widths.
    const float share = static_cast<float>(point) / static_cast<float>(_trailPoints.size() - 1);
    // The points are stored in world space and converted again at each update, so a line that
    // moves with the object does not drag its older points along.
    _trailLine->Path.Add(_trailLine->Transform().ToLocal(_trailPoints[point]).Flat(),
                         Engine::Lerp(_trailEndWidth, _trailStartWidth, share));
  }
}

}  // namespace Zelkin
