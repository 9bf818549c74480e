/*
 * Holds the images, title, lock icon and atlases that dress the wheel popup, and takes calls to
 * set the art up from the manager, to change the background with the section and to lock or unlock
 * the premium tab.
 */
#pragma once

#include "engine/ui/graphics/image.h"
#include "game/features/prizewheel/spinning_wheel_manager.h"

namespace Veltrane {
class LocalizedTextBase;
}

namespace Zelkin {

/// The art of the wheel popup around the wheel: tabs, title and background.
class SpinningWheelPopupThemeController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelPopupThemeController>& type);

  void InitTheme(ISpinningWheelManager& manager);
  void ChangeBackground(SpinningWheelSection section);
  // Both calls of this pair end in SetPremiumTabLocked, so a change to the locked look has one
  // place to go.
  void LockPremiumWheelTab() { SetPremiumTabLocked(true); }
  void UnlockPremiumWheelTab() { SetPremiumTabLocked(false); }

 private:
  using Images = std::vector<Engine::Ref<Engine::Image>>;

  void Load(const std::string& spriteName, const Images& images) const;
  void SetPremiumTabLocked(bool locked);

  Images _leftTabBackgrounds, _leftTabIcons, _rightTabBackgrounds, _rightTabIcons;
  Images _greyedWhileLocked;
  Engine::Ref<Engine::SceneObject> _lockIcon;
  Engine::Ref<Engine::Image> _screenBackground;
  Engine::Ref<Veltrane::LocalizedTextBase> _title;
  std::vector<std::shared_ptr<Engine::Atlas>> _atlases;
  Engine::Ref<ISpinningWheelManager> _manager;
};

}  // namespace Zelkin
