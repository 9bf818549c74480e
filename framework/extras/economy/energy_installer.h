#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Lets the economy spend and grant energy. The game binds IEnergySetProvider and IEnergyConfigProvider.
class EnergyInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<EnergyInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override;
};

/// Tracks every spend and grant of energy.
class EnergyServerEventsInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<EnergyServerEventsInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
