#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// What every other feature relies on: the scheduler and the runner of routines, the way to the main thread, the log
/// sources. Every service that is bound as IUpdateable or IDeltaUpdateable is called each frame from its making on.
class BaseInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<BaseInstaller>& type);
  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
