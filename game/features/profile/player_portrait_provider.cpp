/*
 * Looks up the own profile's portrait in the catalogue on each request and passes profile updates
 * on as UserProfileChanged.
 */
#include "game/features/profile/player_portrait_provider.h"

namespace Zelkin {

void PlayerPortraitProvider::Describe(Engine::TypeBuilder<PlayerPortraitProvider>& type) {
  type.Required(&PlayerPortraitProvider::_profiles).Initializer(&PlayerPortraitProvider::Init);
}

PlayerPortraitProvider::PlayerPortraitProvider(std::shared_ptr<Veltrane::PortraitConfig> portraits)
    : _portraits(portraits ? std::move(portraits) : std::make_shared<Veltrane::PortraitConfig>()) {}

void PlayerPortraitProvider::Init() {
  _profiles->ProfileUpdated += Engine::Tied(this, [this] { UserProfileChanged.Raise(); });
}

std::shared_ptr<Engine::Sprite> PlayerPortraitProvider::Portrait() {
  const auto own = _profiles->UserProfile();
  const auto& known = _portraits->PortraitItems();
  // Without a profile there is no portrait to show, and the check for an empty catalogue is what
  // allows front() below.
  if (!own || known.empty()) return nullptr;
  const auto portrait = _portraits->GetPortrait(own->PortraitId());
  return portrait ? portrait : known.front().Portrait;
}

}  // namespace Zelkin
