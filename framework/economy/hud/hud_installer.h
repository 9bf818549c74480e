/*
 * Declares the installer that makes the HUD's look-up services available through the container
 * handed to InstallBindings.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IHudElementProvider and IStaticHudProvider.
class HudInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<HudInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
