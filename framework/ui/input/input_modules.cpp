/*
 * Extends the engine's input module so that an event sent to its target also goes to the module's
 * own object. Send and SendUp both end in SendToOwnObject, a virtual step where
 * QVStandaloneInputModule hooks in to pass pointer events on to registered receivers. Scrolling is
 * a toggle between a scroll and its end. A separate component scales the drag threshold with the
 * screen's density.
 */
#include "framework/ui/input/input_modules.h"

#include "engine/device/device.h"

namespace Veltrane {

using Engine::EventData;
using Engine::EventKind;
using Engine::EventRole;
using Engine::SceneObject;

void EnjinCopyStandaloneInputModule::Describe(Engine::TypeBuilder<EnjinCopyStandaloneInputModule>& type) {
  type.Base<Engine::StandaloneInputModule>();
}

bool EnjinCopyStandaloneInputModule::Send(SceneObject* target, EventData& event, const EventRole& role) {
  const bool isHandled = _executor.Execute(target, event, role);
  SendToOwnObject(event, role);
  return isHandled;
}

SceneObject* EnjinCopyStandaloneInputModule::SendUp(SceneObject* from, EventData& event, const EventRole& role) {
  // Held as a Ref because the next call runs handlers that may destroy the object; a raw pointer
  // could dangle.
  const Engine::Ref handler = _executor.ExecuteHierarchy(from, event, role);
  SendToOwnObject(event, role);
  return handler.Get();
}

SceneObject* EnjinCopyStandaloneInputModule::HandlerOf(SceneObject* from, const EventRole& role) {
  return _executor.FindHandler(from, role);
}

void EnjinCopyStandaloneInputModule::SendToOwnObject(EventData& event, const EventRole& role) {
  _executor.Execute(&Host(), event, role);
}

void EnjinCopyStandaloneInputModule::ProcessScroll(Engine::PointerData& pointer) {
  // Wheel deltas of 1, 1, 1, 0 on successive calls give scroll, end, scroll, end: the end follows
  // on the next call whatever the delta is, and a zero delta is skipped just when no end is due.
  if (!_scrolling && pointer.ScrollDelta == Engine::Vec2()) return;
  _scrolling = !_scrolling;
  SendUp(pointer.Hit.Object.Get(), pointer, _scrolling ? Engine::kScroll : kEndScroll);
}

// ---------------------------------------------------------------- forced receivers

void QVStandaloneInputModule::Describe(Engine::TypeBuilder<QVStandaloneInputModule>& type) {
  type.Base<EnjinCopyStandaloneInputModule>();
}

void QVStandaloneInputModule::RegisterEventReceiver(EventKind kind, SceneObject& receiver, std::string ignoreTag) {
  std::vector<Receiver>& receivers = _registeredEvents[kind];
  // The tag isn't compared, so changing it means unregistering first.
  if (std::ranges::any_of(receivers, [&](const Receiver& known) { return known.Object == &receiver; })) {
    throw std::invalid_argument(receiver.Name + " is already registered for " + Engine::ToText(kind));
  }
  receivers.push_back({&receiver, std::move(ignoreTag)});
}

void QVStandaloneInputModule::UnRegisterEventReceiver(EventKind kind, SceneObject& receiver) {
  if (const auto found = _registeredEvents.find(kind); found != _registeredEvents.end()) {
    // Entries whose object is gone are swept out too. The list itself stays, perhaps empty, so the
    // kind still yields a non-null result.
    std::erase_if(found->second, [&](const Receiver& known) { return !known.Object || known.Object == &receiver; });
  }
}

auto QVStandaloneInputModule::GetRegisteredEventHandler(EventKind kind) const -> const std::vector<Receiver>* {
  const auto found = _registeredEvents.find(kind);
  return found == _registeredEvents.end() ? nullptr : &found->second;
}

bool QVStandaloneInputModule::ValidateEventHandler(const SceneObject& sender, const std::string& tag) {
  return tag.empty() || sender.Tag != tag;
}

void QVStandaloneInputModule::SendToOwnObject(EventData& event, const EventRole& role) {
  EnjinCopyStandaloneInputModule::SendToOwnObject(event, role);
  if (_registeredEvents.empty() || (role == Engine::kScroll && !_hasFocus)) return;
  using enum EventKind;
  // A kind has to be in this list to be forced from here. The cast throws std::bad_cast for an
  // event that isn't PointerData, so it waits until the role matches.
  for (const EventKind kind : {BeginDrag, Drag, EndDrag, Scroll, PointerExit, PointerDown, PointerUp, PointerClick}) {
    if (RoleOf(kind) == role) ExecuteForcedPointerEvents(dynamic_cast<Engine::PointerData&>(event), kind);
  }
}

void QVStandaloneInputModule::ExecuteForcedPointerEvents(Engine::PointerData& event, EventKind kind) {
  const std::vector<Receiver>* receivers = GetRegisteredEventHandler(kind);
  if (!receivers) return;
  const Engine::Ref<SceneObject> sender = event.Hit.Object;
  for (const Receiver& receiver : std::vector(*receivers)) {  // a receiver may unregister itself
    // The sender is checked on each pass, as an earlier receiver may have destroyed it; with
    // nothing under the pointer no receiver is served.
    if (!sender || !ValidateEventHandler(*sender, receiver.IgnoreTag)) continue;
    if (auto* system = Engine::EventSystem::Current()) system->SetSelected(receiver.Object.Get(), event);
    // Uses the engine's plain executor instead of _executor, so the IRestrictEventHandler check
    // isn't applied to forced events.
    Engine::EventExecutor().Execute(receiver.Object.Get(), event, RoleOf(kind));
  }
}

void PixelDragThresholdCorrector::OnStart() {
  constexpr int kBaseThreshold = 6, kBaseDpi = 210;
  if (auto* system = Host().GetComponent<Engine::EventSystem>()) {
    // Multiplies before dividing, since 6 / 210 is 0 in integers: 420 dpi gives 12, and 326 dpi
    // gives 1956 / 210 = 9.
    system->SetDragThreshold(static_cast<int>(Engine::Device::Get().ScreenDpi()) * kBaseThreshold / kBaseDpi);
  }
}

}  // namespace Veltrane
