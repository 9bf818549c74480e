#pragma once

namespace Veltrane {

/// The legal pages. A publisher puts its own in.
struct UserAgreementUrls {
  static constexpr const char* PrivacyPolicyUrl = "https://example.com/privacy";
  static constexpr const char* TermsOfServiceUrl = "https://example.com/terms";
  static constexpr const char* UserAgreementUrl = "https://example.com/agreement";
  static constexpr const char* DoNotSellMyInfoUrl = "https://example.com/do-not-sell";
  static constexpr const char* DefaultSupportUrl = "https://example.com/support";
};

}  // namespace Veltrane
