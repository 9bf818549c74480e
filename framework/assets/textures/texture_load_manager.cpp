/*
 * Decides how a request for a picture is met. The LoadTexture overloads share LoadInto, which
 * reads from the resources at once, finds the picture already shown, or passes the request to a
 * TextureLoadController on the target's scene object. Whatever sets a picture without that
 * controller first cancels the request it may still have under way, or a late answer would replace
 * the new picture.
 */
#include "framework/assets/textures/texture_load_manager.h"

#include "engine/files/resources.h"
#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/assets/bundles/utility.h"
#include "framework/assets/downloads/bundle_downloader.h"
#include "framework/assets/textures/texture_load_controller.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

namespace {

// The name must match exactly, case included. A sprite without a picture counts as showing
// nothing.
bool Shows(const Engine::Image& image, const std::string& path) {
  return image.Sprite && image.Sprite->Picture && image.Sprite->Picture->Name == path;
}
// RawImage and SpriteRenderer arrive here through their base class, while Image takes the closer
// overload above.
bool Shows(const Engine::Component& target, const std::string& path) {
  return target.Host().Name == path;
}

/// Whether a picture of that name that is shown may be older than what a request gets now.
bool HasNewerVersion(const std::string& path) {
  // Without a manager, or without an entry for the bundle, the answer is false and the shown
  // picture counts as current.
  const auto* manager = Services::Get().Resolve<AssetBundleManager>();
  const std::string bundle = Utility::GetBundleName(path, Utility::PictureExtension);
  const AssetBundleParsedData* entry = manager ? manager->GetAssetBundleParsedData(bundle) : nullptr;
  return entry && entry->RemoteIsNewest;
}

template <class Target>
void ShowResource(Target& target, const std::shared_ptr<Engine::Picture>& picture) {
  // A RawImage takes the picture itself and the other targets a sprite made around it, so the
  // branch is chosen at compile time.
  if constexpr (std::is_same_v<Target, Engine::RawImage>) {
    target.Picture = picture;
  } else {
    target.Sprite = std::make_shared<Engine::Sprite>(picture, Engine::Rect(), Engine::Vec2{0, 0});
  }
}

template <class Target>
void LoadInto(const std::string& path, Target& target, TextureLoadOptions options) {
  Engine::SceneObject& host = target.Host();
  // An empty path goes to the controller even if the scene object's name is empty too. If "hero"
  // is already shown and its entry has no newer remote version, no download starts and only
  // OnSuccess runs.
  if (!options.FromResources && (path.empty() || !Shows(target, path) || HasNewerVersion(path))) {
    return host.GetOrAddComponent<TextureLoadController>().LoadTexture(path, target, std::move(options));
  }

  // Needed even when the right picture is already shown: an older request for another one could
  // still finish and replace it.
  TextureLoadManager::Cancel(target);
  if (options.FromResources) {
    const auto picture = Engine::Resources::Get().Load<Engine::Picture>(path);
    if (!picture) {
      LogE("Couldn't load texture from Resources", &target);
      // The target keeps what it showed before, whereas a failed download disables the image.
      return options.OnError();
    }
    ShowResource(target, picture);
  }
  options.OnSuccess();
}

}  // namespace

void TextureLoadManager::LoadTexture(const std::string& path, Engine::Image& target, TextureLoadOptions options) {
  LoadInto(path, target, std::move(options));
}

void TextureLoadManager::LoadTexture(const std::string& path, Engine::RawImage& target, TextureLoadOptions options) {
  LoadInto(path, target, std::move(options));
}

void TextureLoadManager::LoadTexture(const std::string& path, Engine::SpriteRenderer& target,
                                     TextureLoadOptions options) {
  LoadInto(path, target, std::move(options));
}

void TextureLoadManager::Cancel(const Engine::Component& target) {
  // Looks the controller up without adding one, so a target that never had a request stays as it
  // is. The controller belongs to the scene object, so this also drops a request made for another
  // target on it.
  if (auto* controller = target.Host().GetComponent<TextureLoadController>()) controller->Cancel();
}

void TextureLoadManager::PreloadTexture(const std::string& path) {
  if (path.empty()) return;
  auto* manager = Services::Get().Resolve<AssetBundleManager>();
  const std::string bundle = Utility::GetBundleName(path, Utility::PictureExtension);
  // Ends before the coroutine runner is resolved, which is needed only when there is something to
  // fetch.
  if (!manager || !manager->NeedsDownload(bundle)) return;
  Services::Get().Resolve<ICoroutineRunner>()->StartCoroutine(
      manager->LoadAssetAsyncRequest(bundle, path, &Engine::Type::Of<Engine::Picture>(), nullptr));
}

void TextureLoadManager::LoadOptionalImage(Engine::Image& image, const std::string& configAsset,
                                           ShowSpinner showSpinner, const std::string& defaultAsset,
                                           std::optional<Engine::Border> sliceRect, Engine::Action successCallback) {
  image.Host().SetActive(true);
  // Only the component is disabled and its scene object stays active. If the picture is already
  // there, LoadTexture runs onShown at once and the image is enabled again before this method
  // returns. After a failure it stays disabled and successCallback does not run.
  image.SetEnabled(false);
  // The border and the callback are captured as copies, since the answer may come after this
  // method has returned.
  const auto onShown = [&image, sliceRect, successCallback] {
    image.SetEnabled(true);
    if (sliceRect) {
      // The border goes on a new sprite, because the present one is held by a shared pointer and
      // may be in use elsewhere. Sprite is not null here: OnSuccess runs only once the picture is
      // in the image.
      image.Sprite = std::make_shared<Engine::Sprite>(image.Sprite->Picture);
      image.Sprite->Border = *sliceRect;
    }
    successCallback();
  };
  LoadTexture(IsSessionOffline() ? defaultAsset : configAsset, image,
              {.Spinner = showSpinner, .FactorScale = 0, .OnSuccess = Engine::Tied(&image, onShown)});
}

// The order of the atlases decides: with a null entry, one without the sprite and two that have
// it, the third entry supplies it.
bool TextureLoadManager::LoadTextureIfNoDefault(const std::string& spriteName, Engine::Image& image,
                                                const std::vector<std::shared_ptr<Engine::Atlas>>& atlases) {
  if (spriteName.empty()) return false;
  for (const auto& atlas : atlases) {
    auto sprite = atlas ? atlas->Find(spriteName) : nullptr;
    if (!sprite) continue;
    // Also enables the image again if a failed request had disabled it.
    Cancel(image);
    image.Sprite = std::move(sprite);
    return true;
  }
  return false;
}

}  // namespace Veltrane
