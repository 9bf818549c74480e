/*
 * Recovers the deep link record that an invite carries. RecoverDeepLink first tries to read the
 * attribution data from the launch URL; if that fails and the host is a short link host,
 * LoadShortLink fetches the page and the data is read from the link found there. RecordOfInvite
 * then turns the data into a record, or into null so that the next recoverer is asked.
 */
#include "framework/marketing/attribution/links/apps_flyer_invite_link_recoverer.h"

#include "framework/marketing/attribution/kit/veltrane_apps_flyer.h"
#include "framework/marketing/deeplink/deep_link_converters.h"
#include "framework/platform/network/http_client.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

// The page names the app's link only to a phone.
constexpr const char* kMobileUserAgent =
    "Mozilla/5.0 (Linux; U; Android 2.2) AppleWebKit/533.1 (KHTML, like Gecko) Version/4.0 Mobile Safari/533.1";

// Expects the assignment to start its line and to end it: the line var app_link = "abc"; gives
// abc. An indented line, or one with text after the semicolon, is passed over.
std::string FindAppLink(std::string_view page) {
  constexpr std::string_view kBefore = "var app_link = \"", kAfter = "\";";
  for (std::string_view line : StringUtils::SplitLines(page)) {
    if (!line.starts_with(kBefore)) continue;
    line.remove_prefix(kBefore.size());
    if (line.ends_with(kAfter)) return std::string(line.substr(0, line.size() - kAfter.size()));
  }
  return "";
}

std::optional<DeepLinkData> RecordOfInvite(const AppsFlyerAttributionData& attribution) {
  if (!attribution.DeepLinkValue) return std::nullopt;
  // QueryDeepLinkConverter returns a record for any text, so value() does not throw here. Another
  // converter could return null.
  DeepLinkData data = QueryDeepLinkConverter().Parse(*attribution.DeepLinkValue).value();
  data.WebFallback = attribution.WebDeepLink;
  data.Campaign = attribution.Campaign;

  // An empty text counts as missing, so three empty fields give no referrer at all.
  const auto filled = [](const std::optional<std::string>& text) { return text == "" ? std::nullopt : text; };
  const DeepLinkReferrerData referrer{filled(attribution.ReferrerCustomerId), filled(attribution.ReferrerName),
                                      filled(attribution.ReferrerImageUrl)};
  // Replaces whatever referrer the parsed value held, even with none.
  data.Referrer = referrer.Id || referrer.Name || referrer.Image ? std::optional(referrer) : std::nullopt;
  return data;
}

}  // namespace

void AppsFlyerInviteLinkRecoverer::Describe(Engine::TypeBuilder<AppsFlyerInviteLinkRecoverer>& type) {
  type.Required(&AppsFlyerInviteLinkRecoverer::_httpClient);
}

AppsFlyerInviteLinkRecoverer::AppsFlyerInviteLinkRecoverer(const std::string& shortLinkHostSuffix)
    : _shortLinkHostSuffix((shortLinkHostSuffix.starts_with('.') ? "" : ".") + Engine::ToLower(shortLinkHostSuffix)) {}

std::string AppsFlyerInviteLinkRecoverer::Name() const {
  return VeltraneAppsFlyer::Name;
}

IDeepLinkInternalRecoverer::Recovery AppsFlyerInviteLinkRecoverer::RecoverDeepLink(
    AppSource source, Engine::CancellationToken cancellation) {
  const std::optional<Uri> uri = Uri::TryParse(source.Url().value_or(""));
  if (!uri) co_return std::nullopt;

  AppsFlyerAttributionData attribution;
  // A size of 1 is the lone dot of an empty suffix, which turns the short link lookup off.
  if (!attribution.LoadAppSourceUri(*uri) && _shortLinkHostSuffix.size() > 1 &&
      uri->Host().ends_with(_shortLinkHostSuffix)) {
    const std::string link = co_await LoadShortLink(*uri, cancellation);
    attribution.LoadData(StringUtils::QueryToDictionary(link));
  }
  co_return RecordOfInvite(attribution);
}

Engine::Task<std::string> AppsFlyerInviteLinkRecoverer::LoadShortLink(const Uri& uri,
                                                                      const Engine::CancellationToken& cancellation) {
  if (cancellation.IsCancelled()) return {};
  const Engine::TaskSource<std::string> result;
  HttpRequest request(uri);
  request.AddHeader("User-Agent", kMobileUserAgent);
  // Held weakly, so that the cancellation callback does not keep a finished connection alive.
  const std::weak_ptr<IHttpConnection> connection =
      _httpClient->Send(std::move(request), [result](const HttpResponse& response) {
        try {
          if (response.HasError()) throw std::runtime_error(response.Error.ToString());
          result.SetResult(FindAppLink(response.Body()));
        } catch (const std::exception&) {
          result.SetFailure(std::current_exception());
        }
      });
  cancellation.Register([result, connection] {
    const auto running = connection.lock();
    // The connection is stopped only if this call is what cancelled the result; a result that is
    // already set stays as it is.
    if (result.SetCancelled() && running) running->Cancel();
  });
  return result.Task();
}

}  // namespace Veltrane
