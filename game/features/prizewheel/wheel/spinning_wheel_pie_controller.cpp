/*
 * Fills a slice with its prize and puts the theme's art behind it. RefreshView has to run before
 * UpdateTheme, because it stores whether the slice is special, and the theme part picks the art
 * and the target image by that.
 */
#include "game/features/prizewheel/wheel/spinning_wheel_pie_controller.h"

#include "framework/assets/textures/texture_load_manager.h"
#include "game/features/prizewheel/spinning_wheel_ui_helper.h"

namespace Zelkin {

void SpinningWheelPieThemeController::Describe(Engine::TypeBuilder<SpinningWheelPieThemeController>& type) {
  type.Base<Engine::Component>()
      .Field("regularRewardBackground", &SpinningWheelPieThemeController::_regularRewardBackground)
      .Field("specialRewardBackground", &SpinningWheelPieThemeController::_specialRewardBackground)
      .Field("wheelAtlas", &SpinningWheelPieThemeController::_wheelAtlas);
}

void SpinningWheelPieThemeController::UpdateTheme(const SpinningWheelTheme& theme, bool isSpecial, int pieIndex) {
  // The art goes to the background of the chosen kind alone. The other image keeps its old
  // picture, which stays unseen because RefreshView disables it.
  Veltrane::TextureLoadManager::LoadTextureIfNoDefault(
      isSpecial ? theme.GetAssetPieSpecial(pieIndex) : theme.GetAssetPieNormal(pieIndex),
      isSpecial ? *_specialRewardBackground : *_regularRewardBackground, _wheelAtlas);
}

void SpinningWheelPieController::Describe(Engine::TypeBuilder<SpinningWheelPieController>& type) {
  type.Base<Engine::Component>()
      .Field("icon", &SpinningWheelPieController::_icon)
      .Field("rewardText", &SpinningWheelPieController::_rewardTxt)
      .Field("regularRewardBackground", &SpinningWheelPieController::_regularRewardBackground)
      .Field("specialRewardBackground", &SpinningWheelPieController::_specialRewardBackground)
      .Field("themeController", &SpinningWheelPieController::_themeController);
}

void SpinningWheelPieController::RefreshView(const SpinningWheelEntry& entry) {
  _isSpecial = entry.Special;
  // The two backgrounds get opposite states, so a slice that changes its kind never shows both.
  _specialRewardBackground->SetEnabled(_isSpecial);
  _regularRewardBackground->SetEnabled(!_isSpecial);
  // The reward is dereferenced unchecked, so the entry must have one.
  UpdateView(*entry.Reward());
}

// Changes the icon and the amount but not the kind or the background, so a special slice still
// looks special with the new prize.
void SpinningWheelPieController::UpdateView(const Veltrane::CurrencyReward& prize) {
  SpinningWheelUIHelper::ShowIcon(*_icon, prize.Value);
  _rewardTxt->SetText(Engine::ToText(prize.Value.Amount));
}

}  // namespace Zelkin
