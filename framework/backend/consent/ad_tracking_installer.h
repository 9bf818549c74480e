#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IAdTrackingConsent, which the login needs, and tells it of its listeners; also one that a platform binds in
/// its place.
class AdTrackingInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<AdTrackingInstaller>& type);
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
