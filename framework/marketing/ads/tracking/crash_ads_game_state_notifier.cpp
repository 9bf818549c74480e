/*
 * Keeps the crash reporter's AdRunning state in step with the ads. Init subscribes to the
 * manager's start and finish events, whose handlers begin and end that state, and Dispose takes
 * both subscriptions back.
 */
#include "framework/marketing/ads/tracking/crash_ads_game_state_notifier.h"

namespace Veltrane {

void CrashAdsGameStateNotifier::Describe(Engine::TypeBuilder<CrashAdsGameStateNotifier>& type) {
  using Self = CrashAdsGameStateNotifier;
  type.Required(&Self::_adsManager).Required(&Self::_crashReporter).Initializer(&Self::Init);
}

void CrashAdsGameStateNotifier::Init() {
  _adsManager->AdStarted += Engine::Method<&CrashAdsGameStateNotifier::OnAdStarted>(this);
  _adsManager->AdFinished += Engine::Method<&CrashAdsGameStateNotifier::OnAdFinished>(this);
}

void CrashAdsGameStateNotifier::Dispose() {
  // Each removal names the same method and object as its addition in Init.
  _adsManager->AdStarted -= Engine::Method<&CrashAdsGameStateNotifier::OnAdStarted>(this);
  _adsManager->AdFinished -= Engine::Method<&CrashAdsGameStateNotifier::OnAdFinished>(this);
}

}  // namespace Veltrane
