#pragma once

#include "framework/assets/bundles/asset_bundle_load_operation.h"
#include "framework/assets/bundles/loaded_asset_bundle.h"

namespace Engine {
class AssetRequest;
class BundleDownload;
}  // namespace Engine

namespace Veltrane {

/// Brings one bundle into memory. It starts in its constructor.
class AssetBundleDownloadOperation : public AssetBundleLoadOperation {
 public:
  AssetBundleDownloadOperation(std::string name, int version) : AssetBundleName(std::move(name)), Version(version) {}

  const std::string AssetBundleName;
  const int Version;
  std::shared_ptr<LoadedAssetBundle> AssetBundleLoaded;  // null until it has succeeded

  bool Update() final;
  bool IsDone() const final { return _done; }
  virtual const std::string& GetSourceURL() const = 0;

 private:
  virtual bool DownloadIsDone() const = 0;
  virtual void FinishDownload() = 0;

  bool _done = false;
};

/// From a file of the build.
class AssetBundleLoadLocalOperation final : public AssetBundleDownloadOperation {
 public:
  AssetBundleLoadLocalOperation(std::string name, int version, std::string fullPath);
  const std::string& GetSourceURL() const override { return _fullPath; }

 private:
  bool DownloadIsDone() const override;
  void FinishDownload() override;

  std::string _fullPath;
  std::shared_ptr<Engine::AssetRequest> _request;
};

/// From the download cache, or else from the server.
class AssetBundleDownloadFromEnjinWebRequestOperation final : public AssetBundleDownloadOperation {
 public:
  AssetBundleDownloadFromEnjinWebRequestOperation(std::string name, int version, std::string url);
  const std::string& GetSourceURL() const override { return _url; }

 private:
  bool DownloadIsDone() const override;
  void FinishDownload() override;

  std::string _url;
  std::shared_ptr<Engine::BundleDownload> _request;
};

}  // namespace Veltrane
