/*
 * Dresses the popup in the themes of its two wheels and locks or unlocks the premium tab.
 * InitTheme has to come before ChangeBackground, because it stores the manager that the latter
 * reads. It may be called again at any time to follow wheels that come and go.
 */
#include "game/features/prizewheel/popup/spinning_wheel_popup_theme_controller.h"

#include "engine/scene/scene_object.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/platform/locale/text/localized_text_mesh.h"

namespace Zelkin {

void SpinningWheelPopupThemeController::Describe(Engine::TypeBuilder<SpinningWheelPopupThemeController>& type) {
  using Self = SpinningWheelPopupThemeController;
  type.Base<Engine::Component>()
      .Field("leftTabBackgrounds", &Self::_leftTabBackgrounds)
      .Field("leftTabIcons", &Self::_leftTabIcons)
      .Field("rightTabBackgrounds", &Self::_rightTabBackgrounds)
      .Field("rightTabIcons", &Self::_rightTabIcons)
      .Field("greyedWhileLocked", &Self::_greyedWhileLocked)
      .Field("lockIcon", &Self::_lockIcon)
      .Field("screenBackground", &Self::_screenBackground)
      .Field("title", &Self::_title)
      .Field("atlases", &Self::_atlases);
}

void SpinningWheelPopupThemeController::InitTheme(ISpinningWheelManager& manager) {
  _manager = &manager;
  // Without a free wheel the left tab and the title keep what they had. The title follows this
  // theme alone, whichever tab is open.
  if (const WheelTheme free = manager.ActiveTheme()) {
    Load(free->AssetWheelTabBackground, _leftTabBackgrounds);
    Load(free->AssetWheelTabIcon, _leftTabIcons);
    _title->SetTextKey(free->TitleTid);
  }
  const WheelTheme premium = manager.VipTheme();
  if (premium) {
    Load(premium->AssetWheelTabBackground, _rightTabBackgrounds);
    Load(premium->AssetWheelTabIcon, _rightTabIcons);
  }
  // Both are needed: an unlocked premium wheel without a current theme still leaves the tab
  // locked.
  const bool isOpen = premium && manager.IsPremiumWheelUnlocked();
  isOpen ? UnlockPremiumWheelTab() : LockPremiumWheelTab();
}

void SpinningWheelPopupThemeController::ChangeBackground(SpinningWheelSection section) {
  const WheelTheme theme = section == SpinningWheelSection::Premium ? _manager->VipTheme() : _manager->ActiveTheme();
  // A section without a wheel keeps the background that was there.
  if (theme) Load(theme->AssetScreenBackground, {_screenBackground});
}

void SpinningWheelPopupThemeController::Load(const std::string& spriteName, const Images& images) const {
  for (const auto& image : images) Veltrane::TextureLoadManager::LoadTextureIfNoDefault(spriteName, *image, _atlases);
}

void SpinningWheelPopupThemeController::SetPremiumTabLocked(bool locked) {
  for (const auto& image : _greyedWhileLocked) image->IsGreyed = locked;
  _lockIcon->SetActive(locked);
}

}  // namespace Zelkin
