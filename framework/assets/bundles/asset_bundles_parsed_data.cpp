/*
 * Builds the catalogue of bundle versions and merges a newer one into it. Load enters rows, and
 * MergeParsedData puts higher remote versions in place while keeping the shipped ones as a
 * fallback. Both end in ExpandDependencies, so each entry lists its indirect dependencies too.
 */
#include "framework/assets/bundles/asset_bundles_parsed_data.h"

#include <unordered_set>

#include "engine/files/download_cache.h"
#include "framework/assets/bundles/asset_bundle_config.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
/// A bundle's name becomes a file name and the last part of an address.
bool IsPlainName(std::string_view name) {
  // A slash would lead into a subfolder, and "?" or "#" would end the path of a URL.
  return Engine::StaysInside(name) && name != "." && name.find_first_of("/?#") == std::string_view::npos;
}
}  // namespace

bool AssetBundleParsedData::IsCached() const {
  return Engine::DownloadCache::Get().IsCached(Name, Version);
}

std::string AssetBundleParsedData::ToString() const {
  std::string text =
      Engine::Format("AssetBundleData: \n- name: {0}\n- version: {1}\n- dependencies: \n", Name, Version);
  for (const std::string& dependency : Dependencies) text += '\t' + dependency + '\n';
  return text;
}

void AssetBundlesParsedData::Load(std::span<const AssetBundleConfig> rows) {
  std::unordered_set<std::string_view> seen;
  for (const AssetBundleConfig& row : rows) {
    if (row.Name.empty()) continue;
    if (!IsPlainName(row.Name)) {
      LogW(Engine::Format("Bundle '{0}' is ignored: its name must not be a path", row.Name));
    } else if (!seen.insert(row.Name).second) {
      LogW(Engine::Format("Bundle '{0}' is listed more than once: the first row holds", row.Name));
    } else {
      if (!_entries.contains(row.Name)) {
        // An unreadable version counts as 0, which MergeParsedData ignores in a remote catalogue.
        _entries.Set(row.Name, {row.Name, Engine::ParseNumber<int>(Engine::Trim(row.Version)).value_or(0)});
      }
      std::vector<std::string>& dependencies = _entries[row.Name].Dependencies;
      dependencies.insert(dependencies.end(), row.Dependencies.begin(), row.Dependencies.end());
    }
  }
  ExpandDependencies();
}

void AssetBundlesParsedData::MergeParsedData(const AssetBundlesParsedData& remote) {
  // Copied before anything is replaced or expanded, so the shipped set keeps its own dependencies
  // even if a newer B adds some.
  for (auto& [name, entry] : _entries) {
    if (!entry.RemoteIsNewest && !entry.Shipped) entry.Shipped = std::make_shared<AssetBundleParsedData>(entry);
  }
  for (const auto& [name, entry] : remote._entries) {
    const AssetBundleParsedData* own = Find(name);
    // With version 3 here, a remote 3 is ignored and a 4 takes over.
    if (entry.Version < 1 || (own && entry.Version <= own->Version)) continue;
    const auto shipped = own ? own->Shipped : nullptr;
    AssetBundleParsedData& newest = _entries.Set(name, entry);
    newest.RemoteIsNewest = true;
    newest.Shipped = shipped;
  }
  ExpandDependencies();
}

void AssetBundlesParsedData::ExpandDependencies() {
  for (auto& [name, entry] : _entries) {
    std::unordered_set<std::string_view> visited{name};  // a server's catalogue may have cycles
    std::vector<std::string> all;
    const auto visit = [&](const AssetBundleParsedData& from) {
      for (const std::string& dependency : from.Dependencies) {
        if (_entries.contains(dependency) && visited.insert(dependency).second) all.push_back(dependency);
      }
    };
    visit(entry);
    // The list grows during the walk: with A needing B, B needing C and C needing A, A gets B,
    // then C, and not itself. Names without an entry are dropped.
    for (std::size_t next = 0; next < all.size(); ++next) visit(_entries.at(all[next]));
    // Replaced only after the walk, as visited holds views into the old list.
    entry.Dependencies = std::move(all);
  }
}

std::string AssetBundlesParsedData::ToString() const {
  std::string text;
  for (const auto& [name, entry] : _entries) text += entry.ToString() + '\n';
  return text;
}

}  // namespace Veltrane
