/*
 * Translates between deep link records and their written forms. Each converter adds its own frame
 * of scheme, host or intent around shared helpers: QueryOf and PathAndQueryOf write the common
 * part, FixAction and RecordOf read it back. The referrer is mixed into the query on writing and
 * taken out again on reading, so both directions depend on the same three parameter names.
 */
#include "framework/marketing/deeplink/deep_link_converters.h"

#include "framework/platform/hardware/app_info.h"
#include "framework/platform/network/uri.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

std::optional<std::string> TakeParameter(DeepLinkData& data, std::string_view key) {
  const std::string* found = data.Parameters.Find(key);
  if (!found) return std::nullopt;
  // Copied before the erase, which destroys the text that found points to.
  std::string value = *found;
  data.Parameters.erase(key);
  return value;
}

/// Without a host, any will do.
std::optional<Uri> ParseOwnUri(std::string_view text, std::string_view scheme,
                               std::optional<std::string_view> host = {}) {
  auto uri = Uri::TryParse(text);
  const bool isOwn = uri && Engine::EqualsIgnoringCase(uri->Scheme(), scheme) &&
                     (!host || Engine::EqualsIgnoringCase(uri->Host(), *host));
  return isOwn ? uri : std::nullopt;
}

}  // namespace

std::string BaseDeepLinkConverter::QueryOf(const DeepLinkData& data) {
  // The values are optional here, unlike those of the record, because a referrer may lack some of
  // its fields.
  Engine::OrderedMap<std::string, std::optional<std::string>> parameters;
  for (const auto& [key, value] : data.Parameters) parameters.Set(key, value);
  if (data.Referrer) {
    parameters.Set(ReferrerIdParam, data.Referrer->Id);
    parameters.Set(ReferrerNameParam, data.Referrer->Name);
    parameters.Set(ReferrerImageParam, data.Referrer->Image);
  }
  return StringUtils::DictionaryToQuery(parameters);
}

std::string BaseDeepLinkConverter::PathAndQueryOf(const DeepLinkData& data) {
  std::vector<std::string> segments;
  // Escaped piece by piece: escaping the whole action would also encode the slashes that separate
  // "level" from "12".
  for (const std::string_view segment : Engine::Split(data.Action, '/')) segments.push_back(Engine::EscapeUrl(segment));
  const std::string query = QueryOf(data);
  return StringUtils::Join(segments, "/") + (query.empty() ? "" : "?") + query;
}

DeepLinkData BaseDeepLinkConverter::RecordOf(std::string action, std::string_view query) {
  DeepLinkData data{.Action = std::move(action)};
  if (!query.empty()) data.Parameters = StringUtils::QueryToDictionary(query);
  // Taken out, not just read, so that they do not stay among the parameters: "x=1&referrer_id=7"
  // leaves x=1 there and gives a referrer with Id 7.
  const DeepLinkReferrerData referrer{TakeParameter(data, ReferrerIdParam), TakeParameter(data, ReferrerNameParam),
                                      TakeParameter(data, ReferrerImageParam)};
  if (referrer.Id || referrer.Name || referrer.Image) data.Referrer = referrer;
  return data;
}

std::string BaseDeepLinkConverter::FixAction(std::string_view action) {
  if (action.starts_with('/')) action.remove_prefix(1);
  // At most one slash goes from each end: "/level/12/" gives "level/12". Trimming comes before
  // unescaping, so an escaped slash at an end is kept as part of the action.
  if (action.size() > 1 && action.ends_with('/')) action.remove_suffix(1);
  return Engine::UnescapeUrl(action);
}

std::optional<DeepLinkData> HostDeepLinkConverter::Parse(std::string_view text) const {
  const auto uri = ParseOwnUri(text, _scheme);
  if (!uri) return std::nullopt;
  return RecordOf(FixAction(uri->Host() + uri->Path()), uri->Query());
}

std::optional<DeepLinkData> PathDeepLinkConverter::Parse(std::string_view text) const {
  const auto uri = ParseOwnUri(text, _scheme, _host);
  if (!uri) return std::nullopt;
  return RecordOf(FixAction(uri->Path()), uri->Query());
}

std::string AndroidChromeDeepLinkConverter::Serialize(const DeepLinkData& data) const {
  StringUtils::Query fragment{{SchemeParam, _scheme}};
  // Both the package and the web fallback are optional and are left out when there is nothing to
  // write.
  if (_appInfo) fragment.Set(PackageParam, _appInfo->Id());
  if (!data.WebFallback.value_or("").empty()) fragment.Set(WebFallbackParam, *data.WebFallback);
  return Engine::Format("{0}://{1}{2}#Intent;{3};end", IntentScheme, _host, RootedPathAndQueryOf(data),
                        StringUtils::DictionaryToQuery(fragment, {'#', ';', '='}));
}

std::optional<DeepLinkData> AndroidChromeDeepLinkConverter::Parse(std::string_view text) const {
  // Checks for the app's own scheme, not for "intent", which is used only on writing.
  const auto uri = ParseOwnUri(text, _scheme, _host);
  if (!uri) return std::nullopt;
  // FixAction is not used, so the action keeps its leading slash: "/level/12".
  // RootedPathAndQueryOf allows for that and adds no second one.
  DeepLinkData data = RecordOf(Engine::UnescapeUrl(uri->Path()), uri->Query());
  data.WebFallback = TakeParameter(data, WebFallbackParam);
  return data;
}

std::string QueryDeepLinkConverter::Serialize(const DeepLinkData& data) const {
  const std::string query = QueryOf(data);
  // The mark is written only between two halves: "level/12?x=1", but "level/12" or "x=1" alone.
  // The action is not escaped.
  return data.Action + (data.Action.empty() || query.empty() ? "" : "?") + query;
}

std::optional<DeepLinkData> QueryDeepLinkConverter::Parse(std::string_view text) const {
  // The last mark splits the text, so an earlier one stays in the action: "a?b?x=1" gives the
  // action "a?b" and x=1.
  if (const std::size_t mark = text.rfind('?'); mark != text.npos)
    return RecordOf(std::string(text.substr(0, mark)), text.substr(mark + 1));
  // Without a mark, an equals sign decides: "x=1" is read as a query, "level/12" as an action.
  return text.find('=') == text.npos ? RecordOf(std::string(text), "") : RecordOf("", text);
}

}  // namespace Veltrane
