/*
 * Turns ad steps and ad revenue into backend events and sends them as urgent system events. The
 * Track methods check for the event tracker and pass on what the Create methods build, so an event
 * can also be made without being sent. Both dependencies are optional: without the event tracker
 * nothing is built or sent, and without the tracking data the event still goes out.
 */
#include "framework/marketing/ads/tracking/veltrane_ads_tracker.h"

#include "framework/backend/events/event_tracker.h"

namespace Veltrane {

void VeltraneAdsTracker::Describe(Engine::TypeBuilder<VeltraneAdsTracker>& type) {
  type.Optional(&VeltraneAdsTracker::_eventTracker).Optional(&VeltraneAdsTracker::_trackingData);
}

void VeltraneAdsTracker::TrackRevenue(const AdImpressionData& impression) {
  // Revenue is sent with force on; provider events do not pass that argument.
  if (_eventTracker) _eventTracker->TrackUrgentSystemEvent(CreateRevenueEvent(impression), /*force=*/true);
}

void VeltraneAdsTracker::TrackProviderEvent(const AdProviderData& data, const std::string& eventName,
                                            const AdPlacement& placement, const Parameters& parameters) {
  if (_eventTracker)
    _eventTracker->TrackUrgentSystemEvent(CreateTrackProviderEvent(data, eventName, placement, parameters));
}

std::shared_ptr<IEvent> VeltraneAdsTracker::CreateTrackProviderEvent(const AdProviderData& data,
                                                                     const std::string& eventName,
                                                                     const AdPlacement& placement,
                                                                     const Parameters& parameters) const {
  if (!_eventTracker) return nullptr;
  // An AdType of "video" with the event "closed" gives the section "ads_video" and the event name
  // "ads_video.closed".
  const std::string sectionName = "ads_" + data.AdType;
  // Works on a copy, because the provider and placement are added to it and the caller's
  // parameters are const.
  AttrDic section(parameters);
  section.Set("provider_id", data.ProviderId);
  section.Set("placement", placement.Tag);
  // Level 0 stands for absent tracking data, so a real level of 0 cannot be told apart from it.
  const AttrDic basic{{"level", _trackingData ? _trackingData->PlayerLevel() : 0}};
  return _eventTracker->CreateEvent(sectionName + "." + eventName,
                                    {{sectionName, section}, {"game", AttrDic{{"basic", basic}}}});
}

std::shared_ptr<IEvent> VeltraneAdsTracker::CreateRevenueEvent(const AdImpressionData& impression) const {
  if (!_eventTracker) return nullptr;
  const AttrDic section{{"ad_platform", impression.Platform},
                        {"ad_source", impression.Source},
                        {"ad_unit_name", impression.UnitName},
                        {"ad_instance_name", impression.InstanceName},
                        {"ad_instance_id", impression.InstanceId},
                        {"revenue", impression.Revenue},
                        {"currency", impression.Currency},
                        {"precision", impression.Precision},
                        {"ad_placement", impression.Placement},
                        {"user_segment", impression.UserSegment},
                        {"user_lifetime_revenue", impression.UserLifetimeRevenue}};
  return _eventTracker->CreateEvent("ads.realtime_revenue", AttrDic{{"impression", section}});
}

}  // namespace Veltrane
