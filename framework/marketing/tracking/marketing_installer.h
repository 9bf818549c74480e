/*
 * Declares the installer that sets up the attribution manager in two steps: first the bindings,
 * then the manager's creation.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

class MarketingInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<MarketingInstaller>& type);

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
