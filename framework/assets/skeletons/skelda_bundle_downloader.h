#pragma once

#include <memory>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/files/resources.h"
#include "framework/assets/downloads/bundle_downloader.h"
#include "framework/assets/skeletons/skelda_asset_data.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Fetches all assets of a skeleton side by side.
class SkeldaBundleDownloader final : public Engine::Object, public IDisposable {
 public:
  std::shared_ptr<Engine::TextAsset> Json, Atlas;
  std::vector<std::shared_ptr<Engine::Picture>> Textures;  // in order of arrival

  /// Replaces the request under way. `onSuccess` is called once all have arrived, `onError` for each asset that fails;
  /// either may run inside this call and start another request.
  void DownloadBundles(SkeldaAssetData data, Engine::Action onSuccess, Engine::Action onError);
  /// No success is reported from now on.
  void Dispose() override { _onSuccess = nullptr; }

 private:
  void OnJson(const std::shared_ptr<Engine::TextAsset>& json);
  void OnAtlas(const std::shared_ptr<Engine::TextAsset>& atlas);
  void OnTexture(const std::shared_ptr<Engine::Picture>& texture);
  void DownloadCompleted();

  BundleDownloader<Engine::TextAsset> _jsonAssetBundle, _atlasAssetBundle;
  std::vector<BundleDownloader<Engine::Picture>> _textureAssetBundles;
  std::size_t _amountElements = 0;  // still expected
  int _request = 0;                 // the number of the newest one
  Engine::Action _onSuccess;
};

}  // namespace Veltrane
