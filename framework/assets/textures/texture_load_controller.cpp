/*
 * Runs the picture requests of one scene object and puts the result into the targets it has been
 * given. LoadTexture notes its target and starts a download under a fresh number. The answer
 * returns with that number to OnSuccess or OnError, and one whose number is no longer the newest
 * changes nothing on screen. A failure disables the images and tries the default path before the
 * caller hears of it.
 */
#include "framework/assets/textures/texture_load_controller.h"

#include "engine/files/resources.h"
#include "framework/assets/bundles/utility.h"
#include "framework/assets/downloads/bundle_downloader.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void TextureLoadController::Describe(Engine::TypeBuilder<TextureLoadController>& type) {
  type.Base<Component>().Field("spinner", &TextureLoadController::_spinner);  // a copy takes over its own spinner
}

void TextureLoadController::LoadTexture(std::string path, Engine::Image& target, TextureLoadOptions options) {
  _image = &target;
  CommonInit(std::move(path), std::move(options));
}

void TextureLoadController::LoadTexture(std::string path, Engine::RawImage& target, TextureLoadOptions options) {
  _rawImage = &target;
  CommonInit(std::move(path), std::move(options));
}

void TextureLoadController::LoadTexture(std::string path, Engine::SpriteRenderer& target, TextureLoadOptions options) {
  _spriteRenderer = &target;
  CommonInit(std::move(path), std::move(options));
}

// Raising the number makes an answer under way stale, and the empty path keeps OnSuccess from
// logging it as a wrong texture. Images are enabled only if a request had failed, so one that was
// disabled for another reason stays that way.
void TextureLoadController::Cancel() {
  ++_request;
  _path.clear();
  _options = {};
  HideSpinner();
  if (std::exchange(_hasFailed, false)) EnableImages(true);
}

// Unlike Cancel this leaves the number and the path alone, so the request under way remains the
// newest.
void TextureLoadController::OnDisable() {
  HideSpinner();
  EnableImages(true);
}

void TextureLoadController::CommonInit(std::string path, TextureLoadOptions options) {
  _path = std::move(path);
  _options = std::move(options);
  CreateSpinner();
  Download();
}

void TextureLoadController::Download() {
  // The number is taken before the download starts, because the answer may arrive inside that
  // call.
  const int request = ++_request;
  DownloaderProvider<Engine::Picture>::DownloadBundle(
      _path, Utility::PictureExtension,
      Engine::Tied(this,
                   [this, request](const std::shared_ptr<Engine::Picture>& texture) { OnSuccess(request, texture); }),
      Engine::Tied(this, [this, request] { OnError(request); }), false, this);
}

void TextureLoadController::CreateSpinner() {
  // A target that is only a SpriteRenderer gets no spinner, and the cast to RectTransform below is
  // not reached for it. Hiding here also removes a spinner that an earlier request left.
  if (_options.Spinner != ShowSpinner::True || (!_image && !_rawImage)) return HideSpinner();
  auto& area = static_cast<Engine::RectTransform&>(Transform());
  if (!_spinner) {
    const auto original = Engine::Resources::Get().Load<Engine::SceneObject>("Spinner");
    if (!original) {
      LogW("Unable to load Spinner prefab");
      // Keeps OnError from trying the prefab again for this request; the next LoadTexture brings
      // its own options.
      _options.Spinner = ShowSpinner::False;
      return;
    }
    _spinner = &Engine::Instantiate(*original, &area);  // its template centres it
  }
  if (const auto* image = _spinner->GetComponentInChildren<Engine::Image>(true)) {
    // With a factor of 0.5 and an area 200 high the spinner's image becomes 100 high.
    image->RectTransform().SetSize(Engine::Axis::Vertical, _options.FactorScale * area.Height());
  }
  _spinner->SetActive(true);
}

void TextureLoadController::HideSpinner() {
  if (_spinner) _spinner->SetActive(false);
}

void TextureLoadController::EnableImages(bool enabled) {
  if (_image) _image->SetEnabled(enabled);
  if (_rawImage) _rawImage->SetEnabled(enabled);
}

void TextureLoadController::OnSuccess(int request, const std::shared_ptr<Engine::Picture>& texture) {
  // When "hero" is asked for and then "nobody", a late "hero" is logged and dropped. Two requests
  // for the same name log nothing.
  if (request != _request) {
    if (!_path.empty() && !Engine::EqualsIgnoringCase(texture->Name, _path)) {
      LogE(Engine::Format("Downloaded wrong texture: {0}, expected name was: {1}", texture->Name, _path));
    }
    return;
  }
  if (!_image && !_rawImage && !_spriteRenderer) return;
  _hasFailed = false;
  HideSpinner();
  EnableImages(true);
  if (_image) _image->Sprite = std::make_shared<Engine::Sprite>(texture);
  if (_rawImage) _rawImage->Picture = texture;
  if (_spriteRenderer) _spriteRenderer->Sprite = std::make_shared<Engine::Sprite>(texture);
  // The options are moved out before the callback runs. Clearing them afterwards would wipe those
  // of a request that the callback starts.
  std::exchange(_options, {}).OnSuccess();  // it may start the next request
}

void TextureLoadController::OnError(int request) {
  if (request != _request) return;
  _hasFailed = true;
  CreateSpinner();
  EnableImages(false);
  // With path "hero" and default "nobody", the first failure goes on to load "nobody". If that
  // fails too, both names are equal and the caller's OnError ends the chain, so a missing default
  // cannot loop.
  if (_options.DefaultPath.empty() || _options.DefaultPath == _path) return std::exchange(_options, {}).OnError();
  LogE(Engine::Format("Could not load {0}, loading default {1}", _path, _options.DefaultPath));
  _path = _options.DefaultPath;
  Download();
}

}  // namespace Veltrane
