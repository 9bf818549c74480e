#include "framework/platform/hardware/enjin/enjin_app_info.h"

#include "engine/device/device.h"
#include "engine/object/text.h"
#include "framework/util/time/date_time.h"

namespace Veltrane {

EnjinAppInfo::EnjinAppInfo()
    : _id(Engine::Device::Get().AppIdentifier),
      _version(Engine::Device::Get().AppBuild),
      _shortVersion(Engine::Device::Get().AppVersion) {
  if (!_version.empty()) return;
  const DateTime now = DateTime::UtcNow();
  _version = Engine::Format("{0:00}{1:00}{2:00}{3:00}{4:00}", now.Year() % 100, now.Month(), now.Day(), now.Hour(),
                            now.Minute());
}

}  // namespace Veltrane
