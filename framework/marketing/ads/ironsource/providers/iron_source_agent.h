#pragma once

#include <string>

#include "engine/object/event.h"
#include "engine/object/object.h"
#include "framework/data/attr/attr.h"
#include "framework/marketing/kit/vendor_kit.h"

namespace Veltrane {

/// The mediation kit. Its reports arrive on a thread of the phone, and are raised here on the main thread. They do not
/// say which placement they concern. A report "X" comes through the listener's method "onX"; records are JSON texts.
class IronSourceAgent final : public Engine::Object, public VendorKit {
 public:
  static constexpr const char* ClassName = "com.ironsource.Agent";
  static constexpr const char* ListenerInterface = "com.ironsource.EventListener";

  // The kit's names of the ad units
  static constexpr const char* REWARDED_VIDEO = "rewardedvideo";
  static constexpr const char* INTERSTITIAL = "interstitial";
  static constexpr const char* OFFERWALL = "offerwall";
  static constexpr const char* BANNER = "banner";

  using ErrorEvent = Engine::Event<const std::string&>;
  using RecordEvent = Engine::Event<const Attr&>;

  IronSourceAgent() : VendorKit(ClassName) {}

  /// Hands the kit the listener behind the events below.
  void Listen();

  Engine::Event<bool> RewardedVideoAvailabilityChanged, OfferwallAvailable;
  Engine::Event<> RewardedVideoOpened, RewardedVideoClosed;
  Engine::Event<> InterstitialReady, InterstitialOpened, InterstitialClosed;
  Engine::Event<> OfferwallOpened, OfferwallClosed, BannerLoaded;
  ErrorEvent RewardedVideoShowFailed, InterstitialLoadFailed, InterstitialShowFailed;
  ErrorEvent OfferwallShowFailed, OfferwallCreditsFailed, BannerLoadFailed;
  RecordEvent RewardedVideoRewarded;  // "placementName", "rewardName", "rewardAmount"
  RecordEvent OfferwallCredited;      // "credits"
  RecordEvent ImpressionData;
};

}  // namespace Veltrane
