/*
 * Declares the installer of the presence service, with settings that extend the common social ones
 * by a heartbeat interval.
 */
#pragma once

#include "framework/social/presence/contracts.h"
#include "framework/social/service/social_service_installer.h"

namespace Veltrane {

struct UserPresenceServiceSettings : SocialServiceSettings {
  static void Describe(Engine::TypeBuilder<UserPresenceServiceSettings>& type);
  // Read during InstallBindings and copied into the heartbeat scheduler; it plays no part when
  // UseEmpty is set.
  float HeartbeatInterval = 10;  // seconds
};

/// The real service comes with its heartbeat.
class UserPresenceExtensionInstaller final
    : public SocialServiceInstaller<IUserPresenceService, UserPresenceServiceSettings> {
 public:
  static void Describe(Engine::TypeBuilder<UserPresenceExtensionInstaller>& type) { DescribeInstaller(type); }

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
