/*
 * Declares the installer through which a container gets IFriendsService. It describes no fields
 * beyond those that DescribeInstaller adds for every social service.
 */
#pragma once

#include "framework/social/friends/contracts.h"
#include "framework/social/service/social_service_installer.h"

namespace Veltrane {

class FriendsExtensionInstaller final : public SocialServiceInstaller<IFriendsService> {
 public:
  static void Describe(Engine::TypeBuilder<FriendsExtensionInstaller>& type) { DescribeInstaller(type); }
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
