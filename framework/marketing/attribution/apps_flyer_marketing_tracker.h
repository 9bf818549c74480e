/*
 * Adapts the kit to the game's marketing tracker interface: user id and install go out as kit
 * calls, and conversion data comes back as the ConversionDataReceived event.
 */
#pragma once

#include "framework/marketing/attribution/kit/veltrane_apps_flyer.h"

namespace Veltrane {

/// Tracking the install is what starts the kit.
class AppsFlyerMarketingTracker final : public Engine::Object,
                                        public IMarketingTracker,
                                        public IAppsFlyerRawConversionListener {
 public:
  static void Describe(Engine::TypeBuilder<AppsFlyerMarketingTracker>& type) {
    type.Required(&AppsFlyerMarketingTracker::_kit);
  }

  std::string Name() const override { return VeltraneAppsFlyer::Name; }
  void SetUserID(const std::string& userID) override { _kit->Call("setCustomerUserId", userID); }
  void TrackInstall(bool) override { _kit->Call("startSDK"); }
  // Has no effect; the timeout is not passed to the kit.
  void SetAttributionTimeout(int) override {}
  void ConfigureLoginMarketing(Rpc::User_Login_Request_MarketingIds& marketingIds) override;

  // Hands on the JSON text unparsed, so whoever handles the event has to cope with malformed data.
  void OnConversionSuccess(const std::string& json) override { ConversionDataReceived.Raise(json); }
  void OnConversionFailure(const std::string&) override {}

 private:
  VeltraneAppsFlyer* _kit = nullptr;
};

}  // namespace Veltrane
