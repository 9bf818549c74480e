#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds ICommandQueue and ICommandReceiver.
class ServerSyncInstaller final : public SubInstaller {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;         // the local queue
    bool IgnoreResponses = false;  // a packet counts as delivered once its call has ended
    int SendInterval = 20;         // seconds
    int MaxOutOfSyncInterval = 0;  // seconds that one packet may take; 0 for no limit
    bool PingEnabled = true;
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
