#pragma once

#include "framework/core/services/installer.h"
#include "framework/platform/notifications/notification_services.h"

namespace Veltrane {

/// Binds local reminders; only Android shows any. The providers are collected once, at initialization.
class NotificationInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool AutoRequestPermissions = true;
    std::vector<NotificationChannel> Channels;
  };

  static void Describe(Engine::TypeBuilder<NotificationInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
