/*
 * Connects the look of a flying object to the TravelElementUI on the same object. The first
 * TravelTo subscribes the virtual hooks to the flight's events, and each call hands over the
 * destination; after that the flight drives the hooks phase by phase. The scaling variant works
 * out its end scale in SetupSizes, which has to be called before the travel phase starts, because
 * OnTravelStart reads the result.
 */
#include "game/board/travel/traveling_element_ui_extension.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/label.h"

namespace Zelkin {

void TravelingElementUIExtension::Describe(Engine::TypeBuilder<TravelingElementUIExtension>& type) {
  type.Base<UiComponent>().Field("visuals", &TravelingElementUIExtension::_visuals);
}

void TravelingElementUIExtension::Init() {
  // An element can fly more than once, and a second subscription would run each hook twice per
  // event.
  if (std::exchange(_isRegistered, true)) return;
  using Engine::Method;
  using Self = TravelingElementUIExtension;
  TravelElementUI& flight = Flight();
  flight.OnAppearStart += Method<&Self::OnAppearStart>(this);
  flight.OnAppearEnd += Method<&Self::OnAppearEnd>(this);
  flight.OnTravelStart += Method<&Self::OnTravelStart>(this);
  flight.OnTravelEnd += Method<&Self::OnTravelEnd>(this);
  flight.OnArrivalStart += Method<&Self::OnArrivalStart>(this);
  flight.OnArrivalEnd += Method<&Self::OnArrivalEndWrapper>(this);
  flight.OnWaypointChange += Method<&Self::OnWaypointChange>(this);
}

void TravelingElementUIExtension::TravelTo(Engine::Vec3 destination, std::vector<Engine::Vec3> waypoints,
                                           bool destroyOnFinish) {
  Init();
  DestroyOnFinish = destroyOnFinish;
  Flight().TravelTo(destination, std::move(waypoints));
}

void TravelingElementUIExtension::OnArrivalEndWrapper() {
  OnArrivalEnd();
  // Read after the hook, which can therefore still use the object. A hook that starts a further
  // flight has to pass false for destroyOnFinish, or the object is destroyed before that flight
  // gets going.
  if (DestroyOnFinish) Engine::Destroy(&Host());
}

void TravelingElementUIExtension::CopyLabel(const Engine::Label& from, Engine::Label& to) {
  to.SetStyle(from.Style());
  to.SetText(from.Text());
  to.Color = from.Color;
  to.Look = from.Look;
  to.HasGradient = from.HasGradient;
}

void TravelingElementUIExtension::PopIn(float duration) {
  _visuals->SetLocalScale({0, 0, 0});
  Engine::ScaleTo(*_visuals, 1, duration);
}

void TravelingScalingElement::Describe(Engine::TypeBuilder<TravelingScalingElement>& type) {
  type.Base<TravelingElementUIExtension>()
      .Field("scalingVisual", &TravelingScalingElement::_scalingVisual)
      .Field("startVisualsSizeScale", &TravelingScalingElement::_startVisualsSizeScale)
      .Field("endVisualsSizeScale", &TravelingScalingElement::_endVisualsSizeScale);
}

Engine::Vec2 TravelingScalingElement::SetupSizes(const Engine::RectTransform* origin,
                                                 const Engine::RectTransform* destination) {
  // Either rectangle may be null, but not both, since the one that is given stands in for the
  // other.
  const Engine::Vec2 start = (origin ? origin : destination)->Size() * _startVisualsSizeScale;
  const Engine::Vec2 end = (destination ? destination : origin)->Size() * _endVisualsSizeScale;
  // The scale is relative to the size at the start: from 100 wide to 50 wide gives 0.5. A start
  // size with a side of 0 would make the division meaningless, so _endScale then keeps its value,
  // which is 1 on each axis unless an earlier call set it.
  if (start.X > 0 && start.Y > 0) _endScale = {end / start, 1};
  return start;
}

void TravelingScalingElement::OnTravelStart(float animTime) {
  if (_scalingVisual) Engine::ScaleTo(*_scalingVisual, _endScale, animTime).SetEase(Engine::Ease::InQuart);
}

}  // namespace Zelkin
