/*
 * Defines what is told about ads and to whom. The steps of an ad go to IAdsTracker, mostly as a
 * pair of provider data and placement, and earnings go there as a separate record.
 * IAdsTrackerService is itself a tracker, so code that reports can use it like a single one while
 * it serves many.
 */
#pragma once

#include <string>

#include "engine/object/ordered_map.h"
#include "framework/marketing/ads/ad_placement.h"

namespace Veltrane {

// Tells which ad type of which network a tracked step belongs to.
struct AdProviderData {
  std::string AdType;      // "rewardedvideo"
  std::string ProviderId;  // the network
};

/// What one impression earned, as the network reports it.
struct AdImpressionData {
  std::string Platform, Source, UnitName, InstanceName, InstanceId;
  // Stays 0 when the network reports no amount, so 0 does not prove that the impression was free.
  double Revenue = 0;
  std::string Currency, Precision, Placement, UserSegment;
  double UserLifetimeRevenue = 0;

  /// A line for each field.
  std::string ToString() const;
};

/// Receives every step of every ad.
class IAdsTracker {
 public:
  using Parameters = Engine::OrderedMap<std::string, std::string>;

  virtual ~IAdsTracker() = default;

  virtual void TrackRequest(const AdProviderData& providerData, const AdPlacement& placement) = 0;
  // On success BaseAdTypeProvider passes an empty error, so the flag decides and not the text.
  virtual void TrackRequestResult(const AdProviderData& providerData, const AdPlacement& placement, bool success,
                                  const std::string& error) = 0;
  virtual void TrackImpression(const AdProviderData& providerData, const AdPlacement& placement) = 0;
  virtual void TrackImpressionError(const AdProviderData& providerData, const AdPlacement& placement,
                                    const std::string& errorMsg) = 0;
  virtual void TrackClosed(const AdProviderData& providerData, const AdPlacement& placement) = 0;
  virtual void TrackRewarded(const AdProviderData& providerData, const AdPlacement& placement,
                             const Parameters& parameters) = 0;
  virtual void TrackRewardError(const AdProviderData& providerData, const AdPlacement& placement,
                                const std::string& errorMsg) = 0;
  // Takes no provider data or placement object; the record names its source and placement as
  // texts.
  virtual void TrackRevenue(const AdImpressionData& impressionData) = 0;
  virtual void TrackProviderEvent(const AdProviderData& providerData, const std::string& eventName,
                                  const AdPlacement& placement, const Parameters& parameters) = 0;
};

// The virtual base keeps a single IAdsTracker in a class that also reaches it by another path.
class IAdsTrackerService : public virtual IAdsTracker {
 public:
  virtual void AddTracker(IAdsTracker* tracker) = 0;
  virtual void RemoveTracker(IAdsTracker* tracker) = 0;
};

/// What the game adds to ad events.
class IAdsTrackingData {
 public:
  virtual ~IAdsTrackingData() = default;
  virtual int PlayerLevel() const = 0;
};

}  // namespace Veltrane
