#include "framework/assets/bundles/asset_bundle_manager.h"

#include "engine/files/download_cache.h"
#include "framework/assets/bundles/asset_bundle_config.h"
#include "framework/assets/bundles/asset_bundle_download_operation.h"
#include "framework/assets/bundles/utility.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

using Engine::Format;
using Engine::Routine;

namespace {

std::string OfflineMessage(const std::string& name) {
  return Format("Tried to download asset bundle '{0}', but you are offline", name);
}

std::string NoEntryMessage(const std::string& name) {
  return Format("Failed parsing bundle {0}", name);
}

}  // namespace

void AssetBundleManager::Describe(Engine::TypeBuilder<AssetBundleManager>& type) {
  type.Optional(&AssetBundleManager::_connectivityWatcher);
}

void AssetBundleManager::SetScheduler(IUpdateScheduler* scheduler) {
  if (_scheduler) _scheduler->Remove(this);
  _scheduler = scheduler;
  if (_scheduler) _scheduler->Add(this, UpdateableTimeMode::GameTimeUnscaled);
}

// ---------------------------------------------------------------- the catalogue

void AssetBundleManager::Setup(EnvironmentType type) {
  const AssetBundleEndpoint& endpoint =
      type == EnvironmentType::Production ? Data.ProductionAndroidEndpoint : Data.IntegrationEndpoint;
  _state.BaseDownloadingURL = Format("{0}/{1}/{2}", endpoint.Url, endpoint.Name, Utility::GetPlatformName());
  SetupLocal(Engine::Paths::Made());
}

void AssetBundleManager::SetupLocal(const Engine::Path& folder) {
  _state.LocalAssetBundlesPath = folder / Utility::GetPlatformName();
  const std::string file = (folder / Utility::LocalBundleDataFile).string();
  try {
    const Attr rows = JsonAttrParser::SimpleParse(FileUtils::ReadAllBytes(file))[Utility::LocalBundleDataKey];
    if (!rows.IsList()) throw std::runtime_error("it has no list of bundles");
    LoadBundleData(rows.AsList(), true);
  } catch (const std::exception& error) {
    LogE(Format("The catalogue of shipped bundles cannot be read from {0}: {1}", file, error.what()));
  }
}

void AssetBundleManager::Init(const Attr& data) {
  const Attr config = data[ConfigKey];
  LoadBundleData(config[BundleDataKey][BundleDataKey].AsList(), false);
  DownloadRequiredAssetBundles(config[BundlesRequiredKey][BundlesRequiredKey].AsList());
}

void AssetBundleManager::Init(const AssetBundleListConfig& config) {
  LoadBundleData(config.AssetBundleConfig, false);
}

void AssetBundleManager::LoadBundleData(const AttrList& rows, bool isLocal) {
  std::vector<AssetBundleConfig> configs;
  for (const Attr& row : rows) {
    configs.push_back({row["name"].ToValue<std::string>(), row["version"].ToValue<std::string>(),
                       row["dependencies"].AsList().ToList<std::string>()});
  }
  LoadBundleData(configs, isLocal);
}

void AssetBundleManager::LoadBundleData(std::span<const AssetBundleConfig> rows, bool isLocal) {
  if (isLocal) return _state.Catalogue.Load(rows);
  AssetBundlesParsedData remote;
  remote.Load(rows);
  _state.Catalogue.MergeParsedData(remote);
}

void AssetBundleManager::DownloadRequiredAssetBundles(const AttrList& rows) {
  for (const Attr& row : rows) DownloadBundleAsyncRequestAndForget(row["name"].ToValue<std::string>());
}

const AssetBundleParsedData* AssetBundleManager::GetAssetBundleParsedData(const std::string& name) const {
  return _state.Catalogue.Find(name);
}

const AssetBundleParsedData* AssetBundleManager::FindOrLog(const std::string& name) const {
  const AssetBundleParsedData* entry = GetAssetBundleParsedData(name);
  if (!entry) LogE(Format("Bundle {0} not present in bundle_data config", name));
  return entry;
}

// ---------------------------------------------------------------- queries

bool AssetBundleManager::IsAssetBundleDownloaded(const std::string& name) const {
  const AssetBundleParsedData* entry = FindOrLog(name);
  return entry &&
         (!entry->RemoteIsNewest || entry->HasShippedVersion || IsAssetBundleLoaded(name) || entry->IsCached());
}

bool AssetBundleManager::IsPngDownloaded(const std::string& assetName) const {
  return assetName.empty() || IsAssetBundleDownloaded(assetName + Utility::PictureExtension);
}

bool AssetBundleManager::NeedsDownload(const std::string& name) const {
  if (name.empty() || IsAssetBundleLoaded(name)) return false;
  const AssetBundleParsedData* entry = FindOrLog(name);
  return entry && entry->RemoteIsNewest && !_state.DownloadingBundles.contains(name) && !entry->IsCached();
}

LoadedAssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& name, std::string& error) const {
  error.clear();
  const auto find = [&](const std::string& bundle) -> LoadedAssetBundle* {
    if (const auto failed = _state.DownloadingErrors.find(bundle); failed != _state.DownloadingErrors.end()) {
      error = failed->second;
      return nullptr;
    }
    const auto loaded = _state.LoadedAssetBundles.find(bundle);
    return loaded == _state.LoadedAssetBundles.end() ? nullptr : loaded->second.get();
  };

  const AssetBundleParsedData* entry = _state.Catalogue.Find(name);
  if (!entry) {
    error = NoEntryMessage(name);
    return nullptr;
  }
  LoadedAssetBundle* bundle = find(name);
  return bundle && std::all_of(entry->Dependencies.begin(), entry->Dependencies.end(), find) ? bundle : nullptr;
}

bool AssetBundleManager::IsAssetBundleLoaded(const std::string& name) const {
  return _state.LoadedAssetBundles.contains(name);
}

int AssetBundleManager::NumberOfInProgressOperations() const {
  return static_cast<int>(_state.InProgressOperations.size());
}

// ---------------------------------------------------------------- loads that start at once

void AssetBundleManager::LoadAssetBundle(const std::string& name) {
  const AssetBundleParsedData* entry = _state.Catalogue.Find(name);
  if (!entry) return;
  const bool isFirst = !IsAssetBundleLoaded(name) && !_state.DownloadingBundles.contains(name);
  LoadAssetBundleInternal(*entry);
  for (const std::string& dependency : entry->Dependencies) {
    // A bundle holds one reference to each dependency, however often it is requested.
    if (isFirst || !IsAssetBundleLoaded(dependency)) LoadAssetBundleInternal(*_state.Catalogue.Find(dependency));
  }
}

void AssetBundleManager::LoadAssetBundleInternal(const AssetBundleParsedData& entry) {
  if (IsAssetBundleLoaded(entry.Name)) {
    ++_state.LoadedAssetBundles[entry.Name]->_referencedCount;
  } else if (!Start(entry)) {
    LogW(OfflineMessage(entry.Name));
  }
}

bool AssetBundleManager::Start(const AssetBundleParsedData& entry) {
  if (IsAssetBundleLoaded(entry.Name) || _state.DownloadingBundles.contains(entry.Name)) return true;
  const bool isOffline =
      _connectivityWatcher && _connectivityWatcher->Connectivity() == ConnectivityStatus::Disconnected;
  if (entry.RemoteIsNewest && (!isOffline || entry.IsCached())) {
    _state.InProgressOperations.push_back(std::make_shared<AssetBundleDownloadFromEnjinWebRequestOperation>(
        entry.Name, entry.Version, Format("{0}/{1}/{2}", _state.BaseDownloadingURL, entry.Version, entry.Name)));
  } else if (!entry.RemoteIsNewest || entry.HasShippedVersion) {
    StartShipped(entry.Name);
  } else {
    return false;
  }
  _state.DownloadingBundles.insert(entry.Name);
  return true;
}

void AssetBundleManager::StartShipped(const std::string& name) {
  _state.InProgressOperations.push_back(
      std::make_shared<AssetBundleLoadLocalOperation>(name, (_state.LocalAssetBundlesPath / name).string()));
}

LoadedAssetBundle* AssetBundleManager::Poll(const std::string& name, std::string& error) {
  LoadedAssetBundle* bundle = GetLoadedAssetBundle(name, error);
  if (bundle || !error.empty()) return bundle;
  // Something may be missing without being on its way: it was refused, unloaded, or added by a newer catalogue.
  const auto start = [&](const std::string& needed) {
    if (!_state.DownloadingErrors.contains(needed) && !Start(*_state.Catalogue.Find(needed))) {
      error = OfflineMessage(needed);
    }
  };
  start(name);
  for (const std::string& dependency : _state.Catalogue.Find(name)->Dependencies) start(dependency);
  return nullptr;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& name) {
  std::string error;
  LoadedAssetBundle* bundle = GetLoadedAssetBundle(name, error);
  if (!bundle || --bundle->_referencedCount > 0) return;
  _state.LoadedAssetBundles.extract(name).mapped()->OnUnload();
}

template <class Operation, class... Args>
std::shared_ptr<Operation> AssetBundleManager::Begin(const std::string& bundleName, const Args&... args) {
  LoadAssetBundle(bundleName);
  auto operation = std::make_shared<Operation>(*this, bundleName, args...);
  _state.InProgressOperations.push_back(operation);
  return operation;
}

std::shared_ptr<AssetBundleLoadAssetOperation> AssetBundleManager::LoadAssetAsync(const std::string& bundleName,
                                                                                  const std::string& assetName,
                                                                                  const Engine::Type& type) {
  return Begin<AssetBundleLoadAssetOperation>(bundleName, assetName, type);
}

std::shared_ptr<AssetBundleLoadLevelOperation> AssetBundleManager::LoadLevelAsync(const std::string& bundleName,
                                                                                  const std::string& levelName,
                                                                                  LoadSceneBundleMode mode) {
  return Begin<AssetBundleLoadLevelOperation>(bundleName, levelName, mode);
}

// ---------------------------------------------------------------- loads that wait for a slot

// A waiting routine resumes in the step in which this one ends, so it takes the slot before the next one looks.
Routine AssetBundleManager::WaitForReady() {
  while (!Engine::DownloadCache::Get().IsReady() || std::ssize(_state.DownloadingBundles) >= MaxConcurrentDownloads) {
    co_yield Routine::NextFrame{};
  }
}

Routine AssetBundleManager::DownloadBundleAsyncRequest(std::string name) {
  if (Data.TransformNamesToLowercase) name = Engine::ToLower(name);
  if (!_state.DownloadBundleRequested[name].expired()) co_return;
  const auto claim = std::make_shared<bool>();
  _state.DownloadBundleRequested[name] = claim;
  co_yield WaitForReady();
  const auto operation = Begin<AssetBundleDownloadedOperation>(name);
  co_yield operation;
}

void AssetBundleManager::DownloadBundleAsyncRequestAndForget(const std::string& name) {
  if (NeedsDownload(name)) CoroutineRunner->StartCoroutine(DownloadBundleAsyncRequest(name));
}

void AssetBundleManager::DownloadPngAsyncRequestAndForget(const std::string& assetName) {
  if (!assetName.empty()) DownloadBundleAsyncRequestAndForget(assetName + Utility::PictureExtension);
}

Routine AssetBundleManager::LoadAssetAsyncRequest(
    std::string bundleName, std::string assetName, const Engine::Type* type,
    Engine::Callback<void(AssetBundleLoadAssetOperation&)> onRequestChanged) {
  if (Data.TransformNamesToLowercase) {
    bundleName = Engine::ToLower(bundleName);
    assetName = Engine::ToLower(assetName);
  }
  co_yield WaitForReady();
  const auto operation = LoadAssetAsync(bundleName, assetName, *type);
  co_yield operation;
  onRequestChanged(*operation);
}

Routine AssetBundleManager::LoadLevelAsyncRequest(
    std::string bundleName, std::string levelName, LoadSceneBundleMode mode,
    Engine::Callback<void(AssetBundleLoadLevelOperation&)> onRequestChanged) {
  co_yield WaitForReady();
  const auto operation = LoadLevelAsync(bundleName, levelName, mode);
  co_yield operation;
  onRequestChanged(*operation);
}

// ---------------------------------------------------------------- every frame

void AssetBundleManager::Update() {
  auto& operations = _state.InProgressOperations;
  for (std::size_t index = 0; index < operations.size();) {  // an update may append more
    const std::shared_ptr<AssetBundleLoadOperation> operation = operations[index];
    if (operation->Update()) {
      ++index;
      continue;
    }
    operations.erase(operations.begin() + static_cast<std::ptrdiff_t>(index));
    if (const auto* download = dynamic_cast<AssetBundleDownloadOperation*>(operation.get())) {
      ProcessFinishedOperation(*download);
    }
  }
}

void AssetBundleManager::ProcessFinishedOperation(const AssetBundleDownloadOperation& operation) {
  const std::string& name = operation.AssetBundleName;
  const AssetBundleParsedData* entry = _state.Catalogue.Find(name);
  const bool wasDownload = dynamic_cast<const AssetBundleDownloadFromEnjinWebRequestOperation*>(&operation);
  if (!operation.Error.empty() && wasDownload && entry && entry->HasShippedVersion) {
    LogW(Format("Bundle {0} is loaded as it shipped, since its newest version cannot be: {1}", name, operation.Error));
    return StartShipped(name);
  }
  if (operation.Error.empty()) {
    _state.LoadedAssetBundles[name] = operation.AssetBundleLoaded;
  } else {
    _state.DownloadingErrors.try_emplace(
        name, Format("Failed downloading bundle {0} from {1}: {2}", name, operation.GetSourceURL(), operation.Error));
  }
  _state.DownloadingBundles.erase(name);
}

void AssetBundleManager::Dispose() {
  for (const auto& operation : _state.InProgressOperations) operation->Error = "The bundle client was disposed";
  _state = {};
  SetScheduler(nullptr);
}

}  // namespace Veltrane
