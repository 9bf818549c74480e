/*
 * Shows the background in entry 1 of a theme progress model and puts it up when claimed. The model
 * comes from Init or, failing that, from the progress looked up at start; the claim then reads the
 * same stored model.
 */
#include "game/screens/levelend/theme_unlock_screen_controller.h"

#include "engine/ui/graphics/image.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"
#include "game/features/themes/unlocks.h"
#include "game/screens/levelend/level_end_screen_controller.h"

namespace Zelkin {

void ThemeUnlockScreenController::Describe(Engine::TypeBuilder<ThemeUnlockScreenController>& type) {
  type.Base<Component>()
      .Field("themeImage", &ThemeUnlockScreenController::_themeImage)
      .Operation("OnClickClaim", &ThemeUnlockScreenController::OnClickClaim);
}

// The model is stored even when entry 1 is empty; only the picture is left out then.
void ThemeUnlockScreenController::Init(ThemeProgressModel model) {
  _themeProgressModel = std::move(model);
  const auto& theme = _themeProgressModel.ThemeConfigs[1];
  if (!theme) return;
  Veltrane::TextureLoadManager::LoadTexture(theme->Background_bundle, *_themeImage,
                                            {.Spinner = Veltrane::ShowSpinner::True});
}

void ThemeUnlockScreenController::OnStart() {
  // An empty entry 1 is the sign that no usable model was given.
  if (!_themeProgressModel.ThemeConfigs[1]) Init(Unlocks::ThemeProgress());
}

void ThemeUnlockScreenController::OnClickClaim() {
  if (auto* background = ThemeBackgroundScreenController::Find()) {
    background->ShowTheme(_themeProgressModel.ThemeConfigs[1].get());
  }
  // Comes last, after the background has been changed, as it leaves this screen.
  LevelEndScreenController::ReturnFrom(*this);
}

}  // namespace Zelkin
