/*
 * Builds the configuration for one login from the built-in template, the records and tables saved
 * on disk and those the backend sent, then queues the result to be saved. Load reads the saved
 * records and calls Build with fewer and fewer sources until one combination works. Build merges
 * the records into a copy of the template, captures the files to save and only then applies the
 * tables. An offline login is checked for rollback before anything is queued. `_isDamaged` links
 * the reading to that check, where it excuses an older configuration; nothing resets it, so each
 * load needs its own loader.
 */
#include "framework/gamedata/config_loader.h"

#include <stdexcept>

#include "engine/files/file_writer.h"
#include "engine/files/full_disk.h"
#include "engine/object/copy.h"
#include "engine/object/record.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

/// Runs optional work: a full or unreadable disk must not keep the player out.
template <class Work>
void Attempt(const Work& work) {
  try {
    work();
  } catch (const std::exception& error) {
    if (!Engine::ReportIfDiskIsFull(error)) LogX(error);
  }
}

/// Adds the file's name to any error.
template <class Record>
void ReadSaved(Record& record, const std::string& path) {
  // A throw can leave the record half filled, so callers pass a fresh one and drop it on failure.
  try {
    Engine::ReadRecord(record, FileUtils::ReadAllText(path));
  } catch (const std::exception& error) {
    throw std::runtime_error(Engine::Format("{0} is of no use and is replaced: {1}", path, error.what()));
  }
}

/// A record without its data, which may stand in several forms.
SerializedConfig ReadHeader(const std::string& json) {
  SerializedConfig config;
  Engine::RecordReader reader;
  reader.AllowUnknown = true;
  reader.Place = "A record: ";
  reader.ReadFields(Engine::Type::Of<SerializedConfig>(), &config, Engine::Json::Parse(json),
                    [](const std::string& name, const Engine::Json&) { return name == "Data"; });
  // Nothing between here and Load catches this, so one bad record rejects all that was sent, and
  // Load goes on to an attempt without it.
  if (config.Identifier.empty()) throw std::runtime_error("A record has no Identifier");
  // Without its date it would be older than any other, and so be left out alone.
  if (!Engine::ParseNumber<std::int64_t>(config.DateModified)) {
    throw std::runtime_error(
        Engine::Format("{0}: DateModified: expected a number, found \"{1}\"", config.Identifier, config.DateModified));
  }
  return config;
}

}  // namespace

GameDataParseResult ConfigLoader::Load(const Attr& remote, bool isOnlineLogin) {
  if (_asset.ConfigLoadingMode() == ConfigLoadingModeEnum::Remote && remote.IsNone() && !isOnlineLogin) {
    throw std::runtime_error("There is no remote configuration");
  }
  // In the modes Saved and SettingsAssets this is a null handle, so Load behaves as if the backend
  // had sent nothing.
  const Attr sent = Uses(ConfigLoadingModeEnum::Remote) ? remote : Attr();
  std::optional<SavedDataMetadata> metadata;
  Records saved;
  // An earlier load may still have its files queued with the writer; reading before they are done
  // could mix old and new ones.
  Engine::FileWriter::Get().Wait();
  // The steps share one Attempt because each needs the one before: if the metadata cannot be read,
  // no saved record is used either.
  Attempt([&] {
    FileSet(_folder).Finish();
    metadata = ReadMetadata();
    saved = GetSavedConfigs(metadata);
  });
  // What was received is used as a whole or not at all, and so is what was saved.
  constexpr std::pair<bool, bool> kAttempts[] = {{true, true}, {true, false}, {false, true}, {false, false}};
  // With nothing sent, the first and third attempts are skipped: the saved data is tried alone,
  // then the template alone. With damaged saved data and good documents, the first two fail and
  // the third succeeds.
  for (const auto& [usesSaved, usesSent] : kAttempts) {
    if (usesSent && sent.IsNone()) continue;
    if (!usesSaved) _isDamaged = true;
    try {
      Build(usesSaved ? &saved : nullptr, usesSent ? sent : Attr());
      break;
    } catch (const std::exception& error) {
      // The template alone was the last resort, so its error goes to the caller.
      if (!usesSaved && !usesSent) throw;
      LogX(error);
    }
  }
  // This returns before the files are queued, so the newer configuration stays on disk for a later
  // login.
  if (!isOnlineLogin && metadata && !CheckRollback(*metadata)) {
    _config = nullptr;
    return GameDataParseResult::GameConfigRollback;
  }
  // The folder and files are captured by value, since the loader is a local variable of its caller
  // and may be gone when the writer runs this.
  Engine::FileWriter::Get().Run(_folder, [folder = _folder, files = _files] { FileSet(folder).Replace(files); });
  return GameDataParseResult::Success;
}

void ConfigLoader::Build(const Records* saved, const Attr& sent) {
  // A copy, because the records are moved out below and Load may need the saved ones again for its
  // next attempt.
  Records newest = saved ? *saved : Records();
  TableMapping::Documents tables;
  // Tables are never mixed: if anything was sent, the saved ones are not even read.
  if (!sent.IsNone()) {
    const AttrDic documents = sent.AsDic();
    for (const auto& [identifier, config] : ConvertRemoteConfigs(documents)) {
      const SerializedConfig* known = newest.Find(identifier);
      newest.Set(identifier, known ? SerializedConfig::GetNewer(*known, config) : config);
    }
    tables = TableMapping::ReadRemoteConfigTables(_asset.Tables(), documents);
  } else if (saved) {
    tables = GetSavedTables();
  }
  std::vector<SerializedConfig> records;
  for (auto& [identifier, config] : newest) records.push_back(std::move(config));

  // Each attempt starts from a fresh copy, so a failed one leaves no trace in the next or in the
  // template.
  _config = Engine::Copy(*_asset.GameConfigTemplate());
  _config->Name = _asset.GameConfigTemplate()->Name;
  _config->InstantiateAndRegisterAllConfigs();
  _config->Init();
  _config->LoadFromJson(records, _asset.ConfigLoadingMode() != ConfigLoadingModeEnum::UseNewest);
  // Records are saved without table values, which have files of their own and are applied again at
  // the next load. Otherwise a value from an old table would remain after that table is gone.
  _files = GetFiles(tables);  // before the tables change anything
  TableMapping::ModifyValues(_asset.Tables(), tables, *_config);
}

bool ConfigLoader::CheckRollback(const SavedDataMetadata& metadata) const {
  if (metadata.Validate(*_config)) return true;
  constexpr const char* kMessage =
      "Game config rollback detected. Current user did a previous login using newer config than the one found for "
      "this login. You need to do an online login or reset your user";
  // After damage, an older configuration may be all that is left, so it is accepted with a warning
  // instead of locking the player out.
  const bool isAllowed = AllowRollback || _isDamaged;
  if (isAllowed) {
    LogW(Tag, kMessage);
  } else {
    LogE(Tag, kMessage);
  }
  return isAllowed;
}

// UseNewest counts as using every source; any other mode uses just itself.
bool ConfigLoader::Uses(ConfigLoadingModeEnum source) const {
  const ConfigLoadingModeEnum mode = _asset.ConfigLoadingMode();
  return mode == source || mode == ConfigLoadingModeEnum::UseNewest;
}

std::optional<SavedDataMetadata> ConfigLoader::ReadMetadata() const {
  const std::string path = _folder / MetadataFileName;
  if (!FileUtils::ExistsFile(path)) return std::nullopt;
  SavedDataMetadata metadata;
  ReadSaved(metadata, path);
  return metadata;
}

ConfigLoader::Records ConfigLoader::GetSavedConfigs(const std::optional<SavedDataMetadata>& metadata) {
  Records configs;
  const bool isUsable = metadata && metadata->IsSupportedAppVersion() && _asset.LocalConfigsEnabled();
  if (!Uses(ConfigLoadingModeEnum::Saved) || !isUsable) return configs;
  for (const std::string& path : FileUtils::Find(_folder / SavedConfigPath)) {
    // Attempt swallows the error, so an unchanged size is the sign of failure. If the second of
    // three files is unreadable, the size is 1 before and after: damage is noted, and the third is
    // still read. A repeated Identifier counts as damage too.
    const std::size_t count = configs.size();
    Attempt([&] {
      SerializedConfig config;
      ReadSaved(config, path);
      if (config.Identifier.empty()) throw std::runtime_error(path + " holds no configuration");
      configs.Set(config.Identifier, config);
    });
    if (configs.size() == count) _isDamaged = true;
  }
  return configs;
}

ConfigLoader::Records ConfigLoader::ConvertRemoteConfigs(const AttrDic& remote) {
  const AttrDic::Entry* document = nullptr;
  for (const AttrDic::Entry& entry : remote) {
    // The first match is used; further ones are only logged.
    if (!entry.first.starts_with(GameConfigDocumentsPrefix)) continue;
    if (document) {
      LogE(Tag,
           "Config starting with 'game' prefix already found before: '" + document->first + "' - '" + entry.first +
               "'.\nYou should only provide one remote config starting with 'game' in your Config Manager 'builds' "
               "config, 'versions' table, 'login_config_documents' column");
    } else {
      document = &entry;
    }
  }
  Records configs;
  // Not an error: the tables in the same documents are still used.
  if (!document) {
    LogW(Tag, "Couldn't find remote config starting with 'game'");
    return configs;
  }
  const JsonAttrSerializer serializer;
  const Attr references = ReadStructure(document->second, document->first)[GameConfigDocumentTabName];
  for (const Attr& item : ReadStructure(references, GameConfigDocumentTabName).AsList()) {
    if (Attr::IsNullOrEmpty(item)) continue;
    const Attr element = ReadStructure(item, "A record");
    SerializedConfig config = ReadHeader(serializer.Serialize(element));
    const Attr data = element["Data"];
    config.Data = data.IsValue() ? data.ToString() : serializer.Serialize(data);
    // Data that is not a string is logged but still used as its JSON text; the record is dropped
    // only if that text is empty.
    if (!data.IsValue() || data.AsValue().AttrValueType() != AttrValueType::STRING) {
      LogE(Tag, "Error parsing remote configs. The format of the data is incorrect in file " + config.Identifier);
      if (config.Data.empty()) continue;
    }
    if (configs.contains(config.Identifier)) {
      // Choosing one of the two would be arbitrary, so the whole set is rejected.
      throw std::runtime_error("The remote configuration has two objects " + config.Identifier);
    }
    configs.Set(config.Identifier, config);
  }
  return configs;
}

TableMapping::Documents ConfigLoader::GetSavedTables() const {
  TableMapping::Documents documents;
  if (_asset.ConfigLoadingMode() == ConfigLoadingModeEnum::Remote) return documents;
  // Only tables that the asset lists are looked up, so a file left from a removed table is
  // ignored.
  for (const auto& [name, tables] : _asset.Tables().Documents()) {
    Attempt([&, &name = name] {
      const std::string path = _folder / SavedTabularConfigPath / (name + "." + ConfigFileExtension);
      // Leaves the lambda alone; the loop goes on with the next table.
      if (!FileUtils::ExistsFile(path)) return;
      RemoteDocumentData document;
      ReadSaved(document, path);
      documents.Set(name, std::move(document));
    });
  }
  return documents;
}

FileSet::Files ConfigLoader::GetFiles(const TableMapping::Documents& tables) const {
  FileSet::Files files;
  for (const SerializedConfig& config : _config->ToJson(false)) {
    // The Identifier becomes part of a path: "shop" gives "Config/shop.json". One that fails this
    // check gets no file but stays in use for this session.
    if (Engine::StaysInside(config.Identifier)) {
      files.Set(Engine::Format("{0}/{1}.{2}", SavedConfigPath, config.Identifier, ConfigFileExtension),
                Engine::WriteRecord(config));
    } else {
      LogE(Tag,
           Engine::Format("\"{0}\" cannot be the name of a file: this configuration is not saved", config.Identifier));
    }
  }
  // Keeps the folder in the set even when there are no tables and the loop below adds nothing.
  files.Set(Engine::Format("{0}/", SavedTabularConfigPath), "");
  for (const auto& [name, document] : tables) {
    files.Set(Engine::Format("{0}/{1}.{2}", SavedTabularConfigPath, name, ConfigFileExtension),
              Engine::WriteRecord(document));
  }
  // The next load needs this file to accept the saved records and to detect a rollback.
  files.Set(MetadataFileName, Engine::WriteRecord(SavedDataMetadata(*_config)));
  return files;
}

}  // namespace Veltrane
