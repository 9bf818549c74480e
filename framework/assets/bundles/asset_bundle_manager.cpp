/*
 * Decides for each bundle request whether the newest version in a catalogue or an older set can
 * serve it, and loads what that takes. Choose makes the decision from the catalogue, the loaded
 * bundles, recorded failures and downloads under way; LoadAssetBundle and Poll pass its result to
 * Start, which queues operations. Update drives that queue, and ProcessFinishedOperation files
 * each outcome where the next Choose finds it. Bundles, failures and downloads share the key of
 * name and version, so versions of one bundle can coexist. Setup has to precede downloads, since
 * it builds their base URL.
 */
#include "framework/assets/bundles/asset_bundle_manager.h"

#include "engine/files/download_cache.h"
#include "engine/frame/clock.h"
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

std::pair<std::string, int> KeyOf(const AssetBundleParsedData& version) {
  return {version.Name, version.Version};
}

}  // namespace

void AssetBundleManager::Describe(Engine::TypeBuilder<AssetBundleManager>& type) {
  // Without a watcher IsOffline answers false, so downloads are attempted.
  type.Optional(&AssetBundleManager::_connectivityWatcher);
}

void AssetBundleManager::SetScheduler(IUpdateScheduler* scheduler) {
  // The old scheduler lets go first, so that two of them never drive the same manager. Null only
  // stops the updates, which Dispose relies on.
  if (_scheduler) _scheduler->Remove(this);
  _scheduler = scheduler;
  if (_scheduler) _scheduler->Add(this, UpdateableTimeMode::GameTimeUnscaled);
}

// ---------------------------------------------------------------- the catalogue

void AssetBundleManager::Setup(EnvironmentType type) {
  // Any environment but Production gets the integration server.
  const AssetBundleEndpoint& endpoint =
      type == EnvironmentType::Production ? Data.ProductionAndroidEndpoint : Data.IntegrationEndpoint;
  _state.BaseDownloadingURL = Format("{0}/{1}/{2}", endpoint.Url, endpoint.Name, Utility::GetPlatformName());
  SetupLocal(Engine::Paths::Made());
}

void AssetBundleManager::SetupLocal(const Engine::Path& folder) {
  // Set even if the catalogue turns out to be unreadable. The catalogue file lies in the folder
  // itself, the bundles in its platform subfolder.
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
  // The merge comes first, because NeedsDownload turns down names that the catalogue lacks or
  // whose newest version is the shipped one.
  LoadBundleData(config[BundleDataKey][BundleDataKey].AsList(), false);
  DownloadRequiredAssetBundles(config[BundlesRequiredKey][BundlesRequiredKey].AsList());
}

void AssetBundleManager::Init(const AssetBundleListConfig& config) {
  LoadBundleData(config.AssetBundleConfig, false);
}

void AssetBundleManager::LoadBundleData(const AttrList& rows, bool isLocal) {
  std::vector<AssetBundleConfig> configs;
  // All rows are converted before the first one is entered, so a row that throws leaves the
  // catalogue as it was.
  for (const Attr& row : rows) {
    configs.push_back({row["name"].ToValue<std::string>(), row["version"].ToValue<std::string>(),
                       row["dependencies"].AsList().ToList<std::string>()});
  }
  LoadBundleData(configs, isLocal);
}

void AssetBundleManager::LoadBundleData(std::span<const AssetBundleConfig> rows, bool isLocal) {
  if (isLocal) return _state.Catalogue.Load(rows);
  // Must run before the merge: it asks Choose what requests get under the old catalogue, whose
  // entries the merge may overwrite.
  KeepWhatServes();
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
         (!entry->RemoteIsNewest || !StandInFor(*entry).empty() || IsAssetBundleLoaded(name) || entry->IsCached());
}

bool AssetBundleManager::IsPngDownloaded(const std::string& assetName) const {
  return assetName.empty() || IsAssetBundleDownloaded(Utility::GetBundleName(assetName, Utility::PictureExtension));
}

bool AssetBundleManager::NeedsDownload(const std::string& name) const {
  // Both cases return before FindOrLog, so an empty name leaves no error in the log.
  if (name.empty() || IsAssetBundleLoaded(name)) return false;
  const AssetBundleParsedData* entry = FindOrLog(name);
  return entry && entry->RemoteIsNewest && !_state.DownloadingBundles.contains(KeyOf(*entry)) && !entry->IsCached();
}

LoadedAssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& name, std::string& error) const {
  const Version* entry = _state.Catalogue.Find(name);
  if (!entry) {
    error = NoEntryMessage(name);
    return nullptr;
  }
  // The choice is made anew on each call, so a waiting caller may be switched to an older set, for
  // example once a download gets late. Versions[0] is the bundle itself, since each set starts
  // with it.
  Choice choice = Choose(*entry);
  error = std::move(choice.Error);
  return error.empty() && AreLoaded(choice.Versions) ? FindLoaded(*choice.Versions[0]) : nullptr;
}

bool AssetBundleManager::IsAssetBundleLoaded(const std::string& name) const {
  const Version* entry = _state.Catalogue.Find(name);
  return entry && FindLoaded(*entry);
}

int AssetBundleManager::NumberOfInProgressOperations() const {
  return static_cast<int>(_state.InProgressOperations.size());
}

// ---------------------------------------------------------------- which version to load

auto AssetBundleManager::StandInFor(const Version& newest) const -> Versions {
  Versions versions;
  // What served before counts only while all of it is still loaded; one unloaded dependency is
  // enough to fall back to the shipped set. The returned pointers lead into LastServed or the
  // catalogue and hold only until those change.
  const auto served = _state.LastServed.find(newest.Name);
  if (served != _state.LastServed.end()) {
    for (const Version& version : served->second) versions.push_back(&version);
    if (AreLoaded(versions)) return versions;
    versions.clear();
  }
  if (newest.Shipped) {
    versions.push_back(newest.Shipped.get());
    for (const std::string& dependency : newest.Shipped->Dependencies) {
      // Find has an entry here: ExpandDependencies keeps only names that the catalogue contains,
      // and entries stay until Dispose.
      versions.push_back(_state.Catalogue.Find(dependency)->Shipped.get());
      if (!versions.back()) return {};  // it was never shipped
    }
  }
  return versions;
}

auto AssetBundleManager::Choose(const Version& newest) const -> Choice {
  Choice choice;
  const auto add = [&](const Version* version) {
    // Compared by key, not by address, since one version can be reached through the catalogue, a
    // Shipped copy or LastServed. A double would make LoadAssetBundle count two references.
    if (std::ranges::count(choice.Versions, KeyOf(*version), [](const Version* one) { return KeyOf(*one); }) == 0)
      choice.Versions.push_back(version);
  };

  // Say A 2 needs B 2, and A 1 shipped with B 1. If B 2 cannot be had, the result is A 1 with B 1,
  // so A 2 is not paired with a B it may not fit. If A never shipped, there is no set to fall back
  // on, and A 2 is used with B 1.
  const Versions standIn = StandInFor(newest);
  std::string obstacle;
  const auto need = [&](const Version& version) {
    // Without a stand-in for the whole set, a dependency may still have its own
    const Versions own = standIn.empty() ? StandInFor(version) : Versions();
    const std::string problem = ObstacleTo(version, !standIn.empty() || !own.empty());
    // Only a dependency can get in here: for the requested bundle, own is as empty as standIn.
    if (!problem.empty() && !own.empty()) {
      choice.Setback = problem;
      std::ranges::for_each(own, add);
      return;
    }
    add(&version);
    if (obstacle.empty()) obstacle = problem;
  };
  need(newest);
  for (const std::string& dependency : newest.Dependencies) need(*_state.Catalogue.Find(dependency));

  // One obstacle anywhere replaces the whole set. It then moves from error to setback, which Start
  // puts in its warning.
  if (!obstacle.empty() && !standIn.empty()) {
    choice.Versions = standIn;
    choice.Setback = std::exchange(obstacle, "");
  }
  // A shipped bundle may be damaged.
  for (const Version* version : choice.Versions) {
    // For such a version ObstacleTo can only report a recorded failure, and passing false makes it
    // count whatever its retry time.
    if (obstacle.empty() && !version->RemoteIsNewest) obstacle = ObstacleTo(*version, false);
  }
  choice.Error = obstacle;
  return choice;
}

std::string AssetBundleManager::ObstacleTo(const Version& version, bool hasStandIn) const {
  const auto failure = _state.DownloadingErrors.find(KeyOf(version));
  if (failure != _state.DownloadingErrors.end()) {
    const auto retryTime = failure->second.RetryTime;
    if (!hasStandIn || !retryTime || Engine::Clock::Seconds() < *retryTime) return failure->second.Error;
  }
  if (!version.RemoteIsNewest || FindLoaded(version)) return "";
  const auto download = _state.DownloadingBundles.find(KeyOf(version));
  const bool isUnderWay = download != _state.DownloadingBundles.end();
  if (!isUnderWay && version.IsCached()) return "";
  if (!isUnderWay && IsOffline()) return OfflineMessage(version.Name);
  return hasStandIn && (isUnderWay ? IsLate(download->second) : IsStuck()) ? "The server takes too long" : "";
}

bool AssetBundleManager::IsOffline() const {
  return _connectivityWatcher && _connectivityWatcher->Connectivity() == ConnectivityStatus::Disconnected;
}

bool AssetBundleManager::IsLate(double since) const {
  // With a Patience of 2, a download begun at second 100 is late from 102 on.
  return Engine::Clock::Seconds() - since >= Patience;
}

bool AssetBundleManager::HasNoSlot() const {
  // The count can exceed the limit: loads that start at once ignore it, and one request may start
  // a bundle together with several dependencies after a single check.
  return std::ssize(_state.DownloadingBundles) >= MaxConcurrentDownloads;
}

bool AssetBundleManager::IsStuck() const {
  return HasNoSlot() && _state.BusySince && IsLate(*_state.BusySince);
}

LoadedAssetBundle* AssetBundleManager::FindLoaded(const Version& version) const {
  const auto loaded = _state.LoadedAssetBundles.find(KeyOf(version));
  return loaded == _state.LoadedAssetBundles.end() ? nullptr : loaded->second.get();
}

bool AssetBundleManager::AreLoaded(const Versions& versions) const {
  return std::ranges::all_of(versions, [this](const Version* version) { return FindLoaded(*version) != nullptr; });
}

void AssetBundleManager::KeepWhatServes() {
  for (const auto& [key, bundle] : _state.LoadedAssetBundles) {
    const Choice choice = Choose(*_state.Catalogue.Find(key.first));
    if (!choice.Error.empty() || !AreLoaded(choice.Versions)) continue;
    // Copies, because the coming merge may overwrite the catalogue entries, and because the
    // pointers may lead into the very LastServed list that is replaced below.
    std::vector<Version> serving;
    for (const Version* version : choice.Versions) serving.push_back(*version);
    _state.LastServed[key.first] = std::move(serving);
  }
  // Runs after all lists are updated, since a bundle may be kept only as a dependency of another
  // one.
  std::erase_if(_state.LoadedAssetBundles, [this](const auto& loaded) {
    return std::ranges::none_of(_state.LastServed, [&](const auto& served) {
      return std::ranges::count(served.second, loaded.first, &KeyOf) > 0;
    });
  });
}

bool AssetBundleManager::GiveWay(const std::string& name, const LoadedAssetBundle& broken) {
  // The bundle must be among the loaded ones, as the result of find is extracted unchecked. It has
  // to be out of the map, with its failure recorded, before Choose is asked; otherwise Choose
  // could pick it again, as the newest version or through LastServed.
  const auto position =
      std::ranges::find(_state.LoadedAssetBundles, &broken, [](auto& one) { return one.second.get(); });
  auto loaded = _state.LoadedAssetBundles.extract(position);
  _state.DownloadingErrors[loaded.key()] = {Format("{0} lacks a readable asset", name), {}};
  const Version& newest = *_state.Catalogue.Find(name);
  // Another part of its set may have been handed out already: then only the next request gets the older ones.
  if (Choose(newest).Error.empty()) return newest.Dependencies.empty();
  // Nothing older can serve, so the same object goes back with its references, and its other
  // assets stay usable.
  _state.DownloadingErrors.erase(loaded.key());
  _state.LoadedAssetBundles.insert(std::move(loaded));
  return false;
}

// ---------------------------------------------------------------- loads that start at once

void AssetBundleManager::LoadAssetBundle(const std::string& name) {
  const Version* entry = _state.Catalogue.Find(name);
  if (!entry) return;
  const Choice choice = Choose(*entry);
  const Version* own = choice.Versions[0];
  // Worked out before the loop, because Start enters the bundle in DownloadingBundles. If A needs
  // B and B is loaded, the first request for A adds a reference to B; a second one, with A loaded,
  // adds one to A alone.
  const bool isFirst = !FindLoaded(*own) && !_state.DownloadingBundles.contains(KeyOf(*own));
  for (const Version* version : choice.Versions) {
    LoadedAssetBundle* loaded = FindLoaded(*version);
    if (!loaded) {
      Start(*version, choice.Setback);
    } else if (isFirst || version == own) {
      ++loaded->_referencedCount;  // a bundle holds one to each dependency, however often it is requested
    }
  }
}

void AssetBundleManager::Start(const Version& version, const std::string& setback) {
  const std::string& name = version.Name;
  // Poll comes here again and again while it waits, so a version under way must not be queued
  // twice.
  if (FindLoaded(version) || _state.DownloadingBundles.contains(KeyOf(version))) return;
  if (!version.RemoteIsNewest) {
    if (version.Version != _state.Catalogue.Find(name)->Version) {
      LogW(Format("Bundle {0} is loaded as it shipped, since its newest version cannot be: {1}", name, setback));
    }
    _state.InProgressOperations.push_back(std::make_shared<AssetBundleLoadLocalOperation>(
        name, version.Version, (_state.LocalAssetBundlesPath / name).string()));
  } else if (!IsOffline() || version.IsCached()) {
    // A cached version takes this path too, even offline. For version 7 of "hero" the URL ends in
    // 7/hero.
    _state.InProgressOperations.push_back(std::make_shared<AssetBundleDownloadFromEnjinWebRequestOperation>(
        name, version.Version, Format("{0}/{1}/{2}", _state.BaseDownloadingURL, version.Version, name)));
  } else {
    LogW(OfflineMessage(name));
    return;
  }
  // Entered for shipped bundles as well, so they take up a slot too. The time is what IsLate
  // measures from.
  _state.DownloadingBundles[KeyOf(version)] = Engine::Clock::Seconds();
}

LoadedAssetBundle* AssetBundleManager::Poll(const std::string& name, std::string& error) {
  LoadedAssetBundle* bundle = GetLoadedAssetBundle(name, error);
  // Null with an empty error means that the catalogue has the entry, so the Find below can be
  // dereferenced.
  if (bundle || !error.empty()) return bundle;
  // Something may be missing without being on its way: it was unloaded, added by a newer catalogue, or is a stand-in.
  const Choice choice = Choose(*_state.Catalogue.Find(name));
  for (const Version* version : choice.Versions) Start(*version, choice.Setback);
  return nullptr;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& name) {
  std::string error;
  LoadedAssetBundle* bundle = GetLoadedAssetBundle(name, error);
  // A bundle that has failed, or that still waits for a dependency, is left alone, and its count
  // does not change.
  if (!bundle || --bundle->_referencedCount > 0) return;
  // Searched by address, since the bundle may be an older version than the catalogue names. It
  // leaves the map before OnUnload runs; the extracted node keeps it alive until then.
  const auto loaded = std::ranges::find(_state.LoadedAssetBundles, bundle, [](auto& one) { return one.second.get(); });
  _state.LoadedAssetBundles.extract(loaded).mapped()->OnUnload();
}

template <class Operation, class... Args>
std::shared_ptr<Operation> AssetBundleManager::Begin(const std::string& bundleName, const Args&... args) {
  // Comes first so that the loads are queued ahead of the operation that waits for them, and
  // Update reaches them first. An unknown name starts nothing; the operation learns of it through
  // the error from GetLoadedAssetBundle.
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
Routine AssetBundleManager::WaitForReady(bool hasStandIn) {
  const auto isBusy = [&] { return HasNoSlot() && !(hasStandIn && IsStuck()); };
  while (!Engine::DownloadCache::Get().IsReady() || isBusy()) co_yield Routine::NextFrame{};
}

Routine AssetBundleManager::DownloadBundleAsyncRequest(std::string name) {
  // Lowered before the claim, so that "Hero" and "hero" count as one request.
  if (Data.TransformNamesToLowercase) name = Engine::ToLower(name);
  if (!_state.DownloadBundleRequested[name].expired()) co_return;
  // The map holds only a weak pointer; the claim itself lives in the routine. It has to be made
  // before the first wait, or a second request could slip in meanwhile.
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
  if (!assetName.empty())
    DownloadBundleAsyncRequestAndForget(Utility::GetBundleName(assetName, Utility::PictureExtension));
}

// The names are copies, because the routine outlives the call that creates it. The type is a
// pointer and must stay valid until the wait for a slot is over.
Routine AssetBundleManager::LoadAssetAsyncRequest(
    std::string bundleName, std::string assetName, const Engine::Type* type,
    Engine::Callback<void(AssetBundleLoadAssetOperation&)> onRequestChanged) {
  if (Data.TransformNamesToLowercase) {
    bundleName = Engine::ToLower(bundleName);
    assetName = Engine::ToLower(assetName);
  }
  // Not used after the wait, since a newer catalogue may replace the entry in the meantime.
  const Version* entry = _state.Catalogue.Find(bundleName);
  const bool hasStandIn = entry && !StandInFor(*entry).empty();
  co_yield WaitForReady(hasStandIn);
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
  // Whoever waited for a slot has taken it by now.
  if (!HasNoSlot()) {
    _state.BusySince.reset();
  } else if (!_state.BusySince) {
    // Kept while slots are freed and taken again between two updates, so it also measures a long
    // line of quick downloads.
    _state.BusySince = Engine::Clock::Seconds();
  }
  auto& operations = _state.InProgressOperations;
  for (std::size_t index = 0; index < operations.size();) {  // an update may append more
    // A copy of the pointer, since an append may move the vector's elements while the operation
    // runs.
    const std::shared_ptr<AssetBundleLoadOperation> operation = operations[index];
    if (operation->Update()) {
      ++index;
      continue;
    }
    // The index stays, as the next operation moves into this place.
    operations.erase(operations.begin() + static_cast<std::ptrdiff_t>(index));
    if (const auto* download = dynamic_cast<AssetBundleDownloadOperation*>(operation.get())) {
      ProcessFinishedOperation(*download);
    }
  }
}

void AssetBundleManager::ProcessFinishedOperation(const AssetBundleDownloadOperation& operation) {
  const VersionKey key(operation.AssetBundleName, operation.Version);
  // Done on failure too, or the slot would stay taken and Start would skip this version from then
  // on.
  _state.DownloadingBundles.erase(key);
  if (operation.Error.empty()) {
    _state.LoadedAssetBundles[key] = operation.AssetBundleLoaded;
    return;
  }
  Failure& failure = _state.DownloadingErrors[key];
  if (!failure.Error.empty() && !failure.RetryTime) return;  // the first one stays
  failure.Error =
      Format("Failed downloading bundle {0} from {1}: {2}", key.first, operation.GetSourceURL(), operation.Error);
  if (operation.MaySucceedLater) failure.RetryTime = Engine::Clock::Seconds() + RetryDelay;
}

void AssetBundleManager::Dispose() {
  // Has to happen before the state is cleared, which empties the queue: callers may still hold
  // these operations, and no update will finish them any more. Using the manager again takes a
  // scheduler and a new Setup.
  for (const auto& operation : _state.InProgressOperations) operation->Error = "The bundle client was disposed";
  _state = {};
  SetScheduler(nullptr);
}

}  // namespace Veltrane
