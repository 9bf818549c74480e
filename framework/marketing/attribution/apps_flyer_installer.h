#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Installs nothing unless AppsFlyerSettings switch it on, and the empty variant on anything but a phone.
class AppsFlyerInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<AppsFlyerInstaller>& type);

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
