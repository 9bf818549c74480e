#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Engine {
class RawImage;
}

namespace Zelkin {

class ThemeConfig;

/// The bottom of the stack: the player's background, or the plain landscape until one is unlocked.
class ThemeBackgroundScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ThemeBackgroundScreenController>& type);
  /// The stacked one, or null.
  static ThemeBackgroundScreenController* Find();

  /// Nothing changes for null, for the plain theme, while themes are off, or when the picture fails to load.
  void ShowTheme(const ThemeConfig* theme);
  /// The last one unlocked.
  void ShowCurrentTheme();

 protected:
  void OnStart() override;

 private:
  void OnLoadThemeSuccess();
  void OnLoadThemeError();

  Engine::Ref<Engine::RawImage> _themeImage;
  Engine::Ref<Engine::SceneObject> _plainBackground;
  std::string _requested;
};

}  // namespace Zelkin
