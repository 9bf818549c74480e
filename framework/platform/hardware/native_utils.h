#pragma once

#include <string>
#include <vector>

namespace Veltrane {

struct ShortcutItem {
  std::string Type, Title, Subtitle, Icon;
};

struct ShareOptions {
  static ShareOptions Default() { return {0.5f, 1.0f, ""}; }
  bool IsValid() const { return true; }

  float HorizontalScreenPosition = 0;
  float VerticalScreenPosition = 0;
  std::string ChooserCaption;
};

/// What the platform offers outside the game: other apps, the store, sharing.
class INativeUtils {
 public:
  virtual ~INativeUtils() = default;

  virtual bool IsInstalled(const std::string& appId) = 0;
  virtual void OpenApp(const std::string& appId) = 0;
  virtual void OpenStore(const std::string& appId) = 0;
  // The store page of this app
  virtual void OpenStore() = 0;
  virtual void OpenUpgrade() = 0;
  virtual void OpenReview() = 0;

  virtual bool SupportsReviewDialog() const = 0;
  /// May throw unless SupportsReviewDialog.
  virtual void DisplayReviewDialog() = 0;

  virtual const std::vector<ShortcutItem>& ShortcutItems() const = 0;
  virtual void SetShortcutItems(std::vector<ShortcutItem> items) = 0;

  /// Ends the process at once, to try out crash reporting.
  virtual void ForceCrash() = 0;

  virtual void Share(const std::string& body, const std::string& imageUrl, const ShareOptions& options) = 0;
  virtual void ShareByMail(const std::string& subject, const std::string& body, const std::string& imageUrl,
                           const ShareOptions& options) = 0;
  virtual void ShareBySMS(const std::string& subject, const std::string& body, const std::string& imageUrl,
                          const ShareOptions& options) = 0;
  virtual bool ShareByWhatsapp(const std::string& subject) = 0;
  virtual bool ShareLinkByFBMessenger(const std::string& link) = 0;
};

}  // namespace Veltrane
