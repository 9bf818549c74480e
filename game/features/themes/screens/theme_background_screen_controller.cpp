/*
 * Loads the picture of the player's theme over a plain landscape and hides the landscape once the
 * picture is there. ShowCurrentTheme picks the theme by level and ShowTheme starts the load, which
 * ends in one of the two handlers. _requested holds the bundle being loaded or shown, which keeps
 * the same one from loading twice.
 */
#include "game/features/themes/screens/theme_background_screen_controller.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/assets/textures/texture_load_controller.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"
#include "game/features/themes/unlocks.h"
#include "game/model/config/key_constants.h"

namespace Zelkin {

void ThemeBackgroundScreenController::Describe(Engine::TypeBuilder<ThemeBackgroundScreenController>& type) {
  type.Base<Component>()
      .Field("themeImage", &ThemeBackgroundScreenController::_themeImage)
      .Field("plainBackground", &ThemeBackgroundScreenController::_plainBackground);
}

ThemeBackgroundScreenController* ThemeBackgroundScreenController::Find() {
  return Veltrane::UIScreenManagerExtension::FindStacked<ThemeBackgroundScreenController>();
}

void ThemeBackgroundScreenController::OnStart() {
  ShowCurrentTheme();
  // Nothing is on its way, so the landscape stays fully visible.
  if (_requested.empty()) return;
  // Most pictures are there within a frame or two; only a slow one lets the landscape appear.
  auto& landscape = _plainBackground->Need<Engine::Image>();
  landscape.SetAlpha(0);
  // It starts to appear after 0.15 seconds and is opaque at 0.35, unless OnLoadThemeSuccess has
  // switched it off by then. After a failed load the fade still runs, so the landscape shows.
  Engine::FadeTo(landscape, 1, 0.2f).SetDelay(0.15f);
}

void ThemeBackgroundScreenController::ShowCurrentTheme() {
  const auto* themes = Veltrane::Services::Get().Resolve<PlayerThemeProvider>();
  // GetCurrentTheme looks strictly below the level it gets, so the added 1 includes a theme
  // unlocked by the last completed level.
  ShowTheme(themes->GetCurrentTheme(Unlocks::CompletedLevels() + 1).get());
}

void ThemeBackgroundScreenController::ShowTheme(const ThemeConfig* theme) {
  if (!theme || !Unlocks::IsEnabled(KeyConstants::THEME_FEATURE_ENABLE)) return;
  const std::string& bundle = theme->Background_bundle;
  if (bundle == _requested || bundle == "bkg" || Engine::Trim(bundle).empty()) return;
  // Set before the load starts, so that a handler finds the bundle it belongs to.
  _requested = bundle;
  Veltrane::TextureLoadManager::LoadTexture(
      bundle, *_themeImage,
      {.Spinner = Veltrane::ShowSpinner::True,
       .OnSuccess = Engine::Method<&ThemeBackgroundScreenController::OnLoadThemeSuccess>(this),
       .OnError = Engine::Method<&ThemeBackgroundScreenController::OnLoadThemeError>(this)});
}

void ThemeBackgroundScreenController::OnLoadThemeSuccess() {
  _plainBackground->SetActive(false);
}

void ThemeBackgroundScreenController::OnLoadThemeError() {
  // Clearing the name as it is logged lets a later ShowTheme try the same bundle again.
  LogW("OnLoadThemeError===" + std::exchange(_requested, ""));
  _themeImage->Host().Need<Veltrane::TextureLoadController>().Cancel();  // the previous picture stays
  // With no earlier picture the image is switched off and does not cover the landscape.
  _themeImage->SetEnabled(_themeImage->Picture != nullptr);
}

}  // namespace Zelkin
