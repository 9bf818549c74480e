/*
 * Works through a queue of picture downloads with at most one under way. Adding a bundle enters
 * the loop in StartDownloadBundle, which marks the current item and hands it to a downloader.
 * Success and failure both clear the mark and enter the loop again, until the queue is empty.
 */
#include "framework/assets/downloads/bundle_preload_manager.h"

#include "engine/draw/picture.h"
#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/assets/downloads/bundle_downloader.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
bool NeedsDownload(const BundleQueueModel& item) {
  // Without a manager the answer is no, so nothing is queued; starting a download would throw
  // then.
  const auto* bundles = Services::Get().Resolve<AssetBundleManager>();
  return bundles && bundles->NeedsDownload(item.GetFullBundleName());
}
}  // namespace

void BundlePreloadManager::AddBundleToQueue(const std::string& bundleName, const std::string& extension) {
  BundleQueueModel item{bundleName, extension};
  if (IsBundleInQueue(bundleName) || !NeedsDownload(item)) return;
  _bundleQueues.push_back(std::move(item));
  StartDownloadBundle();
}

bool BundlePreloadManager::IsBundleInQueue(const std::string& bundleName) const {
  return std::any_of(_bundleQueues.begin(), _bundleQueues.end(),
                     [&](const BundleQueueModel& item) { return item.BundleName == bundleName; });
}

void BundlePreloadManager::StartDownloadBundle() {
  while (!_currentPreloadingBundle && !_bundleQueues.empty()) {
    const BundleQueueModel item = std::move(_bundleQueues.front());
    _bundleQueues.pop_front();
    // Asked again, as the bundle may have arrived while it waited, for instance when it was added
    // a second time during its own fetch.
    if (!NeedsDownload(item)) continue;
    // Set before the call, since a callback may run inside it: set afterwards, the mark would
    // outlast its download and block the queue.
    _currentPreloadingBundle = item;
    DownloaderProvider<Engine::Picture>::DownloadBundle(item.BundleName, item.Extension,
                                                        Engine::Method<&BundlePreloadManager::OnPreloadSuccess>(this),
                                                        Engine::Method<&BundlePreloadManager::OnPreloadFail>(this));
  }
}

void BundlePreloadManager::OnPreloadSuccess(const std::shared_ptr<Engine::Picture>&) {
  _currentPreloadingBundle.reset();
  StartDownloadBundle();
}

// The failed bundle is not queued again. Its name has to be logged before the reset, which
// destroys it.
void BundlePreloadManager::OnPreloadFail() {
  LogW("=BundlePreloadManager=OnPreload Bundle Fail==" + _currentPreloadingBundle->BundleName);
  _currentPreloadingBundle.reset();
  StartDownloadBundle();
}

}  // namespace Veltrane
