/*
 * Turns the platform's JSON report of how the application was opened into AppSource values. The
 * TryJson that takes text parses it and hands the dictionary to the other overload, which reads
 * the members, filters the URL and builds the result; TryJsonList does so for the elements of a
 * list. Both functions that take text turn a std::exception into false.
 */
#include "framework/core/appevents/app_source.h"

#include "framework/data/attr/json_attr_parser.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

constexpr std::pair<std::string_view, AppSourceOrigin> kOriginNames[] = {
    {"local_notification", AppSourceOrigin::LocalNotification},
    {"push_notification", AppSourceOrigin::PushNotification},
    {"url", AppSourceOrigin::Url},
    {"shortcut", AppSourceOrigin::Shortcut},
};

bool IsAbsoluteUrl(std::string_view text) {
  constexpr std::string_view kAllowed = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789+-.";
  // The first 52 characters are the 26 small and 26 capital letters, so these must stay in front
  // in kAllowed.
  constexpr std::string_view kLetters = kAllowed.substr(0, 52);
  const std::size_t end = text.find(':');
  if (end == std::string_view::npos || end + 1 == text.size() || kLetters.find(text[0]) == std::string_view::npos)
    return false;
  const bool isScheme = text.substr(0, end).find_first_not_of(kAllowed) == std::string_view::npos;
  return isScheme && text.find_first_of(" \t\r\n") == std::string_view::npos;
}

}  // namespace

void Describe(Engine::EnumBuilder<AppSourceOrigin>& values) {
  using enum AppSourceOrigin;
  values.Values<Unknown, LocalNotification, PushNotification, Url, Shortcut>();
}

AppSource::AppSource(AppSourceOrigin origin, std::optional<Parameters> parms, std::optional<std::string> url,
                     bool openedApp)
    : _origin(origin), _url(std::move(url)), _openedApp(openedApp), _params(std::move(parms)) {
  // Reads _params, because parms has already been moved from.
  if (_params) _parametersQuery = StringUtils::DictionaryToQuery(*_params);
}

std::optional<std::string> AppSource::GetParameter(std::string_view key) const {
  // Missing parameters and a missing key both give nullopt, while a key with an empty value gives
  // an empty string.
  const std::string* value = _params ? _params->Find(key) : nullptr;
  return value ? std::optional(*value) : std::nullopt;
}

std::string AppSource::ToString() const {
  std::string text = "[" + Engine::ToText(_origin) + " OpenedApp=" + Engine::ToText(_openedApp);
  if (_url) text += " Url=" + *_url;
  if (_params && !_params->empty()) text += " " + StringUtils::DictToString(*_params);
  return text + "]";
}

AppSourceOrigin AppSource::OriginFromName(std::string_view name) {
  for (const auto& [known, origin] : kOriginNames) {
    if (known == name) return origin;
  }
  return AppSourceOrigin::Unknown;
}

bool AppSource::TryJson(const AttrDic& attr, AppSource& source) {
  source = AppSource();
  if (attr.IsNone()) return false;
  std::optional<Parameters> parameters;
  if (const Attr given = attr[ParamsJsonKey]; given.IsDic()) {
    parameters.emplace();
    for (const auto& [key, value] : given.AsDic()) parameters->Set(key, value.ToString());
  }
  const std::string given = attr[UrlJsonKey].ToValue<std::string>();
  std::optional<std::string> url;
  // A relative or malformed URL is dropped without failing the whole source.
  if (IsAbsoluteUrl(given)) url = given;
  // Assigned only once the members have been read, so an exception on the way leaves the default
  // set above.
  source = AppSource(OriginFromName(attr[OriginJsonKey].ToValue<std::string>()), std::move(parameters), std::move(url),
                     attr[OpenedAppJsonKey].ToBool());
  return true;
}

bool AppSource::TryJson(std::string_view text, AppSource& source) {
  source = AppSource();
  if (text.empty()) return false;
  try {
    return TryJson(JsonAttrParser::SimpleParse(text).AsDic(), source);
  } catch (const std::exception&) {
    return false;
  }
}

bool AppSource::TryJsonList(std::string_view text, std::vector<AppSource>& sources) {
  try {
    for (const Attr& element : JsonAttrParser::SimpleParse(text).AsList()) {
      AppSource source;
      if (TryJson(element.AsDic(), source)) sources.push_back(std::move(source));
    }
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

}  // namespace Veltrane
