#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the four economy services, the currency appliers and the view factories. The game binds the wallet
/// (ICurrencySetProvider) and the catalogue (ICurrencyConfigProvider).
class EconomyInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<EconomyInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override;
};

/// Tracks every spend and grant of currency.
class EconomyServerEventsInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<EconomyServerEventsInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
