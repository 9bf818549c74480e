/*
 * Sorts each registered component into one list per interface it has, then walks the list that
 * Phase selects as Update is called. Setup and teardown take one routine step per call, while
 * start and update run through their whole list in one call. Cancelling leaves that path:
 * CancelPhase counts the answers and hands the result back through OnCancelled. The positions left
 * in the phase lists tell Dispose which components were reached, so the lists are emptied only
 * after cleanup.
 */
#include "framework/extras/lifecycle/lifecycle_controller.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace Veltrane {

namespace {

// Above any list index, so no component counts as reached by teardown until that phase has begun.
constexpr int kBeforeTeardown = std::numeric_limits<int>::max();

template <class T>
void AddOnce(std::vector<std::shared_ptr<T>>& list, std::shared_ptr<T> item) {
  // Register passes null for each interface a component lacks, so null is skipped here. An object
  // registered twice keeps its first place in the order.
  if (item && std::ranges::find(list, item) == list.end()) list.push_back(std::move(item));
}

/// By index, and holding the item: the call may grow the list, or empty it by disposing the controller.
template <class T, class Call>
void ForEach(const std::vector<std::shared_ptr<T>>& list, const Call& call) {
  // The size is read again on each turn, so an emptied list ends the loop and an item added by the
  // call still gets its turn in this pass.
  for (std::size_t index = 0; index < list.size(); ++index) {
    const std::shared_ptr<T> item = list[index];
    call(*item, static_cast<int>(index));
  }
}

}  // namespace

// One object can have a different address through each interface it implements. Casting both sides
// to const void* gives the address of the complete object, so a cleanup component can be found in
// a list of another interface.
template <class Component>
int LifecycleController::PhaseList<Component>::IndexOf(const ICleanupComponent& component) const {
  const auto found = std::ranges::find_if(Components, [&](const auto& other) {
    return dynamic_cast<const void*>(other.get()) == dynamic_cast<const void*>(&component);
  });
  return found == Components.end() ? -1 : static_cast<int>(found - Components.begin());
}

template <class Component>
void LifecycleController::PhaseList<Component>::Restart(int position) {
  Position = position;
  Running = nullptr;
}

// Begins the routine if none is running, then moves it one step. A null routine counts as finished
// at once, but still uses up this call. If a step throws, Position and Running stay as they were.
template <class Component>
void LifecycleController::PhaseList<Component>::Step(Engine::Routine (Component::*begin)(), int direction) {
  if (Position < 0 || Position >= Count()) return;
  const std::shared_ptr<Component> component = Components[static_cast<std::size_t>(Position)];
  if (!Running) Running = ((*component).*begin)();
  Engine::Routine routine = Running;  // its own step may dispose the controller
  // An empty list here means that beginning the routine disposed the controller, so it isn't
  // stepped, and Restart drops the routine that was stored after Dispose had cleared Running.
  if (!Components.empty() && routine && routine.MoveNext()) return;
  Restart(Position + direction);
}

void LifecycleController::CancelPhase::OnCancelled(bool successful) {
  ++TotalCount;
  SuccessCount += successful;
  CheckFinished();
}

void LifecycleController::CancelPhase::CheckFinished() {
  // With no cancel components this is 0 < 0, so the phase finishes at once and counts as
  // successful. With three that answer true, false and true, the third answer gives 2 successes of
  // 3, which is a failed cancel.
  if (TotalCount < List.Count()) return;
  const auto kept = Controller->weak_from_this().lock();  // here and below: its owner may let go of it when told
  const bool successful = SuccessCount == TotalCount;
  ForEach(Listeners, [&](ICancelListener& listener, int) { listener.OnCancelled(successful); });
  Controller->OnCancelled(successful);
}

LifecycleController::LifecycleController(IUpdateScheduler* scheduler) : _scheduler(scheduler) {
  _cancelPhase.Controller = this;
  _teardownPhase.Position = kBeforeTeardown;
}

void LifecycleController::Register(const std::shared_ptr<Engine::Object>& component) {
  RegisterSetupComponent(std::dynamic_pointer_cast<ISetupComponent>(component));
  RegisterStartComponent(std::dynamic_pointer_cast<IStartComponent>(component));
  RegisterUpdateComponent(std::dynamic_pointer_cast<IUpdateComponent>(component));
  RegisterTeardownComponent(std::dynamic_pointer_cast<ITeardownComponent>(component));
  RegisterCleanupComponent(std::dynamic_pointer_cast<ICleanupComponent>(component));
  RegisterCancelComponent(std::dynamic_pointer_cast<ICancelComponent>(component));
  RegisterCancelListener(std::dynamic_pointer_cast<ICancelListener>(component));
  RegisterErrorDispatcher(std::dynamic_pointer_cast<IErrorDispatcher>(component));
  RegisterErrorHandler(std::dynamic_pointer_cast<IErrorHandler>(component));
}

void LifecycleController::RegisterSetupComponent(std::shared_ptr<ISetupComponent> component) {
  AddOnce(_setupPhase.Components, std::move(component));
}
void LifecycleController::RegisterStartComponent(std::shared_ptr<IStartComponent> component) {
  AddOnce(_startPhase.Components, std::move(component));
}
void LifecycleController::RegisterUpdateComponent(std::shared_ptr<IUpdateComponent> component) {
  AddOnce(_updatePhase.Components, std::move(component));
}
void LifecycleController::RegisterTeardownComponent(std::shared_ptr<ITeardownComponent> component) {
  AddOnce(_teardownPhase.Components, std::move(component));
}
void LifecycleController::RegisterCleanupComponent(std::shared_ptr<ICleanupComponent> component) {
  AddOnce(_cleanupComponents, std::move(component));
}
void LifecycleController::RegisterCancelComponent(std::shared_ptr<ICancelComponent> component) {
  AddOnce(_cancelPhase.List.Components, std::move(component));
}
void LifecycleController::RegisterCancelListener(std::shared_ptr<ICancelListener> component) {
  AddOnce(_cancelPhase.Listeners, std::move(component));
}
void LifecycleController::RegisterErrorDispatcher(std::shared_ptr<IErrorDispatcher> component) {
  // Must come before AddOnce, which is given the pointer by move and leaves it null here.
  if (component) component->Handler = this;
  AddOnce(_errorDispatchers, std::move(component));
}
void LifecycleController::RegisterErrorHandler(std::shared_ptr<IErrorHandler> component) {
  AddOnce(_errorHandlers, std::move(component));
}

void LifecycleController::Start() {
  if (Phase != PhaseType::Stopped) throw std::logic_error("Controller can only be started while stopped");
  // Restart also drops a setup routine that a cancel left half done, so a controller started again
  // begins with the first component.
  _setupPhase.Restart(0);
  _cancelPhase.IsStarted = false;
  _updatePhase.Restart(0);
  _teardownPhase.Restart(kBeforeTeardown);
  if (_scheduler) _scheduler->Add(this, UpdateableTimeMode::GameTimeScaled);
  Phase = PhaseType::Setup;
}

void LifecycleController::Cancel() {
  if (Phase != PhaseType::Setup) throw std::logic_error("Controller can only be cancelled during the setup phase.");
  const auto kept = weak_from_this().lock();
  Phase = PhaseType::Cancel;
  if (std::exchange(_cancelPhase.IsStarted, true)) return;
  _cancelPhase.SuccessCount = _cancelPhase.TotalCount = 0;
  // Run before the components are asked, it can finish only an empty list. After the loop it would
  // report a second time when all of them had answered at once.
  _cancelPhase.CheckFinished();
  ForEach(_cancelPhase.List.Components, [&](ICancelComponent& component, int) { component.Cancel(&_cancelPhase); });
}

void LifecycleController::Teardown() {
  if (Phase != PhaseType::Update) throw std::logic_error("Controller can only be teared down during the update phase.");
  // Takes effect on the next Update. If an update component calls this, the components after it
  // still get their update in the current frame.
  Phase = PhaseType::Teardown;
}

// A component may cancel or end the controller, so the phase is checked again after each step.
void LifecycleController::Update(float dt) {
  const auto kept = weak_from_this().lock();
  switch (Phase) {
    case PhaseType::Setup:
      _setupPhase.Step(&ISetupComponent::Setup, 1);
      // Two components with null routines need two updates: Position goes from 0 to 1, then to 2,
      // and the phase changes. An empty list passes on in its first update.
      if (Phase == PhaseType::Setup && _setupPhase.Position >= _setupPhase.Count()) Phase = PhaseType::Start;
      break;
    case PhaseType::Start:
      ForEach(_startPhase.Components, [&](IStartComponent& component, int index) {
        // Set before the call, so a component that ends the controller from its own Start already
        // counts as reached.
        _startPhase.Position = index;
        component.Start();
      });
      _startPhase.Position = _startPhase.Count();
      if (Phase == PhaseType::Start) Phase = PhaseType::Update;
      break;
    case PhaseType::Update:
      ForEach(_updatePhase.Components, [&](IUpdateComponent& component, int index) {
        component.Update(dt);
        // Each frame begins again at index 0, so the maximum keeps the furthest component reached
        // in earlier frames.
        _updatePhase.Position = std::max(_updatePhase.Position, index);
      });
      break;
    case PhaseType::Teardown:
      // On the first teardown update this brings the start value down to the last index, such as 2
      // for three components. An empty list gives -1, and the controller is disposed in the same
      // call.
      _teardownPhase.Position = std::min(_teardownPhase.Position, _teardownPhase.Count() - 1);
      _teardownPhase.Step(&ITeardownComponent::Teardown, -1);
      if (_teardownPhase.Position < 0) Dispose();
      break;
    default:
      break;
  }
}

void LifecycleController::OnCancelled(bool successful) {
  // A listener told just before may have disposed the controller, and setting Phase again would
  // bring it back with empty lists.
  if (Phase == PhaseType::Cleanup) return;
  Phase = successful ? PhaseType::Stopped : PhaseType::Start;
  if (successful && DisposeAfterCancel) Dispose();
}

void LifecycleController::OnError(const Error& error) {
  const auto kept = weak_from_this().lock();
  // Handlers are told first because Dispose empties their list.
  ForEach(_errorHandlers, [&](IErrorHandler& handler, int) { handler.OnError(error); });
  Dispose();
}

bool LifecycleController::WasComponentExecuted(const ICleanupComponent& component) const {
  const auto wasReached = [&](const auto& phase) {
    const int index = phase.IndexOf(component);
    return index >= 0 && index <= phase.Position;
  };
  // Teardown runs downwards, so the test is reversed: with three components and Position 1,
  // indexes 1 and 2 were reached and 0 was not.
  const int teardownIndex = _teardownPhase.IndexOf(component);
  return wasReached(_setupPhase) || (_cancelPhase.IsStarted && _cancelPhase.List.IndexOf(component) >= 0) ||
         wasReached(_startPhase) || wasReached(_updatePhase) ||
         (teardownIndex >= 0 && teardownIndex >= _teardownPhase.Position);
}

void LifecycleController::Dispose() {
  if (Phase == PhaseType::Cleanup) return;
  const auto kept = weak_from_this().lock();
  if (_scheduler) _scheduler->Remove(this);
  // Set before the components are called, so that a Cleanup which disposes the controller again
  // returns at once.
  Phase = PhaseType::Cleanup;
  ForEach(_cleanupComponents, [&](ICleanupComponent& component, int) {
    if (!dynamic_cast<IExecutionCleanupComponent*>(&component) || WasComponentExecuted(component)) component.Cleanup();
  });
  for (const auto& dispatcher : _errorDispatchers) dispatcher->Handler = nullptr;
  _setupPhase.Running = _teardownPhase.Running = nullptr;
  _setupPhase.Components.clear();
  _startPhase.Components.clear();
  _updatePhase.Components.clear();
  _teardownPhase.Components.clear();
  _cleanupComponents.clear();
  _cancelPhase.List.Components.clear();
  _cancelPhase.Listeners.clear();
  _errorDispatchers.clear();
  _errorHandlers.clear();
}

}  // namespace Veltrane
