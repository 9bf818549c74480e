/*
 * Translates privacy decisions into calls on the kit's agent, either a consent flag or metadata
 * sent as text. GDPR consent passes through unchanged, while the CCPA and COPPA values are
 * inverted, because their keys state a restriction and not a permission.
 */
#include "framework/marketing/ads/ironsource/iron_source_consent_listener.h"

#include "engine/object/text.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"

namespace Veltrane {

void IronSourceConsentListener::Describe(Engine::TypeBuilder<IronSourceConsentListener>& type) {
  type.Required(&IronSourceConsentListener::_agent).Required(&IronSourceConsentListener::_userService);
}

void IronSourceConsentListener::OnGDPRUpdated(bool given) {
  const LocalUser* user = _userService->User();
  _agent->Call("setConsent", given);
  // Without a user the age is unknown, so the text sent is the same as for a player under age.
  _agent->Call("setMetaData", "AdMob_TFUA", Engine::ToText(!user || user->IsUnderAgeOfConsent));
}

void IronSourceConsentListener::OnCCPAUpdated(bool given) {
  _agent->Call("setMetaData", "do_not_sell", given ? "false" : "true");
}

void IronSourceConsentListener::OnCOPPAUpdated(bool given) {
  for (const char* key : {"is_child_directed", "AdColony_COPPA", "AdMob_TFCD", "AppLovin_AgeRestrictedUser"}) {
    _agent->Call("setMetaData", key, given ? "false" : "true");
  }
}

}  // namespace Veltrane
