#pragma once

#include "engine/ui/graphics/image.h"
#include "game/features/prizewheel/spinning_wheel_theme.h"

namespace Zelkin {

/// A theme's art around the disc.
class SpinningWheelThemeController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelThemeController>& type);
  void UpdateTheme(const WheelTheme& theme);

 private:
  /// The image stays hidden until the picture is there, and for an empty name.
  void LoadDecoration(const std::string& name, const Engine::Ref<Engine::Image>& image);

  Engine::Ref<Engine::Image> _wheelBackgroundImage, _centerImage, _wheelSelectorImage;
  Engine::Ref<Engine::Image> _decoTopLeftImage, _decoBottomRightImage, _decorUnderWheel;
  std::vector<Engine::Ref<Engine::Image>> _decoBasic;
  std::vector<std::shared_ptr<Engine::Atlas>> _wheelAtlas;
  WheelTheme _currentTheme;
};

}  // namespace Zelkin
