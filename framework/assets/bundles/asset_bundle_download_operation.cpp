/*
 * Loads one bundle from a file or through the download cache, and reports the outcome in public
 * fields. The constructors start the request; Update then polls DownloadIsDone and calls
 * FinishDownload a single time, which sets either AssetBundleLoaded or Error.
 */
#include "framework/assets/bundles/asset_bundle_download_operation.h"

#include "engine/files/download_cache.h"

namespace Veltrane {

bool AssetBundleDownloadOperation::Update() {
  if (!_done && DownloadIsDone()) {
    FinishDownload();
    _done = true;
  }
  // False tells the caller that no more updates are needed, after a failure too.
  return !_done;
}

// The request reads the member, since the parameter has been moved from. This relies on _fullPath
// being declared before _request.
AssetBundleLoadLocalOperation::AssetBundleLoadLocalOperation(std::string name, int version, std::string fullPath)
    : AssetBundleDownloadOperation(std::move(name), version),
      _fullPath(std::move(fullPath)),
      _request(Engine::AssetBundle::OpenAsync(_fullPath)) {}

bool AssetBundleLoadLocalOperation::DownloadIsDone() const {
  return _request->IsDone();
}

void AssetBundleLoadLocalOperation::FinishDownload() {
  if (auto bundle = _request->Get<Engine::AssetBundle>()) {
    AssetBundleLoaded = std::make_shared<LoadedAssetBundle>(std::move(bundle));
  } else {
    Error = AssetBundleName + " is not a valid asset bundle. FullPath: " + _fullPath;
  }
}

AssetBundleDownloadFromEnjinWebRequestOperation::AssetBundleDownloadFromEnjinWebRequestOperation(std::string name,
                                                                                                 int version,
                                                                                                 std::string url)
    : AssetBundleDownloadOperation(std::move(name), version),
      _url(std::move(url)),
      _request(Engine::DownloadCache::Get().Fetch(_url, version)) {}

bool AssetBundleDownloadFromEnjinWebRequestOperation::DownloadIsDone() const {
  return !_request || _request->IsDone();
}

void AssetBundleDownloadFromEnjinWebRequestOperation::FinishDownload() {
  // Lets go of the request when this returns. It is null from then on, so this must not run twice,
  // which _done in Update ensures.
  const auto request = std::exchange(_request, nullptr);
  IsLoadedFromCache = request->Bundle() && request->ResponseCode() == 0;
  IsServerError = request->ResponseCode() >= 500;
  // Without a bundle, code 0 means that no answer came, which may be worth another try, as is a
  // 503. A 404 is final.
  MaySucceedLater = IsServerError || (request->ResponseCode() == 0 && !request->Bundle());
  Error = request->Error();
  if (request->Bundle()) {
    AssetBundleLoaded = std::make_shared<LoadedAssetBundle>(request->Bundle());
  } else if (Error.empty()) {
    Error = AssetBundleName + " is not a valid asset bundle.";
  }
}

}  // namespace Veltrane
