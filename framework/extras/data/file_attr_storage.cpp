/*
 * Keeps trees as JSON files below a root folder and caches the list of their names. Save and
 * Remove advance a change counter that storages of the same root string share, and StoredKeys
 * lists the folder again once its own recorded count differs.
 */
#include "framework/extras/data/file_attr_storage.h"

#include <map>

#include "engine/object/text.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/data/storage/files/paths_manager.h"

namespace Veltrane {

namespace {

/// A root folder's change counter, starting at 1.
std::uint32_t& Changes(const std::string& root) {
  static std::map<std::string, std::uint32_t> syncStatus;
  // An existing count is left alone, and a std::map keeps the returned reference valid when other
  // roots are added.
  return syncStatus.try_emplace(root, 1).first->second;
}

}  // namespace

FileAttrStorage::FileAttrStorage() : FileAttrStorage(PathsManager::AppPersistentDataPath()) {}

FileAttrStorage::FileAttrStorage(std::string root) : _root(std::move(root)) {
  Engine::RemoveStaleTemporaries(_root);
}

std::string FileAttrStorage::GetPath(const std::string& key) const {
  // Every access by key passes through here, so the check covers loading, saving, removing and Has
  // alike.
  if (!Engine::StaysInside(key)) throw IOException(Engine::Format("\"{0}\" cannot be the key of a file", key));
  return _root + "/" + key;
}

Attr FileAttrStorage::Load(const std::string& key) {
  const std::string path = GetPath(key);
  // A missing file loads as an empty tree, not as an error.
  return FileUtils::ExistsFile(path) ? JsonAttrParser::SimpleParse(FileUtils::ReadAllBytes(path)) : Attr();
}

void FileAttrStorage::Save(const std::string& key, const Attr& attr) {
  FileUtils::WriteAllBytes(GetPath(key), JsonAttrSerializer().Serialize(attr), Engine::Access::OwnerOnly);
  Invalidate();
}

void FileAttrStorage::Remove(const std::string& key) {
  FileUtils::DeleteFile(GetPath(key));
  Invalidate();
}

bool FileAttrStorage::Has(const std::string& key) {
  return FileUtils::ExistsFile(GetPath(key));
}

const std::vector<std::string>& FileAttrStorage::StoredKeys() {
  if (!FileUtils::ExistsDirectory(_root)) {
    _storedKeys.clear();
  } else if (!IsSynced()) {
    _syncId = Changes(_root);
    _storedKeys = FileUtils::GetFilesInDirectory(_root);
    // Cuts each path down to its file name; without a slash, npos + 1 wraps to 0 and nothing is
    // erased.
    for (std::string& path : _storedKeys) path.erase(0, path.rfind('/') + 1);
    // Leftovers of unfinished writes are not keys.
    std::erase_if(_storedKeys, &Engine::IsTemporaryName);
  }
  return _storedKeys;
}

void FileAttrStorage::Invalidate() const {
  ++Changes(_root);
}
bool FileAttrStorage::IsSynced() const {
  return _syncId == Changes(_root);
}

}  // namespace Veltrane
