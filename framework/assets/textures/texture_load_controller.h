#pragma once

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/sprite_renderer.h"
#include "framework/assets/textures/texture_load_manager.h"

namespace Veltrane {

/// Follows the newest picture request of its scene object. TextureLoadManager adds it; it remembers every target that
/// it was given.
class TextureLoadController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TextureLoadController>& type);

  void LoadTexture(std::string path, Engine::Image& target, TextureLoadOptions options);
  void LoadTexture(std::string path, Engine::RawImage& target, TextureLoadOptions options);
  void LoadTexture(std::string path, Engine::SpriteRenderer& target, TextureLoadOptions options);
  /// Drops the request under way, and undoes what a failed one left: the target gets its picture some other way.
  void Cancel();

 private:
  void OnDisable() override;

  void CommonInit(std::string path, TextureLoadOptions options);
  void Download();
  void CreateSpinner();
  void HideSpinner();
  void EnableImages(bool enabled);
  void OnSuccess(int request, const std::shared_ptr<Engine::Picture>& texture);
  void OnError(int request);

  Engine::Ref<Engine::Image> _image;
  Engine::Ref<Engine::RawImage> _rawImage;
  Engine::Ref<Engine::SpriteRenderer> _spriteRenderer;
  Engine::Ref<Engine::SceneObject> _spinner;
  std::string _path;
  TextureLoadOptions _options;
  int _request = 0;  // the number of the newest one
  bool _hasFailed = false;
};

}  // namespace Veltrane
