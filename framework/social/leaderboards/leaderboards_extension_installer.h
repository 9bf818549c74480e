/*
 * Declares and implements the installer that gives a container its ILeaderboardService.
 * LeaderboardService maps no errors of its own, so unlike the friends installer this one binds no
 * error descriptors.
 */
#pragma once

#include "framework/social/leaderboards/leaderboard_service.h"
#include "framework/social/service/social_service_installer.h"

namespace Veltrane {

class LeaderboardsExtensionInstaller final : public SocialServiceInstaller<ILeaderboardService> {
 public:
  static void Describe(Engine::TypeBuilder<LeaderboardsExtensionInstaller>& type) { DescribeInstaller(type); }

  void InstallBindings(IBindingContainer& container) override {
    BindService<LeaderboardServiceClient, LeaderboardService, EmptyLeaderboardService>(container);
  }
};

}  // namespace Veltrane
