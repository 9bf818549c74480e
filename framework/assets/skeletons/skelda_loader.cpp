/*
 * Takes a skeleton from asset names to the screen, with one fallback. LoadAsset starts the shared
 * downloader; once all assets are there, ReadSkeleton builds the data and OnAssetsLoaded hands it
 * to the child renderer and the graphic. A failed download and unreadable data both lead to
 * OnError, which repeats the path with the default names, and a failure there is only logged.
 */
#include "framework/assets/skeletons/skelda_loader.h"

#include "engine/skeleton/skeleton_atlas.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/skeleton/skeleton_renderer.h"
#include "framework/assets/skeletons/skelda_animation_controller.h"
#include "framework/assets/skeletons/skelda_bundle_downloader.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
std::string ListAssets(const SkeldaAssetData& data) {
  // The default names reach this without the texture check in LoadAsset, so the list may be empty.
  // Further textures are not listed.
  return Engine::Format("{0} , {1} , {2} ", data.Json, data.Atlas, data.Textures.empty() ? "" : data.Textures[0]);
}
}  // namespace

void SkeldaLoader::Describe(Engine::TypeBuilder<SkeldaLoader>& type) {
  type.Base<Component>().Field("materialPropertySource", &SkeldaLoader::_materialPropertySource);
}

SkeldaLoader::SkeldaLoader() : _skeldaBundleDownloader(std::make_shared<SkeldaBundleDownloader>()) {}

void SkeldaLoader::OnDestroy() {
  // The downloads are not cancelled here; just the report of their success is dropped.
  _skeldaBundleDownloader->Dispose();
}

void SkeldaLoader::LoadAsset(std::shared_ptr<const SkeldaAssetData> data,
                             std::shared_ptr<const SkeldaAssetData> defaultData) {
  // Checked before anything changes, so a rejected call leaves the current skeleton and request as
  // they are.
  if (!data || data->Textures.empty()) {
    LogE("We need at least one texture", this);
    return;
  }
  // Compares pointers, not names. A load that failed is remembered as well, so trying again takes
  // a new object.
  if (data == _skeldaAssetData) return;
  _skeldaAssetData = std::move(data);
  _defaultAssetData = std::move(defaultData);
  if (auto* graphic = Host().GetComponent<Engine::SkeletonGraphic>()) {
    graphic->Skeleton.SetData(nullptr);
    graphic->SetEnabled(false);
  }
  _skeldaBundleDownloader->DownloadBundles(*_skeldaAssetData, Engine::Method<&SkeldaLoader::OnDownloadSuccess>(this),
                                           Engine::Method<&SkeldaLoader::OnError>(this));
}

void SkeldaLoader::OnDownloadSuccess() {
  const auto data = ReadSkeleton(*_skeldaAssetData);
  data ? OnAssetsLoaded(data) : OnError();
}

void SkeldaLoader::OnError() {
  LogE("Assets are not correct. Check: " + ListAssets(*_skeldaAssetData), this);
  // Without a default, each asset that fails logs its own line. With one, the new request cancels
  // what is left of the first, so its other failures stay silent.
  if (!_defaultAssetData) return;
  _skeldaBundleDownloader->DownloadBundles(*_defaultAssetData,
                                           Engine::Method<&SkeldaLoader::OnDefaultDownloadSuccess>(this),
                                           Engine::Method<&SkeldaLoader::OnDefaultError>(this));
}

void SkeldaLoader::OnDefaultDownloadSuccess() {
  const auto data = ReadSkeleton(*_defaultAssetData);
  // Must not go to OnError, which would request the same broken default again and again.
  data ? OnAssetsLoaded(data) : OnDefaultError();
}

void SkeldaLoader::OnDefaultError() {
  LogE("Could not recover. Assets for default are not correct. Check: " + ListAssets(*_defaultAssetData), this);
}

std::shared_ptr<Engine::SkeletonData> SkeldaLoader::ReadSkeleton(const SkeldaAssetData& names) const {
  const SkeldaBundleDownloader& assets = *_skeldaBundleDownloader;
  // Pages are found by name because the textures lie in order of arrival; "Hero_Page" finds
  // "hero_page".
  const auto findPage = [&](std::string_view name) -> std::shared_ptr<Engine::Picture> {
    for (const auto& texture : assets.Textures) {
      if (Engine::EqualsIgnoringCase(texture->Name, name)) return texture;
    }
    return nullptr;
  };
  // Tells the handlers below which asset was being read when an exception came: the atlas first,
  // then the json.
  std::string_view reading = names.Atlas;
  try {
    auto atlas = Engine::ReadSkeletonAtlas(assets.Atlas->Text, findPage);
    reading = names.Json;
    // The atlas has to be read first, since the skeleton data takes it over.
    auto data = Engine::SkeletonData::Read(Engine::Json::Parse(assets.Json->Text), std::move(atlas));
    data->Name = names.Json;
    return data;
  } catch (const Engine::RecordError& error) {
    LogE(Engine::Format("Could not load: {0}, line {1}: {2}", reading, error.Line, error.what()));
  } catch (const Engine::JsonError& error) {
    LogE(Engine::Format("Could not load: {0}: {1}", reading, error.what()));
  }
  return nullptr;
}

void SkeldaLoader::OnAssetsLoaded(const std::shared_ptr<Engine::SkeletonData>& data) {
  // The child is made even without a graphic on this object; in that case the controller is not
  // notified.
  CreateSkeleton(data);
  auto* graphic = Host().GetComponent<Engine::SkeletonGraphic>();
  if (!graphic) return;
  graphic->SetEnabled(true);
  graphic->Skeleton.SetData(data);
  // Without a material source the graphic keeps its own material, while the child renderer is
  // given null.
  if (_materialPropertySource) graphic->Material = _materialPropertySource;
  // Comes last, so that a callback that plays at once finds the graphic enabled and its data set.
  if (auto* controller = Host().GetComponent<SkeldaAnimationController>()) controller->AnimationReady();
}

void SkeldaLoader::CreateSkeleton(const std::shared_ptr<Engine::SkeletonData>& data) {
  // Later loads reuse the child and only exchange its material and data.
  if (!_runtimeSkeletonAnimation) _runtimeSkeletonAnimation = &Engine::SceneObject::New("Skeleton", &Transform());
  auto& renderer = _runtimeSkeletonAnimation->GetOrAddComponent<Engine::SkeletonRenderer>();
  renderer.Material = _materialPropertySource;
  renderer.Skeleton.SetData(data);
}

}  // namespace Veltrane
