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

  /// Takes the backend's documents, or a null handle. Throws for documents of no use.
  GameDataParseResult Load(const Attr& remote, bool isOnlineLogin);
  /// Null unless the load succeeded.
  const std::shared_ptr<BaseGameConfig>& Config() const { return _config; }

 private:
  using Records = Engine::OrderedMap<std::string, SerializedConfig>;

  void Merge(const Records& saved, const Records& sent);
  std::optional<SavedDataMetadata> ReadMetadata() const;
  /// Sets `_isDamaged` when a file is unreadable.
  Records GetSavedConfigs(const std::optional<SavedDataMetadata>& metadata);
  Records GetRemoteConfigs(const Attr& remote) const;
  static Records ConvertRemoteConfigs(const AttrDic& remote);
  /// False when the configuration is older than what was played, and that matters.
  bool CheckRollback(const SavedDataMetadata& metadata) const;
  /// Saves only what the configuration can use.
  void FillTablesAndSave(const Attr& remote);
  TableMapping::Documents GetSavedTables() const;
  FileSet::Files GetFiles(const TableMapping::Documents& tables) const;

  const GameDataLoaderAsset& _asset;
  Engine::Path _folder;
  std::shared_ptr<BaseGameConfig> _config;
  bool _isDamaged = false;  // some saved data is unusable
};

}  // namespace Veltrane
