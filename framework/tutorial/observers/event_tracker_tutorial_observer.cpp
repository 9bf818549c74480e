/*
 * Turns tutorial events into funnel operations for the event tracker. Each handler hands Track a
 * pointer to the matching method of the data source; Track calls it on the current source and
 * sends the result, if there is one. The current source is the observer's own until the action of
 * a started step switches it, and completion switches it back.
 */
#include "framework/tutorial/observers/event_tracker_tutorial_observer.h"

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void StringAdditionalDataSource::Describe(Engine::TypeBuilder<StringAdditionalDataSource>& type) {
  using Self = StringAdditionalDataSource;
  // The prefixes below become part of the field names: "onStepStarted" and "Type" give
  // "onStepStartedType". Changing a prefix therefore changes the names that the data has to use.
  const auto describe = [&](const std::string& event, Texts Self::*texts) {
    type.Field(event + "Step", texts, &Texts::Step)
        .Field(event + "Type", texts, &Texts::Type)
        .Field(event + "AdditionalData", texts, &Texts::AdditionalData);
  };
  type.Field("forceSystemEvent", &Self::_forceSystemEvent);
  describe("onTriggered", &Self::_onTriggered);
  describe("onCompleted", &Self::_onCompleted);
  describe("onReset", &Self::_onReset);
  describe("onStepStarted", &Self::_onStepStarted);
  describe("onStepCompleted", &Self::_onStepCompleted);
  describe("onCheckpointReached", &Self::_onCheckpointReached);
}

// Returns an operation even if the texts are empty, so with this source no event goes untracked.
FunnelOperation StringAdditionalDataSource::Build(const Texts& texts) const {
  FunnelOperation operation;
  operation.Step = texts.Step;
  operation.Type = texts.Type;
  operation.System = _forceSystemEvent;
  for (const auto& [key, value] : texts.AdditionalData) operation.AdditionalData.Set(key, value);
  return operation;
}

void EventTrackerTutorialObserver::Describe(Engine::TypeBuilder<EventTrackerTutorialObserver>& type) {
  type.Field("additionalDataSource", &EventTrackerTutorialObserver::AdditionalDataSource);
}

IAdditionalTrackingDataSource* EventTrackerTutorialObserver::CurrentAdditionalDataSource() const {
  // The pointer is borrowed from one of the two members; do not keep it beyond a change of source.
  return (_currentAdditionalDataSource ? _currentAdditionalDataSource : AdditionalDataSource).get();
}

void EventTrackerTutorialObserver::SetCurrentAdditionalDataSource(
    std::shared_ptr<IAdditionalTrackingDataSource> source) {
  _currentAdditionalDataSource = std::move(source);
}

IEventTracker* EventTrackerTutorialObserver::EventTracker() {
  // Tried again at each call while the reference is empty, so an observer made before the services
  // exist can still find its tracker later.
  if (!_eventTracker && Services::Instance()) _eventTracker = Services::Get().Resolve<IEventTracker>();
  return _eventTracker.Get();
}

template <class Event, class... Args>
void EventTrackerTutorialObserver::Track(Event event, Args&... args) {
  // This call has to come first: it fills _eventTracker, which the sending line uses directly. A
  // missing tracker is logged, a missing source is passed over silently.
  if (!EventTracker()) {
    LogW("EventTrackerTutorialObserver does not have an EventTracker");
  } else if (IAdditionalTrackingDataSource* source = CurrentAdditionalDataSource()) {
    if (const auto operation = (source->*event)(args...)) _eventTracker->TrackFunnel(*operation);
  }
}

void EventTrackerTutorialObserver::OnTriggered(ITutorial& tutorial) {
  Track(&IAdditionalTrackingDataSource::OnTriggered, tutorial);
}

void EventTrackerTutorialObserver::OnCompleted(ITutorial& tutorial) {
  Track(&IAdditionalTrackingDataSource::OnCompleted, tutorial);
  // Only after tracking, so that the completion is still described by the source the steps had
  // chosen.
  SetCurrentAdditionalDataSource(nullptr);
}

void EventTrackerTutorialObserver::OnReset(ITutorial& tutorial) {
  Track(&IAdditionalTrackingDataSource::OnReset, tutorial);
}

void EventTrackerTutorialObserver::OnStepStarted(ITutorial& tutorial, ITutorialStep& step) {
  // Switches before tracking, so that the start of this step already uses the new source. Other
  // actions leave the source alone: if the second of five steps switches it, the remaining three
  // keep it unless one switches again. A null source has the same effect as clearing.
  if (const auto* data = dynamic_cast<ITrackingDataTutorialComponent*>(step.Action())) {
    SetCurrentAdditionalDataSource(data->ClearAdditionalTrackingData() ? nullptr
                                                                       : data->AdditionalTrackingDataSource());
  }
  Track(&IAdditionalTrackingDataSource::OnStepStarted, tutorial, step);
}

void EventTrackerTutorialObserver::OnStepCompleted(ITutorial& tutorial, ITutorialStep& step) {
  Track(&IAdditionalTrackingDataSource::OnStepCompleted, tutorial, step);
}

void EventTrackerTutorialObserver::OnCheckpointReached(ITutorial& tutorial, const std::string& checkpoint) {
  Track(&IAdditionalTrackingDataSource::OnCheckpointReached, tutorial, checkpoint);
}

}  // namespace Veltrane
