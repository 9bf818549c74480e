#pragma once

#include "engine/object/type.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/native_utils.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

class AndroidNativeUtils final : public Engine::Object, public INativeUtils {
 public:
  static constexpr const char* ShareUtilsFullClassName = "com.veltrane.morvex.hardware.ShareUtils";
  static void Describe(Engine::TypeBuilder<AndroidNativeUtils>& type);

  /// Null for an app that is not installed or has no screen.
  static PhoneObject GetLaunchIntentForPackage(const std::string& name);

  bool IsInstalled(const std::string& appId) override;
  void OpenApp(const std::string& appId) override;
  void OpenStore(const std::string& appId) override;
  void OpenStore() override { OpenStore(_appInfo->Id()); }
  void OpenUpgrade() override { OpenStore(); }
  void OpenReview() override { OpenStore(); }
  bool SupportsReviewDialog() const override { return false; }
  void DisplayReviewDialog() override;
  const std::vector<ShortcutItem>& ShortcutItems() const override { return _shortcutItems; }
  void SetShortcutItems(std::vector<ShortcutItem> items) override { _shortcutItems = std::move(items); }
  void ForceCrash() override;
  void Share(const std::string& body, const std::string& imageUrl, const ShareOptions& options) override;
  void ShareByMail(const std::string& subject, const std::string& body, const std::string& imageUrl,
                   const ShareOptions& options) override;
  void ShareBySMS(const std::string& subject, const std::string& body, const std::string& imageUrl,
                  const ShareOptions& options) override;
  bool ShareByWhatsapp(const std::string& subject) override;
  bool ShareLinkByFBMessenger(const std::string& link) override;

 private:
  IAppInfo* _appInfo = nullptr;
  std::vector<ShortcutItem> _shortcutItems;
};

}  // namespace Veltrane
