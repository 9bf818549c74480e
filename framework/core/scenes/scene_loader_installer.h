/*
 * Declares the installer that makes the scene loader available to other services through its
 * interface.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

class SceneLoaderInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<SceneLoaderInstaller>& type);
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
