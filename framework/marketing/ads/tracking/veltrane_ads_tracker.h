/*
 * Gives each step of an ad's life its own method and reduces all of them to one call,
 * TrackProviderEvent, with a fixed event name and the attributes of that step. Revenue takes a
 * separate path, as it is described by an impression record rather than by provider and placement.
 * Callers may use TrackProviderEvent directly for a step that has no method here.
 */
#pragma once

#include <memory>

#include "framework/marketing/ads/tracking/ads_tracker.h"

namespace Veltrane {

// Declaring these is enough here, since the header only uses them behind pointers.
class IEvent;
class IEventTracker;

/// Sends the steps of ads to the backend, as "ads_<type>.<step>" and "ads.realtime_revenue".
class VeltraneAdsTracker final : public Engine::Object, public IAdsTracker {
 public:
  // These names form the part after the dot, so "request" with an AdType of "banner" becomes
  // "ads_banner.request".
  static constexpr const char* RequestEventName = "request";
  static constexpr const char* RequestResultEventName = "request_result";
  static constexpr const char* ImpressEventName = "impress";
  static constexpr const char* ImpressionErrorEventName = "impression_error";
  static constexpr const char* ClosedEventName = "closed";
  static constexpr const char* RewardedEventName = "rewarded";

  static void Describe(Engine::TypeBuilder<VeltraneAdsTracker>& type);

  void TrackRequest(const AdProviderData& data, const AdPlacement& placement) override {
    TrackProviderEvent(data, RequestEventName, placement, {});
  }
  void TrackRequestResult(const AdProviderData& data, const AdPlacement& placement, bool success,
                          const std::string& error) override {
    // The error text is sent on success too, so readers of the event must go by "result" and not
    // by the presence of "error_message".
    TrackProviderEvent(data, RequestResultEventName, placement,
                       {{"result", success ? "ok" : "error"}, {"error_message", error}});
  }
  void TrackImpression(const AdProviderData& data, const AdPlacement& placement) override {
    TrackProviderEvent(data, ImpressEventName, placement, {});
  }
  void TrackImpressionError(const AdProviderData& data, const AdPlacement& placement,
                            const std::string& error) override {
    TrackProviderEvent(data, ImpressionErrorEventName, placement, {{"error_message", error}});
  }
  void TrackClosed(const AdProviderData& data, const AdPlacement& placement) override {
    TrackProviderEvent(data, ClosedEventName, placement, {});
  }
  void TrackRewarded(const AdProviderData& data, const AdPlacement& placement, const Parameters& parameters) override {
    TrackProviderEvent(data, RewardedEventName, placement, parameters);
  }
  void TrackRewardError(const AdProviderData& data, const AdPlacement& placement, const std::string& error) override {
    // Shares its event name with TrackRewarded. The "result" of "error" is what marks the failure,
    // whereas TrackRewarded adds no result of its own.
    TrackProviderEvent(data, RewardedEventName, placement, {{"result", "error"}, {"error_message", error}});
  }
  void TrackRevenue(const AdImpressionData& impression) override;
  void TrackProviderEvent(const AdProviderData& data, const std::string& eventName, const AdPlacement& placement,
                          const Parameters& parameters) override;

  // The events alone, unsent. Null without an event tracker.
  std::shared_ptr<IEvent> CreateTrackProviderEvent(const AdProviderData& data, const std::string& eventName,
                                                   const AdPlacement& placement, const Parameters& parameters) const;
  std::shared_ptr<IEvent> CreateRevenueEvent(const AdImpressionData& impression) const;

 private:
  // May stay null, which turns every Track method into a no-op.
  IEventTracker* _eventTracker = nullptr;
  IAdsTrackingData* _trackingData = nullptr;
};

}  // namespace Veltrane
