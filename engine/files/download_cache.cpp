/*
 * Gets bundles from a disk cache or else from a server. Fetch starts Run as a routine, which tries
 * the cache file, then sends the request, reads the reply as a bundle and leaves the disk write to
 * a thread. A file's modification time serves as its time of last use: Open renews it and MakeRoom
 * sorts by it.
 */
#include "engine/files/download_cache.h"

#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

Path Folder() {
  return Paths::Cache() / "bundles";
}

std::string NameIn(const std::string& url) {
  // The query goes first, as it may contain slashes itself: "/a/hero?from=b/c" gives "hero".
  // Without a slash, rfind's npos plus 1 wraps to 0 and the whole text is the name.
  const std::string path = url.substr(0, url.find_first_of("?#"));
  return path.substr(path.rfind('/') + 1);
}

struct Kept {
  Path File;
  std::uint64_t Size;
  std::filesystem::file_time_type Used;
};

std::vector<Kept> ListKept() {
  std::vector<Kept> all;
  std::error_code error;
  using Walk = std::filesystem::recursive_directory_iterator;
  for (Walk entry(Folder(), error); entry != Walk(); entry.increment(error)) {
    std::error_code gone;  // files may be deleted concurrently
    if (!entry->is_regular_file(gone)) continue;
    const Kept kept{entry->path(), entry->file_size(gone), entry->last_write_time(gone)};
    if (!gone) all.push_back(kept);
  }
  return all;
}

}  // namespace

// The address is moved away only by the last initialiser. Members are initialised in the order of
// their declaration, so _request must stay declared after _name and _hasServer.
BundleDownload::BundleDownload(std::string url, int version)
    : _name(NameIn(url)),
      _version(version),
      _hasServer(!url.starts_with('/')),
      _request(std::make_shared<WebRequest>(std::move(url))) {}

BundleDownload::~BundleDownload() {
  // The thread uses this object's members, and destroying a std::thread that is still joinable
  // ends the program.
  if (_writer.joinable()) _writer.join();
}

Routine BundleDownload::Run() {
  const Path file = DownloadCache::FileOf(_name, _version);
  _bundle = DownloadCache::Open(file);
  if (file.empty()) {
    _error = Format("\"{0}\" is no name of a bundle", _name);
  } else if (!_bundle && !_hasServer) {
    _error = "No server address is set";
  } else if (!_bundle) {
    _request->SetActivityTimeout(DownloadCache::Get()._activityTimeout);
    _request->Send();
    co_yield _request;
    _error = _request->Error();
    if (_error.empty()) _bundle = AssetBundle::Read(_request->Bytes());
    if (_bundle) {
      _writer = std::thread([this, file] {
        try {
          WriteFile(file, _request->Bytes());
        } catch (const std::exception& error) {
          _writeError = error.what();
        }
        // Stored last: whoever sees true also sees the finished _writeError.
        _isWritten = true;
      });
      co_yield Routine::Until{[this] { return _isWritten.load(); }};
      // Only a warning, because the bundle is already in memory and usable.
      if (!_writeError.empty()) Console::Warning(Format("A bundle could not be kept: {0}", _writeError));
      DownloadCache::Get().MakeRoom(file);
    }
  }
  _isDone = true;
}

DownloadCache& DownloadCache::Get() {
  return Loop::Current().Part<DownloadCache>();
}

Path DownloadCache::FileOf(std::string_view name, int version) {
  if (!StaysInside(name) || name.find('/') != std::string_view::npos) return {};
  return Folder() / name / ToText(version);
}

bool DownloadCache::IsCached(std::string_view name, int version) const {
  const Path file = FileOf(name, version);
  std::error_code error;
  return !file.empty() && std::filesystem::is_regular_file(file, error);
}

std::shared_ptr<AssetBundle> DownloadCache::Open(const Path& file) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(file, error)) return nullptr;
  auto bundle = AssetBundle::Open(file);
  if (bundle) {
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now(), error);
  } else {
    // With the unreadable file gone, the next fetch asks the server again.
    std::filesystem::remove(file, error);
  }
  return bundle;
}

std::shared_ptr<BundleDownload> DownloadCache::Fetch(std::string url, int version) {
  auto download = std::make_shared<BundleDownload>(std::move(url), version);
  Routines::Get().Start(download->Run(), download.get());
  return download;
}

std::uint64_t DownloadCache::Size() const {
  std::uint64_t size = 0;
  for (const Kept& kept : ListKept()) size += kept.Size;
  return size;
}

void DownloadCache::MakeRoom(const Path& newest) const {
  std::vector<Kept> all = ListKept();
  std::sort(all.begin(), all.end(), [](const Kept& one, const Kept& other) { return one.Used > other.Used; });
  std::uint64_t size = 0;
  for (const Kept& kept : all) {
    size += kept.Size;
    std::error_code ignored;
    // The sum includes deleted files, so everything older than the first file over the limit goes
    // too. With a limit of 500 and sizes 300, 300 and 100 from the latest use back, only the first
    // stays. The newest file stays even if it alone exceeds the limit.
    if (size > _limit && kept.File != newest) std::filesystem::remove(kept.File, ignored);
  }
}

}  // namespace Engine
