#pragma once

#include "engine/object/object.h"
#include "framework/core/native/android_context.h"
#include "framework/platform/hardware/app_info.h"

namespace Veltrane {

class AndroidAppInfo final : public Engine::Object, public IAppInfo {
 public:
  /// Throws on any other platform.
  AndroidAppInfo();

  /// Null without a package manager.
  static PhoneObject PackageInfo();
  static std::string PackageName() { return AndroidContext::PackageName(); }

  std::string SeedId() const override { return PackageName(); }
  std::string Id() const override { return PackageName(); }
  std::string StoreId() const override { return PackageName(); }
  std::string Version() const override;
  std::string ShortVersion() const override;

 private:
  mutable std::optional<std::string> _version, _shortVersion;
};

}  // namespace Veltrane
