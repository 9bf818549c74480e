#pragma once

#include "framework/core/appevents/app_source.h"

namespace Veltrane {

class VeltraneEventTrackerAppSourceExtension {
 public:
  static constexpr const char* SourceKey = "source";
  static constexpr const char* DetailKey = "detail";
  static constexpr const char* DefaultSource = "app";
  static constexpr const char* FacebookSource = "facebook";
  static constexpr const char* FacebookUrlParam = "applink_data";

  /// Where the app was opened from, as the event "game.open" says it.
  static AttrDic ToEventTrackerOriginData(const AppSource& source);
};

}  // namespace Veltrane
