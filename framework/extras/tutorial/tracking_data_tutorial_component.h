/*
 * A tutorial step that completes as soon as it starts; it exists to carry a flag and a data
 * source, which are read through ITrackingDataTutorialComponent.
 */
#pragma once

#include "framework/tutorial/components/base_tutorial_component.h"
#include "framework/tutorial/observers/event_tracker_tutorial_observer.h"

namespace Veltrane {

class TrackingDataTutorialComponent final : public BaseTutorialComponent, public ITrackingDataTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<TrackingDataTutorialComponent>& type);
  void Start() override { Complete(); }
  bool ClearAdditionalTrackingData() const override { return _clearAdditionalTrackingData; }
  std::shared_ptr<IAdditionalTrackingDataSource> AdditionalTrackingDataSource() const override {
    // The caller shares ownership; the pointer is null when no source was set.
    return _additionalTrackingDataSource;
  }

 private:
  bool _clearAdditionalTrackingData = false;
  std::shared_ptr<IAdditionalTrackingDataSource> _additionalTrackingDataSource;
};

}  // namespace Veltrane
