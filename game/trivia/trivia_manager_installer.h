#pragma once

#include "framework/core/services/installer.h"

namespace Zelkin {

/// The services of the trivia event and of the wheels of prizes.
class TriviaManagerInstaller final : public Veltrane::Installer, public Veltrane::IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<TriviaManagerInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(Veltrane::IBindingContainer& container) override;
  void Initialize(Veltrane::IResolutionContainer& container) override;
};

}  // namespace Zelkin
