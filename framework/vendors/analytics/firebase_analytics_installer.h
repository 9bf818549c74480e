#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Takes the backend's analytics command on every platform; only Android has a kit to pass its events to.
class FirebaseAnalyticsInstaller final : public Installer, public IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<FirebaseAnalyticsInstaller>& type);
  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
