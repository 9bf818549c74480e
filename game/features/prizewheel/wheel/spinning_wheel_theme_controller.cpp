/*
 * Dresses the parts around the disc in a theme's pictures. UpdateTheme requests background, center
 * and selector on each call, but a decoration just when the theme changed or its image is hidden.
 * LoadDecoration then hides the image and shows it again once the picture has loaded, provided the
 * theme is still the current one.
 */
#include "game/features/prizewheel/wheel/spinning_wheel_theme_controller.h"

#include "engine/scene/scene_object.h"
#include "framework/assets/textures/texture_load_manager.h"

namespace Zelkin {

using Veltrane::TextureLoadManager;

void SpinningWheelThemeController::Describe(Engine::TypeBuilder<SpinningWheelThemeController>& type) {
  using Self = SpinningWheelThemeController;
  type.Base<Engine::Component>()
      .Field("background", &Self::_wheelBackgroundImage)
      .Field("center", &Self::_centerImage)
      .Field("selector", &Self::_wheelSelectorImage)
      .Field("decoTopLeft", &Self::_decoTopLeftImage)
      .Field("decoBottomRight", &Self::_decoBottomRightImage)
      .Field("decoUnderWheel", &Self::_decorUnderWheel)
      .Field("decoBasic", &Self::_decoBasic)
      .Field("wheelAtlas", &Self::_wheelAtlas);
}

void SpinningWheelThemeController::UpdateTheme(const WheelTheme& theme) {
  // Stored before any decoration is requested, because LoadDecoration remembers _currentTheme as
  // the theme its picture belongs to.
  const bool isNew = std::exchange(_currentTheme, theme) != theme;
  TextureLoadManager::LoadTextureIfNoDefault(theme->AssetWheelBackground, *_wheelBackgroundImage, _wheelAtlas);
  TextureLoadManager::LoadTextureIfNoDefault(theme->AssetWheelCenter, *_centerImage, _wheelAtlas);
  TextureLoadManager::LoadTextureIfNoDefault(theme->AssetWheelSelector, *_wheelSelectorImage, _wheelAtlas);
  const auto decorate = [&](const std::string& name, const Engine::Ref<Engine::Image>& image) {
    if (isNew || !image->Host().IsActiveSelf()) LoadDecoration(name, image);  // its download may have failed
  };
  for (const auto& image : _decoBasic) decorate(theme->AssetWheelDecorationBasic, image);
  decorate(theme->AssetWheelDecorationTopLeft, _decoTopLeftImage);
  decorate(theme->AssetWheelDecorationBottomRight, _decoBottomRightImage);
  decorate(theme->AssetWheelDecorationUnderWheel, _decorUnderWheel);
}

void SpinningWheelThemeController::LoadDecoration(const std::string& name, const Engine::Ref<Engine::Image>& image) {
  image->Host().SetActive(false);
  if (name.empty()) return;
  // The theme is copied at the time of the request. If theme A's picture arrives after a switch to
  // B, the comparison fails and the callback leaves the image's visibility to B's own request.
  const auto show = [this, image, theme = _currentTheme] {
    if (image && theme == _currentTheme) image->Host().SetActive(true);
  };
  TextureLoadManager::LoadTexture(name, *image, {.OnSuccess = Engine::Tied(this, show)});
}

}  // namespace Zelkin
