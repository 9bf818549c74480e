#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <unordered_map>

#include "framework/assets/bundles/asset_bundle_load_operation.h"
#include "framework/assets/bundles/asset_bundle_settings.h"
#include "framework/assets/bundles/asset_bundles_parsed_data.h"
#include "framework/assets/bundles/loaded_asset_bundle.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class AssetBundleDownloadOperation;
class AssetBundleListConfig;
class Attr;
class AttrList;
class IConnectivityWatcher;
class ICoroutineRunner;

/// Supplies the game with asset bundles. Its catalogue lists those that ship with the build; a configuration may add
/// more, or newer versions, which are downloaded once and then served from the cache.
///
///   bundles.DownloadPngAsyncRequestAndForget("hero");   // ahead of time
///   if (bundles.IsPngDownloaded("hero")) ...
///
/// Most code wants TextureLoadManager or BundleDownloader instead. Where a newer version cannot be had, or not soon, or
/// lacks a readable asset, a request gets an older one in its place: what served when a catalogue named the newer one, or
/// else the shipped one. The next request gets the newer one if that has come, or can. Without a stand-in, a bundle that
/// failed stays failed until Dispose, unless it was refused for being offline.
class AssetBundleManager final : public Engine::Object, public IUpdateable, public IDisposable {
 public:
  static constexpr const char* ConfigKey = "config";
  static constexpr const char* BundleDataKey = "bundle_data";
  static constexpr const char* BundlesRequiredKey = "bundles_required";
  static constexpr int DefaultMaxConcurrentDownloads = 2;
  static void Describe(Engine::TypeBuilder<AssetBundleManager>& type);

  AssetBundleSettings Data;
  int MaxConcurrentDownloads = DefaultMaxConcurrentDownloads;
  double Patience = 2;     // seconds that a shipped bundle is kept back for a download
  double RetryDelay = 10;  // seconds until a download that failed for the moment is tried again
  ICoroutineRunner* CoroutineRunner = nullptr;
  void SetScheduler(IUpdateScheduler* scheduler);

  // The catalogue

  /// Chooses the server and reads the shipped catalogue.
  void Setup(EnvironmentType type);
  /// Reads the catalogue in a folder of shipped bundles. One that cannot be read is logged and counts as empty.
  void SetupLocal(const std::filesystem::path& folder);
  /// Merges the catalogue of a configuration document, and starts the downloads that it requires.
  void Init(const Attr& data);
  void Init(const AssetBundleListConfig& config);
  void LoadBundleData(const AttrList& rows, bool isLocal);
  void LoadBundleData(std::span<const AssetBundleConfig> rows, bool isLocal);
  void DownloadRequiredAssetBundles(const AttrList& rows);
  /// Null without such an entry.
  const AssetBundleParsedData* GetAssetBundleParsedData(const std::string& name) const;

  // Queries

  /// Whether it can be loaded without a server, in its newest version or an older one. A name that the catalogue lacks is
  /// logged.
  bool IsAssetBundleDownloaded(const std::string& name) const;
  /// True for an empty name.
  bool IsPngDownloaded(const std::string& assetName) const;
  /// Whether a server has a version that is neither on the device nor on its way.
  bool NeedsDownload(const std::string& name) const;
  /// What a request gets now: null until it and all its dependencies are loaded; `error` is empty unless one of them
  /// failed.
  LoadedAssetBundle* GetLoadedAssetBundle(const std::string& name, std::string& error) const;
  /// In its newest version.
  bool IsAssetBundleLoaded(const std::string& name) const;
  int NumberOfInProgressOperations() const;

  // Loads that start at once

  /// Starts what is missing of the bundle and its dependencies; a loaded bundle gets another reference.
  void LoadAssetBundle(const std::string& name);
  /// Drops a reference; the last one unloads it. Dependencies stay.
  void UnloadAssetBundle(const std::string& name);
  std::shared_ptr<AssetBundleLoadAssetOperation> LoadAssetAsync(const std::string& bundleName,
                                                                const std::string& assetName, const Engine::Type& type);
  std::shared_ptr<AssetBundleLoadLevelOperation> LoadLevelAsync(const std::string& bundleName,
                                                                const std::string& levelName, LoadSceneBundleMode mode);

  // Loads that wait until fewer than MaxConcurrentDownloads bundles are on their way

  /// Who has a stand-in does not wait for downloads that take too long.
  Engine::Routine WaitForReady(bool hasStandIn = false);
  /// Ends when the bundle is loaded or has failed; at once when it was requested already.
  Engine::Routine DownloadBundleAsyncRequest(std::string name);
  /// Does nothing for a bundle that is on the device or on its way.
  void DownloadBundleAsyncRequestAndForget(const std::string& name);
  void DownloadPngAsyncRequestAndForget(const std::string& assetName);
  /// These hand the finished operation to the callback, which may be null.
  Engine::Routine LoadAssetAsyncRequest(std::string bundleName, std::string assetName, const Engine::Type* type,
                                        Engine::Callback<void(AssetBundleLoadAssetOperation&)> onRequestChanged);
  Engine::Routine LoadLevelAsyncRequest(std::string bundleName, std::string levelName, LoadSceneBundleMode mode,
                                        Engine::Callback<void(AssetBundleLoadLevelOperation&)> onRequestChanged);

  void Update() override;
  /// Forgets the catalogue and all bundles. Operations in progress end with an error.
  void Dispose() override;

 private:
  friend class AssetBundleDownloadedOperation;
  using Version = AssetBundleParsedData;
  using Versions = std::vector<const Version*>;    // the bundle's own comes first, then what it needs
  using VersionKey = std::pair<std::string, int>;  // each version of a bundle is loaded by itself
  struct Failure {
    std::string Error;
    std::optional<double> RetryTime;  // null: for good
  };
  struct State {
    AssetBundlesParsedData Catalogue;
    std::map<VersionKey, std::shared_ptr<LoadedAssetBundle>> LoadedAssetBundles;
    /// What a request got, with its dependencies, when the newest catalogue came.
    std::unordered_map<std::string, std::vector<Version>> LastServed;
    std::map<VersionKey, Failure> DownloadingErrors;
    std::map<VersionKey, double> DownloadingBundles;  // since when
    std::optional<double> BusySince;                  // null while a slot is free
    /// Held by the download routine, so that the name is free again however that ends.
    std::unordered_map<std::string, std::weak_ptr<void>> DownloadBundleRequested;
    std::vector<std::shared_ptr<AssetBundleLoadOperation>> InProgressOperations;
    std::string BaseDownloadingURL;
    std::filesystem::path LocalAssetBundlesPath;
  };

  /// Null, with an error in the log, for a name that the catalogue lacks.
  const AssetBundleParsedData* FindOrLog(const std::string& name) const;

  /// What has to be loaded for a request.
  struct Choice {
    AssetBundleManager::Versions Versions;
    std::string Error;    // why one of them cannot be had
    std::string Setback;  // why it is an older bundle instead of the newest
  };
  /// The newest versions of the bundle and its dependencies. If one cannot be had, an older set replaces them all;
  /// without such a set, only that one is replaced.
  Choice Choose(const Version& newest) const;
  /// What is used where the newest version cannot be had; empty without an older one.
  Versions StandInFor(const Version& newest) const;
  /// Why a version cannot be had now; empty when it is there, on its way, or could be.
  std::string ObstacleTo(const Version& version, bool hasStandIn) const;
  bool IsOffline() const;
  bool IsLate(double since) const;
  bool HasNoSlot() const;
  /// Whether no slot has been left for too long, by late downloads or by a long line of them.
  bool IsStuck() const;
  LoadedAssetBundle* FindLoaded(const Version& version) const;
  bool AreLoaded(const Versions& versions) const;
  /// Before the catalogue changes: notes LastServed, and frees the bundles that no request would get.
  void KeepWhatServes();
  /// Drops a bundle that lacks a readable asset if there is an older one; true if that serves the same request.
  bool GiveWay(const std::string& name, const LoadedAssetBundle& broken);

  /// GetLoadedAssetBundle for a waiting operation: it also starts what is missing.
  LoadedAssetBundle* Poll(const std::string& name, std::string& error);
  /// Does nothing for a version that is loaded or on its way, nor offline for one that has to be downloaded.
  void Start(const Version& version, const std::string& setback);
  void ProcessFinishedOperation(const AssetBundleDownloadOperation& operation);
  template <class Operation, class... Args>
  std::shared_ptr<Operation> Begin(const std::string& bundleName, const Args&... args);

  State _state;  // all that Dispose forgets
  Engine::Ref<IUpdateScheduler> _scheduler;
  IConnectivityWatcher* _connectivityWatcher = nullptr;
};

}  // namespace Veltrane
