/*
 * Places a bubble at its handler's anchor, moves it sideways into the safe area and closes it at a
 * press outside. The handler must be set before OnStart, which has it fill the bubble and then
 * positions the result; a coroutine corrects and reveals it a frame later. The canvas group's
 * IsInteractable doubles as the sign that the bubble is shown, so OnUpdate ignores presses until
 * then.
 */
#include "framework/ui/tooltips/tooltip_bubble_ui.h"

#include "engine/input/input.h"
#include "engine/input/screen.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "framework/data/scene/ui_rect_extensions.h"

namespace Veltrane {

using Engine::Vec2;

void TooltipBubbleUi::TailOrientation::Describe(Engine::TypeBuilder<TailOrientation>& type) {
  type.Field("tail", &TailOrientation::Tail).Field("orientation", &TailOrientation::Orientation);
}

void TooltipBubbleUi::Describe(Engine::TypeBuilder<TooltipBubbleUi>& type) {
  type.Base<Engine::UiComponent>()
      .Field("label", &TooltipBubbleUi::_label)
      .Field("container", &TooltipBubbleUi::_container)
      .Field("bubble", &TooltipBubbleUi::_bubbleTransform)
      .Field("layout", &TooltipBubbleUi::_verticalLayout)
      .Field("tails", &TooltipBubbleUi::_tailsOrientations)
      .Field("closeAnimation", &TooltipBubbleUi::_closeAnimation)
      .Field("closeAnimationId", &TooltipBubbleUi::_closeAnimationId)
      .Operation("Close", &TooltipBubbleUi::Close)
      .Operation("Destroy", &TooltipBubbleUi::Destroy);
}

Engine::CanvasGroup& TooltipBubbleUi::CanvasGroup() const {
  return Host().GetOrAddComponent<Engine::CanvasGroup>();
}

void TooltipBubbleUi::SetVisible(bool visible) {
  CanvasGroup().IsInteractable = visible;
  CanvasGroup().Alpha = visible ? 1 : 0;
}

void TooltipBubbleUi::OnStart() {
  if (!Handler) return Destroy();
  Handler->OnBubbleStart(*this);
  RefreshPosition();
}

void TooltipBubbleUi::RefreshPosition() {
  Transform().SetPosition((Handler->AnchorTransform ? *Handler->AnchorTransform : Handler->Transform()).Position());
  // The sum replaces the layout's own padding, so this may run only once per bubble; a second run
  // would add the handler's padding again.
  const Engine::Padding own = _verticalLayout->Padding(), more = Handler->Padding;
  _verticalLayout->SetPadding(
      {own.Left + more.Left, own.Right + more.Right, own.Top + more.Top, own.Bottom + more.Bottom});
  Vec2 offset = Handler->AnchorOffset;
  const Edge side = CalculateAxisAdaptedAnchor(offset);
  SetAnchor(side, offset);
  StartCoroutine(AlignAfterLayout());
}

Edge TooltipBubbleUi::CalculateAxisAdaptedAnchor(Vec2& offset) const {
  const Edge wanted = Handler->Anchor;
  if (!Handler->AdaptInAxis) return wanted;
  const Vec2 place = Engine::ViewOf(Host()).ToScreen(Transform().Position()).Flat();
  const Vec2 middle = Engine::Screen::Get().Size() / 2;
  const bool isSideways = wanted == Edge::Left || wanted == Edge::Right;
  const Edge side =
      isSideways ? (place.X < middle.X ? Edge::Right : Edge::Left) : (place.Y < middle.Y ? Edge::Bottom : Edge::Top);
  // The offset was meant for the wanted side, so a flip mirrors it along that axis. With Top
  // wanted on a screen 1000 high, a place at y 300 is under the middle of 500 and gives Bottom,
  // and an offset of (0, 10) becomes (0, -10).
  if (side != wanted) (isSideways ? offset.X : offset.Y) *= -1;
  return side;
}

void TooltipBubbleUi::SetAnchor(Edge side, Vec2 offset) {
  struct Placement {
    Vec2 Pivot, Shift;
  };
  // The rows must keep the order of Edge, because the side's number is the index.
  constexpr Placement kByEdge[] = {{{0, 0.5f}, {-ContentMargin, 0}},
                                   {{1, 0.5f}, {ContentMargin, 0}},
                                   {{0.5f, 1}, {0, -ContentMargin}},
                                   {{0.5f, 0}, {0, 32}}};
  // A value outside the enum would read past the table, so it falls back to Top.
  if (side < Edge::Left || side > Edge::Bottom) side = Edge::Top;
  for (const auto& [tail, orientation] : _tailsOrientations) tail->SetActive(orientation == side);
  const Placement& placement = kByEdge[static_cast<int>(side)];
  _bubbleTransform->SetPivot(placement.Pivot);
  // Adds to the position that RefreshPosition has just set from the anchor, so it must run after
  // that.
  RectTransform().SetAnchoredPosition(RectTransform().AnchoredPosition() + placement.Shift + offset);
}

Engine::Routine TooltipBubbleUi::AlignAfterLayout() {
  co_yield Engine::Routine::NextFrame{};  // by then replaced content is gone too
  Engine::Layouts::Get().Rebuild(*_bubbleTransform);
  const Engine::Rect safe = Engine::Screen::Get().SafeArea(), seen = UiRectExtensions::GetScreenRect(*_bubbleTransform);
  // With a safe area from 50 to 950, a bubble that starts at 30 gets +20, and one from 800 to 1000
  // gets -50. The left edge is checked first, so it wins when both sides stick out.
  const float pixels = seen.X < safe.X ? safe.X - seen.X : std::min(safe.X + safe.Width - seen.X - seen.Width, 0.0f);
  if (pixels != 0 && seen.Width > 0) {
    // Own width over seen width turns screen pixels into layout units: 400 units seen as 200
    // pixels make 20 pixels into 40 units.
    const Vec2 shift{pixels * _bubbleTransform->Width() / seen.Width, 0};
    _bubbleTransform->SetAnchoredPosition(_bubbleTransform->AnchoredPosition() + shift);
  }
  // A Close during the wait must not be followed by the bubble appearing after all.
  if (!_isClosing) SetVisible(true);
}

void TooltipBubbleUi::OnUpdate() {
  const Engine::Input& input = Engine::Input::Get();
  if (!CanvasGroup().IsInteractable || (input.Touches().empty() && !input.MousePressed())) return;
  const Vec2 pointer = input.Touches().empty() ? input.MousePosition() : input.Touches().front().Position;
  if (!ContainsScreenPoint(*_bubbleTransform, pointer)) Close();
}

void TooltipBubbleUi::Close() {
  // A press held outside calls this in each frame, and the service may call it too; only the first
  // call may start the closing, or the animation would keep restarting.
  if (std::exchange(_isClosing, true)) return;
  if (!_closeAnimation) return Destroy();
  _closeAnimation->Restart(_closeAnimationId);
}

}  // namespace Veltrane
