/*
 * Describes the step's two settings, the clear flag and the data source, to the engine by name,
 * together with the action's title and help text.
 */
#include "framework/extras/tutorial/tracking_data_tutorial_component.h"

namespace Veltrane {

void TrackingDataTutorialComponent::Describe(Engine::TypeBuilder<TrackingDataTutorialComponent>& type) {
  type.Field("clearAdditionalTrackingData", &TrackingDataTutorialComponent::_clearAdditionalTrackingData)
      .Field("additionalTrackingDataSource", &TrackingDataTutorialComponent::_additionalTrackingDataSource)
      .Mark(TutorialActionAttribute{
          {"Tracking Data Action", "Its data is applied to the event tracking tutorial observer"}});
}

}  // namespace Veltrane
