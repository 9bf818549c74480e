#pragma once

#include <memory>
#include <string>

#include "engine/frame/routine.h"
#include "engine/object/type.h"

namespace Engine {
class AssetBundle;
class SceneOperation;
}  // namespace Engine

namespace Veltrane {

class AssetBundleManager;

enum class LoadSceneBundleMode { OnlyDownload = 0, Single = 1, Additive = 2 };

/// Work that the bundle client updates every frame. A routine yields it to wait for its end.
class AssetBundleLoadOperation : public Engine::AsyncOperation {
 public:
  std::string Error;  // empty while nothing went wrong
  bool IsLoadedFromCache = false;
  bool IsServerError = false;
  bool MaySucceedLater = false;  // it failed for lack of an answer, or by a server in trouble

  /// True while it needs further updates.
  virtual bool Update() = 0;
};

/// Waits until a bundle and its dependencies are loaded, or one of them cannot be.
class AssetBundleDownloadedOperation : public AssetBundleLoadOperation {
 public:
  AssetBundleDownloadedOperation(AssetBundleManager& manager, std::string assetBundleName);

  bool Update() final;
  bool IsDone() const override { return _bundleDownloaded || !Error.empty(); }

 protected:
  /// False if it lacks what was asked for, so that an older version may serve.
  virtual bool OnBundleLoaded(Engine::AssetBundle&) { return true; }

 private:
  AssetBundleManager* _manager;  // only it calls Update
  std::string _assetBundleName;
  bool _bundleDownloaded = false;
};

/// Loads an asset out of a bundle.
class AssetBundleLoadAssetOperation final : public AssetBundleDownloadedOperation {
 public:
  AssetBundleLoadAssetOperation(AssetBundleManager& manager, std::string assetBundleName, std::string assetName,
                                const Engine::Type& type);

  /// Null, with the reason in Error, when there is no asset of that type.
  std::shared_ptr<Engine::Object> GetAsset(const Engine::Type& type);
  template <class T>
  std::shared_ptr<T> GetAsset() {
    return std::static_pointer_cast<T>(GetAsset(Engine::Type::Of<T>()));
  }

 private:
  bool OnBundleLoaded(Engine::AssetBundle& bundle) override;

  std::string _assetName;
  const Engine::Type* _type;
  std::shared_ptr<Engine::Object> _asset;
};

/// Loads a scene out of a bundle.
class AssetBundleLoadLevelOperation final : public AssetBundleDownloadedOperation {
 public:
  AssetBundleLoadLevelOperation(AssetBundleManager& manager, std::string assetBundleName, std::string levelName,
                                LoadSceneBundleMode mode);

  bool IsDone() const override;

 private:
  bool OnBundleLoaded(Engine::AssetBundle& bundle) override;

  std::string _levelName;
  LoadSceneBundleMode _loadSceneMode;
  std::shared_ptr<Engine::SceneOperation> _request;
};

}  // namespace Veltrane
