#pragma once

#include "engine/ui/layout/ui_component.h"
#include "game/ui/assets/ui_asset.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zelkin {

/// Places its object as the configuration says.
class UiAssetController : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<UiAssetController>& type);

  /// Without an asset the object is hidden.
  void Init(const std::optional<UiAsset>& asset, bool callSetValues = true);
  /// Applies the asset. Does nothing without one, or while the object itself is inactive.
  virtual void SetValues();

 protected:
  /// What a derived controller sets beside the placement.
  virtual void SetContent() {}

 private:
  std::optional<UiAsset> _uiAsset;
};

/// Also colours a label. Its style says how wide the outline is and where the underlay falls; defaults serve where it
/// has none.
class TextUiAssetController final : public UiAssetController {
 public:
  static void Describe(Engine::TypeBuilder<TextUiAssetController>& type);

  void Init(const std::optional<TextUiAsset>& asset, bool setValues = true);

 private:
  void SetContent() override;

  Engine::Ref<Engine::Label> _text;
  std::optional<TextUiAsset> _textUiAsset;
};

/// Also loads a picture into an image, which is hidden until then.
class DownloadableUiAssetController final : public UiAssetController {
 public:
  static void Describe(Engine::TypeBuilder<DownloadableUiAssetController>& type);

  /// `onFinished` is called when the picture is shown; never, if it fails.
  void Init(const std::optional<DownloadableUiAsset>& asset, Engine::Action onFinished = {}, bool setValues = true);

 private:
  void SetContent() override;
  void OnFinished();

  Engine::Ref<Engine::Image> _image;
  std::string _texture;
  Engine::Action _onFinished;
};

}  // namespace Zelkin
