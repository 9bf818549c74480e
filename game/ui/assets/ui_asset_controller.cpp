/*
 * Applies placements to live interface objects. Init stores the asset, shows or hides the object
 * and, unless told not to, calls SetValues, which writes the transform and then calls the virtual
 * SetContent for the label or image. Derived controllers store their own data before they call the
 * base Init, because SetContent runs inside that call. A picture may arrive later, and OnFinished
 * then completes the work.
 */
#include "game/ui/assets/ui_asset_controller.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/assets/textures/texture_load_manager.h"

namespace Zelkin {

namespace {
// In shares of the font size
constexpr float DefaultOutlineWidth = 0.06f;
// At a font size of 50 this is -5 along y, and the default outline is 3 wide.
constexpr Engine::Vec2 DefaultUnderlayOffset{0, -0.1f};
}  // namespace

void UiAssetController::Describe(Engine::TypeBuilder<UiAssetController>& type) {
  type.Base<UiComponent>();
}

void UiAssetController::Init(const std::optional<UiAsset>& asset, bool callSetValues) {
  _uiAsset = asset;
  // Must come before SetValues, which returns at once on an inactive object.
  Host().SetActive(asset.has_value());
  if (callSetValues) SetValues();
}

void UiAssetController::SetValues() {
  // Only the object's own switch counts, so an element below a hidden parent is still laid out.
  if (!_uiAsset || !Host().IsActiveSelf()) return;
  Engine::RectTransform& rect = RectTransform();
  rect.SetLocalAngles(_uiAsset->Rotation);
  if (UiAsset::IsSet(_uiAsset->Pivot)) rect.SetPivot(_uiAsset->Pivot);
  // AnchorMax answers for the offsets too, as they are marked NotSet together. Anchors [0, 0, 1,
  // 1] with offsets [8, 8, -8, -8] fill the parent but for a margin of 8; the rectangle is ignored
  // then.
  if (UiAsset::IsSet(_uiAsset->AnchorMax)) {
    rect.SetAnchors(_uiAsset->AnchorMin, _uiAsset->AnchorMax);
    rect.SetOffsetMax(_uiAsset->OffsetMax);
    rect.SetOffsetMin(_uiAsset->OffsetMin);
  } else {
    rect.SetAnchoredPosition(_uiAsset->Rect.Low());
    rect.SetSize(_uiAsset->Rect.Size());
  }
  SetContent();
}

void TextUiAssetController::Describe(Engine::TypeBuilder<TextUiAssetController>& type) {
  type.Base<UiAssetController>().Field("text", &TextUiAssetController::_text);
}

void TextUiAssetController::Init(const std::optional<TextUiAsset>& asset, bool setValues) {
  // Kept whole here, since the base takes only the placement part.
  _textUiAsset = asset;
  UiAssetController::Init(asset, setValues);
}

void TextUiAssetController::SetContent() {
  if (!_textUiAsset) return;
  const Engine::Color clear{0, 0, 0, 0};
  Engine::TextLook& look = _text->Look;
  _text->Color = _textUiAsset->Color;
  // Switched off by their colours, so that the style's lengths are still there for the next asset.
  look.OutlineColor = _textUiAsset->HasOutline ? _textUiAsset->OutlineColor : clear;
  look.ShadowColor = _textUiAsset->HasUnderlay ? _textUiAsset->UnderlayColor : clear;
  if (_textUiAsset->HasOutline && look.OutlineWidth <= 0) look.OutlineWidth = DefaultOutlineWidth;
  // A growth alone already makes an underlay visible, so the default offset is used only where
  // both are missing.
  if (_textUiAsset->HasUnderlay && look.ShadowOffset == Engine::Vec2() && look.ShadowGrowth <= 0) {
    look.ShadowOffset = DefaultUnderlayOffset;
  }
}

void DownloadableUiAssetController::Describe(Engine::TypeBuilder<DownloadableUiAssetController>& type) {
  type.Base<UiAssetController>().Field("image", &DownloadableUiAssetController::_image);
}

void DownloadableUiAssetController::Init(const std::optional<DownloadableUiAsset>& asset, Engine::Action onFinished,
                                         bool setValues) {
  // A load still under way for the previous asset could otherwise fill the image later and call
  // the new callback.
  if (_image) Veltrane::TextureLoadManager::Cancel(*_image);
  _texture = asset ? asset->Texture : "";
  _onFinished = std::move(onFinished);
  UiAssetController::Init(asset, setValues);
}

void DownloadableUiAssetController::SetContent() {
  // With nothing to load, the callback runs at once, before Init returns.
  if (!_image || _texture.empty()) return OnFinished();
  _image->SetEnabled(false);
  Veltrane::TextureLoadManager::LoadTexture(
      _texture, *_image, {.OnSuccess = Engine::Method<&DownloadableUiAssetController::OnFinished>(this)});
}

// The image is enabled before the callback, which so finds it visible. The callback is kept, and a
// later SetValues can call it again.
void DownloadableUiAssetController::OnFinished() {
  if (_image) _image->SetEnabled(true);
  const Engine::Action onFinished = _onFinished;  // it may call Init
  onFinished();
}

}  // namespace Zelkin
