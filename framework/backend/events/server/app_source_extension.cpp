/*
 * Turns the source that opened the app into the name and detail that a tracking event carries.
 */
#include "framework/backend/events/server/app_source_extension.h"

#include "framework/platform/network/uri.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

AttrDic VeltraneEventTrackerAppSourceExtension::ToEventTrackerOriginData(const AppSource& source) {
  const auto name = [&] {
    const auto link = Uri::TryParse(source.Url().value_or(""));
    // Tested before the origin, so it wins over it: a push notification whose link has the query
    // "applink_data=x" is reported as "facebook", not as "push".
    if (link && StringUtils::QueryToDictionary(link->Query()).contains(FacebookUrlParam)) return FacebookSource;
    switch (source.Origin()) {
      case AppSourceOrigin::LocalNotification:
        return "local";
      case AppSourceOrigin::PushNotification:
        return "push";
      case AppSourceOrigin::Url:
        return "url";
      case AppSourceOrigin::Shortcut:
        return "appshortcut";
      default:
        return DefaultSource;
    }
  };
  // The detail is the full link where there is one, else the query built from the parameters.
  return {{SourceKey, name()}, {DetailKey, source.Url().value_or(source.ParametersQuery())}};
}

}  // namespace Veltrane
