/*
 * Keeps two views of one selection in step: the scroll position of the pages and the widths of the
 * buttons. Snaps, the exposed operations and currency events go through GoTo, which checks the
 * index and passes it to UpdateSelection; that moves the pages by way of the scrollbar's value,
 * then stores _selected and notifies pages and icons. Pages and bar each have their own coroutine,
 * and a new move stops the earlier one. A request for a missing currency waits in _pendingRequest
 * until an animated page move has run to its end, unless the shop is already selected.
 */
#include "framework/extras/menu/portrait_menu_control.h"

#include "engine/draw/render/view.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/layout_element.h"
#include "framework/core/services/services.h"
#include "framework/extras/menu/portrait_page.h"
#include "framework/extras/menu/scrollbar_size_setter.h"
#include "framework/extras/menu/snapping_scroll_rect.h"
#include "framework/social/presence/component/contracts.h"
#include "framework/ui/widgets/tab_group_control.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Method;

void Describe(Engine::EnumBuilder<ItemIdentifier>& values) {
  values.Values<ItemIdentifier::None, ItemIdentifier::Shop>();
}

void SwipyMenuItem::Describe(Engine::TypeBuilder<SwipyMenuItem>& type) {
  type.Field("page", &SwipyMenuItem::Page)
      .Field("button", &SwipyMenuItem::Button)
      .Field("icon", &SwipyMenuItem::Icon)
      .Field("identifier", &SwipyMenuItem::Identifier);
}

// GoTo is overloaded, so its address is ambiguous without the casts; the two overloads get
// separate operation names.
void PortraitMenuControl::Describe(Engine::TypeBuilder<PortraitMenuControl>& type) {
  type.Base<UiComponent>()
      .Field("selectedItemSizeRatio", &PortraitMenuControl::_selectedItemSizeRatio)
      .Field("scrollRect", &PortraitMenuControl::_scrollRect)
      .Field("scrollbar", &PortraitMenuControl::_scrollbar)
      .Field("scrollbarSizeSetter", &PortraitMenuControl::_scrollbarSizeSetter)
      .Field("content", &PortraitMenuControl::_content)
      .Field("items", &PortraitMenuControl::_items)
      .Field("buttonSizeCurve", &PortraitMenuControl::_buttonSizeCurve)
      .Field("screenTransitionCurve", &PortraitMenuControl::_screenTransitionCurve)
      .Required(&PortraitMenuControl::_gameEventDispatcher)
      .Operation("GoTo", static_cast<void (PortraitMenuControl::*)(int)>(&PortraitMenuControl::GoTo))
      .Operation("GoToItem", static_cast<void (PortraitMenuControl::*)(ItemIdentifier)>(&PortraitMenuControl::GoTo))
      .Operation("GoToAllowSame", &PortraitMenuControl::GoToAllowSame)
      .Operation("StepPage", &PortraitMenuControl::StepPage);
}

void PortraitMenuControl::OnEnable() {
  _scrollRect->DragStarted += Method<&PortraitMenuControl::StopPages>(this);  // the finger takes over
  // Letting go near the current page must still bring it back into place, and a plain GoTo would
  // ignore the unchanged index. Without page centers the snap passes -1, which the range check
  // drops.
  _scrollRect->SnapStarted += Method<&PortraitMenuControl::GoToAllowSame>(this);
  _scrollRect->Swiped += Method<&PortraitMenuControl::OnSwiped>(this);

  _listeners = GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<ShowRequiredCurrencyEvent>(Method<&PortraitMenuControl::OnRequiredCurrency>(this));
  _listeners.Register<SwippyMenuEnabledEvent>(
      Engine::Tied(this, [this](const SwippyMenuEnabledEvent& event) { _scrollRect->SetAllowDrag(event.Enabled); }));
}

void PortraitMenuControl::OnDisable() {
  // Comes before the check below, so the event listeners go even when the scroll view no longer
  // exists.
  _listeners.Unregister();
  if (!_scrollRect) return;
  _scrollRect->DragStarted -= Method<&PortraitMenuControl::StopPages>(this);
  _scrollRect->SnapStarted -= Method<&PortraitMenuControl::GoToAllowSame>(this);
  _scrollRect->Swiped -= Method<&PortraitMenuControl::OnSwiped>(this);
}

void PortraitMenuControl::OnStart() {
  OnResized();
  StartCoroutine(DelayedStart());
  if (auto* presence = Services::Get().Resolve<IUserPresenceManager>()) presence->SetPresence({1, "Main Menu"});
}

// Waits one frame, and a GoTo made in the meantime wins because _selected is then no longer -1.
// Five pages give 5 / 2 = 2, the third one; an empty menu gives 0, which GoTo rejects.
Engine::Routine PortraitMenuControl::DelayedStart() {
  co_yield Engine::Routine::NextFrame();
  if (_selected < 0) GoTo(Count() / 2, true, false);
}

// Puts the bar at its final widths at once, ending any animation of it. Before the first selection
// _selected is -1, so all buttons get the unselected width.
void PortraitMenuControl::OnResized() {
  if (_items.empty()) return;
  FitPages();
  SwitchSelectionAnim(true);
}

// Items are equal when page, button, icon and identifier all match; of duplicates the first is
// found.
int PortraitMenuControl::GetItemIndex(const SwipyMenuItem& item) const {
  const auto found = std::ranges::find(_items, item);
  return found == _items.end() ? -1 : static_cast<int>(found - _items.begin());
}

// Returns the first match, so None finds the first item that was left without an identifier.
int PortraitMenuControl::GetIdentifiedItemIndex(ItemIdentifier identifier) const {
  const auto found = std::ranges::find(_items, identifier, &SwipyMenuItem::Identifier);
  return found == _items.end() ? -1 : static_cast<int>(found - _items.begin());
}

void PortraitMenuControl::GoTo(int index, bool immediate, bool allowSame) {
  // This check makes StepPage do nothing beyond the last page, and absorbs the -1 of a failed
  // search.
  if (index < 0 || index >= Count() || !_scrollRect->IsEnabled()) return;
  if (allowSame || index != _selected) UpdateSelection(index, immediate);
}

void PortraitMenuControl::UpdateSelection(int index, bool immediate) {
  MovePages(index, immediate);
  SwitchButtons(index, immediate);
}

// ---------------------------------------------------------------- pages

bool PortraitMenuControl::PageIsSmallerThanRefAspectRatio() const {
  const auto* scaler = Host().GetComponentInParent<Engine::CanvasScaler>();
  const Engine::Vec2 reference = scaler ? scaler->ReferenceResolution : Engine::CanvasScaler::kReference;
  const Engine::Vec2 screen = Engine::View::Get().Size();
  // With a reference of 1080 x 1920 and a screen of 1200 x 1600 this is 1920 * 1200 / 1600 = 1440,
  // more than 1080, so true. Equal proportions give false.
  return reference.Y * screen.X / screen.Y > reference.X;
}

// The order matters: the page widths determine the layout, and the normalized position is set only
// after the rebuild, so that it applies to the new widths.
void PortraitMenuControl::FitPages() {
  const float width = _scrollRect->Viewport().Width();
  for (const SwipyMenuItem& item : _items)
    Engine::RectTransform::Of(&item.Page->Transform())->SetSize(Engine::Axis::Horizontal, width);
  Engine::Layouts::Get().Rebuild(*_content);
  // With nothing selected yet this shows the middle page, the same one that DelayedStart picks.
  _scrollRect->SetHorizontalNormalizedPosition(PositionOf(_selected < 0 ? Count() / 2 : _selected));
}

// Spreads the pages evenly over 0 to 1: of five pages, index 3 lies at 3 / 4 = 0.75. A single page
// lies at 0, which also avoids dividing by zero.
float PortraitMenuControl::PositionOf(int index) const {
  return Count() > 1 ? static_cast<float>(index) / static_cast<float>(Count() - 1) : 0;
}

void PortraitMenuControl::StopPages() {
  if (_pageAnimation) StopCoroutine(std::exchange(_pageAnimation, nullptr));
}

void PortraitMenuControl::MovePages(int index, bool immediate) {
  // Without this, two coroutines could write to the same scrollbar.
  StopPages();
  if (!immediate) {
    _pageAnimation = StartCoroutine(DoAnimateScreensScrollview(index));
    return;
  }
  _scrollbar->SetValue(PositionOf(index));
  // Corrects the handle now instead of at the setter's next late update.
  if (_scrollbarSizeSetter) _scrollbarSizeSetter->UpdateSize();
}

// Starts from the scrollbar's present value, so a move that follows a drag or an interrupted
// animation goes on from where the pages are. Going from 0.5 to 0.75, a curve value of 0.4 gives
// 0.6.
Engine::Routine PortraitMenuControl::DoAnimateScreensScrollview(int index) {
  const float start = _scrollbar->Value(), end = PositionOf(index);
  for (float time = 0; time < _screenTransitionCurve.Duration(); time += Engine::Time::Delta()) {
    _scrollbar->SetValue(std::lerp(start, end, std::clamp(_screenTransitionCurve.Evaluate(time), 0.0f, 1.0f)));
    co_yield Engine::Routine::NextFrame();
  }
  // Lands exactly on the page, whatever the curve's last sample was; with a duration of zero this
  // is the only step.
  _scrollbar->SetValue(end);
  HandlePendingShowRequiredCurrencyEvent();
}

// Runs after the template's swipe handlers. If one of them started a move, _pageAnimation is set
// and is left alone; otherwise the current page is brought back.
void PortraitMenuControl::OnSwiped() {
  // A swipe beyond the last page starts no move, but may have interrupted one.
  if (!_pageAnimation && _selected >= 0) MovePages(_selected, false);
}

// ---------------------------------------------------------------- bar

float PortraitMenuControl::ButtonPreferredWidth() {
  const float width = RectTransform().Width();
  // The widths are cached by bar width, and the initial -1 forces the first calculation.
  // Differences up to 0.1 do not count as a resize.
  if (_barWidth >= 0 && std::abs(width - _barWidth) <= 0.1f) return _unselectedWidth;

  const auto count = static_cast<float>(Count());
  // With five buttons, a ratio of 1.5 and a bar 1000 wide, the share is 1.5 / 5 = 0.3: the
  // selected button gets 300 and the other four (1000 - 300) / 4 = 175 each. The scrollbar's
  // handle gets the same share, 0.3.
  const float selectedShare = count > 1 ? _selectedItemSizeRatio / count : 1;
  _barWidth = width;
  _selectedWidth = selectedShare * width;
  _unselectedWidth = count > 1 ? (width - _selectedWidth) / (count - 1) : width;
  if (_scrollbarSizeSetter) _scrollbarSizeSetter->SetScrollbarSize(selectedShare);
  return _unselectedWidth;
}

float PortraitMenuControl::TargetWidth(int index) {
  // Called for the selected button too, because this call is what brings _selectedWidth up to
  // date.
  const float unselected = ButtonPreferredWidth();
  return index == _selected ? _selectedWidth : unselected;
}

void PortraitMenuControl::SwitchButtons(int index, bool immediate) {
  if (index < 0 || index >= Count()) {
    LogE(Engine::Format("Trying to switch into a null button: {0}", index));
    return;
  }
  // _selected changes before the notifications, so a handler that asks for SelectedIndex already
  // gets the new page.
  TriggerButtonsActions(std::exchange(_selected, index), index);
  SwitchSelectionAnim(immediate);
}

// The old page and icon hear of the change before the new ones. Selecting the same page again
// raises only OnNavigatedToSame and leaves the icons alone; on the first selection oldIndex is -1
// and nothing is left.
void PortraitMenuControl::TriggerButtonsActions(int oldIndex, int newIndex) {
  if (oldIndex == newIndex) return Item(newIndex).Page->OnNavigatedToSame();
  if (oldIndex >= 0) {
    Item(oldIndex).Page->OnNavigatedAway();
    Item(oldIndex).Icon->OnDeactivate.Raise();
  }
  Item(newIndex).Page->OnNavigatedTo();
  Item(newIndex).Icon->OnActivate.Raise();
}

void PortraitMenuControl::SwitchSelectionAnim(bool immediate) {
  if (_barAnimation) StopCoroutine(std::exchange(_barAnimation, nullptr));
  if (!immediate) {
    _barAnimation = StartCoroutine(DoAnimateSwitchItemSize());
    return;
  }
  for (int index = 0; index < Count(); ++index) Item(index).Button->SetPreferredWidth(TargetWidth(index));
  UpdateIconPositions();
}

// Blends each button from its width at the start to its target. Halfway, a button growing from 175
// to 300 is 237.5 wide. Targets are looked up again in each frame, so they follow a changed bar
// width.
Engine::Routine PortraitMenuControl::DoAnimateSwitchItemSize() {
  // All buttons: an interrupted change has left a third one half way.
  std::vector<float> startWidths;
  for (const SwipyMenuItem& item : _items) startWidths.push_back(item.Button->PreferredWidth());
  for (float time = 0;; time += Engine::Time::Delta()) {
    // The end is tested inside the loop so that one last pass runs with a share of exactly 1.
    const bool isOver = time >= _buttonSizeCurve.Duration();
    const float share = isOver ? 1 : std::clamp(_buttonSizeCurve.Evaluate(time), 0.0f, 1.0f);
    for (int index = 0; const float start : startWidths) {
      Item(index).Button->SetPreferredWidth(std::lerp(start, TargetWidth(index), share));
      ++index;
    }
    UpdateIconPositions();
    if (isOver) co_return;
    co_yield Engine::Routine::NextFrame();
  }
}

void PortraitMenuControl::UpdateIconPositions() {
  if (_items.empty()) return;
  Engine::Layouts::Get().Rebuild(*Item(0).Button->RectTransform().ParentRect());  // or they would lag a frame
  for (const SwipyMenuItem& item : _items) {
    Engine::Vec3 position = item.Icon->Transform().Position();
    // Only X follows the button; the icon keeps its own height and depth.
    position.X = item.Button->Transform().Position().X;
    item.Icon->Transform().SetPosition(position);
  }
}

// ---------------------------------------------------------------- a missing currency

void PortraitMenuControl::OnRequiredCurrency(const ShowRequiredCurrencyEvent& event) {
  // A newer request replaces one that is still waiting.
  _pendingRequest = event;
  if (_selected >= 0 && Item(_selected).Identifier == ItemIdentifier::Shop)
    return HandlePendingShowRequiredCurrencyEvent();
  // The request is raised at the end of the page animation that this starts.
  GoTo(ItemIdentifier::Shop);
}

void PortraitMenuControl::HandlePendingShowRequiredCurrencyEvent() {
  // Emptied before raising, so a request is passed on once, and a handler may store a new one.
  // Ordinary page moves find nothing here.
  if (const auto request = std::exchange(_pendingRequest, std::nullopt))
    _gameEventDispatcher->Raise(ShowMinimumSufficientShopItemEvent(request->Currency));
}

}  // namespace Veltrane
