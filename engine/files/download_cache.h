#pragma once

#include <atomic>
#include <thread>

#include "engine/files/asset_bundle.h"
#include "engine/files/web_request.h"

namespace Engine {

/// A bundle on its way from the cache or from a server.
class BundleDownload : public AsyncOperation {
 public:
  BundleDownload(std::string url, int version);
  ~BundleDownload() override;

  bool IsDone() const override { return _isDone; }
  float Progress() const override { return _isDone ? 1 : _request->Progress(); }

  /// The server's; 0 for a bundle from the cache, and when no server answered.
  int ResponseCode() const { return _request->ResponseCode(); }
  /// Why nothing came; empty when something did.
  const std::string& Error() const { return _error; }
  /// None when nothing came, or something that is no bundle.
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

/// Keeps downloaded bundles on the device, each version of a name for itself. A bundle is known by the last part of its
/// address. The ones not used for longest go when there are too many.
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

  /// The bytes that it takes on the disk.
  std::uint64_t Size() const;
  void SetLimit(std::uint64_t bytes) { _limit = bytes; }
  void Clear();
  /// A download fails after so many seconds without a byte.
  void SetActivityTimeout(int seconds) { _activityTimeout = seconds; }

 private:
  friend class BundleDownload;
  /// Where a bundle is kept; empty for a name that is none.
  static Path FileOf(std::string_view name, int version);
  /// None when it is not kept; a broken one goes.
  static std::shared_ptr<AssetBundle> Open(const Path& file);
  void MakeRoom(const Path& newest) const;

  std::uint64_t _limit = 512ull << 20;
  int _activityTimeout = 30;
};

}  // namespace Engine
