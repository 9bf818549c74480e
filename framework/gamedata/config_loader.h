#pragma once

#include <optional>
#include <string>

#include "framework/backend/login/game_data_contracts.h"
#include "framework/data/storage/files/file_set.h"
#include "framework/gamedata/game_data_loader_asset.h"
#include "framework/gamedata/saved_data_metadata.h"
#include "framework/gamedata/tabular/table_mapping.h"

namespace Veltrane {

/// One load of the game's configuration: the newest of the built-in, saved and received objects, with the last received
/// tables applied. What was used is saved for the next start.
class ConfigLoader {
 public:
  static constexpr const char* Tag = "GameDataLoader";
  static constexpr const char* GameConfigDocumentsPrefix = "game";
  static constexpr const char* GameConfigDocumentTabName = "References";
  static constexpr const char* SavedConfigPath = "Config";
  static constexpr const char* SavedTabularConfigPath = "TabularConfig";
  static constexpr const char* MetadataFileName = "metadata.json";
  static constexpr const char* ConfigFileExtension = "json";

  /// The folder is the user's.
  ConfigLoader(const GameDataLoaderAsset& asset, Engine::Path folder) : _asset(asset), _folder(std::move(folder)) {}

  /// Allows a configuration older than the one last played with.
  bool AllowRollback = false;

  /// Takes the backend's documents, or a null handle. If any of their records and tables cannot be read, all of them are
  /// set aside: the saved configuration is used, and the next load tries them again.
  GameDataParseResult Load(const Attr& remote, bool isOnlineLogin);
  /// Null unless the load succeeded.
  const std::shared_ptr<BaseGameConfig>& Config() const { return _config; }

 private:
  using Records = Engine::OrderedMap<std::string, SerializedConfig>;

  bool Uses(ConfigLoadingModeEnum source) const;
  /// Makes the configuration, and the files that it is saved as, from what was saved and sent; either may be missing.
  /// Throws if anything does not fit.
  void Build(const Records* saved, const Attr& sent);
  std::optional<SavedDataMetadata> ReadMetadata() const;
  /// Sets `_isDamaged` when a file is unreadable.
  Records GetSavedConfigs(const std::optional<SavedDataMetadata>& metadata);
  static Records ConvertRemoteConfigs(const AttrDic& remote);
  /// False when the configuration is older than what was played, and that matters.
  bool CheckRollback(const SavedDataMetadata& metadata) const;
  TableMapping::Documents GetSavedTables() const;
  FileSet::Files GetFiles(const TableMapping::Documents& tables) const;

  const GameDataLoaderAsset& _asset;
  Engine::Path _folder;
  std::shared_ptr<BaseGameConfig> _config;
  FileSet::Files _files;
  bool _isDamaged = false;  // some saved data is unusable
};

}  // namespace Veltrane
