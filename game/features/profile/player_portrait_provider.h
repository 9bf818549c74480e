#pragma once

#include "framework/economy/hud/counters/player_portrait_view.h"
#include "framework/social/profile/contracts.h"
#include "framework/social/profile/portrait_config.h"

namespace Zelkin {

/// The game's portraits, and for the HUD the one of the own profile.
class PlayerPortraitProvider final : public Engine::Object,
                                     public Veltrane::IPortraitConfigProvider,
                                     public Veltrane::IHudPortraitProvider {
 public:
  static void Describe(Engine::TypeBuilder<PlayerPortraitProvider>& type);

  /// Null stands for an empty catalogue.
  explicit PlayerPortraitProvider(std::shared_ptr<Veltrane::PortraitConfig> portraits);

  const Veltrane::IPortraitConfig* PortraitConfig() override { return _portraits.get(); }
  /// The first of the catalogue for a profile with none, or with one of a newer version.
  std::shared_ptr<Engine::Sprite> Portrait() override;

 private:
  void Init();

  std::shared_ptr<Veltrane::PortraitConfig> _portraits;
  Veltrane::IUserProfileProvider* _profiles = nullptr;
};

}  // namespace Zelkin
