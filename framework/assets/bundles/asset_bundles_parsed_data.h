#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/ordered_map.h"

namespace Veltrane {

struct AssetBundleConfig;

/// An entry of the bundle catalogue.
struct AssetBundleParsedData {
  std::string Name;
  int Version = 0;
  std::vector<std::string> Dependencies;  // transitive, each once; all have entries of their own
  bool RemoteIsNewest = false;            // downloaded, as opposed to shipped
  /// How the build has it, with the dependencies that it has there: for when this one cannot be had. Null without one,
  /// and as long as there is nothing but the build.
  std::shared_ptr<const AssetBundleParsedData> Shipped;

  /// Whether the download cache holds this version.
  bool IsCached() const;
  std::string ToString() const;
};

/// A catalogue of bundles, by name.
class AssetBundlesParsedData {
 public:
  /// Null without such an entry. Valid until the catalogue changes.
  const AssetBundleParsedData* Find(std::string_view name) const { return _entries.Find(name); }

  /// An entry that is there already keeps its version. Dependencies without an entry here are ignored.
  void Load(std::span<const AssetBundleConfig> rows);
  /// Takes over the remote entries that are newer than its own.
  void MergeParsedData(const AssetBundlesParsedData& remote);

  std::string ToString() const;

 private:
  void ExpandDependencies();

  Engine::OrderedMap<std::string, AssetBundleParsedData> _entries;
};

}  // namespace Veltrane
