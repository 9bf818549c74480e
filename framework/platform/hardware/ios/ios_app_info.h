#pragma once

#include "engine/object/object.h"
#include "framework/data/storage/keychain.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/ios/ios_hardware_bridge.h"

namespace Veltrane {

class IosAppInfo final : public Engine::Object, public IAppInfo {
 public:
  explicit IosAppInfo(std::string storeId) : _storeId(std::move(storeId)) {}

  std::string SeedId() const override { return _seedId; }
  std::string Id() const override { return _id; }
  std::string StoreId() const override { return _storeId; }
  std::string Version() const override { return _version; }
  std::string ShortVersion() const override { return _shortVersion; }

 private:
  std::string _id = IosHardwareBridge::Call("QVEnjinHardwareGetAppId");
  std::string _version = IosHardwareBridge::Call("QVEnjinHardwareGetAppVersion");
  std::string _shortVersion = IosHardwareBridge::Call("QVEnjinHardwareGetAppShortVersion");
  std::string _seedId = KeychainItem::SeedId();
  std::string _storeId;
};

}  // namespace Veltrane
