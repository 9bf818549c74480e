#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "engine/object/object.h"
#include "framework/assets/bundles/utility.h"

namespace Engine {
class Picture;
}

namespace Veltrane {

struct BundleQueueModel {
  std::string BundleName, Extension;
  std::string GetFullBundleName() const { return Utility::GetBundleName(BundleName, Extension); }
};

/// Fetches pictures ahead of time, one after another, so that they are on the device before a screen needs them.
class BundlePreloadManager final : public Engine::Object {
 public:
  /// Does nothing for a bundle that is queued or on the device already.
  void AddBundleToQueue(const std::string& bundleName, const std::string& extension);
  /// The one that is being fetched has left the queue.
  bool IsBundleInQueue(const std::string& bundleName) const;

 private:
  void StartDownloadBundle();
  void OnPreloadSuccess(const std::shared_ptr<Engine::Picture>& texture);
  void OnPreloadFail();

  std::deque<BundleQueueModel> _bundleQueues;
  std::optional<BundleQueueModel> _currentPreloadingBundle;
};

}  // namespace Veltrane
