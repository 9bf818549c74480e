#pragma once

#include "framework/core/services/installer.h"

namespace Zelkin {

/// Binds the registry of modes, with all ten of them.
class GameModeManagerInstaller final : public Veltrane::Installer, public Veltrane::IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<GameModeManagerInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(Veltrane::IBindingContainer& container) override;
  void Initialize(Veltrane::IResolutionContainer& container) override;
};

}  // namespace Zelkin
