/*
 * Waits for a bundle through the manager and then takes an asset or a scene out of it. Each Update
 * polls the manager until it returns a bundle or an error, and hands the bundle to OnBundleLoaded.
 * If that refuses it, the manager may give way to another one and the polling goes on. Results are
 * read once IsDone is true.
 */
#include "framework/assets/bundles/asset_bundle_load_operation.h"

#include "engine/files/asset_bundle.h"
#include "engine/scene/scene.h"
#include "framework/assets/bundles/asset_bundle_manager.h"

namespace Veltrane {

AssetBundleDownloadedOperation::AssetBundleDownloadedOperation(AssetBundleManager& manager, std::string assetBundleName)
    : _manager(&manager), _assetBundleName(std::move(assetBundleName)) {}

bool AssetBundleDownloadedOperation::Update() {
  if (_bundleDownloaded) return false;
  const LoadedAssetBundle* loaded = _manager->Poll(_assetBundleName, Error);
  // Without a bundle, an empty Error means to keep waiting, and any other ends the operation.
  if (!loaded) return Error.empty();
  // GiveWay is asked only after a refusal. If it declines too, the operation ends with what it
  // has, and GetAsset reports the missing asset.
  _bundleDownloaded = OnBundleLoaded(*loaded->AssetBundle()) || !_manager->GiveWay(_assetBundleName, *loaded);
  return !_bundleDownloaded;
}

AssetBundleLoadAssetOperation::AssetBundleLoadAssetOperation(AssetBundleManager& manager, std::string assetBundleName,
                                                             std::string assetName, const Engine::Type& type)
    : AssetBundleDownloadedOperation(manager, std::move(assetBundleName)),
      _assetName(std::move(assetName)),
      _type(&type) {}

bool AssetBundleLoadAssetOperation::OnBundleLoaded(Engine::AssetBundle& bundle) {
  _asset = bundle.Load(_assetName, *_type);
  return _asset != nullptr;
}

// Call it only when the operation is done: an early call fills Error, which IsDone takes for the
// end. An earlier error is kept, as it is closer to the cause.
std::shared_ptr<Engine::Object> AssetBundleLoadAssetOperation::GetAsset(const Engine::Type& type) {
  if (_asset && Engine::Type::Of(*_asset).Is(type)) return _asset;
  if (Error.empty()) {
    Error = _asset ? "Asset from request is not from the expected type."
                   : "Can not retrieve asset from AssetBundleRequest.";
  }
  return nullptr;
}

AssetBundleLoadLevelOperation::AssetBundleLoadLevelOperation(AssetBundleManager& manager, std::string assetBundleName,
                                                             std::string levelName, LoadSceneBundleMode mode)
    : AssetBundleDownloadedOperation(manager, std::move(assetBundleName)),
      _levelName(std::move(levelName)),
      _loadSceneMode(mode) {}

bool AssetBundleLoadLevelOperation::OnBundleLoaded(Engine::AssetBundle& bundle) {
  if (_loadSceneMode == LoadSceneBundleMode::OnlyDownload) return true;
  const auto mode =
      _loadSceneMode == LoadSceneBundleMode::Single ? Engine::LoadSceneMode::Single : Engine::LoadSceneMode::Additive;
  if (auto content = bundle.Load<Engine::SceneObject>(_levelName)) {
    _request = Engine::Scenes::Get().LoadAsync(_levelName, std::move(content), mode);
  } else {
    Error = "LoadSceneAsync loading failed.";
  }
  // True even on failure, so a missing scene ends in Error and does not make the manager give way.
  return true;
}

bool AssetBundleLoadLevelOperation::IsDone() const {
  // Updates stop once the bundle has been handled, so from then on the scene request alone tells
  // when the wait is over.
  return _request ? _request->IsDone() : AssetBundleDownloadedOperation::IsDone();
}

}  // namespace Veltrane
