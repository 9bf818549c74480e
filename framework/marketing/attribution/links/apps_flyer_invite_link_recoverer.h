#pragma once

#include "framework/marketing/deeplink/contracts.h"

namespace Veltrane {

class IHttpClient;
class Uri;

/// Reads an invite from the launch URL itself, or from the page behind a short link.
class AppsFlyerInviteLinkRecoverer final : public Engine::Object, public IDeepLinkInternalRecoverer {
 public:
  static void Describe(Engine::TypeBuilder<AppsFlyerInviteLinkRecoverer>& type);
  /// A suffix without its leading dot gets one.
  explicit AppsFlyerInviteLinkRecoverer(const std::string& shortLinkHostSuffix);

  int Priority() const override { return 0; }
  std::string Name() const override;
  Recovery RecoverDeepLink(AppSource source, Engine::CancellationToken cancellation) override;

 private:
  /// The link that its page names; empty when there is none.
  Engine::Task<std::string> LoadShortLink(const Uri& uri, const Engine::CancellationToken& cancellation);

  IHttpClient* _httpClient = nullptr;
  std::string _shortLinkHostSuffix;
};

}  // namespace Veltrane
