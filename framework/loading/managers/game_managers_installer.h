#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IGameManagersService and gives it every service that is bound as an IGameManager.
class GameManagersInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<GameManagersInstaller>& type);
  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
