#pragma once

#include "engine/scene/component.h"
#include "game/features/themes/player_theme_provider.h"

namespace Engine {
class RawImage;
}

namespace Zelkin {

/// Presents an unlocked background on a screen of its own; the template "screens/theme_unlock". Without an Init it is the
/// one that the finished level leads to.
class ThemeUnlockScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ThemeUnlockScreenController>& type);

  void Init(ThemeProgressModel model);
  /// Puts the background up, and returns to the level end.
  void OnClickClaim();

 protected:
  void OnStart() override;

 private:
  Engine::Ref<Engine::RawImage> _themeImage;
  ThemeProgressModel _themeProgressModel;
};

}  // namespace Zelkin
