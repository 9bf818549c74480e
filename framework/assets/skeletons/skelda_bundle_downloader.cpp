/*
 * Gathers the json, the atlas and the textures of a skeleton and counts down to a single success
 * call. DownloadBundles clears the previous results, sets the count and starts one downloader for
 * each asset; each arrival stores its asset and lowers the count. A request number tells the
 * starting code whether a callback has begun a newer request meanwhile.
 */
#include "framework/assets/skeletons/skelda_bundle_downloader.h"

#include "framework/assets/bundles/utility.h"

namespace Veltrane {

void SkeldaBundleDownloader::DownloadBundles(SkeldaAssetData data, Engine::Action onSuccess, Engine::Action onError) {
  using Engine::Method;
  // Cancelling must come before the texture downloaders are replaced: destroying one does not stop
  // its download, which would then count towards the new request.
  _jsonAssetBundle.CancelDownload();
  _atlasAssetBundle.CancelDownload();
  for (auto& downloader : _textureAssetBundles) downloader.CancelDownload();
  _textureAssetBundles.assign(data.Textures.size(), {});
  Json = Atlas = nullptr;
  Textures.clear();
  // The textures plus json and atlas: two textures make 4. It has to be set before the first
  // download, which may arrive inside its call.
  _amountElements = data.Textures.size() + 2;
  _onSuccess = std::move(onSuccess);

  // A callback inside one of these calls may start a newer request: this one must not add to it.
  const int request = ++_request;
  _jsonAssetBundle.DownloadBundle(data.Json, Utility::JsonExtension, Method<&SkeldaBundleDownloader::OnJson>(this),
                                  onError, false);
  // If the json fails at once and the error callback starts a fallback, _request is 2 against 1
  // here, and the atlas is left alone.
  if (request != _request) return;
  _atlasAssetBundle.DownloadBundle(data.Atlas, Utility::TextExtension, Method<&SkeldaBundleDownloader::OnAtlas>(this),
                                   onError, false);
  for (std::size_t index = 0; index < data.Textures.size() && request == _request; ++index) {
    _textureAssetBundles[index].DownloadBundle(data.Textures[index], Utility::PictureExtension,
                                               Method<&SkeldaBundleDownloader::OnTexture>(this), onError, false);
  }
}

void SkeldaBundleDownloader::OnJson(const std::shared_ptr<Engine::TextAsset>& json) {
  Json = json;
  DownloadCompleted();
}

void SkeldaBundleDownloader::OnAtlas(const std::shared_ptr<Engine::TextAsset>& atlas) {
  Atlas = atlas;
  DownloadCompleted();
}

void SkeldaBundleDownloader::OnTexture(const std::shared_ptr<Engine::Picture>& texture) {
  Textures.push_back(texture);
  DownloadCompleted();
}

void SkeldaBundleDownloader::DownloadCompleted() {
  // A failed asset never counts down: of 4 expected, one failure leaves the count at 1 and success
  // is not called. The callback is taken out before it runs, so that one set by a new request
  // inside it is kept.
  if (--_amountElements == 0) std::exchange(_onSuccess, nullptr)();
}

}  // namespace Veltrane
