/*
 * Connects the app to the AppsFlyer SDK on the phone. Setup stores the settings,
 * OnServiceInitialized passes them to the SDK together with a Callbacks object, and the SDK's
 * answers come back through that object to the On... methods on the main thread. Those methods
 * notify the listeners, raw ones with the text as it came and the others with parsed data. Setup
 * has to run before the initializer, which sends whatever the fields hold at that moment.
 */
#include "framework/marketing/attribution/veltrane_apps_flyer.h"

#include "engine/frame/loop.h"
#include "framework/core/base/log.h"
#include "framework/marketing/attribution/apps_flyer_settings.h"

namespace Veltrane {

namespace {

// Turns a parse exception into a log entry and false, so a malformed answer does not escape into
// the main loop.
bool TryLoad(AppsFlyerBaseAttributionParameters& record, const std::string& json) {
  try {
    record.LoadJson(json);
    return true;
  } catch (const std::exception& error) {
    LogE("VeltraneAppsFlyer", std::string("The kit's data cannot be read: ") + error.what());
    return false;
  }
}

}  // namespace

class VeltraneAppsFlyer::Callbacks final : public Engine::PhoneListener {
 public:
  explicit Callbacks(VeltraneAppsFlyer* owner) : PhoneListener(ListenerInterface), _owner(owner) {
    using Owner = VeltraneAppsFlyer;
    // The names are the method names that the phone side calls, so they must match it exactly.
    Answer("onConversionDataSuccess", &Callbacks::Post<&Owner::OnConversionDataSuccess>);
    Answer("onConversionDataFail", &Callbacks::Post<&Owner::OnConversionDataFail>);
    Answer("onAppOpenAttribution", &Callbacks::Post<&Owner::OnAppOpenAttribution>);
    Answer("onAppOpenAttributionFailure", &Callbacks::Post<&Owner::OnAppOpenAttributionFailure>);
    Answer("onInviteLinkGenerated", &Callbacks::Post<&Owner::OnInviteLinkGenerated>);
    Answer("onInviteLinkGeneratedFailure", &Callbacks::Post<&Owner::OnInviteLinkGeneratedFailure>);
  }

 private:
  template <auto Handler>
  void Post(const std::string& text) {
    // The text is copied into the task, because the reference may be gone when the main thread
    // gets to it. The owner is checked there and not here, since it may go away in between.
    Engine::Loop::RunOnMainThread([owner = _owner, text] {
      if (owner) (owner.Get()->*Handler)(text);
    });
  }

  const Engine::Ref<VeltraneAppsFlyer> _owner;
};

void VeltraneAppsFlyer::Describe(Engine::TypeBuilder<VeltraneAppsFlyer>& type) {
  type.Initializer(&VeltraneAppsFlyer::OnServiceInitialized);
}

void VeltraneAppsFlyer::Setup(const AppsFlyerSettings& settings, std::string appId) {
  AppId = std::move(appId);
  AppsFlyerKey = settings.AppsFlyerDevKey;
  _oneLinkId = settings.OneLinkId;
  _oneLinkCustomDomain = settings.OneLinkCustomDomain;
  SetDebugMode(settings.DebugMode);
}

void VeltraneAppsFlyer::SetDebugMode(bool debugMode) {
  // Calls the kit only when the flag changes; setting the same value again does nothing.
  if (std::exchange(_debugMode, debugMode) != debugMode) Call("setIsDebug", debugMode);
}

void VeltraneAppsFlyer::OnServiceInitialized() {
  // The SDK gets its key, app id and listener first; the two link settings follow only if they are
  // filled in.
  Call("initSDK", AppsFlyerKey, AppId, std::make_shared<Callbacks>(this));
  if (!_oneLinkId.empty()) Call("setAppInviteOneLinkID", _oneLinkId);
  if (!_oneLinkCustomDomain.empty()) Call("setOneLinkCustomDomain", std::vector{_oneLinkCustomDomain});
}

void VeltraneAppsFlyer::OnConversionDataSuccess(const std::string& json) {
  // Raw listeners are told before parsing, so they get even a text that cannot be read. The typed
  // listeners are then left out.
  Notify(&IAppsFlyerRawConversionListener::OnConversionSuccess, json);
  if (TryLoad(ConversionData, json)) Notify(&IAppsFlyerConversionListener::OnConversionSuccess, ConversionData);
}

void VeltraneAppsFlyer::OnConversionDataFail(const std::string& error) {
  Notify(&IAppsFlyerRawConversionListener::OnConversionFailure, error);
  Notify(&IAppsFlyerConversionListener::OnConversionFailure, error);
}

void VeltraneAppsFlyer::OnAppOpenAttribution(const std::string& json) {
  Notify(&IAppsFlyerRawAttributionListener::OnAttributionSuccess, json);
  // Same order as for conversion data: the raw text first, then the record if it could be loaded.
  if (TryLoad(AttributionData, json)) Notify(&IAppsFlyerAttributionListener::OnAttributionSuccess, AttributionData);
}

void VeltraneAppsFlyer::OnAppOpenAttributionFailure(const std::string& error) {
  Notify(&IAppsFlyerRawAttributionListener::OnAttributionFailure, error);
  Notify(&IAppsFlyerAttributionListener::OnAttributionFailure, error);
}

}  // namespace Veltrane
