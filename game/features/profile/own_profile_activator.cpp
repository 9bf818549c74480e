/*
 * Sets the target's visibility from the presence of a profile, once on awake and again at each
 * ProfileUpdated; without a provider the target stays hidden.
 */
#include "game/features/profile/own_profile_activator.h"

#include "framework/core/services/services.h"
#include "framework/social/profile/contracts.h"

namespace Zelkin {

void OwnProfileActivator::Describe(Engine::TypeBuilder<OwnProfileActivator>& type) {
  type.Base<Engine::Component>().Field("target", &OwnProfileActivator::_target);
}

void OwnProfileActivator::OnAwake() {
  const Engine::Ref provider = Veltrane::Services::Get().Resolve<Veltrane::IUserProfileProvider>();
  const auto refresh = [this, provider] { _target->SetActive(provider && provider->UserProfile()); };
  if (provider) provider->ProfileUpdated += Engine::Tied(this, refresh);
  // The event reports later changes, so the present state needs this first call.
  refresh();
}

}  // namespace Zelkin
