/*
 * Lets many trackers be addressed as one. Each tracking method passes its arguments unchanged to
 * Forward, which calls the same method on every registered tracker. With no tracker registered, a
 * call has no effect.
 */
#pragma once

#include <vector>

#include "framework/marketing/ads/tracking/add_listener.h"
#include "framework/marketing/ads/tracking/ads_tracker.h"

namespace Veltrane {

/// Forwards each call to all trackers, in order of registration.
class AdsTrackerService final : public Engine::Object, public IAdsTrackerService {
 public:
  // Null and repeated trackers are refused, so none gets a step twice. The service is an
  // IAdsTracker too and must not be added to itself, as Forward would then call itself without
  // end.
  void AddTracker(IAdsTracker* tracker) override { AddListenerOrLog(_trackers, tracker, "AdsTrackerService"); }
  // A tracker that is not in the list is ignored.
  void RemoveTracker(IAdsTracker* tracker) override { std::erase(_trackers, tracker); }

  void TrackRequest(const AdProviderData& data, const AdPlacement& placement) override {
    Forward(&IAdsTracker::TrackRequest, data, placement);
  }
  void TrackRequestResult(const AdProviderData& data, const AdPlacement& placement, bool success,
                          const std::string& error) override {
    Forward(&IAdsTracker::TrackRequestResult, data, placement, success, error);
  }
  void TrackImpression(const AdProviderData& data, const AdPlacement& placement) override {
    Forward(&IAdsTracker::TrackImpression, data, placement);
  }
  void TrackImpressionError(const AdProviderData& data, const AdPlacement& placement,
                            const std::string& error) override {
    Forward(&IAdsTracker::TrackImpressionError, data, placement, error);
  }
  void TrackClosed(const AdProviderData& data, const AdPlacement& placement) override {
    Forward(&IAdsTracker::TrackClosed, data, placement);
  }
  void TrackRewarded(const AdProviderData& data, const AdPlacement& placement, const Parameters& parameters) override {
    Forward(&IAdsTracker::TrackRewarded, data, placement, parameters);
  }
  void TrackRewardError(const AdProviderData& data, const AdPlacement& placement, const std::string& error) override {
    Forward(&IAdsTracker::TrackRewardError, data, placement, error);
  }
  void TrackRevenue(const AdImpressionData& impression) override { Forward(&IAdsTracker::TrackRevenue, impression); }
  void TrackProviderEvent(const AdProviderData& data, const std::string& eventName, const AdPlacement& placement,
                          const Parameters& parameters) override {
    Forward(&IAdsTracker::TrackProviderEvent, data, eventName, placement, parameters);
  }

 private:
  // The method is a pointer to a member of IAdsTracker, and calling through it still picks the
  // override of each tracker. TrackRequest, for example, becomes tracker->TrackRequest(data,
  // placement) for one after another. A tracker must not add or remove trackers during such a
  // call, because that would invalidate the running loop.
  void Forward(auto method, const auto&... arguments) const {
    for (IAdsTracker* tracker : _trackers) (tracker->*method)(arguments...);
  }

  // Not owned: a tracker has to be removed before it is destroyed, or the next call would use a
  // dangling pointer.
  std::vector<IAdsTracker*> _trackers;
};

}  // namespace Veltrane
