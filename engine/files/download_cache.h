#pragma once

#include <atomic>
#include <thread>

#include "engine/files/asset_bundle.h"
#include "engine/files/web_request.h"

namespace Engine {

/// A bundle being fetched from the cache or a server.
class BundleDownload : public AsyncOperation {
 public:
  BundleDownload(std::string url, int version);
  ~BundleDownload() override;

  bool IsDone() const override { return _isDone; }
  float Progress() const override { return _isDone ? 1 : _request->Progress(); }

  /// The HTTP status; 0 for a cached bundle or if no server answered.
  int ResponseCode() const { return _request->ResponseCode(); }
  /// Why the download failed; empty on success.
  const std::string& Error() const { return _error; }
  /// Null if the download failed or is not a bundle.
  const std::shared_ptr<AssetBundle>& Bundle() const { return _bundle; }

 private:
  friend class DownloadCache;
  Routine Run();

  std::string _name;
  int _version;
  bool _hasServer;
  std::shared_ptr<WebRequest> _request;
  std::shared_ptr<AssetBundle> _bundle;
  std::string _error;
  bool _isDone = false;

  std::thread _writer;
  std::atomic<bool> _isWritten = false;
  std::string _writeError;
};

/// A disk cache of downloaded bundles, keyed by version and the last segment of the URL. The least recently used are
/// evicted when it exceeds its size limit.
///
///   auto download = DownloadCache::Get().Fetch("https://example.com/game/12/hero_png", 12);
///   co_yield download;
///   if (auto bundle = download->Bundle()) ...
class DownloadCache : public Object {
 public:
  static DownloadCache& Get();

  bool IsReady() const { return true; }  // there is nothing to prepare
  bool IsCached(std::string_view name, int version) const;
  /// From the cache when it is there, else from the server and into the cache.
  std::shared_ptr<BundleDownload> Fetch(std::string url, int version);

  /// Bytes used on disk.
  std::uint64_t Size() const;
  void SetLimit(std::uint64_t bytes) { _limit = bytes; }
  /// A download fails after this many seconds without data.
  void SetActivityTimeout(int seconds) { _activityTimeout = seconds; }

 private:
  friend class BundleDownload;
  /// A bundle's cache file; empty for an invalid name.
  static Path FileOf(std::string_view name, int version);
  /// Null if not cached; a corrupt file is deleted.
  static std::shared_ptr<AssetBundle> Open(const Path& file);
  void MakeRoom(const Path& newest) const;

  std::uint64_t _limit = 512ull << 20;
  int _activityTimeout = 30;
};

}  // namespace Engine
