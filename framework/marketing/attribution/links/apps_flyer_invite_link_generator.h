/*
 * Declares the invite link generator, which is both a plugin that the deep link service asks for
 * links and the listener that gets the kit's answers. A caller with a ready config can skip the
 * deep link record and use GenerateUserInviteLink directly.
 */
#pragma once

#include "framework/marketing/attribution/kit/veltrane_apps_flyer.h"
#include "framework/marketing/deeplink/contracts.h"

namespace Veltrane {

/// Has the kit make short invite links, one at a time.
class AppsFlyerInviteLinkGenerator final : public Engine::Object,
                                           public IDeepLinkInternalGenerator,
                                           public IAppsFlyerInviteLinkListener {
 public:
  static void Describe(Engine::TypeBuilder<AppsFlyerInviteLinkGenerator>& type);

  // Asked before the "raw" generator of DeepLinkInstaller, which has -1.
  int Priority() const override { return 0; }
  std::string Name() const override { return VeltraneAppsFlyer::Name; }
  /// "scheme://"; null for a build without a scheme.
  static std::optional<std::string> BaseUri();

  Engine::Task<std::string> GenerateDeepLink(const DeepLinkData& data, Engine::CancellationToken cancellation) override;
  // Flattens the config into key and value pairs; the overload below does the work.
  Engine::Task<std::string> GenerateUserInviteLink(const AppsFlyerInviteLinkConfig& config,
                                                   Engine::CancellationToken cancellation) {
    return GenerateUserInviteLink(config.ToData(), std::move(cancellation));
  }
  Engine::Task<std::string> GenerateUserInviteLink(const AppsFlyerInviteLinkConfig::Data& data,
                                                   Engine::CancellationToken cancellation);

  void OnInviteLinkSuccess(const std::string& link) override;
  void OnInviteLinkFailure(const std::string& error) override;

 private:
  // Filled in by the container as a required dependency; not owned.
  VeltraneAppsFlyer* _kit = nullptr;
  std::optional<Engine::TaskSource<std::string>> _request;  // the latest; done unless it is pending
};

}  // namespace Veltrane
