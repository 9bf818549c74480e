/*
 * Brings one asset to its callback by one of two ways. Start ends the request before it and tries
 * the bundles in memory, where the callback runs inside the call. Failing that, a local request
 * gets its error, and another one goes to a coroutine of the bundle manager, whose result passes
 * through Deliver.
 */
#include "framework/assets/downloads/bundle_downloader.h"

#include "engine/files/asset_bundle.h"
#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/assets/bundles/utility.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

namespace {

/// True when the request was served from a bundle in memory.
bool CheckAndLoadBundleFromDevice(const AssetBundleManager& bundles, const AssetDownload::Request& request) {
  const std::string name = request.Path + request.Extension;
  if (!bundles.IsAssetBundleDownloaded(name)) return false;
  std::string error;
  const LoadedAssetBundle* bundle = bundles.GetLoadedAssetBundle(name, error);
  if (!bundle) return false;
  // A preload is done once the bundle is in memory; no asset is taken from it.
  if (!request.OnSuccess) return true;
  const auto asset = bundle->AssetBundle()->Load(request.Path, *request.Type);
  if (!asset) {
    LogE("Asset not found: " + name);
    // Not final: Start goes on to the coroutine, or to the error for a local request.
    return false;
  }
  request.OnSuccess(asset);
  return true;
}

void Deliver(const AssetDownload::Request& request, const std::string& bundle,
             AssetBundleLoadAssetOperation& operation) {
  if (!request.OnSuccess) return;  // a preload
  if (const auto asset = operation.GetAsset(*request.Type)) return request.OnSuccess(asset);
  if (IsSessionOffline()) {
    LogE(Engine::Format("Could not load asset {0} as session is offline", request.Path));
  } else {
    LogE(Engine::Format("Asset bundle {0} doesn't have the asset {1} -> {2}", bundle, request.Path, operation.Error));
  }
  request.OnError();
}

}  // namespace

void AssetDownload::Start(Request request, bool local, const Engine::Object* requester) {
  // Comes first, so that even a request with an empty path ends the earlier one.
  Cancel();
  if (request.Path.empty()) {
    LogE(Engine::Format("Path is null ({0})", request.Type->ShortName()), requester);
    return request.OnError();
  }
  auto* manager = Services::Get().Resolve<AssetBundleManager>();  // its set-up reads the catalogue
  if (!manager) throw std::logic_error("No AssetBundleManager is installed");
  // After true, the callback may have destroyed this object, so no member is touched. False means
  // that no callback has run yet.
  if (CheckAndLoadBundleFromDevice(*manager, request)) return;
  if (local) return request.OnError();

  const std::string bundle = Utility::GetBundleName(request.Path, request.Extension);
  _coroutineRunner = Services::Get().Resolve<ICoroutineRunner>();
  // The lambda holds copies of the request and the bundle name, not this object, so the result can
  // be delivered after the downloader is gone.
  _currentCor = _coroutineRunner->StartCoroutine(manager->LoadAssetAsyncRequest(
      bundle, request.Path, request.Type,
      [request, bundle](AssetBundleLoadAssetOperation& operation) { Deliver(request, bundle, operation); }));
}

void AssetDownload::Cancel() {
  if (_currentCor && _coroutineRunner) _coroutineRunner->StopCoroutine(_currentCor);
  _currentCor = nullptr;
}

// An offline session is not enough: while the network is connected the result is false.
bool IsSessionOffline() {
  const auto* session = Services::Get().Resolve<ISessionWatcher>();
  const auto* network = Services::Get().Resolve<IConnectivityWatcher>();
  // Without a backend there is no session either, but the network counts as connected.
  return session && network && session->Session() == SessionMode::Offline &&
         network->Connectivity() == ConnectivityStatus::Disconnected;
}

}  // namespace Veltrane
