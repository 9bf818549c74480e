#pragma once

#include "framework/social/common/social_service_installer.h"
#include "framework/social/leaderboards/leaderboard_service.h"

namespace Veltrane {

class LeaderboardsExtensionInstaller final : public SocialServiceInstaller<ILeaderboardService> {
 public:
  static void Describe(Engine::TypeBuilder<LeaderboardsExtensionInstaller>& type) { DescribeInstaller(type); }

  void InstallBindings(IBindingContainer& container) override {
    BindService<LeaderboardServiceClient, LeaderboardService, EmptyLeaderboardService>(container);
  }
};

}  // namespace Veltrane
