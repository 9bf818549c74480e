#pragma once

#include "engine/object/object.h"
#include "framework/platform/hardware/app_info.h"

namespace Veltrane {

/// Starts with what the program told the engine's Device. Without a build number, the minute of its creation stands in.
class EnjinAppInfo final : public Engine::Object, public IAppInfo {
 public:
  EnjinAppInfo();

  std::string SeedId() const override { return _seedId; }
  std::string Id() const override { return _id; }
  std::string StoreId() const override { return _storeId; }
  std::string Version() const override { return _version; }
  std::string ShortVersion() const override { return _shortVersion; }

  void SetSeedId(std::string id) { _seedId = std::move(id); }
  void SetId(std::string id) { _id = std::move(id); }
  void SetStoreId(std::string id) { _storeId = std::move(id); }
  void SetVersion(std::string version) { _version = std::move(version); }
  void SetShortVersion(std::string version) { _shortVersion = std::move(version); }

 private:
  std::string _seedId, _id, _storeId, _version, _shortVersion;
};

}  // namespace Veltrane
