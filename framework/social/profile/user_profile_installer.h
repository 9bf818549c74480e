#pragma once

#include "framework/social/common/social_service_installer.h"
#include "framework/social/profile/user_profile_service.h"

namespace Veltrane {

class UserProfileInstaller final : public SocialServiceInstaller<IUserProfileService> {
 public:
  static void Describe(Engine::TypeBuilder<UserProfileInstaller>& type) { DescribeInstaller(type); }

  void InstallBindings(IBindingContainer& container) override {
    BindService<UserProfileServiceClient, UserProfileService, EmptyUserProfileService>(container);
  }
};

}  // namespace Veltrane
