#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// The backend's services for a game without a server: the login loads what is saved, the queue saves, nothing is
/// tracked, and every call fails as unavailable.
class LocalBackendInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<LocalBackendInstaller>& type);
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
