/*
 * Moves a content rectangle within a viewport by drags, the wheel and its own momentum. Overshoot
 * gives the correction that brings the content back to its limits; drags, wheel steps and free
 * movement apply it in their own ways before SetContentPosition writes the result. A drag keeps
 * its start points from OnBeginDrag to OnEndDrag and leaves a velocity behind, with which
 * OnLateUpdate carries on before it updates the bars and raises Scrolled.
 */
#include "engine/ui/widgets/scroll_rect.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_executor.h"

namespace Engine {

void Describe(EnumBuilder<ScrollMovement>& values) {
  using enum ScrollMovement;
  values.Values<Unrestricted, Elastic, Clamped>();
}

void ScrollRect::Describe(TypeBuilder<ScrollRect>& type) {
  type.Base<UiComponent>()
      .Field("content", &ScrollRect::_content)
      .Field("viewport", &ScrollRect::_viewport)
      .Field("horizontal", &ScrollRect::ScrollsHorizontally)
      .Field("vertical", &ScrollRect::ScrollsVertically)
      .Field("movement", &ScrollRect::Movement)
      .Field("elasticity", &ScrollRect::Elasticity)
      .Field("inertia", &ScrollRect::HasInertia)
      .Field("decelerationRate", &ScrollRect::DecelerationRate)
      .Field("scrollSensitivity", &ScrollRect::ScrollSensitivity)
      .Field("horizontalBar", &ScrollRect::_horizontalBar)
      .Field("verticalBar", &ScrollRect::_verticalBar)
      .Field("scrolled", &ScrollRect::Scrolled);
}

namespace {
/// One step of a critically damped spring.
float SpringBack(float from, float to, float& velocity, float time, float seconds) {
  const float pull = 2 / std::max(time, 0.001f);
  const float away = from - to;
  // Solves the spring exactly for the step, so it stays stable in a long frame. From 100 to 0 at
  // rest, with time and seconds both 0.1, pull is 20, moved 200 and the result 300 * 0.135, about
  // 41.
  const float fading = std::exp(-pull * seconds);
  const float moved = (velocity + pull * away) * seconds;
  velocity = (velocity - pull * moved) * fading;
  return to + (away + moved) * fading;
}

/// Rubber-banding: a drag past the end has less and less effect, always below the view's length.
float GiveWay(float beyond, float view) {
  // In a view of 400, a drag 100 past the end shows as 48 and one of 400 as 142.
  return view > 0 ? std::copysign(view * (1 - 1 / (std::abs(beyond) * 0.55f / view + 1)), beyond) : 0;
}
}  // namespace

Rect ScrollRect::Bounds() const {
  const Engine::RectTransform& viewport = Viewport();
  const auto corners = _content->WorldCorners();
  const Matrix inside = viewport.WorldMatrix().Inverse();
  const Vec2 view = viewport.Size();
  Vec2 low = (inside * corners.LowerLeft).Flat(), high = low;
  for (const Vec3& corner : {corners.UpperLeft, corners.UpperRight, corners.LowerRight}) {
    const Vec2 point = (inside * corner).Flat();
    low = {std::min(low.X, point.X), std::min(low.Y, point.Y)};
    high = {std::max(high.X, point.X), std::max(high.Y, point.Y)};
  }
  // Content that is too short stays at the side where its pivot is.
  const Vec2 missing{std::max(view.X - (high.X - low.X), 0.0f), std::max(view.Y - (high.Y - low.Y), 0.0f)};
  const Vec2 pivot = _content->Pivot();
  // Content 300 high with its pivot at the top, in a view of 400, gets bounds extended by 100 at
  // the bottom, so it counts as filling the view.
  return Rect::FromCorners(low - missing * pivot, high + missing * (Vec2{1, 1} - pivot));
}

// Returns what to add after a move by `moved`: with the view from 0 to 400 and content from -50 to
// 950, a move by 80 puts the low edge at 30 and gives -30. Up to 0.01 is ignored, so that rounding
// does not keep the spring going.
Vec2 ScrollRect::Overshoot(Vec2 moved) const {
  if (Movement == ScrollMovement::Unrestricted) return {};
  const Rect bounds = Bounds(), view = Viewport().Rect();
  const auto along = [](float low, float high, float viewLow, float viewHigh) {
    if (low > viewLow) return viewLow - low;
    return high < viewHigh ? viewHigh - high : 0.0f;
  };
  const Vec2 low = bounds.Low() + moved, high = bounds.High() + moved;
  const Vec2 beyond{along(low.X, high.X, view.Low().X, view.High().X),
                    along(low.Y, high.Y, view.Low().Y, view.High().Y)};
  return {ScrollsHorizontally && std::abs(beyond.X) > 0.01f ? beyond.X : 0,
          ScrollsVertically && std::abs(beyond.Y) > 0.01f ? beyond.Y : 0};
}

Vec2 ScrollRect::NormalizedPosition() const {
  if (!_content) return {0, 1};
  const Rect bounds = Bounds(), view = Viewport().Rect();
  const Vec2 hidden = bounds.Size() - view.Size(), before = view.Low() - bounds.Low();
  // Content 1000 high in a view of 400 hides 600; 150 of it below the view gives 0.25. If nothing
  // is hidden, the result is the start: left and top.
  return {hidden.X > 0.01f ? before.X / hidden.X : 0, hidden.Y > 0.01f ? before.Y / hidden.Y : 1};
}

void ScrollRect::SetNormalizedPosition(Vec2 position) {
  if (!_content) return;
  const Rect bounds = Bounds(), view = Viewport().Rect();
  const Vec2 hidden = bounds.Size() - view.Size();
  // The inverse of NormalizedPosition. Nothing is clamped here, so a position outside 0 to 1 goes
  // past the end.
  const Vec2 way = view.Low() - position * hidden - bounds.Low();
  SetContentPosition(_content->AnchoredPosition() + Vec2{hidden.X > 0.01f ? way.X : 0, hidden.Y > 0.01f ? way.Y : 0});
}

void ScrollRect::SetContentPosition(Vec2 position) {
  const Vec2 former = _content->AnchoredPosition();
  if (!ScrollsHorizontally) position.X = former.X;
  if (!ScrollsVertically) position.Y = former.Y;
  if (position != former) _content->SetAnchoredPosition(position);
}

void ScrollRect::OnEnable() {
  if (_horizontalBar) _horizontalBar->Changed += Method<&ScrollRect::OnHorizontalBar>(this);
  if (_verticalBar) _verticalBar->Changed += Method<&ScrollRect::OnVerticalBar>(this);
}

void ScrollRect::OnDisable() {
  if (_horizontalBar) _horizontalBar->Changed -= Method<&ScrollRect::OnHorizontalBar>(this);
  if (_verticalBar) _verticalBar->Changed -= Method<&ScrollRect::OnVerticalBar>(this);
  // A finger left in _finger would make OnBeginDrag refuse new drags once this is enabled again.
  StopDragging();
}

void ScrollRect::StopDragging() {
  _finger.reset();
  StopMovement();
}

// ---------------------------------------------------------------- dragged

void ScrollRect::OnInitializePotentialDrag(PointerData& event) {
  if (event.Button == PointerButton::Left) _velocity = {};
  // Passed on so that a scroller around this one stops as well.
  EventExecutor().ExecuteAbove(Host(), event, kInitializePotentialDrag);
}

void ScrollRect::OnBeginDrag(PointerData& event) {
  if (event.Button != PointerButton::Left || !_content || _finger) return;
  const Vec2 way = event.Position - event.PressPosition;
  const bool isSideways = std::abs(way.X) > std::abs(way.Y);
  // A drag across the scroll axis goes to an outer drag handler if there is one: in a vertical
  // list inside sideways pages, 30 right and 10 up turns the page.
  const bool isMine = isSideways ? ScrollsHorizontally : ScrollsVertically;
  const Engine::Transform* parent = Transform().Parent();
  SceneObject* above = isMine || !parent ? nullptr : EventExecutor().FindHandler(&parent->Host(), kDrag);
  if (above) {  // hand the drag over to it
    event.Dragged = above;
    EventExecutor().Execute(above, event, kBeginDrag);
    return;
  }
  // Where the finger was a frame ago: in a slow frame it may have made its whole way since then
  const auto point = ScreenToLocal(Viewport(), event.Position - event.Delta);
  if (!point) return;
  _finger = event.Id;
  _pointerStart = *point;
  _contentStart = _lastPosition = _content->AnchoredPosition();
}

void ScrollRect::OnDrag(PointerData& event) {
  if (_finger != event.Id || !_content) return;
  const auto point = ScreenToLocal(Viewport(), event.Position);
  if (!point) return;
  // Counted from the start of the drag and not from the last event, so that the corrections below
  // do not add up.
  Vec2 position = _contentStart + *point - _pointerStart;
  const Vec2 beyond = Overshoot(position - _content->AnchoredPosition());
  position += beyond;
  if (Movement == ScrollMovement::Elastic) {
    const Vec2 view = Viewport().Size();
    // The correction put the content at its end; this lets part of the excess through again.
    position -= {GiveWay(beyond.X, view.X), GiveWay(beyond.Y, view.Y)};
  }
  SetContentPosition(position);
  _isDragged = true;
}

void ScrollRect::OnEndDrag(PointerData& event) {
  if (_finger != event.Id) return;
  _finger.reset();
  // OnLateUpdate measures only while a finger is held, so it would miss the movement of the frame
  // in which the drag ends.
  if (_isDragged && _content) MeasureVelocity();
}

void ScrollRect::MeasureVelocity() {
  const float seconds = Input::Get().Span();
  if (!HasInertia || seconds <= 0) return;
  const Vec2 speed = (_content->AnchoredPosition() - _lastPosition) / seconds;
  // Smooths over frames: one of 1/60 second counts for a sixth, one of 0.1 or more replaces the
  // old velocity.
  _velocity = Lerp(_velocity, speed, std::min(seconds * 10, 1.0f));
}

void ScrollRect::OnScroll(PointerData& event) {
  if (!_content) return;
  Vec2 way{event.ScrollDelta.X, -event.ScrollDelta.Y};
  // A plain wheel turns only Y, so it moves a purely horizontal view sideways.
  if (!ScrollsVertically && way.X == 0) way.X = event.ScrollDelta.Y;
  way *= ScrollSensitivity;
  SetContentPosition(_content->AnchoredPosition() + way + Overshoot(way));
}

// ---------------------------------------------------------------- every frame

void ScrollRect::OnLateUpdate() {
  if (!_content) return;
  if (_finger) {
    // Also measured while the finger rests, so that a pause before the release lets the velocity
    // fade.
    MeasureVelocity();
  } else if (!_isDragged) {
    MoveFreely(Time::UnscaledDelta());
  }
  _isDragged = false;
  _lastPosition = _content->AnchoredPosition();
  ShowInBars();
  if (std::exchange(_shownPosition, _lastPosition) != _lastPosition) Scrolled.Raise(NormalizedPosition());
}

void ScrollRect::MoveFreely(float seconds) {
  const Vec2 beyond = Overshoot({});
  if (beyond == Vec2() && _velocity == Vec2()) return;
  Vec2 position = _content->AnchoredPosition();
  for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
    float& place = Along(position, axis);
    float& speed = Along(_velocity, axis);
    if (const float back = Along(beyond, axis); back != 0) {
      // The spring takes over the current speed, so coasting past the end turns into the return
      // without a jolt.
      place = Movement == ScrollMovement::Elastic ? SpringBack(place, place + back, speed, Elasticity, seconds)
                                                  : place + back;
      if (Movement == ScrollMovement::Clamped) speed = 0;
    } else if (HasInertia) {
      // Independent of the frame rate: at a rate of 0.25, one second keeps 0.25 of the speed, and
      // so do two half seconds that keep 0.5 each.
      speed *= std::pow(DecelerationRate, seconds);
      if (std::abs(speed) < 1) speed = 0;
      place += speed * seconds;
    } else {
      speed = 0;
    }
  }
  // Coasting may have crossed the end in this very step.
  if (Movement == ScrollMovement::Clamped) position += Overshoot(position - _content->AnchoredPosition());
  SetContentPosition(position);
}

void ScrollRect::ShowInBars() {
  if (!_horizontalBar && !_verticalBar) return;
  // A view of 400 over content of 1000 gives a share of 0.4; content that fits gives 1.
  const Vec2 share = Viewport().Size() / Bounds().Size(), place = NormalizedPosition();
  const bool isResized = std::exchange(_shownShare, share) != share;
  const auto show = [&](Scrollbar* bar, Axis axis) {
    if (!bar) return;
    if (isResized) bar->SetSize(Along(share, axis));
    if (std::abs(bar->Value() - Along(place, axis)) > 1e-4f) bar->SetValueQuietly(Along(place, axis));
  };
  show(_horizontalBar.Get(), Axis::Horizontal);
  show(_verticalBar.Get(), Axis::Vertical);
}

}  // namespace Engine
