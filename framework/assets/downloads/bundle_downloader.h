#pragma once

#include <memory>
#include <string>

#include "engine/frame/routine.h"
#include "engine/object/type.h"

namespace Veltrane {

class ICoroutineRunner;

/// Fetches one asset at a time. Either callback may be null.
template <class T>
class IDownloader {
 public:
  using Success = Engine::Callback<void(const std::shared_ptr<T>&)>;

  virtual ~IDownloader() = default;
  /// Replaces the request under way. A local request takes only what is in memory already.
  virtual void DownloadBundle(std::string path, std::string extension, Success onSuccess, Engine::Action onError,
                              bool local) = 0;
  /// No callback follows.
  virtual void CancelDownload() = 0;
};

/// What BundleDownloader does whatever the asset's type.
class AssetDownload {
 public:
  struct Request {
    std::string Path, Extension;
    const Engine::Type* Type = nullptr;
    Engine::Callback<void(const std::shared_ptr<Engine::Object>&)> OnSuccess;
    Engine::Action OnError;
  };

  /// Callbacks may run inside this call, and may start another request or destroy this object. The log names the
  /// requester of an empty path.
  void Start(Request request, bool local, const Engine::Object* requester);
  void Cancel();

 private:
  Engine::Ref<ICoroutineRunner> _coroutineRunner;
  Engine::Routine _currentCor;
};

/// Loads the asset named `path` out of the bundle named after it: inside the call when that is in memory, else over
/// some frames. A download outlives its downloader unless it is cancelled.
///
///   _story.DownloadBundle("story", "_txt", Method<&Book::OnStory>(this), Method<&Book::OnError>(this), false);
template <class T>
class BundleDownloader final : public IDownloader<T> {
 public:
  using typename IDownloader<T>::Success;

  BundleDownloader() = default;
  BundleDownloader(std::string path, std::string extension, Success onSuccess, Engine::Action onError, bool local,
                   const Engine::Object* requester = nullptr)
      : _requester(requester) {
    DownloadBundle(std::move(path), std::move(extension), std::move(onSuccess), std::move(onError), local);
  }

  void DownloadBundle(std::string path, std::string extension, Success onSuccess, Engine::Action onError,
                      bool local) override {
    AssetDownload::Request request{std::move(path), std::move(extension), &Engine::Type::Of<T>(), nullptr, onError};
    if (onSuccess) {
      request.OnSuccess = [onSuccess](const std::shared_ptr<Engine::Object>& asset) {
        onSuccess(std::static_pointer_cast<T>(asset));
      };
    }
    _download.Start(std::move(request), local, _requester.Get());
  }
  void CancelDownload() override { _download.Cancel(); }

 private:
  Engine::Ref<const Engine::Object> _requester;
  AssetDownload _download;
};

/// For downloads that nobody will cancel.
template <class T>
class DownloaderProvider {
 public:
  static void DownloadBundle(std::string path, std::string extension, typename IDownloader<T>::Success onSuccess,
                             Engine::Action onError, bool local = false, const Engine::Object* requester = nullptr) {
    BundleDownloader<T>(std::move(path), std::move(extension), std::move(onSuccess), std::move(onError), local,
                        requester);
  }
};

/// Whether the session is offline; false in a program without a backend.
bool IsSessionOffline();

}  // namespace Veltrane
