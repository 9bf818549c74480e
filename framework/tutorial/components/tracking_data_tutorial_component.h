/*
 * A step action that only carries data. It completes as it starts, and an observer of the steps
 * can read from it, through a separate interface, whether to drop the additional source or which
 * one to use.
 */
#pragma once

#include "framework/tutorial/components/base_tutorial_component.h"

namespace Veltrane {

// Declaring it is enough, as only shared pointers to it are named here.
class IAdditionalTrackingDataSource;

/// A step with such an action switches the source of an EventTrackerTutorialObserver.
class ITrackingDataTutorialComponent {
 public:
  virtual ~ITrackingDataTutorialComponent() = default;
  /// Back to the observer's own source.
  virtual bool ClearAdditionalTrackingData() const = 0;
  // Null when none is configured. The caller shares ownership, so the source may outlive the
  // component.
  virtual std::shared_ptr<IAdditionalTrackingDataSource> AdditionalTrackingDataSource() const = 0;
};

class TrackingDataTutorialComponent final : public BaseTutorialComponent, public ITrackingDataTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<TrackingDataTutorialComponent>& type);
  // Completes at once, so the step never waits. The data stays readable, since Reset clears only
  // the flag.
  void Start() override { Complete(); }
  bool ClearAdditionalTrackingData() const override { return _clearAdditionalTrackingData; }
  std::shared_ptr<IAdditionalTrackingDataSource> AdditionalTrackingDataSource() const override {
    return _additionalTrackingDataSource;
  }

 private:
  bool _clearAdditionalTrackingData = false;
  std::shared_ptr<IAdditionalTrackingDataSource> _additionalTrackingDataSource;
};

}  // namespace Veltrane
