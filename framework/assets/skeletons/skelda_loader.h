#pragma once

#include <memory>

#include "engine/scene/scene_object.h"
#include "framework/assets/skeletons/skelda_asset_data.h"

namespace Engine {
class Material;
class SkeletonData;
}  // namespace Engine

namespace Veltrane {

class SkeldaBundleDownloader;

/// Shows a skeleton that comes in bundles: in the SkeletonGraphic of its object, if there is one, and as a
/// SkeletonRenderer on a child.
class SkeldaLoader final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SkeldaLoader>& type);
  SkeldaLoader();

  /// The default, which may be null, is shown when the skeleton does not arrive or is broken. Asking again for the very
  /// same object does nothing.
  void LoadAsset(std::shared_ptr<const SkeldaAssetData> data, std::shared_ptr<const SkeldaAssetData> defaultData);

 private:
  void OnDestroy() override;

  void OnDownloadSuccess();
  void OnError();
  void OnDefaultDownloadSuccess();
  void OnDefaultError();
  /// Null, with the reason in the log, when the downloaded assets make no skeleton.
  std::shared_ptr<Engine::SkeletonData> ReadSkeleton(const SkeldaAssetData& names) const;
  void OnAssetsLoaded(const std::shared_ptr<Engine::SkeletonData>& data);
  void CreateSkeleton(const std::shared_ptr<Engine::SkeletonData>& data);

  std::shared_ptr<const SkeldaAssetData> _skeldaAssetData, _defaultAssetData;
  std::shared_ptr<Engine::Material> _materialPropertySource;
  Engine::Ref<Engine::SceneObject> _runtimeSkeletonAnimation;
  std::shared_ptr<SkeldaBundleDownloader> _skeldaBundleDownloader;
};

}  // namespace Veltrane
