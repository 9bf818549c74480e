/*
 * Binds the profile service by naming its client, its regular implementation and its empty one;
 * the description and the binding itself are left to the base installer.
 */
#pragma once

#include "framework/social/profile/user_profile_service.h"
#include "framework/social/service/social_service_installer.h"

namespace Veltrane {

class UserProfileInstaller final : public SocialServiceInstaller<IUserProfileService> {
 public:
  static void Describe(Engine::TypeBuilder<UserProfileInstaller>& type) { DescribeInstaller(type); }

  void InstallBindings(IBindingContainer& container) override {
    BindService<UserProfileServiceClient, UserProfileService, EmptyUserProfileService>(container);
  }
};

}  // namespace Veltrane
