#pragma once

#include <tuple>

#include "engine/object/type.h"
#include "framework/core/container/unique_list.h"
#include "framework/marketing/attribution/kit/contracts.h"
#include "framework/marketing/kit/vendor_kit.h"
#include "framework/marketing/tracking/marketing_tracker.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class AppsFlyerSettings;

/// The attribution kit. Its callbacks arrive on a thread of the phone, and reach the listeners on the main thread.
class VeltraneAppsFlyer final : public Engine::Object, public VendorKit, public IAppsFlyer, public IDisposable {
 public:
  static constexpr const char* Name = "appsflyer";
  static constexpr const char* ClassName = "com.appsflyer.AppsFlyer";
  static constexpr const char* ListenerInterface = "com.appsflyer.AppsFlyerTrackerCallbacks";

  static void Describe(Engine::TypeBuilder<VeltraneAppsFlyer>& type);
  VeltraneAppsFlyer() : VendorKit(ClassName) {}

  // Has to run before OnServiceInitialized, which reads the key, the app id and the link settings
  // stored here.
  void Setup(const AppsFlyerSettings& settings, std::string appId);

  bool DebugMode() const override { return _debugMode; }
  void SetDebugMode(bool debugMode) override;

  template <class Listener>
  void AddListener(Listener* listener) {
    // The lookup is by type, so a listener interface without a list in the tuple fails to compile.
    std::get<UniqueList<Listener>>(_listeners).Add(listener);
  }

  void Dispose() override { Call("stopSDK", true); }

 private:
  void OnServiceInitialized();
  void OnConversionDataSuccess(const std::string& json);
  void OnConversionDataFail(const std::string& error);
  void OnAppOpenAttribution(const std::string& json);
  void OnAppOpenAttributionFailure(const std::string& error);
  void OnInviteLinkGenerated(const std::string& link) {
    Notify(&IAppsFlyerInviteLinkListener::OnInviteLinkSuccess, link);
  }
  void OnInviteLinkGeneratedFailure(const std::string& error) {
    Notify(&IAppsFlyerInviteLinkListener::OnInviteLinkFailure, error);
  }

  // Listener and Value are both deduced from the method pointer: OnInviteLinkSuccess selects the
  // invite link list and requires a std::string.
  template <class Listener, class Value>
  void Notify(void (Listener::*method)(const Value&), const Value& value) {
    std::get<UniqueList<Listener>>(_listeners).Call(method, value);
  }

  // Each list type may occur only once, or std::get by type would not compile. Raw and typed
  // interfaces differ in their Data, which keeps them distinct.
  std::tuple<UniqueList<IAppsFlyerRawConversionListener>, UniqueList<IAppsFlyerConversionListener>,
             UniqueList<IAppsFlyerRawAttributionListener>, UniqueList<IAppsFlyerAttributionListener>,
             UniqueList<IAppsFlyerInviteLinkListener>>
      _listeners;
  std::string _oneLinkId, _oneLinkCustomDomain;
  // Starts as false, so a first SetDebugMode(false) makes no call to the kit.
  bool _debugMode = false;
};

/// Where the kit cannot run.
class EmptyAppsFlyer final : public EmptyMarketingTracker, public IAppsFlyer {
 public:
  EmptyAppsFlyer() : EmptyMarketingTracker("appsflyer <empty>") {}

  bool DebugMode() const override { return _debugMode; }
  // Only remembers the flag, as there is no kit to tell.
  void SetDebugMode(bool debugMode) override { _debugMode = debugMode; }

 private:
  bool _debugMode = false;
};

}  // namespace Veltrane
