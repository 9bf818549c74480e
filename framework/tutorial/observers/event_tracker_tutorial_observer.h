#pragma once

#include <optional>

#include "engine/object/ordered_map.h"
#include "engine/object/type.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/tutorial/contracts.h"

namespace Veltrane {

/// Says which funnel step each event of a tutorial is; none leaves it untracked.
class IAdditionalTrackingDataSource {
 public:
  using Step = std::optional<FunnelOperation>;

  virtual ~IAdditionalTrackingDataSource() = default;
  virtual Step OnTriggered(ITutorial& tutorial) = 0;
  virtual Step OnCompleted(ITutorial& tutorial) = 0;
  virtual Step OnReset(ITutorial& tutorial) = 0;
  virtual Step OnStepStarted(ITutorial& tutorial, ITutorialStep& step) = 0;
  virtual Step OnStepCompleted(ITutorial& tutorial, ITutorialStep& step) = 0;
  virtual Step OnCheckpointReached(ITutorial& tutorial, const std::string& stepName) = 0;
};

/// A step with such an action switches the source of an EventTrackerTutorialObserver.
class ITrackingDataTutorialComponent {
 public:
  virtual ~ITrackingDataTutorialComponent() = default;
  /// Back to the observer's own source.
  virtual bool ClearAdditionalTrackingData() const = 0;
  virtual std::shared_ptr<IAdditionalTrackingDataSource> AdditionalTrackingDataSource() const = 0;
};

/// Fixed texts for each event: "onTriggeredStep", "onTriggeredType", "onTriggeredAdditionalData" and so on. It adds no
/// names of its own, so these texts have to identify the tutorial.
class StringAdditionalDataSource final : public Engine::Object, public IAdditionalTrackingDataSource {
 public:
  static void Describe(Engine::TypeBuilder<StringAdditionalDataSource>& type);

  Step OnTriggered(ITutorial&) override { return Build(_onTriggered); }
  Step OnCompleted(ITutorial&) override { return Build(_onCompleted); }
  Step OnReset(ITutorial&) override { return Build(_onReset); }
  Step OnStepStarted(ITutorial&, ITutorialStep&) override { return Build(_onStepStarted); }
  Step OnStepCompleted(ITutorial&, ITutorialStep&) override { return Build(_onStepCompleted); }
  Step OnCheckpointReached(ITutorial&, const std::string&) override { return Build(_onCheckpointReached); }

 private:
  struct Texts {
    std::string Step, Type = "tutorial";
    Engine::OrderedMap<std::string, std::string> AdditionalData = {};
  };
  FunnelOperation Build(const Texts& texts) const;

  bool _forceSystemEvent = false;
  Texts _onTriggered{"tutorial_triggered"}, _onCompleted{"tutorial_completed"}, _onReset{"tutorial_reset"};
  Texts _onStepStarted{"step_started"}, _onStepCompleted{"step_completed"}, _onCheckpointReached{"checkpoint_reached"};
};

/// Reports a tutorial's progress as steps of a funnel.
class EventTrackerTutorialObserver final : public Engine::Object, public ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<EventTrackerTutorialObserver>& type);

  std::shared_ptr<IAdditionalTrackingDataSource> AdditionalDataSource = std::make_shared<StringAdditionalDataSource>();
  /// The one that a step has switched to, else the one above.
  IAdditionalTrackingDataSource* CurrentAdditionalDataSource() const;
  void SetCurrentAdditionalDataSource(std::shared_ptr<IAdditionalTrackingDataSource> source);
  /// That of the services, unless another is set.
  IEventTracker* EventTracker();
  void SetEventTracker(IEventTracker* tracker) { _eventTracker = tracker; }

  void OnTriggered(ITutorial& tutorial) override;
  void OnCompleted(ITutorial& tutorial) override;
  void OnReset(ITutorial& tutorial) override;
  void OnStepStarted(ITutorial& tutorial, ITutorialStep& step) override;
  void OnStepCompleted(ITutorial& tutorial, ITutorialStep& step) override;
  void OnCheckpointReached(ITutorial& tutorial, const std::string& checkpoint) override;

 private:
  template <class Event, class... Args>
  void Track(Event event, Args&... args);

  std::shared_ptr<IAdditionalTrackingDataSource> _currentAdditionalDataSource;
  Engine::Ref<IEventTracker> _eventTracker;
};

}  // namespace Veltrane
