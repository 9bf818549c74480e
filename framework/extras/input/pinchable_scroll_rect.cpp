/*
 * Zooms a scroll view's content with pinches from the gesture detector. The pinch handlers only
 * set CurrentZoom as a target, and OnUpdate eases the content's scale toward it over the following
 * frames. The pivot is placed between the fingers when a pinch starts, so the content grows around
 * that point, and scrolling is held off until the pinch ends.
 */
#include "framework/extras/input/pinchable_scroll_rect.h"

#include "engine/frame/loop.h"
#include "engine/input/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/core/services/services.h"
#include "framework/ui/gestures/gesture_detector.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Vec2;
using Engine::Vec3;

void PinchableScrollRect::Describe(Engine::TypeBuilder<PinchableScrollRect>& type) {
  type.Base<Engine::ScrollRect>()
      .Field("minZoom", &PinchableScrollRect::_minZoom)
      .Field("maxZoom", &PinchableScrollRect::_maxZoom)
      .Field("zoomLerpSpeed", &PinchableScrollRect::_zoomLerpSpeed)
      .Field("doNotScaleChildren", &PinchableScrollRect::_doNotScaleChildren);
}

// CurrentZoom is not clamped here; new limits take effect with the next pinch movement.
void PinchableScrollRect::SetZoomLimits(float min, float max) {
  _minZoom = min;
  _maxZoom = max;
}

void PinchableScrollRect::OnStart() {
  auto* detector = Services::Instance() ? Services::Get().Resolve<IGestureDetector>() : nullptr;
  if (!detector) {
    LogE("GestureDetector service not installed", this);
    return;
  }
  detector->OnPinchStart += Engine::Method<&PinchableScrollRect::OnPinchStart>(this);
  detector->OnPinch += Engine::Method<&PinchableScrollRect::OnPinch>(this);
  detector->OnPinchEnd += Engine::Method<&PinchableScrollRect::OnPinchEnd>(this);
}

// Only the ratio of two distances counts, so they are measured in pixels.
void PinchableScrollRect::OnPinchStart(Vec2 pos1, Vec2 pos2) {
  // Equal points would make the starting distance 0, by which OnPinch divides. Only the first
  // finger has to be inside the safe area.
  if (!Content() || !IsActiveAndEnabled() || pos1 == pos2 || !Engine::Screen::Get().SafeArea().Contains(pos1)) return;
  _isPinching = true;
  _startPinchZoom = CurrentZoom;
  _startPinchDist = (pos2 - pos1).Length();
  SetPivot((pos1 + pos2) / 2);
}

void PinchableScrollRect::OnPinch(Vec2 pos1, Vec2 pos2) {
  if (!_isPinching) return;
  // The zoom follows from the start of the pinch, not from the last event: fingers going from 100
  // to 150 pixels apart turn a zoom of 1 into 1.5. At 300 pixels it would be 3, which the default
  // limit cuts to 2.
  CurrentZoom = std::max(_minZoom, std::min((pos2 - pos1).Length() / _startPinchDist * _startPinchZoom, _maxZoom));
}

void PinchableScrollRect::OnPinchEnd() {
  if (std::exchange(_isPinching, false)) StopDragging();  // the finger that stays down would make the content jump
}

void PinchableScrollRect::SetPivot(Vec2 screenPosition) {
  Engine::RectTransform& content = *Content();
  const std::optional<Vec2> local = ScreenToLocal(content, screenPosition);
  if (!local || content.Width() == 0 || content.Height() == 0) return;
  // Where the touched point lies in the parent, worked out before the pivot changes. The scale
  // turns content units into the parent's: 50 units at scale 2 are 100.
  const Vec3 position = content.LocalPosition() + Vec3(local->X, local->Y, 0) * content.LocalScale().X;
  // A pivot is a fraction of the size, so 50 units in a width of 200 move it by 0.25. This
  // division is why an empty size returns early.
  content.SetPivot(content.Pivot() + *local / content.Size());
  content.SetLocalPosition(position);
}

void PinchableScrollRect::SetContentPosition(Vec2 position) {
  if (!_isPinching) ScrollRect::SetContentPosition(position);
}

void PinchableScrollRect::OnUpdate() {
  if (!Content() || Content()->LocalScale().X == CurrentZoom) return;
  const bool isThere = std::abs(Content()->LocalScale().X - CurrentZoom) < 1e-4f;  // or it would be redrawn for good
  // The share of the remaining gap to close in this frame: speed 10 and a frame of 0.02 seconds
  // give 0.2. The clamp keeps a long frame from overshooting.
  const float share = isThere ? 1 : std::clamp(_zoomLerpSpeed * Engine::Time::Delta(), 0.0f, 1.0f);
  Content()->SetLocalScale(Lerp(Content()->LocalScale(), Vec3(1, 1, 1) * CurrentZoom, share));
  if (_doNotScaleChildren) DoNotScaleChildren(share);
}

void PinchableScrollRect::DoNotScaleChildren(float share) {
  for (const auto& child : Content()->Children()) {
    if (child->Host().Tag != "NotScalable") continue;
    // The inverse of the target zoom cancels the content's scale: at zoom 2 the child goes to 0.5,
    // and together they make 1 once both have arrived.
    child->SetLocalScale(Lerp(child->LocalScale(), Vec3(1, 1, 1) * (1 / CurrentZoom), share));
  }
}

}  // namespace Veltrane
