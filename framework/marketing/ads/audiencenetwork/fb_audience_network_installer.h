/*
 * Declares an installer that can both add bindings to a container and, as an IInitializable,
 * resolve services from one.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

class FBAudienceNetworkInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<FBAudienceNetworkInstaller>& type);

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
