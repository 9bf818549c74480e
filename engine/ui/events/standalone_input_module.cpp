/*
 * Polls the input and turns it into events: first for the selected object, then for the pointers.
 * Each finger and mouse button has a PointerData that lives across frames in _pointers; Press
 * stores on it what Drag and Release act on later. A finger's pointer goes when it lifts, while
 * those of the mouse stay for the next press. Handlers can call back in the middle of this, so
 * ClearSelection during processing just sets _isCleared, which the pointer steps check before they
 * go on.
 */
#include "engine/ui/events/standalone_input_module.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/input/input.h"

namespace Engine {

void StandaloneInputModule::Describe(TypeBuilder<StandaloneInputModule>& type) {
  type.Base<InputModule>()
      .Field("actionsPerSecond", &StandaloneInputModule::_actionsPerSecond)
      .Field("repeatDelay", &StandaloneInputModule::_repeatDelay);
}

void StandaloneInputModule::Process() {
  _system = EventSystem::Current();
  if (!_system->HasFocus()) return ReleasePointers();  // releases outside the window are not reported
  _isProcessing = true;
  bool isUsed = SendUpdateToSelected();
  // An update handler that uses its event, such as a text field taking keys, suppresses move and
  // submit for this frame. A used move suppresses submit in turn. _system is tested again after
  // each step because a handler may have removed it.
  if (_system && _system->SendsNavigation) {
    if (!isUsed) isUsed = SendMoveToSelected();
    if (!isUsed) SendSubmitToSelected();
  }
  const Input& input = Input::Get();
  if (!input.Touches().empty()) ReleasePointers(true);  // or the mouse would go on dragging without a button
  for (const Touch& touch : input.Touches()) {
    if (!_isCleared) ProcessTouch(touch);
  }
  if (input.Touches().empty() && input.HasMouse() && !_isCleared) ProcessMouse();
  _isProcessing = false;
  // By now _isProcessing is false, so this call does the work that was put off. The flag is reset
  // first, or the next frame would skip its pointers.
  if (std::exchange(_isCleared, false)) ClearSelection();
}

// ---------------------------------------------------------------- pointers

const PointerData* StandaloneInputModule::LastPointer(int id) const {
  const auto found = std::find_if(_pointers.begin(), _pointers.end(), [&](const auto& one) { return one->Id == id; });
  return found == _pointers.end() ? nullptr : found->get();
}

// Callers hold the returned shared_ptr while they send events: a handler may cause the pointer to
// be removed from the list, and the data must outlive that.
std::shared_ptr<PointerData> StandaloneInputModule::Pointer(int id) {
  const auto found = std::find_if(_pointers.begin(), _pointers.end(), [&](const auto& one) { return one->Id == id; });
  return found == _pointers.end() ? _pointers.emplace_back(std::make_shared<PointerData>(id)) : *found;
}

void StandaloneInputModule::RemovePointer(int id) {
  std::erase_if(_pointers, [&](const auto& one) { return one->Id == id; });
}

void StandaloneInputModule::UpdateHit(PointerData& pointer) {
  EventSystem::RaycastAll(pointer, _hits);
  pointer.Hit = _hits.empty() ? RaycastHit() : _hits.front();
}

void StandaloneInputModule::ProcessTouch(const Touch& touch) {
  const std::shared_ptr<PointerData> kept = Pointer(touch.Finger);
  PointerData& pointer = *kept;
  const bool isNew = touch.Phase == TouchPhase::Began;
  pointer.IsUsed = false;
  // A finger that has just landed has no earlier position to measure from.
  pointer.Delta = isNew ? Vec2() : touch.Position - pointer.Position;
  pointer.Position = touch.Position;
  UpdateHit(pointer);
  if (isNew) {
    // Enter comes before down, so an object knows that it is hovered when the press arrives.
    Move(pointer);
    Press(pointer);
  }
  const bool isLifted = touch.Phase == TouchPhase::Ended;
  if (!isLifted) Move(pointer);
  Drag(pointer);  // also when it is lifted: in a slow frame a whole drag comes with its release
  if (!isLifted || _isCleared) return;
  Release(pointer);
  // The first exit climbs to the nearest handler through SendUp, where a derived module can see
  // it. The loop then tells the remaining hovered objects and leaves out that handler, which would
  // otherwise get two exits.
  const SceneObject* told = SendUp(pointer.Entered.Get(), pointer, kPointerExit);
  for (const Ref<SceneObject>& hovered : pointer.Hovered) {  // exit everything that was entered
    if (hovered != told) EventExecutor().Execute(hovered.Get(), pointer, kPointerExit);
  }
  RemovePointer(touch.Finger);
}

void StandaloneInputModule::ProcessMouse() {
  const Input& input = Input::Get();
  const std::shared_ptr<PointerData> keptLeft = Pointer(kMouseLeftId);
  PointerData& left = *keptLeft;
  left.Delta = input.MousePosition() - left.Position;
  left.Position = input.MousePosition();
  left.ScrollDelta = input.Wheel();
  UpdateHit(left);
  for (int button = 0; button < 3; ++button) {
    // Buttons 0, 1 and 2 get the ids -1, -2 and -3. They share the position and hit of the left
    // pointer but keep their own press and drag.
    const std::shared_ptr<PointerData> kept = Pointer(kMouseLeftId - button);
    PointerData& pointer = *kept;
    pointer.IsUsed = false;
    pointer.Button = static_cast<PointerButton>(button);
    pointer.Position = left.Position;
    pointer.Delta = left.Delta;
    pointer.ScrollDelta = left.ScrollDelta;
    pointer.Hit = left.Hit;
    if (input.MousePressed(button)) Press(pointer);
    if (input.MouseReleased(button)) {
      // Movement that arrives together with the release still counts, so a quick drag can begin
      // and end in one frame.
      Drag(pointer);
      if (_isCleared) return;
      Release(pointer);
    }
    // The window may have been minimised and restored between two frames: then no release was reported
    if (!input.MouseHeld(button) && pointer.IsDown) return ReleasePointers(true);
    // Hovering and the wheel belong to the mouse as a whole; doing this for each button would send
    // the events three times.
    if (button == 0) {
      Move(pointer);
      ProcessScroll(pointer);
    }
    Drag(pointer);
  }
}

void StandaloneInputModule::ProcessScroll(PointerData& pointer) {
  if (pointer.ScrollDelta != Vec2()) SendUp(HandlerOf(pointer.Hit.Object.Get(), kScroll), pointer, kScroll);
}

// ---------------------------------------------------------------- press, release, drag

void StandaloneInputModule::Press(PointerData& pointer) {
  SceneObject* hit = pointer.Hit.Object.Get();
  pointer.IsDown = true;
  pointer.CanClick = true;
  // With no movement, the Drag that follows in the same frame returns at once.
  pointer.Delta = {};
  pointer.IsDragging = false;
  pointer.UsesDragThreshold = true;
  pointer.PressPosition = pointer.Position;
  pointer.PressHit = pointer.Hit;
  DeselectIfChanged(hit, pointer);

  SceneObject* pressed = SendUp(hit, pointer, kPointerDown);
  if (!pressed) pressed = HandlerOf(hit, kPointerClick);
  const double now = Time::UnscaledNow();
  // Counts quick presses on the same object, each measured from the one before: presses at 10.0,
  // 10.2 and 10.6 s give 1, 2 and 1.
  const bool isRepeated = pressed && pointer.LastPressed == pressed && now - pointer.ClickTime < 0.3;
  pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
  pointer.ClickTime = now;
  pointer.LastPressed = pressed;
  pointer.Pressed = pressed;
  pointer.RawPressed = hit;
  pointer.Dragged = HandlerOf(hit, kDrag);
  // Sent before any movement and after the resets above, so a handler can clear UsesDragThreshold
  // for this press.
  if (pointer.Dragged) Send(pointer.Dragged.Get(), pointer, kInitializePotentialDrag);
}

void StandaloneInputModule::Release(PointerData& pointer) {
  if (!std::exchange(pointer.IsDown, false)) return;  // pressed elsewhere, or released already when the focus went
  SceneObject* hit = pointer.Hit.Object.Get();
  Send(pointer.Pressed.Get(), pointer, kPointerUp);
  SceneObject* clicked = HandlerOf(hit, kPointerClick);
  // When two fingers hold one button, lifting the first does not click. Its Pressed is then
  // cleared, so lifting the second finds no other holder and clicks.
  const bool isHeld = clicked && std::ranges::any_of(_pointers, [&](const auto& other) {  // by another finger
                        return other.get() != &pointer && other->Button == pointer.Button && other->Pressed == clicked;
                      });
  if (pointer.Pressed && pointer.Pressed == clicked && pointer.CanClick && !isHeld) {
    Send(clicked, pointer, kPointerClick);
  } else if (pointer.Dragged && pointer.IsDragging) {
    SendUp(hit, pointer, kDrop);
  }
  pointer.Pressed = nullptr;
  pointer.RawPressed = nullptr;
  // The order is up, click or drop, then end of drag. The drag state is cleared last, so that the
  // handlers of drop and end can still read it.
  if (pointer.Dragged && pointer.IsDragging) Send(HandlerOf(pointer.Dragged.Get(), kDrag), pointer, kEndDrag);
  pointer.IsDragging = false;
  pointer.Dragged = nullptr;
}

void StandaloneInputModule::Move(PointerData& pointer) {
  HandleEnterAndExit(pointer, pointer.Hit.Object.Get());
}

bool StandaloneInputModule::ShouldStartDrag(const PointerData& pointer) const {
  // At the default of 10, a move from (100, 100) to (106, 108) has length 10 and just starts a
  // drag.
  const auto threshold = static_cast<float>(_system ? _system->DragThreshold() : 0);
  return !pointer.UsesDragThreshold || (pointer.Position - pointer.PressPosition).Length() >= threshold;
}

void StandaloneInputModule::Drag(PointerData& pointer) {
  if (!pointer.Dragged || pointer.Delta == Vec2()) return;
  // A list takes over from a row that it has recycled. What nothing takes over waits for its object to come back.
  if (SceneObject* handler = HandlerOf(pointer.Dragged.Get(), kDrag)) pointer.Dragged = handler;
  // The frame that begins a drag also sends its first drag event below.
  if (!pointer.IsDragging && ShouldStartDrag(pointer)) {
    Send(pointer.Dragged.Get(), pointer, kBeginDrag);
    pointer.IsDragging = true;
  }
  if (!pointer.IsDragging) return;
  // Clearing Pressed is what keeps Release from clicking later. An object that handles both press
  // and drag keeps its press.
  if (pointer.Pressed && pointer.Pressed != pointer.Dragged) {  // cancel the press, as for a button in a scrolled list
    Send(pointer.Pressed.Get(), pointer, kPointerUp);
    pointer.Pressed = nullptr;
    pointer.RawPressed = nullptr;
  }
  Send(pointer.Dragged.Get(), pointer, kDrag);
}

void StandaloneInputModule::HandleEnterAndExit(PointerData& pointer, SceneObject* entered) {
  // Both can be null while Hovered still lists objects that need their exit, hence the second
  // condition.
  if (pointer.Entered == entered && (entered || pointer.Hovered.empty())) return;
  const EventExecutor executor;  // bypasses Send, so a derived module cannot intercept these
  const auto isAboveEntered = [&](const SceneObject* object) {
    return entered && object && entered->Transform().IsBelow(object->Transform());
  };
  // Hovered runs from the innermost object outwards. Going from a button to a label in the same
  // panel, [button, panel, canvas] loses the button; panel and canvas lie above the label, so they
  // stay and get no event.
  while (!pointer.Hovered.empty() && !isAboveEntered(pointer.Hovered.front().Get())) {
    const Ref<SceneObject> left = pointer.Hovered.front();
    pointer.Hovered.erase(pointer.Hovered.begin());
    executor.Execute(left.Get(), pointer, kPointerExit);
  }
  pointer.Entered = entered;
  const std::size_t known = pointer.Hovered.size();
  // Climbs from the new object and inserts each one ahead of the known ancestors, stopping at the
  // first of these. In the example, known is 2, the list becomes [label, panel, canvas], and the
  // last loop sends enter to the label alone.
  for (const Engine::Transform* at = entered ? &entered->Transform() : nullptr; at; at = at->Parent()) {
    if (known && pointer.Hovered[pointer.Hovered.size() - known] == &at->Host()) break;
    pointer.Hovered.insert(pointer.Hovered.end() - static_cast<std::ptrdiff_t>(known), &at->Host());
  }
  for (std::size_t at = 0; at + known < pointer.Hovered.size(); ++at) {
    executor.Execute(pointer.Hovered[at].Get(), pointer, kPointerEnter);
  }
}

void StandaloneInputModule::DeselectIfChanged(SceneObject* pressed, EventData& event) {
  // Compares the select handler, not the hit itself, so pressing a label inside the selected
  // button keeps the selection.
  if (_system && HandlerOf(pressed, kSelect) != _system->Selected()) _system->SetSelected(nullptr, event);
}

void StandaloneInputModule::ReleasePointers(bool onlyMouse) {
  const auto isKept = [&](const auto& pointer) { return onlyMouse && pointer->Id >= 0; };
  // Fingers to be kept move to the front. The others leave _pointers before any event is sent, so
  // handlers that call back no longer find them there.
  const auto first = std::stable_partition(_pointers.begin(), _pointers.end(), isKept);
  const std::vector released(first, _pointers.end());
  _pointers.erase(first, _pointers.end());
  for (const auto& pointer : released) {
    // Without a hit, Release finds no object to click or to drop on.
    pointer->Hit = {};
    Release(*pointer);
    HandleEnterAndExit(*pointer, nullptr);
  }
}

void StandaloneInputModule::ClearSelection() {
  if (_isProcessing) {
    _isCleared = true;
    return;
  }
  ReleasePointers();
  if (_system) _system->SetSelected(nullptr);
}

// ---------------------------------------------------------------- keys

bool StandaloneInputModule::SendUpdateToSelected() {
  EventData event;
  if (SceneObject* selected = _system->Selected()) Send(selected, event, kUpdateSelected);
  return event.IsUsed;
}

bool StandaloneInputModule::SendMoveToSelected() {
  const Vec2 move{Input::Get().Axis("Horizontal"), Input::Get().Axis("Vertical")};
  if (move == Vec2()) {
    _movesInARow = 0;
    return false;
  }
  // A direction counts as the same while it is less than 90 degrees from the last. With the
  // defaults, a held key moves at 0, 0.5, 0.6 and 0.7 s; a turn from right to up has a dot product
  // of 0 and moves at once.
  const bool isSame = _movesInARow > 0 && Dot(move, _lastMove) > 0;
  const double wait = !isSame             ? 0
                      : _movesInARow == 1 ? static_cast<double>(_repeatDelay)
                                          : 1 / static_cast<double>(_actionsPerSecond);
  if (Time::UnscaledNow() < _lastMoveTime + wait) return false;
  AxisData event;
  event.Move = move;
  Send(_system->Selected(), event, kMove);
  _movesInARow = isSame ? _movesInARow + 1 : 1;
  _lastMoveTime = Time::UnscaledNow();
  _lastMove = move;
  return event.IsUsed;
}

void StandaloneInputModule::SendSubmitToSelected() {
  SceneObject* selected = _system ? _system->Selected() : nullptr;
  if (!selected) return;
  // Submit and Cancel share this event, so when both are pressed, the cancel handler sees what the
  // submit handler set on it.
  EventData event;
  if (Input::Get().ActionPressed("Submit")) Send(selected, event, kSubmit);
  if (Input::Get().ActionPressed("Cancel")) Send(selected, event, kCancel);
}

}  // namespace Engine
