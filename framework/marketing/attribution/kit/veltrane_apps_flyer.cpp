/*
 * Starts the kit and carries its callbacks to the listeners. Setup stores the ids, then
 * OnServiceInitialized registers the handlers and passes them to the kit with those ids. Each JSON
 * callback goes to the raw listeners first, then is parsed into the shared record, which the typed
 * listeners receive. Failures skip the parsing and go to both kinds.
 */
#include "framework/marketing/attribution/kit/veltrane_apps_flyer.h"

#include "framework/marketing/attribution/kit/apps_flyer_settings.h"
#include "framework/util/log/log.h"
#include "framework/util/phone/main_thread_listener.h"

namespace Veltrane {

namespace {

// Turns a parsing exception into a log line and false, so that malformed data from the kit does
// not throw through the callback.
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
  // Stores the new value and compares the old one, so the kit is called on a change only. From the
  // initial false, setting true calls it, and setting true again does not.
  if (std::exchange(_debugMode, debugMode) != debugMode) Call("setIsDebug", debugMode);
}

void VeltraneAppsFlyer::OnServiceInitialized() {
  using Engine::Method;
  using Self = VeltraneAppsFlyer;
  const auto callbacks = std::make_shared<MainThreadListener>(ListenerInterface);
  // The names must match the methods of the kit's callback interface exactly, as they are bound by
  // text.
  callbacks->On<std::string>("onConversionDataSuccess", Method<&Self::OnConversionDataSuccess>(this));
  callbacks->On<std::string>("onConversionDataFail", Method<&Self::OnConversionDataFail>(this));
  callbacks->On<std::string>("onAppOpenAttribution", Method<&Self::OnAppOpenAttribution>(this));
  callbacks->On<std::string>("onAppOpenAttributionFailure", Method<&Self::OnAppOpenAttributionFailure>(this));
  callbacks->On<std::string>("onInviteLinkGenerated", Method<&Self::OnInviteLinkGenerated>(this));
  callbacks->On<std::string>("onInviteLinkGeneratedFailure", Method<&Self::OnInviteLinkGeneratedFailure>(this));
  // All handlers are registered before this call, so a callback that comes early finds its
  // handler.
  Call("initSDK", AppsFlyerKey, AppId, callbacks);
  if (!_oneLinkId.empty()) Call("setAppInviteOneLinkID", _oneLinkId);
  // The kit takes a list of domains, hence the vector of one.
  if (!_oneLinkCustomDomain.empty()) Call("setOneLinkCustomDomain", std::vector{_oneLinkCustomDomain});
}

void VeltraneAppsFlyer::OnConversionDataSuccess(const std::string& json) {
  // Comes before the parsing, so raw listeners get the text even if it cannot be read.
  Notify(&IAppsFlyerRawConversionListener::OnConversionSuccess, json);
  if (TryLoad(ConversionData, json)) Notify(&IAppsFlyerConversionListener::OnConversionSuccess, ConversionData);
}

void VeltraneAppsFlyer::OnConversionDataFail(const std::string& error) {
  Notify(&IAppsFlyerRawConversionListener::OnConversionFailure, error);
  Notify(&IAppsFlyerConversionListener::OnConversionFailure, error);
}

void VeltraneAppsFlyer::OnAppOpenAttribution(const std::string& json) {
  Notify(&IAppsFlyerRawAttributionListener::OnAttributionSuccess, json);
  // On a failed load AttributionData keeps what it held, and the typed listeners hear nothing, not
  // even a failure.
  if (TryLoad(AttributionData, json)) Notify(&IAppsFlyerAttributionListener::OnAttributionSuccess, AttributionData);
}

void VeltraneAppsFlyer::OnAppOpenAttributionFailure(const std::string& error) {
  Notify(&IAppsFlyerRawAttributionListener::OnAttributionFailure, error);
  Notify(&IAppsFlyerAttributionListener::OnAttributionFailure, error);
}

}  // namespace Veltrane
