#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/object/callback.h"

namespace Engine {
class Component;
class Image;
class RawImage;
class SpriteRenderer;
}  // namespace Engine

namespace Veltrane {

enum class ShowSpinner { True = 0, False = 1 };

/// How a picture is loaded. Either callback may be null, and may run inside the call that asks for the picture.
struct TextureLoadOptions {
  ShowSpinner Spinner = ShowSpinner::False;
  float FactorScale = 0.5f;  // the spinner's height, as a share of the target's
  Engine::Action OnSuccess;
  Engine::Action OnError;
  bool FromResources = false;  // from content/pictures/ instead of a bundle
  std::string DefaultPath;     // tried when the picture fails
};

/// Shows pictures that come in bundles: the picture "hero" is the file content/bundles/hero.svg, or its newer version
/// from the server. Of several requests on one scene object the newest wins.
///
///   TextureLoadManager::LoadTexture("hero", *_image, {.Spinner = ShowSpinner::True, .DefaultPath = "nobody"});
///
/// After a failure the image stays disabled, under its spinner if it has one.
class TextureLoadManager {
 public:
  static void LoadTexture(const std::string& path, Engine::Image& target, TextureLoadOptions options = {});
  /// These two count as showing the picture already when their scene object is named after it.
  static void LoadTexture(const std::string& path, Engine::RawImage& target, TextureLoadOptions options = {});
  static void LoadTexture(const std::string& path, Engine::SpriteRenderer& target, TextureLoadOptions options = {});

  /// Drops the request for a target, and undoes what a failed one left: it shows what it did before.
  static void Cancel(const Engine::Component& target);

  /// Fetches a picture that is not on the device yet, without showing it.
  static void PreloadTexture(const std::string& path);

  /// Hides the image until it shows the configured picture, or the default one while the session is offline. With a
  /// border it is nine-sliced.
  static void LoadOptionalImage(Engine::Image& image, const std::string& configAsset, ShowSpinner showSpinner,
                                const std::string& defaultAsset, std::optional<Engine::Border> sliceRect = {},
                                Engine::Action successCallback = {});

  /// Shows the sprite of the first atlas that has it. When none does, nothing changes and the result is false.
  static bool LoadTextureIfNoDefault(const std::string& spriteName, Engine::Image& image,
                                     const std::vector<std::shared_ptr<Engine::Atlas>>& atlases);
};

}  // namespace Veltrane
