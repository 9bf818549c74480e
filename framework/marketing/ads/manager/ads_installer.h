#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// The category of the networks' installers.
inline constexpr const char* kAdProviderCategory = "Ad Provider";

/// Binds the ads manager and the tracking of ads. A network comes with an installer of its own.
class AdsInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<AdsInstaller>& type);

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
