#pragma once

#include <memory>

#include "engine/object/event.h"

namespace Engine {
class AssetBundle;
}

namespace Veltrane {

/// A bundle in memory, with the number of its users.
class LoadedAssetBundle {
 public:
  explicit LoadedAssetBundle(std::shared_ptr<Engine::AssetBundle> bundle) : _assetBundle(std::move(bundle)) {}

  /// Null once it is unloaded.
  Engine::AssetBundle* AssetBundle() const { return _assetBundle.get(); }
  int ReferencedCount() const { return _referencedCount; }
  Engine::Event<> Unloaded;

 private:
  friend class AssetBundleManager;
  /// Assets that were taken from it stay alive.
  void OnUnload() {
    _assetBundle = nullptr;
    Unloaded.Raise();
  }

  std::shared_ptr<Engine::AssetBundle> _assetBundle;
  int _referencedCount = 1;
};

}  // namespace Veltrane
