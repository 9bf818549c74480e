#pragma once

#include "framework/backend/consent/ad_tracking_consent.h"
#include "framework/marketing/ads/contracts.h"
#include "framework/marketing/kit/vendor_kit.h"

namespace Veltrane {

/// Tells Audience Network the player's consent. On Android it takes nothing but the CCPA decision.
class FbAudienceNetworkManager final : public Engine::Object,
                                       public IConsentListener,
                                       public IAdTrackingConsentListener {
 public:
  static constexpr const char* AndroidBridge = "com.veltrane.morvex.fbaudiencenetwork.FBAdSettingsAndroidBridge";

  void OnCCPAUpdated(bool given) override { _bridge.Call("GiveConsentCCPA", given); }
  void OnGDPRUpdated(bool) override {}
  void OnCOPPAUpdated(bool) override {}
  void OnAdTrackingUpdated(StatusType) override {}

 private:
  VendorKit _bridge{AndroidBridge};
};

}  // namespace Veltrane
