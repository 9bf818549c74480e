#pragma once

#include "framework/marketing/deeplink/contracts.h"

namespace Veltrane {

class IAppInfo;

/// The referrer travels among the parameters.
class BaseDeepLinkConverter : public IDeepLinkConverter {
 public:
  static constexpr const char* ReferrerIdParam = "referrer_id";
  static constexpr const char* ReferrerNameParam = "referrer_name";
  static constexpr const char* ReferrerImageParam = "referrer_image";

 protected:
  static std::string QueryOf(const DeepLinkData& data);
  /// The escaped action, and the query if there is one.
  static std::string PathAndQueryOf(const DeepLinkData& data);
  /// The same with a slash in front, which some converters leave in the action.
  static std::string RootedPathAndQueryOf(const DeepLinkData& data) {
    return (data.Action.starts_with('/') ? "" : "/") + PathAndQueryOf(data);
  }
  static DeepLinkData RecordOf(std::string action, std::string_view query);
  /// Unescaped, and without a slash at either end.
  static std::string FixAction(std::string_view action);
};

/// scheme://level/12?x=1
class HostDeepLinkConverter final : public BaseDeepLinkConverter {
 public:
  explicit HostDeepLinkConverter(std::string scheme) : _scheme(std::move(scheme)) {}

  std::string Serialize(const DeepLinkData& data) const override { return _scheme + "://" + PathAndQueryOf(data); }
  std::optional<DeepLinkData> Parse(std::string_view text) const override;

 private:
  std::string _scheme;
};

/// scheme://host/level/12?x=1
class PathDeepLinkConverter final : public BaseDeepLinkConverter {
 public:
  PathDeepLinkConverter(std::string scheme, std::string host) : _scheme(std::move(scheme)), _host(std::move(host)) {}

  std::string Serialize(const DeepLinkData& data) const override {
    return _scheme + "://" + _host + RootedPathAndQueryOf(data);
  }
  std::optional<DeepLinkData> Parse(std::string_view text) const override;

 private:
  std::string _scheme, _host;
};

/// Writes intent://host/level/12?x=1#Intent;scheme=...;end, and reads what the browser then hands to the app.
class AndroidChromeDeepLinkConverter final : public BaseDeepLinkConverter {
 public:
  static constexpr const char* IntentScheme = "intent";
  static constexpr const char* SchemeParam = "scheme";
  static constexpr const char* PackageParam = "package";
  static constexpr const char* WebFallbackParam = "S.browser_fallback_url";

  AndroidChromeDeepLinkConverter(std::string scheme, std::string host, const IAppInfo* appInfo = nullptr)
      : _scheme(std::move(scheme)), _host(std::move(host)), _appInfo(appInfo) {}

  std::string Serialize(const DeepLinkData& data) const override;
  std::optional<DeepLinkData> Parse(std::string_view text) const override;

 private:
  std::string _scheme, _host;
  const IAppInfo* _appInfo;
};

/// level/12?x=1, where either half may be missing. It reads any text.
class QueryDeepLinkConverter final : public BaseDeepLinkConverter {
 public:
  std::string Serialize(const DeepLinkData& data) const override;
  std::optional<DeepLinkData> Parse(std::string_view text) const override;
};

}  // namespace Veltrane
