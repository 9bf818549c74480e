/*
 * Finds content files by lower-case path without extension and turns them into shared objects on
 * request. Refresh builds the index `_files`; FileOf picks a file from it for a type, and Load has
 * that type's reader make the object and keeps it in `_loaded`. Reading a JSON asset can lead back
 * into Load, since references to other assets go through Resolve. Readers and part holders must be
 * registered before the first Load that needs them.
 */
#include "engine/files/resources.h"

#include <algorithm>

#include "engine/files/asset_request.h"
#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

void TextAsset::Describe(TypeBuilder<TextAsset>& type) {
  type.Base<Asset>();
}

bool ReadContent(const ContentFile& file, const std::function<void(const Json&, const RecordReader::Reporter&)>& read) {
  const auto report = [&](const RecordError& error) {
    Console::Error(file.Where.string() + (error.Line ? Format(", line {0}: ", error.Line) : ": ") + error.what());
  };
  try {
    const auto text = file.Read();
    if (!text) throw std::runtime_error("the file cannot be read");
    read(Json::Parse(*text), report);
    return true;
  } catch (const RecordError& error) {
    report(error);
  } catch (const std::exception& error) {
    report(RecordError(error.what(), 0));
  }
  return false;
}

RecordReader ContentReader() {
  RecordReader reader;
  reader.Resolve = [](const Type& reference, void* slot, const std::string& path) {
    return Resources::Get().Resolve(reference, slot, path);
  };
  return reader;
}

bool Resources::Resolve(const Type& reference, void* slot, const std::string& path) {
  const Type& target = reference.Reference->Target();
  // A reference that does not own its target may point to a part inside a larger asset. Then the
  // whole is loaded, and its parts are offered until the slot accepts one.
  const auto holder = std::ranges::find_if(
      _holders, [&](const Holder& holder) { return target.Is(*holder.Part) && !reference.Reference->Owns; });
  const Type& kind = holder == _holders.end() ? target : *holder->Whole;
  const auto found = Load(path, kind);
  // Load has already logged a broken file, so it counts as resolved here; a missing one gives
  // false.
  if (!found) return IsBroken(path, kind);
  if (holder == _holders.end()) return reference.Reference->Set(slot, found.get());
  return std::ranges::any_of(holder->List(*found), [&](Object* part) { return reference.Reference->Set(slot, part); });
}

std::shared_ptr<Object> ReadAsset(const Type& type, const ContentFile& file, const std::string& path) {
  std::shared_ptr<Object> made;
  ReadContent(file, [&](const Json& document, const RecordReader::Reporter& report) {
    RecordReader reader = ContentReader();
    reader.Report = report;
    std::shared_ptr<Object> object = reader.Create(type, document);
    auto* asset = dynamic_cast<Asset*>(object.get());
    if (!asset || !Type::Of(*object).Is(type)) {
      throw RecordError(Format("expected a {0}, found a {1}", type.ShortName(), Type::Of(*object).ShortName()),
                        document.Line);
    }
    // "ui/icons/star" gives "star". Without a slash rfind gives npos, which plus 1 is 0, so the
    // whole path is the name.
    if (asset->Name.empty()) asset->Name = path.substr(path.rfind('/') + 1);
    asset->File = file.Where.string();
    asset->OnLoaded();
    // Assigned last, so a failure in any step before, OnLoaded included, returns null and no
    // half-made asset.
    made = std::move(object);
  });
  return made;
}

Resources& Resources::Get() {
  return Loop::Current().Part<Resources>();
}

Resources::Resources() {
  AddReader(Type::Of<Asset>(), "", {".json"}, &ReadAsset);
  // Both readers take .json: the requested type decides whether such a file becomes an asset or
  // plain text.
  AddReader(Type::Of<TextAsset>(), "", {".txt", ".json", ".csv", ".pem", ".bytes"},
            [](const Type&, const ContentFile& file, const std::string& path) {
              auto asset = std::make_shared<TextAsset>();
              asset->Name = path.substr(path.rfind('/') + 1);
              asset->Text = file.Read().value_or("");
              return asset;
            });
  Refresh();
}

void Resources::AddReader(const Type& type, std::string folder, std::vector<std::string> extensions, Reader reader) {
  _kinds.push_back({&type, std::move(folder), std::move(extensions), std::move(reader)});
}

void Resources::AddParts(const Type& part, const Type& whole, Parts parts) {
  _holders.push_back({&part, &whole, std::move(parts)});
}

void Resources::Refresh() {
  _files.clear();
  // Old objects are moved aside and not freed, because Resolve has handed raw pointers to them to
  // other assets.
  _outdated.push_back(std::exchange(_loaded, {}));
  for (const Path& root : {Paths::Content(), Paths::Made()}) {  // authored content wins on equal names
    std::vector<std::string> files;                             // as text: paths are slow to sort and to take apart
    std::error_code error;
    constexpr auto kSkip = std::filesystem::directory_options::skip_permission_denied;
    for (auto entry = std::filesystem::recursive_directory_iterator(root, kSkip, error);
         entry != std::filesystem::recursive_directory_iterator(); entry.increment(error)) {
      if (!error && entry->is_regular_file(error)) files.push_back(entry->path().string());
    }
    if (files.empty() && root == Paths::Content()) Console::Error(Format("There is no content in {0}", root.string()));
    // The order of a directory walk is not fixed; sorting makes the same file win each time when
    // several share a key.
    std::sort(files.begin(), files.end());
    // Includes the slash: for "/a/content" it is 11, so "/a/content/UI/Star.png" gets the key
    // "ui/star".
    const std::size_t rootSize = (root / "").native().size();
    for (const std::string_view file : files) {
      const std::size_t name = file.rfind('/') + 1, dot = file.rfind('.');
      if (IsHiddenName(file.substr(name))) continue;
      // A dot in a folder's name is no extension: "v1.2/readme" stays whole.
      const bool hasExtension = dot != std::string_view::npos && dot > name;
      _files[ToLower(file.substr(0, hasExtension ? dot : file.size()).substr(rootSize))].emplace_back(file);
    }
  }
}

// A type without a reader of its own gets that of its nearest base; null if no base has one
// either.
const Resources::Kind* Resources::KindOf(const Type& type) const {
  for (const Type* wanted = &type; wanted; wanted = wanted->Base) {  // most derived first
    const auto found =
        std::find_if(_kinds.begin(), _kinds.end(), [&](const Kind& kind) { return kind.Made->Id == wanted->Id; });
    if (found != _kinds.end()) return &*found;
  }
  return nullptr;
}

Path Resources::FileOf(std::string_view path, const Type& type) const {
  const Kind* kind = KindOf(type);
  if (!kind) return {};
  const std::string name = ToLower(path);
  // With the folder "sprites/" the path "Star" is looked up as "sprites/star", then as "star".
  // Within a key the order of the extensions counts before the order of the roots, so authored
  // content wins only among files of the same extension.
  for (const std::string& key : {kind->Folder + name, name}) {
    const auto files = _files.find(key);
    if (files == _files.end()) continue;
    for (const std::string& extension : kind->Extensions) {
      for (const Path& file : files->second) {
        if (file.extension() == extension) return file;
      }
    }
  }
  return {};
}

std::shared_ptr<Object> Resources::Load(std::string_view path, const Type& type) {
  const Path file = FileOf(path, type);
  if (file.empty()) return nullptr;
  const Kind* kind = KindOf(type);
  const std::string key = KeyOf(*kind, file);
  // It counts as missing until it is read: this stops reference cycles, and a broken file is logged only once.
  const auto [known, isNew] = _loaded.try_emplace(key);
  std::shared_ptr<Object> object = known->second.Made;
  if (isNew) {
    try {
      object = kind->Read(type, file, std::string(path));
    } catch (const std::exception& error) {
      Console::Error(Format("{0}: {1}", file.string(), error.what()));
    }
    // Looked up again, not through `known`, since reading may have loaded other assets or
    // refreshed everything meanwhile. A failure is kept as null too, so the file is not read again
    // until Refresh.
    _loaded[key] = {object, true};
  }
  // The kept object may have been made for another type, so its type is checked at each request.
  return object && Type::Of(*object).Is(type) ? object : nullptr;
}

// Load gives null for several reasons. Only a file whose reading has ended without an object is
// broken, not one that is missing or still being read. KindOf cannot be null here, as FileOf finds
// no file without a kind.
bool Resources::IsBroken(std::string_view path, const Type& type) const {
  const Path file = FileOf(path, type);
  const auto known = file.empty() ? _loaded.end() : _loaded.find(KeyOf(*KindOf(type), file));
  return known != _loaded.end() && known->second.IsRead && !known->second.Made;
}

std::shared_ptr<AssetRequest> Resources::LoadAsync(std::string path, const Type& type) {
  // `type` is captured by reference and must live until the request has run.
  return AssetRequest::Begin([path = std::move(path), &type] { return Get().Load(path, type); });
}

std::shared_ptr<Object> Resources::Read(const ContentFile& file, const std::string& path, const Type& type) const {
  const Kind* kind = KindOf(type);
  // Bypasses `_loaded`: each call reads anew, and what the reader throws reaches the caller.
  const std::shared_ptr<Object> object = kind ? kind->Read(type, file, path) : nullptr;
  return object && Type::Of(*object).Is(type) ? object : nullptr;
}

std::vector<std::string> Resources::ExtensionsOf(const Type& type) const {
  const Kind* kind = KindOf(type);
  return kind ? kind->Extensions : std::vector<std::string>();
}

std::vector<std::string> Resources::List(std::string_view folder) const {
  std::vector<std::string> paths;
  // The added slash keeps "ui" from matching "uikit/star". An empty folder gives an empty prefix
  // and so lists everything.
  const std::string begin = ToLower(folder) + (folder.empty() || folder.ends_with('/') ? "" : "/");
  for (const auto& [path, files] : _files) {
    if (path.starts_with(begin)) paths.push_back(path);
  }
  std::sort(paths.begin(), paths.end());
  return paths;
}

}  // namespace Engine
