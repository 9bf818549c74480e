#pragma once

#include <stdexcept>

#include "engine/object/object.h"
#include "framework/platform/hardware/native_utils.h"

namespace Veltrane {

/// For platforms without a store or a share sheet.
class EmptyNativeUtils final : public Engine::Object, public INativeUtils {
 public:
  bool IsInstalled(const std::string&) override { return false; }
  void OpenApp(const std::string&) override {}
  void OpenStore(const std::string&) override {}
  void OpenStore() override {}
  void OpenUpgrade() override {}
  void OpenReview() override {}
  bool SupportsReviewDialog() const override { return false; }
  void DisplayReviewDialog() override {}
  const std::vector<ShortcutItem>& ShortcutItems() const override { return _shortcutItems; }
  void SetShortcutItems(std::vector<ShortcutItem> items) override { _shortcutItems = std::move(items); }
  void ForceCrash() override { throw std::logic_error("Forced crash: null reference"); }
  void Share(const std::string&, const std::string&, const ShareOptions&) override {}
  void ShareByMail(const std::string&, const std::string&, const std::string&, const ShareOptions&) override {}
  void ShareBySMS(const std::string&, const std::string&, const std::string&, const ShareOptions&) override {}
  bool ShareByWhatsapp(const std::string&) override { return false; }
  bool ShareLinkByFBMessenger(const std::string&) override { return false; }

 private:
  std::vector<ShortcutItem> _shortcutItems;
};

}  // namespace Veltrane
