/*
 * Runs several tutorial components as if they were one. A sequence starts a child when the one
 * before it has completed, the lists start all children together, and the last component runs a
 * whole inline tutorial. Updates go only to children that take them, through raw pointers gathered
 * at the start and dropped at the reset, so Components must not change in between.
 */
#include "framework/tutorial/components/composite_tutorial_components.h"

namespace Veltrane {

void CompositeTutorialComponent::Describe(Engine::TypeBuilder<CompositeTutorialComponent>& type) {
  type.Field("components", &CompositeTutorialComponent::Components);
}

void CompositeTutorialComponent::Load(ITutorial& tutorial, ITutorialManager* manager) {
  for (const auto& child : Components) TutorialComponents::Load(child.get(), tutorial, manager);
}

void CompositeTutorialComponent::Dispose() {
  for (const auto& child : Components) TutorialComponents::Dispose(child.get());
}

void SequenceTutorialComponent::Describe(Engine::TypeBuilder<SequenceTutorialComponent>& type) {
  type.Base<CompositeTutorialComponent>()
      .Mark(TutorialTriggerAttribute{{"Sequence Trigger", "Triggers when all steps in the sequence have completed"}})
      .Mark(TutorialActionAttribute{{"Sequence Action", "Performs the sequence of actions"}});
}

ITutorialComponent* SequenceTutorialComponent::Current() const {
  // Null before the start, at index -1, and after the end: with three components, index 3 means
  // completed. An empty sequence is completed as soon as it starts at 0.
  return _currentIndex < 0 || Completed() ? nullptr : Components[static_cast<std::size_t>(_currentIndex)].get();
}

// The index may equal the number of components. That marks the end: there is no child, and
// Updateable is asked with null.
void SequenceTutorialComponent::StartAt(int index) {
  _currentIndex = index;
  ITutorialComponent* child = Current();
  _updateable = TutorialComponents::Updateable(child);  // first: the start may reset the sequence
  if (child) child->Start();
}

void SequenceTutorialComponent::Update(float elapsed) {
  ITutorialComponent* child = Current();
  if (_updateable) _updateable->Update(elapsed);
  if (!child || child != Current() || !child->Completed()) return;  // its update may have reset the sequence
  // Leaves the finished child clean for the next run of the sequence, as Reset only reaches the
  // current one.
  child->Reset();
  // The next child starts now but gets its first update in the next frame, so three children that
  // complete at once take three updates.
  StartAt(_currentIndex + 1);
}

void SequenceTutorialComponent::Reset() {
  // Taken before the index is cleared, as Current() gives null afterwards. The child is reset
  // last, so a call back into the sequence finds it already reset.
  ITutorialComponent* child = Current();
  _currentIndex = -1;
  _updateable = nullptr;
  if (child) child->Reset();
}

void BaseListTutorialComponent::Start() {
  // A second start without a reset would otherwise list each child twice and update it twice a
  // frame.
  _updateables.clear();
  for (const auto& child : Components) {
    if (child) child->Start();
    if (auto* updateable = TutorialComponents::Updateable(child.get())) _updateables.push_back(updateable);
  }
}

void BaseListTutorialComponent::Update(float elapsed) {
  // Goes by index and reads the size each time, because an update may reset or restart this list.
  // That changes the vector and would break the iterators of a range-for; after a clear the loop
  // simply ends.
  for (std::size_t index = 0; index < _updateables.size(); ++index) _updateables[index]->Update(elapsed);
}

void BaseListTutorialComponent::Reset() {
  _updateables.clear();
  for (const auto& child : Components) {
    if (child) child->Reset();
  }
}

bool BaseListTutorialComponent::IsAnyCompleted() const {
  // Null entries are skipped, and without children the result is false.
  return std::ranges::any_of(Components, [](const auto& child) { return child && child->Completed(); });
}

void AllTutorialComponent::Describe(Engine::TypeBuilder<AllTutorialComponent>& type) {
  type.Base<BaseListTutorialComponent>()
      .Mark(TutorialTriggerAttribute{{"All Trigger", "Triggers when all internal triggers have completed"}})
      .Mark(TutorialActionAttribute{{"All Action", "Completes all internal components have completed"}});
}

bool AllTutorialComponent::Completed() const {
  // A null entry counts as completed, so it cannot hold up the rest, and an empty list is
  // completed at once. The children must all be completed at the time of asking.
  return std::ranges::all_of(Components, [](const auto& child) { return !child || child->Completed(); });
}

void AnyTutorialComponent::Describe(Engine::TypeBuilder<AnyTutorialComponent>& type) {
  type.Base<BaseListTutorialComponent>()
      .Mark(TutorialTriggerAttribute{
          {"Any Trigger", "Triggers when one or more of the internal triggers have completed"}})
      .Mark(TutorialActionAttribute{
          {"Any Action", "Completes when one or more of the internal components have completed"}});
}

void ListTutorialComponent::Describe(Engine::TypeBuilder<ListTutorialComponent>& type) {
  type.Base<BaseListTutorialComponent>().Mark(TutorialActionAttribute{{"List tutorial Action", ""}});
}

void RunTutorialTutorialComponent::Describe(Engine::TypeBuilder<RunTutorialTutorialComponent>& type) {
  type.Field("tutorial", &RunTutorialTutorialComponent::_config)
      .Field("waitForCompletion", &RunTutorialTutorialComponent::_waitForCompletion)
      .Mark(TutorialActionAttribute{{"Run Tutorial Action", "Runs the specified tutorial"}});
}

void RunTutorialTutorialComponent::Start() {
  // Built on the first start and reused by later ones. Without a configuration it stays null, and
  // Completed() is then true, so the tutorial around it goes on.
  if (!_tutorial && _config) _tutorial = std::make_shared<Tutorial>(*_config, false);
  if (_tutorial) _tutorial->Start();
}

void RunTutorialTutorialComponent::Update(float elapsed) {
  if (_tutorial && !_tutorial->Completed()) _tutorial->Update(elapsed);  // or a repeatable one would start over
}

void RunTutorialTutorialComponent::Reset() {
  if (_tutorial) _tutorial->Reset();
}

// The member is emptied first, so a second call does nothing, while the local pointer keeps the
// tutorial alive until its own Dispose returns. A later start builds a new one.
void RunTutorialTutorialComponent::Dispose() {
  if (const auto tutorial = std::exchange(_tutorial, nullptr)) tutorial->Dispose();
}

}  // namespace Veltrane
