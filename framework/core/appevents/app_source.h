#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/ordered_map.h"
#include "engine/object/type.h"
#include "framework/data/attr/attr.h"

namespace Veltrane {

enum class AppSourceOrigin { Unknown = 0, LocalNotification = 1, PushNotification = 2, Url = 3, Shortcut = 4 };
void Describe(Engine::EnumBuilder<AppSourceOrigin>& values);

/// How and from where the application was opened: a notification, a link, a shortcut. Immutable.
///
/// The platform reports it as JSON: {"origin": "push_notification", "opened": true, "url": "...", "params": {"a":
/// "1"}}. Members of an unexpected type count as missing.
class AppSource {
 public:
  using Parameters = Engine::OrderedMap<std::string, std::string>;

  static constexpr const char* OriginJsonKey = "origin";
  static constexpr const char* UrlJsonKey = "url";
  static constexpr const char* ParamsJsonKey = "params";
  static constexpr const char* OpenedAppJsonKey = "opened";

  AppSource() = default;
  explicit AppSource(AppSourceOrigin origin, std::optional<Parameters> parms = {}, std::optional<std::string> url = {},
                     bool openedApp = false);
  // (Templates, so that a string literal is not taken for the flag.)
  AppSource(AppSourceOrigin origin, std::optional<Parameters> parms, std::same_as<bool> auto opened)
      : AppSource(origin, std::move(parms), {}, opened) {}
  AppSource(AppSourceOrigin origin, std::same_as<bool> auto opened) : AppSource(origin, std::nullopt, {}, opened) {}
  explicit AppSource(std::string url, bool opened = false)
      : AppSource(AppSourceOrigin::Url, std::nullopt, std::move(url), opened) {}

  AppSourceOrigin Origin() const { return _origin; }
  /// Always absolute.
  const std::optional<std::string>& Url() const { return _url; }
  /// False if the source arrived while the application was running.
  bool OpenedApp() const { return _openedApp; }
  /// The parameters as "a=1&b=x%20y".
  const std::string& ParametersQuery() const { return _parametersQuery; }
  std::optional<std::string> GetParameter(std::string_view key) const;
  std::string ToString() const;

  static AppSourceOrigin OriginFromName(std::string_view name);
  /// On unreadable input, returns false and leaves `source` at its default.
  static bool TryJson(const AttrDic& attr, AppSource& source);
  static bool TryJson(std::string_view text, AppSource& source);
  /// Appends the sources in a JSON list. False if not all of it could be read.
  static bool TryJsonList(std::string_view text, std::vector<AppSource>& sources);

 private:
  AppSourceOrigin _origin = AppSourceOrigin::Unknown;
  std::optional<std::string> _url;
  bool _openedApp = false;
  std::optional<Parameters> _params;
  std::string _parametersQuery;
};

}  // namespace Veltrane
