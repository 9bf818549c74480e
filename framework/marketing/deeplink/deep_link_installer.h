#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// The service is created only when a handler or a caller needs it.
class DeepLinkInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<DeepLinkInstaller>& type);

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
