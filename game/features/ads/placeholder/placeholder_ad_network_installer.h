#pragma once

#include "framework/core/container/container_extensions.h"
#include "framework/core/services/installer.h"
#include "game/features/ads/placeholder/placeholder_ad_network.h"

namespace Zelkin {

/// For the global list of a build without the mediation kit, before the game's installer.
class PlaceholderAdNetworkInstaller final : public Veltrane::Installer {
 public:
  static void Describe(Engine::TypeBuilder<PlaceholderAdNetworkInstaller>& type) { type.Base<Installer>(); }

  void InstallBindings(Veltrane::IBindingContainer& container) override {
    Veltrane::Bind<PlaceholderAdNetwork>(container).ToInstance(std::make_shared<PlaceholderAdNetwork>());
  }
};

}  // namespace Zelkin
