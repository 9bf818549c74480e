#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the basics: the scheduler, the routine runner, the main-thread dispatcher and the log sources. A service bound
/// as IUpdateable or IDeltaUpdateable is updated every frame once it is created.
class BaseInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<BaseInstaller>& type);
  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
